using System.Collections;

namespace Tolvane.Engine.Animation;

/// The assets that clips may name in their events. One name may stand for things of several kinds: what the operation takes
/// decides. What is not in this table is looked for in the one behind it, so that fighters share their sounds.
public sealed class AssetTable(AssetTable? behind = null) : Asset, IEnumerable<object>
{
    readonly Dictionary<string, List<object>> byName = [];

    public void Add(Asset asset) => Add(asset.Name, asset);

    public void Add(SceneNode template) => Add(template.Name, template);

    /// Under the name that the clips use.
    public void Add(string name, object assetOrTemplate)
    {
        if (!byName.TryGetValue(name, out var several)) byName.Add(name, several = []);
        several.Add(assetOrTemplate);
    }

    public object? Find(string name, Type kind)
    {
        if (byName.TryGetValue(name, out var several))
            foreach (var one in several)
                if (kind.IsInstanceOfType(one)) return one;
        return behind?.Find(name, kind);
    }

    public IEnumerator<object> GetEnumerator() => byName.Values.SelectMany(several => several).GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

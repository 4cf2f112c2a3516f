using Tolvane.Combat;
using Tolvane.Content.Fighters;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Physics;
using Tolvane.Stages;

namespace Tolvane.Content.Props;

/// The things of the street by name, each made when it is first asked for: `App.Current.State<PropTemplates>()["coinCrate"]`.
public sealed class PropTemplates
{
    static readonly Dictionary<string, Func<PropTemplates, SceneNode>> Makers = new()
    {
        ["coin"] = static _ => Coins.Build(),
        ["coinCrate"] = static props => props.Crate("crate", "crate", coins: 4),
        ["barrel"] = static props => props.Crate("barrel", "barrel", coins: 2),
    };

    readonly Dictionary<string, SceneNode> made = [];

    public static IEnumerable<string> Names => Makers.Keys;

    public SceneNode this[string name]
    {
        get
        {
            if (!made.TryGetValue(name, out var template)) made[name] = template = Makers[name](this);
            return template;
        }
    }

    public T Get<T>(string name) where T : class => this[name].FindDownwards<T>(includeInactive: true)!;

    /// Two blows open it.
    SceneNode Crate(string name, string figure, int coins)
    {
        var crate = new Breakable
        {
            hitCounts = 2, numberHeight = 0.9f, multipleDrops = true, coinDropPercentage = 1, coin = Get<Coin>("coin"), coinDropAmount = coins,
            hitSound = Sound("kick"), breakSound = Sound("crate"),
        };
        return Stand($"Breakable {char.ToUpperInvariant(name[0])}{name[1..]}", figure, PropGraph.Crate, new(0.7f, 0.3f), Layers.Breakable, crate);
    }

    /// Something solid on the floor.
    internal static SceneNode Stand(string name, string figure, AnimationGraph graph, System.Numerics.Vector2 size, Layer layer, params Component[] own)
    {
        var node = new SceneNode(name)
        {
            Layer = layer,
            Components = { new BoxCollider { Size = size }, new PuppetRenderer { figure = $"props/{figure}" }, new Animator { Graph = graph } },
        };
        foreach (var component in own) node.Components.Add(component);
        node.Components.Add(new CharacterZSorter { baseTransform = node });
        return node;
    }

    internal static ClipVolumeData Sound(string name) =>
        (ClipVolumeData?)App.Current.State<FighterSounds>().Table.Find(name, typeof(ClipVolumeData)) ?? throw new KeyNotFoundException($"there is no sound \"{name}\"");
}

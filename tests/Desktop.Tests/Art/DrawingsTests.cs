using Tolvane.Desktop.Art;
using Tolvane.Engine.Drawing;

namespace Tolvane.Desktop.Tests.Art;

public class DrawingsTests
{
    [Fact]
    public void Every_drawing_of_the_game_can_be_painted()
    {
        using var cache = new TemporaryFolder();
        var gallery = new Gallery();
        foreach (var folder in new[] { "fighters", "props" })
            foreach (var file in Files(folder, "*.svg")) gallery.Rig($"{folder}/{file}");
        foreach (var setting in Files("stages", "*.setting")) gallery.SettingSheets(setting);
        foreach (var effect in gallery.EffectNames) gallery.Effect(effect);

        using var store = new ArtStore(gallery, cache.Path, new PlainPages(), 120);
        foreach (var artwork in gallery.Artworks) artwork.Need();
        store.Finish();
        var faults = new List<string>();
        while (store.TryTakeFault(out var fault)) faults.Add(fault!.Message);
        Assert.Empty(faults);
        Assert.True(gallery.Artworks.Count > 20 && gallery.Artworks.All(a => a.IsReady));

        IEnumerable<string> Files(string folder, string pattern) =>
            Directory.GetFiles(Path.Combine(gallery.ArtFolder, folder), pattern).Select(path => Path.GetFileNameWithoutExtension(path));
    }
}

using Tolvane.Desktop.Art;
using Tolvane.Engine.Drawing;

namespace Tolvane.Desktop.Tests.Art;

public class DrawingsTests
{
    [Fact]
    public void Every_drawing_of_the_game_can_be_painted()
    {
        using var cache = new TemporaryFolder();
        var library = new ArtLibrary();
        foreach (var folder in new[] { "fighters", "props" })
            foreach (var file in Files(folder, "*.svg")) library.Rig($"{folder}/{file}");
        foreach (var backdrop in Files("stages", "*.backdrop")) library.BackdropSheets(backdrop);
        foreach (var effect in library.EffectNames) library.Effect(effect);

        using var store = new ArtStore(library, cache.Path, new PlainPages(), 120);
        foreach (var artwork in library.Artworks) artwork.Need();
        store.Finish();
        var faults = new List<string>();
        while (store.TryTakeFault(out var fault)) faults.Add(fault!.Message);
        Assert.Empty(faults);
        Assert.True(library.Artworks.Count > 20 && library.Artworks.All(a => a.IsReady));

        IEnumerable<string> Files(string folder, string pattern) =>
            Directory.GetFiles(Path.Combine(library.ArtFolder, folder), pattern).Select(path => Path.GetFileNameWithoutExtension(path));
    }
}

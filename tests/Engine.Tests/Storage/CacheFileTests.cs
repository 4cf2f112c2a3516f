using Tolvane.Engine.Storage;

namespace Tolvane.Engine.Tests.Storage;

public sealed class CacheFileTests : IDisposable
{
    readonly TemporaryFolder folder = new();

    [Fact]
    public void A_full_disk_leaves_the_former_file_and_no_draft()
    {
        var path = Path.Combine(folder.Path, "new", "song");
        Assert.True(CacheFile.TryWrite(path, static file => file.WriteByte(1)));
        Assert.False(CacheFile.TryWrite(path, static file =>
        {
            file.WriteByte(2);
            throw new IOException("no space left");
        }));
        Assert.Equal([path], Directory.GetFiles(Path.GetDirectoryName(path)!));
        Assert.Equal([1], File.ReadAllBytes(path));
    }

    [Fact]
    public void The_draft_of_a_killed_game_goes_when_its_file_is_written()
    {
        folder.With("song.killed", "").With("songs", "");
        var path = Path.Combine(folder.Path, "song");
        Assert.True(CacheFile.TryWrite(path, static file => file.WriteByte(1)));
        Assert.Equal([path, path + "s"], Directory.GetFiles(folder.Path).Order());
    }

    public void Dispose() => folder.Dispose();
}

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
    public void What_an_end_in_the_middle_left_goes_with_the_next_try()
    {
        var song = Path.Combine(folder.Path, "song.baked");
        var killed = "";
        Assert.True(CacheFile.TryWrite(song, file =>
        {
            killed = ((FileStream)file).Name;
            file.WriteByte(1);
        }));
        File.Copy(song, killed);
        Assert.True(CacheFile.TryWrite(song, static file => file.WriteByte(2)));
        Assert.Equal([song], Directory.GetFiles(folder.Path));
    }

    public void Dispose() => folder.Dispose();
}

using Tolvane.Engine.Storage;

namespace Tolvane.Engine.Tests.Storage;

public sealed class CacheFileTests : IDisposable
{
    readonly TemporaryFolder folder = new();

    [Fact]
    public void A_full_disk_leaves_the_old_cache_file_untouched()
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
    public void Temporary_files_of_a_killed_game_are_deleted()
    {
        folder.With("song.killed", "").With("songs", "");
        var path = Path.Combine(folder.Path, "song");
        Assert.True(CacheFile.TryWrite(path, static file => file.WriteByte(1)));
        Assert.Equal([path, path + "s"], Directory.GetFiles(folder.Path).Order());
    }

    [Fact]
    public async Task If_two_games_write_the_same_file_the_first_to_finish_wins()
    {
        var path = Path.Combine(folder.Path, "song");
        var (hasBegun, mayEnd) = (new TaskCompletionSource(), new TaskCompletionSource());
        var second = Task.CompletedTask;
        Assert.True(CacheFile.TryWrite(path, file =>
        {
            second = Task.Run(() => CacheFile.TryWrite(path, _ =>
            {
                hasBegun.SetResult();
                mayEnd.Task.Wait();
            }));
            hasBegun.Task.Wait();
            file.WriteByte(1);
        }));
        mayEnd.SetResult();
        await second;
        Assert.Equal([1], File.ReadAllBytes(path));
    }

    public void Dispose() => folder.Dispose();
}

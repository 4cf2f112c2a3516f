using Tolvane.Engine.Sound.Baking;
using Tolvane.Engine.Sound.Music;

namespace Tolvane.Engine.Sound;

/// All sounds and songs of the game by name. Lengths are known at once; samples are baked in the background, and only if
/// there is a sound device.
public sealed class SoundBank
{
    readonly Dictionary<string, SoundClip> clips = [];
    readonly SoundLibrary library;
    readonly Lock songGate = new();
    readonly HashSet<SoundClip> songs = [];
    readonly TaskCompletionSource<SoundCache> opened = new(TaskCreationOptions.RunContinuationsAsynchronously);
    Task lastSong;

    public SoundBank(string folder)
    {
        lastSong = opened.Task;
        library = SoundLibrary.Shared(folder);
        foreach (var patch in library.Effects) clips.Add(patch.Name, new SoundClip(patch));
        foreach (var (name, score) in library.Songs) clips.Add(name, new SoundClip(name, score, clip => LoadSong(clip, score)));
    }

    public IReadOnlyCollection<SoundClip> All => clips.Values;

    public SoundClip this[string name] => clips.TryGetValue(name, out var clip) ? clip
        : throw new KeyNotFoundException($"there is no sound '{name}'; there are: {string.Join(' ', clips.Keys.Order(StringComparer.Ordinal))}");

    /// From now on sounds can be heard: effects are made ready in the background, songs when they are wanted; neither before `due` is done.
    public Task Load(string cacheFolder, Task? due = null)
    {
        // One core stays free for the first pictures.
        var workers = new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount - 1) };
        return Task.Run(async () =>
        {
            if (due != null) await due;
            var cache = new SoundCache(cacheFolder);
            opened.TrySetResult(cache);
            Parallel.ForEach(library.Effects, workers, patch => clips[patch.Name].Takes = cache.Effect(patch));
            cache.Tidy();
        });
    }

    void LoadSong(SoundClip clip, Lazy<Score> score)
    {
        lock (songGate)
        {
            if (!songs.Add(clip)) return;
            // On a thread of its own, since the first music must not wait behind all effects. One song at a time, for the memory
            // that baking takes, and the one that plays before the one that is only prepared.
            lastSong = lastSong.ContinueWith(_ =>
            {
                var cache = opened.Task.Result;
                clip.Song = cache.Song(score.Value);
                cache.Tidy();
            }, TaskContinuationOptions.LongRunning);
        }
    }
}

using Tolvane.Engine;
using Tolvane.Engine.Sound;

namespace Tolvane.Core;

/// Plays all short effects of the game.
public sealed class StaticAudioSource : Component
{
    SoundSource? source;

    public static StaticAudioSource? instance => App.Current.Single<StaticAudioSource>();

    protected override void Awake()
    {
        if (BecomePersistentSingle<StaticAudioSource>()) source = Find<SoundSource>() ?? Node.Add<SoundSource>();
    }

    public static void Play(ClipVolumeData? clipData, bool oneShot)
    {
        if (clipData?.GetAudio() is not { } clip) return;
        if (instance == null) CreateInstance();
        instance!.source!.PlayOnce(clip, clipData.volume);
    }

    public static void CreateInstance() => App.Current.Add(new("Static Audio Source") { Components = { new StaticAudioSource() } });
}

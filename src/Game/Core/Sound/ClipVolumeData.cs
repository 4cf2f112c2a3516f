using Tolvane.Engine;
using Tolvane.Engine.Sound;

namespace Tolvane.Core.Sound;

/// A sound of the game: one clip, or several of which each play takes one.
public sealed class ClipVolumeData : Asset
{
    public bool isArray;
    public SoundClip? audioClip;
    public SoundClip[] audioClips = [];
    public float volume = 1;

    public SoundClip? GetAudio() => isArray && audioClips.Length > 0 ? App.Current.Dice.Pick(audioClips) : audioClip;
}

using Tolvane.Engine;
using Tolvane.Engine.Sound;

namespace Tolvane.Core;

/// <summary>A sound with its volume: one clip, or several, from which a random one is played each time.</summary>
public sealed class ClipVolumeData : Asset
{
    public bool isArray;
    public SoundClip? audioClip;
    public SoundClip[] audioClips = [];
    public float volume = 1;

    public SoundClip? GetAudio() => isArray && audioClips.Length > 0 ? App.Current.Dice.Pick(audioClips) : audioClip;
}

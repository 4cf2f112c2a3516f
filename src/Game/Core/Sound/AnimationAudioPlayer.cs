using Tolvane.Engine;

namespace Tolvane.Core.Sound;

/// Lets animation events play sound effects.
public sealed class AnimationAudioPlayer : Component
{
    public bool active = true;

    public void PlayAudio(ClipVolumeData? clipData)
    {
        if (active) StaticAudioSource.Play(clipData, oneShot: true);
    }
}

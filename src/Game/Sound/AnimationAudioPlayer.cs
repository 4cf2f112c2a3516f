using Tolvane.Core;
using Tolvane.Engine;

namespace Tolvane.Sound;

/// <summary>Lets animation events play sound effects.</summary>
public sealed class AnimationAudioPlayer : Component
{
    public bool active = true;

    public void PlayAudio(ClipVolumeData? clipData)
    {
        if (active) StaticAudioSource.Play(clipData, oneShot: true);
    }
}

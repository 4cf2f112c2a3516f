using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Core.Sound;

/// Plays a sound on click. Add it before the control, whose click may deactivate the node.
public sealed class ButtonSfx : Component, IClicked
{
    public ClipVolumeData? audioData;

    public void OnPointerClick(Pointer pointer) => Play();

    public void Play() => StaticAudioSource.Play(audioData, oneShot: false);
}

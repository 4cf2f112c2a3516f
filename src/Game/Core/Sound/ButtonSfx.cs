using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Core.Sound;

/// Lets a control be heard when it is tapped. Stands before the control, which may take its own node away.
public sealed class ButtonSfx : Component, IClicked
{
    public ClipVolumeData? audioData;

    public void OnPointerClick(Pointer pointer)
    {
        if (Find<Control>() is not { IsInteractable: false }) Play();
    }

    public void Play() => StaticAudioSource.Play(audioData, oneShot: false);
}

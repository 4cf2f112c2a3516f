using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus;

namespace Tolvane.Core.Sound;

/// Plays a sound on click. Add it before the control, whose click may deactivate the node.
public sealed class ButtonSfx : Component, IClicked
{
    public ClipVolumeData? audioData;

    /// In its place while the button's state refuses presses.
    public ClipVolumeData? refusal;

    public void OnPointerClick(Pointer pointer) => Play();

    public void Play() =>
        StaticAudioSource.Play(TryFind<StateSwitch>(out var state) && state.IsRefusing ? refusal : audioData, oneShot: false);
}

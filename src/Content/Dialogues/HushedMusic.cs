using Tolvane.Engine;

namespace Tolvane.Content.Dialogues;

/// The music steps back while this is shown.
sealed class HushedMusic : Component
{
    const float Level = 0.55f;

    protected override void OnEnable() => App.Mixer.MusicLevel = Level;
    protected override void OnDisable() => App.Mixer.MusicLevel = 1;
}

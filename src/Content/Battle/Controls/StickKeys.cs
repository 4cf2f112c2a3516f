using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Input;

namespace Tolvane.Content.Battle;

/// Makes the keys drag far enough to run and not far enough to swipe, whatever the window's shape.
sealed class StickKeys : Component
{
    SteeredByKeys keys = null!;

    protected override void Awake() => keys = Get<SteeredByKeys>();
    protected override void Update() => keys.reach = GlobalSettings.pressError * 1.6f / Node.WorldScale.Y;
}

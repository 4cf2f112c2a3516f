using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Input;

namespace Tolvane.Content.Fight.Battle;

/// <summary>
/// Sets how far the movement keys push the joystick: far enough to run, but not so far that the game sees a swipe. It works at any window size.
/// </summary>
sealed class StickKeys : Component
{
    SteeredByKeys keys;

    protected override void Awake() => keys = Get<SteeredByKeys>();
    protected override void Update() => keys.reach = GlobalSettings.pressError * 1.6f / Node.WorldScale.Y;
}

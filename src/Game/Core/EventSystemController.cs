using Tolvane.Engine;

namespace Tolvane.Core;

/// <summary>
/// Switches pointer input and the back key off for all menus, for example during animations. `SceneLoaderMain` switches both on again when it unloads
/// scenes.
/// </summary>
public static class EventSystemController
{
    public static void Disable() => App.Current.Interface.TakesInput = false;
    public static void Enable() => App.Current.Interface.TakesInput = true;

    // Not used by the game itself

    public static bool isEnabled => App.Current.Interface.TakesInput;
}

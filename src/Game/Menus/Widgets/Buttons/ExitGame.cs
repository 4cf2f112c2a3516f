using Tolvane.Engine;

namespace Tolvane.Menus.Widgets;

public sealed class ExitGame : Component
{
    public void Exit() => App.Quit();
}

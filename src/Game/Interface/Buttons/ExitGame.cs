using Tolvane.Engine;

namespace Tolvane.Interface;

public sealed class ExitGame : Component
{
    public void Exit() => App.Quit();
}

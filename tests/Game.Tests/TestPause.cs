using Tolvane.Stages;

namespace Tolvane.Tests;

/// The battle pause as a test wants it, without a menu on the screen.
static class TestPause
{
    public static void Begin() => BattlePause.Current.Hold(typeof(TestPause));
    public static void End() => BattlePause.Current.LetGo(typeof(TestPause));
}

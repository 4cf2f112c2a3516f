using Tolvane.Content.Enemies.Bosses;
using Tolvane.Stages.Screens;

namespace Tolvane.Tests.Enemies;

public class PauseTests
{
    /// What they have shot, thrown or laid goes on.
    [Theory, InlineData("d300"), InlineData("mega-d300"), InlineData("virevuv")]
    public void Nobody_is_hurt_while_the_battle_is_paused(string boss)
    {
        using var t = Play.Scene(Duels.SceneOf(boss, isHard: true));
        t.Player.hpVital.Init(100_000, 100_000);
        for (var i = 0; i < 25; i++)
        {
            t.Seconds(1.7);
            PauseButton.isPaused = true;
            t.Frames(1);
            var before = t.Player.hpVital.current;
            t.Seconds(6);
            Assert.Equal(before, t.Player.hpVital.current);
            PauseButton.isPaused = false;
        }
    }
}

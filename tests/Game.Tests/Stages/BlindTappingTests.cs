using Tolvane.Content.Fight.Bots;
using Tolvane.Engine.Input;
using Tolvane.Fight.Roguelite;
using Tolvane.Fight.Stages;

namespace Tolvane.Tests.Stages;

public class BlindTappingTests
{
    /// <summary>A lucky brawler may take no damage, so the test plays several runs.</summary>
    [Fact]
    public void Walking_right_and_attacking_costs_health_in_the_second_stage()
    {
        var isHurt = new bool[5];
        Parallel.For(0, isHurt.Length, i => isHurt[i] = IsHurt(seed: i + 1));
        Assert.InRange(isHurt.Count(static hurt => hurt), 3, isHurt.Length);
    }

    static bool IsHurt(int seed)
    {
        using var play = Play.Battle(new AutoplayPlan("1-2").AsBalanced(), seed);
        for (var beat = 0; beat < 800 && !BaseStage.IsFightOver; beat++)
        {
            PerkSystem.instance.OpenSelection?.Cards[0].OnClick();
            if (beat % 8 == 0) play.Hold(Key.D);
            if (beat % 8 == 3) play.Release(Key.D);
            if (beat % 8 >= 3) play.Tap(Key.J);
            var before = play.Player.hpVital.current;
            play.Seconds(0.25);
            if (play.Player.hpVital.current < before) return true;
        }
        return false;
    }
}

using Tolvane.Combat;
using Tolvane.Engine;
using Tolvane.Engine.Input;

namespace Tolvane.Tests.Brawlers;

/// What a player's hands do in the yard.
public sealed class HandsTests
{
    static Character FirstDummy(Play t)
    {
        var fighters = new List<Character>();
        t.App.FindAll(fighters);
        return fighters.Where(fighter => fighter != t.Player).MinBy(fighter => fighter.Node.WorldPosition.X)!;
    }

    static void StandBefore(Play t, Character foe, float distance = 1.3f) =>
        t.Player.SetNewPosition(foe.Node.WorldPosition - new System.Numerics.Vector2(distance, 0));

    [Fact]
    public void A_brawler_crosses_the_screen_in_three_seconds_and_stops_at_once()
    {
        using var t = Play.Scene("training");
        t.Player.SetNewPosition(new(1, -0.7f));
        t.Hold(Key.D);
        t.Frames(3);
        var from = t.Player.Node.WorldPosition.X;
        t.Seconds(1);
        Assert.Equal(3.6f, t.Player.Node.WorldPosition.X - from, 0.15f);
        t.Release(Key.D);
        t.Frames(4);
        var stopped = t.Player.Node.WorldPosition;
        t.Frames(10);
        Assert.Equal(stopped, t.Player.Node.WorldPosition);
    }

    [Fact]
    public void Five_taps_are_a_string_that_leaves_the_foe_no_moment_and_ends_in_a_smash()
    {
        using var t = Play.Scene("training");
        var foe = FirstDummy(t);
        StandBefore(t, foe);
        t.Frames(5);
        var full = foe.hpVital.current;
        t.Tap(Key.J);
        Assert.InRange(1 + t.Until(() => foe.hpVital.current < full), 1, 9);
        for (var step = 1; step < 5; step++)
        {
            var before = foe.hpVital.current;
            t.Until(() => t.Action.attackTimer < 0.2f);
            t.Tap(Key.J);
            t.Until(() => t.Action.AttackCounter == step, 0.5);
            t.Until(() => foe.hpVital.current < before, 0.4);
            Assert.True(foe.action.isFlinching || foe.movement.isAirborne);
        }
        var place = foe.Node.WorldPosition.X;
        t.Until(() => foe.action.isDown);
        Assert.True(foe.Node.WorldPosition.X - place > 2);
    }
}

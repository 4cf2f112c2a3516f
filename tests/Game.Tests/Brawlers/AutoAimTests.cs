using System.Numerics;
using Tolvane.Core;
using Tolvane.Engine.Physics;

namespace Tolvane.Tests.Brawlers;

/// Turning and snapping to a target. The run to a farther one is in HandsTests.
public sealed class AutoAimTests
{
    [Theory]
    [InlineData(1.3f, false, false), InlineData(1.8f, false, true), InlineData(1.8f, true, false)]
    public void An_attack_turns_to_an_enemy_behind_and_snaps_to_one_just_out_of_reach_unless_blocked(float distance, bool isBlocked, bool snaps)
    {
        using var t = Play.Scene("training");
        t.StandBefore(t.FirstFoe(), distance);
        t.Player.Flip(true);
        var from = t.Player.Node.WorldPosition;
        if (isBlocked)
            t.App.Add(new("post")
            {
                Position = from + new Vector2(0.7f, 0),
                Layer = Layers.Obstacle,
                Components = { new BoxCollider { Size = new(0.2f) } },
            });
        t.Frames(2);
        t.Action.Attack();
        var reach = t.Action.normalAttackHitValues[0];
        var shift = snaps ? distance - reach.rightFacingOffset - reach.attackHitSize.X / 2 : 0;
        Assert.Equal(shift, t.Player.Node.WorldPosition.X - from.X, 0.01f);
        Assert.Equal((false, !isBlocked), (t.Player.isFlipped, t.Action.isAttacking));
    }
}

using System.Numerics;
using Tolvane.Combat;
using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Puppets;

namespace Tolvane.Content.Animation;

/// Lifts a brawler's drawing to a juggled foe, whom the rules let him hit from the floor. A clip with a leap jumps as written;
/// any other blow hops when all foes in reach fly above its fist.
public sealed class BodyLeap : Component
{
    /// A finisher strikes this much higher than the hips of a standing foe, so it need not jump the whole height.
    const float FinisherHeadStart = 0.45f;

    /// A fist this far above a flying foe's node touches his back.
    const float Underside = 0.55f;

    /// Frames of a hop, counted from the blow.
    const float HopRise = 4, HopHold = 2, HopLanding = 7;

    /// World units a second at which the drawing drops when a leap is cut short.
    const float DropSpeed = 9;

    /// At this height the legs of a hop are drawn up all the way.
    const float TuckHeight = 0.35f;

    /// Where foes count as in reach: ahead, behind, and to either side of the lane.
    const float Ahead = 1.9f, Behind = 0.3f, Lane = 0.55f;

    public Character character = null!;

    readonly List<Enemy> foes = [];
    PuppetRenderer body = null!;
    Animator animator = null!;
    float height;

    public static float FinisherHeight(float foeHeight) => MathF.Max(0, foeHeight - FinisherHeadStart);

    protected override void Awake()
    {
        body = Get<PuppetRenderer>();
        animator = Get<Animator>();
    }

    protected override void OnDisable()
    {
        body.Lift = 0;
        body.Tuck = 0;
    }

    protected override void LateUpdate()
    {
        body.Lift = MathF.Max(0, body.Lift - DropSpeed * Time.Delta);
        if (animator.Clip is Clip { Leap: { } leap })
        {
            if (animator.Frame < leap.Arrive) height = FinisherHeight(FoeHeights().Highest);
            body.Lift = height * leap.ShareAt(animator.Frame);
            body.Tuck = 0;
            return;
        }
        if (animator.Clip is Clip clip && animator.State is "attack" or "chargeAttack" && HitFrame(clip) is { } hit) Hop(clip, hit);
        body.Tuck = MathF.Min(1, body.Lift / TuckHeight);
    }

    void Hop(Clip clip, float hit)
    {
        if (animator.Frame < hit)
        {
            var fist = body.Rig!.StrikingPoint(clip, hit, body.Puppet!.Views);
            var foe = FoeHeights().Lowest;
            height = fist is { } point && foe > 0 ? MathF.Max(0, foe + Underside + point.Y / Puppet.UnitsPerWorldUnit) : 0;
        }
        var hop = new ClipLeap(MathF.Max(0, hit - HopRise), hit, hit + HopHold, hit + HopLanding);
        body.Lift = MathF.Max(body.Lift, height * hop.ShareAt(animator.Frame));
    }

    /// Of its first blow.
    public static float? HitFrame(AnimationClip clip)
    {
        foreach (var clipEvent in clip.Events)
            if (clipEvent is { Operation: "ActivateAttack", Frame: > 0 }) return clipEvent.Frame;
        return null;
    }

    /// Both are 0 when nobody is in reach.
    (float Lowest, float Highest) FoeHeights()
    {
        float? lowest = null;
        var highest = 0f;
        foes.Clear();
        App.FindAll(foes);
        foreach (var foe in foes)
        {
            if (foe.action.isDown || foe.action.isDead || !IsInReach(foe.Node.WorldPosition - character.Node.WorldPosition)) continue;
            var flies = foe.action.knockUpController is { isActive: true } flight ? flight.knockUpTransform.Position.Y : 0;
            lowest = MathF.Min(lowest ?? flies, flies);
            highest = MathF.Max(highest, flies);
        }
        return (lowest ?? 0, highest);
    }

    bool IsInReach(Vector2 way) => MathF.Abs(way.Y) < Lane && (character.isFlipped ? -way.X : way.X) is > -Behind and < Ahead;
}

using System.Numerics;
using Tolvane.Brawlers.Kits;
using Tolvane.Combat;
using Tolvane.Combat.Skills;
using Tolvane.Content.Combat;
using Tolvane.Content.Fighters;
using Tolvane.Content.Spectacle;
using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Effects;

using static Tolvane.Content.Brawlers.Kits.KitParts;

namespace Tolvane.Content.Brawlers.Kits;

/// Throws grill smoke; his burst is a chili beam.
static class TeyanKit
{
    /// The beam hits once every four frames.
    static readonly AnimationGraph Strikes = new("beam", [], new AnimationState("idle")
    {
        Clip = new NodeClip { Frames = 4, Loop = true, Tracks = [], Events = [new(1, "DetectCollision")] },
    });

    public static void Equip(TeyanAction action, TeyanAnimationController driver, FighterBody body)
    {
        action.specialAttackClips = [body.Drawing.Clip("special"), body.Drawing.Clip("specialEnd")];
        action.secondHandSmoke = Thrown("props/smokeCloud", "", Blow(AttackType.CHARGE, 120, new(1.2f, 0.8f), Strength.Medium), distance: 4,
            seconds: 0.7f);
        action.secondHandSmoke.Node.Children.Add(Fx.Group("wake",
            Fx.Part(Fx.Puffs(Energies.Smoke.Bright, rate: 22, HandHeight, spread: 0.9f)),
            Fx.Part(Fx.Sparks(Energies.Chili, rate: 20, HandHeight, new(0, 1))),
            Fx.Part(new Glow { colors = Energies.Chili, radius = 1, brightness = 0.5f })));
        action.bloodBurst = Beam(Blow(AttackType.SPECIAL, 110, new(1, 0.9f), Strength.Medium), hand: new(1.05f, 1.02f));
        AddChargeEffect(driver);
        Fx.AddBurstLook(action, Energies.Chili);
    }

    /// `hand` is where it is drawn from, relative to where it is started.
    public static BloodBurst Beam(AttackHitValues blow, Vector2 hand)
    {
        // The look follows the head; the node that the beam stretches only marks where it starts.
        var start = new SceneNode("start") { Position = hand };
        var head = Fx.Star(Energies.Chili, hand, radius: 1.1f);
        var ring = Fx.Star(Energies.Chili, hand + new Vector2(0.25f, 0), radius: 0.62f);
        var chilies = Fx.Tossed("chili", rate: 12, head);
        chilies.lowest = hand.Y;
        chilies.highest = hand.Y;
        var beam = new BloodBurst
        {
            beamSprite = start,
            beamHead = head,
            beamRing = ring,
            attackHitValues = blow,
            beamGrowth = new(34, 0),
            maxXLength = 10,
            resetXLength = 0,
            duration = 1,
        };
        var root = Root(beam);
        root.Components.Add(new Animator { Graph = Strikes });
        SceneNode[] parts = [start, head, ring, Fx.Beam(Energies.Chili, hand, head, radius: 0.46f), Fx.Part(chilies)];
        foreach (var part in parts) root.Children.Add(part);
        return beam;
    }
}

using System.Numerics;
using Tolvane.Brawlers.Kits;
using Tolvane.Combat;
using Tolvane.Combat.Skills;
using Tolvane.Content.Combat;
using Tolvane.Content.Fighters;
using Tolvane.Content.Props;
using Tolvane.Engine;
using Tolvane.Engine.Animation;

using static Tolvane.Content.Brawlers.Kits.KitParts;

namespace Tolvane.Content.Brawlers.Kits;

/// Throws grill smoke; his burst is a chili beam.
static class TeyanKit
{
    public static void Equip(TeyanAction action, TeyanAnimationController driver, FighterBody body)
    {
        action.specialAttackClips = [body.Drawing.Clip("special"), body.Drawing.Clip("specialEnd")];
        action.secondHandSmoke = Thrown("props/smokeCloud", "", Blow(AttackType.CHARGE, 120, new(1.2f, 0.8f), Strength.Medium), distance: 4,
            seconds: 0.7f);
        action.bloodBurst = Beam(Blow(AttackType.SPECIAL, 110, new(1, 0.9f), Strength.Medium));
        AddChargeEffect(driver);
    }

    static BloodBurst Beam(AttackHitValues blow)
    {
        // One length of the drawing goes from 0 to 100 of its own units.
        const float Length = 100 / 214f;
        var hand = new Vector2(1.05f, 1.02f);
        // Played by the beam itself, whose clip says when it strikes.
        var sprite = new SceneNode("figure") { Position = hand, Components = { new PuppetRenderer { figure = "props/beam" } } };
        var (head, ring) = (Figure("props/beamHead", "", hand.X, hand.Y), Figure("props/beamRing", "", hand.X, hand.Y));
        var beam = new BloodBurst
        {
            beamSprite = sprite,
            unitLength = Length,
            beamHead = head,
            beamRing = ring,
            attackHitValues = blow,
            beamGrowth = new(34, 0),
            maxXLength = 10,
            resetXLength = 0,
            duration = 1,
        };
        var root = Root(beam);
        root.Components.Add(new Animator { Graph = PropGraph.Still });
        foreach (var part in (SceneNode[])[sprite, head, ring]) root.Children.Add(part);
        return beam;
    }
}

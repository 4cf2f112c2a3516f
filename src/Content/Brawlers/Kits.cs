using System.Numerics;
using Tolvane.Brawlers.Kits;
using Tolvane.Combat;
using Tolvane.Combat.Skills;
using Tolvane.Content.Combat;
using Tolvane.Content.Fighters;
using Tolvane.Content.Props;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Effects;
using Tolvane.Engine.Physics;

namespace Tolvane.Content.Brawlers;

/// What only one brawler has: things that leave the hands, and how long the burst takes.
static class Kits
{
    /// Where most of them leave the hands, over the floor.
    const float HandHeight = 1;

    public static void Teyan(TeyanAction action, TeyanAnimationController driver, FighterBody body)
    {
        action.specialAttackClips = [body.Drawing.Clip("special"), body.Drawing.Clip("specialEnd")];
        action.secondHandSmoke = Thrown("props/smokeCloud", "", Blow(AttackType.CHARGE, 120, new(1.2f, 0.8f), Strength.Medium), distance: 4,
            seconds: 0.7f);
        action.bloodBurst = Beam(Blow(AttackType.SPECIAL, 110, new(1, 0.9f), Strength.Medium));
        AddChargeEffect(driver);
    }

    public static void Divuz(DivuzAction action, DivuzAnimationController driver, FighterBody body)
    {
        action.mClipSpecialAttack = Burst(body, loopSeconds: 0.667f);
        var blow = Blow(AttackType.SPECIAL, 150, new(1, 0.9f), Strength.Medium);
        action.punches =
        [
            Thrown("props/glove", "", blow, distance: 7, seconds: 0.5f),
            Thrown("props/glove", "leather:#2f6ff0", blow, distance: 7, seconds: 0.5f),
        ];
    }

    public static void Viraz(VirazAction action, VirazAnimationController driver, FighterBody body)
    {
        action.mClipSpecialAttack = Burst(body, loopSeconds: 1);
        action.fan = Flying("props/fan", Blow(AttackType.CHARGE, 150, new(1.2f, 0.7f), Strength.Medium), HandHeight, speed: 6, every: 0.15f,
            seconds: 1.4f);
        action.twister = Flying("props/twister", Blow(AttackType.SPECIAL, 160, new(2.2f, 1.4f), Strength.Medium), 0, speed: 1.6f,
            every: 0.3f, seconds: 3.2f);
        AddChargeEffect(driver);
    }

    static MultiAnimationClipModifier Burst(FighterBody body, float loopSeconds) => new()
    {
        clips =
        [
            new() { animationClip = body.Drawing.Clip("special") },
            new() { animationClip = body.Drawing.Clip("specialLoop"), desiredDuration = loopSeconds },
            new() { animationClip = body.Drawing.Clip("specialEnd") },
        ],
    };

    static AttackHitValues Blow(AttackType type, int power, Vector2 size, Strength strength)
    {
        var blows = App.Current.State<Blows>();
        return new()
        {
            attackType = type, powerPercentage = power, attackHitSize = size, onHitEffect = blows.SparkOf(strength),
            onHitFlairs = blows.FlairsOf(strength),
        };
    }

    static void AddChargeEffect(BrawlerAnimationController driver)
    {
        driver.chargeReadyEffect = new("charge") { Position = new(-0.5f, HandHeight),
            Components = { new EffectRenderer { effect = "charge", SortingLayer = 1 } } };
        driver.Node.Children.Add(driver.chargeReadyEffect);
    }

    static SceneNode Figure(string figure, string skin, float x, float y) => new("figure")
    {
        Position = new(x, y),
        Components = { new PuppetRenderer { figure = figure, skin = skin }, new Animator { Graph = PropGraph.Still } },
    };

    static SecondHandSmoke Thrown(string figure, string skin, AttackHitValues blow, float distance, float seconds)
    {
        var thrown = new SecondHandSmoke
        {
            hitTags = [GlobalConstants.ENEMY_TAG], hitValues = blow, throwDistance = distance, throwDuration = seconds, destroyOnEnd = true,
            spawnOffset = new(1, 0),
            isObstacleColliding = false,
        };
        Root(thrown).Children.Add(Figure(figure, skin, 0, HandHeight));
        return thrown;
    }

    static VirazFanAccelerated Flying(string figure, AttackHitValues blow, float height, float speed, float every, float seconds)
    {
        var flying = new VirazFanAccelerated { hitValues = blow, startSpeed = speed, endSpeed = speed * 1.5f, hitInterval = every,
            timeToLive = seconds };
        var root = Root(flying);
        root.Components.Add(new Body());
        root.Components.Add(new BoxCollider { Size = blow.attackHitSize, IsTrigger = true });
        root.Children.Add(Figure(figure, "", 0, height));
        return flying;
    }

    static SceneNode Root(Component component)
    {
        var root = new SceneNode(component.GetType().Name) { IsActive = false, Components = { component } };
        root.Components.Add(new CharacterZSorter { baseTransform = root, zSortingOffset = -0.05f });
        return root;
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
            beamSprite = sprite, unitLength = Length, beamHead = head, beamRing = ring, attackHitValues = blow,
            beamGrowth = 34, maxXLength = 10, resetXLength = 0, duration = 1,
        };
        var root = Root(beam);
        root.Components.Add(new Animator { Graph = PropGraph.Still });
        foreach (var part in (SceneNode[])[sprite, head, ring]) root.Children.Add(part);
        return beam;
    }
}

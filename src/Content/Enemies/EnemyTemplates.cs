using Tolvane.Combat;
using Tolvane.Combat.Skills;
using Tolvane.Content.Combat;
using Tolvane.Content.Fighters;
using Tolvane.Content.Interface;
using Tolvane.Content.Props;
using Tolvane.Core;
using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Effects;
using Tolvane.Engine.Physics;
using Tolvane.Stages;

namespace Tolvane.Content.Enemies;

/// The templates of all enemies by name, each made when it is first asked for.
public sealed class EnemyTemplates
{
    const float BarrelHeight = 0.95f;

    static readonly Dictionary<string, Func<SceneNode>> Makers = new()
    {
        ["siga"] = static () => new EnemyKind("siga") { HpFactor = 0.75f, Speed = 2.3f, AttackClips = 2 }.Build(new SigaAction()),
        ["combo"] = static () => new EnemyKind("combo") { Blow = 90, Speed = 2.6f, EngagingPause = 0.4f, AttackClips = 3 }.Build(new ComboEnemyAction()),
        ["tanky"] = Tanky,
        ["ranged"] = Ranged,
        ["charger"] = Charger,
        ["aswang"] = Aswang,
        ["shielded"] = Shielded,
        ["thrower"] = Thrower,
        ["manananggal"] = Manananggal,
        ["divuz"] = Divuz,
    };

    static SceneNode Tanky()
    {
        var kind = new EnemyKind("tanky")
        {
            HpFactor = 2.5f, Blow = 200, Speed = 1.6f, EngagingPause = 0.5f,
            Stats = new() { juggleCount = 4, fragmentArmorLevel = 1, fragmentArmorCountEasy = 2, fragmentArmorCountMedium = 3, fragmentArmorCountHard = 4 },
        };
        var graph = EnemyGraph.Special.With("tanky", EnemyGraph.Special.Find("specialLoop")! with { ClipName = "specialStrike" });
        return kind.Build(new TankyAction { sturdyDuration = 6, knockUpCurve = Flight.Curve(2.4f, 0.8f, 0.12f, 2) }, graph: graph, complete: (action, body) =>
        {
            action.specialAttackAnimation = Stretches(body, "special", "specialStrike", "specialEnd");
            body.Moves.Add("special", EnemyKind.BlowOf(kind.Blow));
        });
    }

    /// Fights with his fists alone.
    static SceneNode Divuz()
    {
        var boss = new EnemyKind("divuz")
        {
            HpFactor = 11, Blow = 160, Speed = 2.4f, EngagingPause = 0.5f, AttackClips = 3, BarHeight = 2.4f, Element = WeaknessTriangle.Element.ROCK,
            Stats = new() { juggleCount = 2, fragmentArmorLevel = 2, fragmentArmorCountEasy = 3, fragmentArmorCountMedium = 4, fragmentArmorCountHard = 6 },
        }.Build(new ComboEnemyAction(), graph: EnemyGraph.Plain);
        (boss.Get<Enemy>().IsBoss, boss.Get<Enemy>().bossData) = (true, new() { Name = "divuz", bossName = "DIVUZ" });
        return boss;
    }

    static SceneNode Ranged()
    {
        var kind = new EnemyKind("ranged") { HpFactor = 0.6f, EngagingPause = 1.4f, Distance = 3.5f, Reach = 5 };
        return kind.Build(new RangedEnemyAction { horizontalProjectile = Shot(80) }, complete: static (_, body) => body.Moves.Add("shot", EnemyKind.BlowOf(80)));
    }

    static SceneNode Charger()
    {
        var kind = new EnemyKind("charger") { HpFactor = 1.8f, Blow = 180, EngagingPause = 0.6f };
        // It runs until something stops it, however short the clip is.
        var graph = EnemyGraph.Common.With("charger", new AnimationState("chargeAttack") { Changes = [new("idle", When.Off("charging"))] });
        var action = new ChargingEnemyAction
        {
            arrow = AimArrow(), chargeKnockUp = Flight.Curve(2.6f, 0.8f, 0.12f, 2.4f), dashAttackContinuousMovement = FreeMove(8),
            specialAttackHitValues = EnemyKind.BlowOf(kind.Blow),
        };
        return kind.Build(action, new ChargingEnemyMovement(), new ChargingEnemyController(), new ChargingEnemyAnimationController(), graph, complete: static (action, body) =>
        {
            action.specialAttackHitValues!.attackHitSize = new(1.1f, 0.5f);
            action.actionClips.chargeAttackClip = body.Drawing.Clip("charge");
        });
    }

    static SceneNode Aswang()
    {
        var kind = new EnemyKind("aswang") { HpFactor = 1.3f, Blow = 90, Speed = 2.8f, EngagingPause = 0.35f, AttackClips = 2, BarHeight = 1.6f };
        // She flies on in the last pose of her leap until she has caught somebody or not.
        var graph = EnemyGraph.Special.With("aswang",
            new AnimationState("special") { Changes = [new("specialLoop", When.Triggered("start special loop")), new("idle", When.Triggered("cancel special"))], Ignores = ["cancel attack", "end special"] },
            new AnimationState("specialLoop") { Changes = [new("specialEnd", When.Triggered("cancel special"))], Ignores = ["cancel attack", "end special"] });
        var action = new AswangAction
        {
            arrow = AimArrow(), chargeMovement = FreeMove(7), tapPrompt = TapPrompt(),
            specialAttackHitValues = new() { rightFacingOffset = 2.6f, attackHitSize = new(3.2f, 1.6f) },
            scratchRangeCheck = new() { rightFacingOffset = 0.4f, attackHitSize = new(0.8f, 0.5f) },
        };
        var template = kind.Build(action, controller: new AswangEnemyController(), driver: new AswangEnemyAnimationController(), graph: graph,
            complete: static (action, body) => action.actionClips.chargeAttackClip = body.Drawing.Clip("special"));
        template.Children.Add(action.tapPrompt!);
        return template;
    }

    static SceneNode Shielded()
    {
        var kind = new EnemyKind("shielded") { HpFactor = 1.3f, Blow = 110, Speed = 1.8f };
        var action = new ShieldedAction { blockEffect = App.Current.State<Blows>().Block, specialAttackHitValues = new() { rightFacingOffset = 1, attackHitSize = new(2, 0.6f) } };
        var template = kind.Build(action, graph: EnemyGraph.Armed, hitBox: new ShieldedHitBox(), complete: static (action, body) =>
        {
            body.Driver.randomsFlinch = false;
            body.Moves.Add("item", EnemyKind.BlowOf(110));
            action.mChargeClip = new() { clips = [new() { animationClip = body.Drawing.Clip("charge"), desiredDuration = 1.5f }] };
        });
        // It stays on his arm; what falls is only the end of it.
        var door = new Item { durability = action.shieldStrength };
        template.Children.Add(new("door") { IsActive = false, Components = { door } });
        template.Get<Enemy>().item = door;
        return template;
    }

    static SceneNode Thrower()
    {
        var kind = new EnemyKind("thrower") { HpFactor = 0.75f, EngagingPause = 1.2f };
        var action = new GrenadeAction
        {
            grenade = App.Current.State<PropTemplates>().Get<MolotovBottle>("bottle"), throwStyle = CharacterAction.ThrowStyle.DIRECT_TO_TARGET,
            maxSpecialAttackCount = 1, specialAttackCount = 1, specialAttackHitValues = new() { rightFacingOffset = 2.5f, attackHitSize = new(4, 1.4f) },
            dropItemHitValues = new() { rightFacingOffset = 0.4f },
        };
        return kind.Build(action, complete: static (action, body) => action.actionClips.chargeAttackClip = body.Drawing.Clip("charge"));
    }

    static SceneNode Manananggal()
    {
        var upper = UpperHalf();
        var kind = new EnemyKind("manananggal") { HpFactor = 1.5f, Speed = 2.6f, Views = "lower", BarHeight = 1.4f };
        var action = new ManananggalLowerBodyAction { upperBodyAction = upper.Get<ManananggalUpperBodyAction>() };
        var template = kind.Build(action, controller: new ManananggalLowerBodyEnemyController());
        template.Children.Add(upper);
        return template;
    }

    static SceneNode UpperHalf()
    {
        var kind = new EnemyKind("manananggal upper") { Figure = "manananggal", HpFactor = 0.8f, Blow = 130, Speed = 2.6f, Views = "upper", Distance = 1.6f, BarHeight = 2.4f };
        var graph = EnemyGraph.ShortSpecial;
        AnimationState Plays(string state, string clip) => graph.Find(state)! with { ClipName = clip, Variant = null };
        graph = graph.With("manananggal upper", Plays("idle", "fly"), Plays("walk", "fly"), Plays("run", "fly"), Plays("attack", "swoop"), Plays("flinch", "hurt"),
            Plays("knockUp", "fall"), Plays("special", "bomb"));
        var action = new ManananggalUpperBodyAction
        {
            arrow = AimArrow(), knockUpCurve = Flight.Curve(2.2f, 0.7f, 0.1f, 1.5f), basicAttackRange = new() { rightFacingOffset = 1.3f, attackHitSize = new(2.2f, 0.4f) },
            swoopSkill = new() { cooldown = 4, windUp = 0.6f }, bombingSkill = new() { cooldown = 8, windUp = 0.6f },
        };
        var template = kind.Build(action, controller: new ManananggalUpperBodyEnemyController(), driver: new ManananggalUpperBodyEnemyAnimationController { randomsFlinch = false },
            graph: graph, complete: static (action, body) =>
            {
                action.specialAttackAnimation = Stretches(body, "bomb");
                action.actionClips.attackClips = [body.Drawing.Clip("swoop")];
                action.actionClips.CopyAttackClipsToModified();
                body.Moves.Add("bomb", EnemyKind.BlowOf(130));
                body.Moves.Add("swoop", new ContinuousMovementData { speed = 6, autoEnd = true, duration = 0.25f });
                body.Moves.Add("dash", FreeMove(9, 0.5f));
            });
        foreach (var skill in new[] { action.swoopSkill, action.bombingSkill })
        {
            skill.caster = template.Get<Enemy>();
            template.Components.Add(skill);
        }
        return template;
    }

    /// In whatever direction its owner has set before; without an end it is ended by him too.
    static ContinuousMovementData FreeMove(float speed, float seconds = 0) =>
        new() { speed = speed, hasOwnRotation = false, isTowardFacingDirection = false, autoEnd = seconds > 0, duration = seconds };

    static SceneNode TapPrompt()
    {
        var pulse = new NodeClip { Frames = 12, Loop = true, Tracks = [Track.Scale((0, 1), (4, 1.25f), (12, 1))] };
        return new("tap prompt")
        {
            Children =
            {
                new("words")
                {
                    Position = new(0, 2.3f),
                    Components = { new WorldText { content = "TAP!", size = 0.3f, tint = Look.Gold, SortingLayer = 6 }, new ClipPlayer { defaultClip = pulse, playsWhenSwitchedOn = true } },
                },
            },
        };
    }

    static ChargeDirectionArrow AimArrow()
    {
        var arrow = new ChargeDirectionArrow();
        _ = new SceneNode("arrow") { Components = { new EffectRenderer { effect = "aimArrow", SortingLayer = -1 }, arrow } };
        return arrow;
    }

    /// Slow enough to be stepped aside from.
    static HorizontalProjectile Shot(int power)
    {
        var drawing = new PuppetRenderer { figure = "props/shot" };
        var shot = new HorizontalProjectile
        {
            speed = 6, maxTimeToLive = 3, xForwardOffset = 1.2f, hitTags = [GlobalConstants.PLAYER_TAG], attackHitValues = EnemyKind.BlowOf(power),
        };
        var root = new SceneNode("shot")
        {
            Components = { new BoxCollider { Size = new(0.4f, 0.2f), IsTrigger = true }, shot },
            Children =
            {
                new("figure")
                {
                    Position = new(0, BarrelHeight),
                    Components = { drawing, new ClipPlayer { defaultClip = App.Current.State<Gallery>().Figure("props/shot").Clip("idle"), playsWhenSwitchedOn = true } },
                },
            },
        };
        drawing.floor = root;
        root.Components.Add(new CharacterZSorter { baseTransform = root });
        return shot;
    }

    static MultiAnimationClipModifier Stretches(FighterBody body, params string[] clips) =>
        new() { clips = [.. clips.Select(clip => new AnimationClipModifier { animationClip = body.Drawing.Clip(clip) })] };

    readonly Dictionary<string, Enemy> made = [];

    public static IEnumerable<string> Names => Makers.Keys;

    public Enemy this[string name]
    {
        get
        {
            if (!made.TryGetValue(name, out var template)) made[name] = template = Makers[name]().Get<Enemy>();
            return template;
        }
    }
}

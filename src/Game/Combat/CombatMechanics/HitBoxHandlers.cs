using System.Numerics;
using Tolvane.Brawlers;
using Tolvane.Combat.Buffs;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Physics;
using Tolvane.Roguelite;
using Tolvane.Stages;
using Tolvane.Stages.Props;

namespace Tolvane.Combat.CombatMechanics;

/// A hit may explode and damage everything around its target. Has its own pipeline and buffers, because the hit that caused it is still
/// being processed.
public sealed class ExplosiveBurstHandlerProvider : HandlerProvider<HitBoxHandler>
{
    public AAttackInstanceProvider _attackInstanceProvider = null!;
    public AttackHitValues _hitValues = null!;
    public SceneNode? _vfx;
    public float _splashChance, _splashDamage = 0.1f;
    public Buff _perkBuff = null!;

    public override HitBoxHandler GetHandler(Character character) => new Handler(this, character);

    sealed class Handler : HitBoxHandler
    {
        readonly ExplosiveBurstHandlerProvider values;
        readonly Character character;
        readonly IAttack attack;
        readonly DefaultDamagePipeline pipeline;
        readonly SplashAttack splash = new();
        readonly PositionTargetsProvider targets;

        public Handler(ExplosiveBurstHandlerProvider values, Character character)
        {
            this.values = values;
            this.character = character;
            pipeline = new(character);
            attack = values._attackInstanceProvider.GetAttack(character);
            attack.HitModifierHandler = attack.HitModifierHandler?.SetNext(splash) ?? splash;
            const int slots = GlobalConstants.MAX_NON_ALLOC_ARRAY_LENGTH;
            targets = new(character, values._hitValues, default, new Collider[slots], new HitBox?[slots]);
        }

        protected override void Apply(in HitBox.HitResult result, AttackProperty property)
        {
            if (!result.isHit || BuffService.GetBuffInstance(values._perkBuff.id, character) == null) return;
            if (App.Current.Dice.Share() >= values._splashChance) return;
            splash.Attack = (int)MathF.Ceiling(values._splashDamage * result.damage);
            DevLog.Write($" Slash of {result.damage}: {splash.Attack}");
            var place = result.target!.Node.WorldPosition;
            targets.CastOrigin = place;
            targets.Exclude = result.target.character;
            pipeline.Process(attack);
            pipeline.DoAttack(values._hitValues, targets);
            values._vfx?.Copy(at: place);
        }
    }

    /// The splash strikes with a share of the blow that caused it.
    sealed class SplashAttack : HitPropertyModifier
    {
        public int Attack;

        protected override void Apply(HitProperties hit, AttackProperty? property) => hit.Attack = Attack;
    }
}

/// Drops a random consumable.
public sealed class CharacterConsumableItemSpawner(ConsumableItem[] items)
{
    public ConsumableItem? Spawn(Vector2 position) =>
        items.Length == 0 ? null : App.Current.Dice.Pick(items).Copy(Section.activeSection?.Node, position);
}

public sealed class FeastPerkHitBoxHandlerProvider : HandlerProvider<HitBoxHandler>
{
    public FeastPerkBuff _buff = null!;
    public ConsumableItem[] _foodItems = [];
    public int _killRequirements;

    public override HitBoxHandler GetHandler(Character character) => new Handler(_buff, _killRequirements, new(_foodItems), character);

    sealed class Handler(FeastPerkBuff buff, int killRequirement, CharacterConsumableItemSpawner spawner, Character character)
        : HitBoxHandler
    {
        protected override void Apply(in HitBox.HitResult result, AttackProperty property)
        {
            if (!result.isKill || PerkSystem.instance is not { HasFeast: true }) return;
            if (BuffService.GetBuffInstance(buff.id, character) is not FeastPerkBuff instance) return;
            instance.Stack++;
            if (killRequirement > 0 && instance.Stack % killRequirement == 0) spawner.Spawn(result.target!.Node.WorldPosition);
        }
    }
}

public sealed class ScavengerPerkHitBoxHandlerProvider : HandlerProvider<HitBoxHandler>
{
    public ConsumableItem[] _foodItems = [];
    public float _spawnRate;

    public override HitBoxHandler GetHandler(Character character) => new Handler(_spawnRate, new(_foodItems));

    sealed class Handler(float rate, CharacterConsumableItemSpawner spawner) : HitBoxHandler
    {
        protected override void Apply(in HitBox.HitResult result, AttackProperty property)
        {
            if (result.target == null || PerkSystem.instance is not { HasScavenger: true }) return;
            if (App.Current.Dice.Between(0, 0.99f) < rate) spawner.Spawn(result.target.Node.WorldPosition);
        }
    }
}

/// Critical hits shorten the cooldowns of the jump and charge attacks.
public sealed class LuckyPunchPerkHitBoxHandlerProvider : HandlerProvider<HitBoxHandler>
{
    public float _cdReduction;

    public override HitBoxHandler GetHandler(Character character) => new Handler(_cdReduction);

    sealed class Handler(float seconds) : HitBoxHandler
    {
        protected override void Apply(in HitBox.HitResult result, AttackProperty property)
        {
            if (result.isHit && property.RawDamage is { IsCrit: true } && PerkSystem.instance is { HasLuckyPunch: true })
                new PlayerCooldownHandler().ReduceCooldown(seconds);
        }
    }
}

public sealed class MomentumPerkHitBoxHandlerProvider : HandlerProvider<HitBoxHandler>
{
    public float _cdResetChange;

    public override HitBoxHandler GetHandler(Character character) => new Handler(_cdResetChange);

    sealed class Handler(float chance) : HitBoxHandler
    {
        protected override void Apply(in HitBox.HitResult result, AttackProperty property)
        {
            if (result.isHit && PerkSystem.instance is { HasMomentum: true } && App.Current.Dice.Between(0, 0.99f) < chance)
                new PlayerJumpCooldownHandler().RemoveCooldown();
        }
    }
}

public sealed class StackingPowerPostHitBoxHandlerProvider : HandlerProvider<HitBoxHandler>
{
    public override HitBoxHandler GetHandler(Character character) => new Handler();

    sealed class Handler : HitBoxHandler
    {
        protected override void Apply(in HitBox.HitResult result, AttackProperty property)
        {
            if (result.isKill && PerkSystem.instance is { HasStackingPower: true })
                App.Current.Messages.Publish(new StackingPowerStackSignal(1));
        }
    }
}

/// Knocks up or pushes back each target that a brawler hits.
public sealed class PlayerKnockUpPostHitHandlerProvider : HandlerProvider<HitBoxHandler>
{
    public override HitBoxHandler? GetHandler(Character character) => character is Player player ? new Handler(player) : null;

    sealed class Handler(Player player) : HitBoxHandler
    {
        protected override void Apply(in HitBox.HitResult result, AttackProperty property)
        {
            if (!result.isHit || result.target?.character is not { action.isDead: false } struck) return;
            var move = property.HitProperties!.AttackHitValues;
            if (KnockUpUtility.GetKnockUpEffect(player, struck, move) is { } curve) struck.action.KnockUp(curve);
            else if (move.knockbackData.intensity != 0) move.KnockBack(result.target, player);
        }
    }
}

using Tolvane.Brawlers;
using Tolvane.Engine;
using Tolvane.Progression.Stats;

namespace Tolvane.Combat.Buffs;

/// A buff that changes numbers of one character while it lives. It remembers whom it changed, since another brawler may be in
/// play when it ends, and undoes exactly what it did.
public abstract class StatBuff : Buff
{
    Character? recipient;

    /// Food and the like are for the brawler in play, whoever picked them up.
    protected virtual Character? FindRecipient() => TargetBuffable;

    protected abstract void Change(Character character);
    protected abstract void Undo(Character character);

    public override void OnStart()
    {
        recipient = FindRecipient();
        if (recipient.Alive()) Change(recipient);
        base.OnStart();
    }

    public override void OnEnd(bool isForcedEnd)
    {
        if (recipient.Alive()) Undo(recipient);
        recipient = null;
        base.OnEnd(isForcedEnd);
    }
}

/// For the brawler in play.
public abstract class PlayerStatBuff : StatBuff
{
    protected override Character? FindRecipient() => PlayerCharacterContainer.currentPlayer;
}

/// One bonus to a computed stat, for as long as somebody holds it.
public sealed class StatBonus(CalculationHandler handler, ComputationStat stat)
{
    public void Add(Character character)
    {
        if (character.Find<PlayerStat>() is not { } stats) return;
        stats.BonusStatHandler.AddCalculationHandler(handler);
        character.App.Messages.Publish(new PlayerStatCalculationSignal(stat));
    }

    public void Remove(Character character)
    {
        if (character.Find<PlayerStat>() is not { } stats) return;
        stats.BonusStatHandler.RemoveCalculationHandler(handler);
        character.App.Messages.Publish(new PlayerStatCalculationSignal(stat));
    }

    public static StatBonus Plus(float value, ComputationStat stat) => new(new AddStatCalculationHandler(value, stat), stat);
    public static StatBonus Times(float value, ComputationStat stat) => new(new MultiplyStatCalculationHandler(value, stat), stat);
}

public sealed class MovespeedPercentBuff : StatBuff
{
    public float movementSpeed = 0.5f;
    StatBonus? bonus;

    protected override void Change(Character character) => (bonus = StatBonus.Times(movementSpeed, ComputationStat.M_SPEED)).Add(character);
    protected override void Undo(Character character) => bonus?.Remove(character);
}

public sealed class SpeedBuff : PlayerStatBuff
{
    public float attackSpeed = 0.5f, movementSpeed = 0.5f;
    StatBonus? running, striking;

    protected override void Change(Character character)
    {
        (running = StatBonus.Times(movementSpeed, ComputationStat.M_SPEED)).Add(character);
        (striking = StatBonus.Plus(attackSpeed, ComputationStat.ATTACK_SPEED)).Add(character);
    }

    protected override void Undo(Character character)
    {
        running?.Remove(character);
        striking?.Remove(character);
    }
}

public sealed class RainBuff : StatBuff
{
    public float bonusStaminaRegen = 10, bonusMS = 0.5f;
    StatBonus? running;

    float GetStaminaRegen() => bonusStaminaRegen;

    protected override void Change(Character character)
    {
        character.staminaRegen.Register(GetStaminaRegen);
        (running = StatBonus.Times(bonusMS, ComputationStat.M_SPEED)).Add(character);
    }

    protected override void Undo(Character character)
    {
        character.staminaRegen.Unregister(GetStaminaRegen);
        running?.Remove(character);
    }
}

public sealed class CritBuff : PlayerStatBuff
{
    public float critrate = 0.5f;

    float GetCritRate() => critrate;
    protected override void Change(Character character) => character.critRate.Register(GetCritRate);
    protected override void Undo(Character character) => character.critRate.Unregister(GetCritRate);
}

public sealed class DamageAmpBuff : PlayerStatBuff
{
    public float damageAmp = 0.5f;

    float GetDamageAmp() => damageAmp;
    protected override void Change(Character character) => character.dmgAmp.Register(GetDamageAmp);
    protected override void Undo(Character character) => character.dmgAmp.Unregister(GetDamageAmp);
}

public sealed class LifeStealBuff : StatBuff
{
    public float lifesteal = 0.5f;
    StatBonus? bonus;

    protected override void Change(Character character) => (bonus = StatBonus.Plus(lifesteal, ComputationStat.HP_STEAL)).Add(character);
    protected override void Undo(Character character) => bonus?.Remove(character);
}

public sealed class StaminaAndCooldownBuff : PlayerStatBuff
{
    public float staminaRegen = 0.5f, cooldown = 0.5f;

    float GetStaminaRegen() => staminaRegen;
    float GetCooldown() => cooldown;

    protected override void Change(Character character)
    {
        character.staminaRegen.Register(GetStaminaRegen);
        character.cooldownSpeed.Register(GetCooldown);
    }

    protected override void Undo(Character character)
    {
        character.staminaRegen.Unregister(GetStaminaRegen);
        character.cooldownSpeed.Unregister(GetCooldown);
    }
}

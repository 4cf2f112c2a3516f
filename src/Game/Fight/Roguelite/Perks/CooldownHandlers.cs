using Tolvane.Engine;
using Tolvane.Fight.Stages.Screens;

namespace Tolvane.Fight.Roguelite;

/// <summary>Shortens the cooldowns of the jump and charge buttons on the battle screen.</summary>
public sealed class PlayerCooldownHandler
{
    readonly PlayerJumpCooldownHandler jump = new();
    readonly PlayerChargeCooldownHandler charge = new();

    public void ReduceCooldown(float seconds)
    {
        jump.ReduceCooldown(seconds);
        charge.ReduceCooldown(seconds);
    }
}

public sealed class PlayerJumpCooldownHandler
{
    public void ReduceCooldown(float seconds) => App.Current.Singleton<BattleScreenMenu>()?.jumpAttackButton?.ReduceCooldown(seconds);
    public void RemoveCooldown() => ReduceCooldown(float.MaxValue);
}

public sealed class PlayerChargeCooldownHandler
{
    public void ReduceCooldown(float seconds) => App.Current.Singleton<BattleScreenMenu>()?.chargeButton?.ReduceCooldown(seconds);

    // Not used by the game itself

    public void RemoveCooldown() => ReduceCooldown(float.MaxValue);
}

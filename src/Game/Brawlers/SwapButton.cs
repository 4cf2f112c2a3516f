using Tolvane.Core;

namespace Tolvane.Brawlers;

/// Calls the team mate in. It is there only when one can come.
public sealed class SwapButton : BattleButton
{
    /// Who would come.
    public static Player? Next =>
        PlayerCharacterContainer.instance is { } team && team.GetSwappablePackageIndex() is >= 0 and var index
            ? team.GetPackagePlayer(index) : null;

    public override float CooldownRate => SwapManager.instance?.GetSwapCooldownRate() ?? 0;

    protected override bool IsOffered(Player player) =>
        Next != null && player.energyVital.current >= GlobalConstants.SWAP_ENERGY_COST
            && player.GetController() is { swapEnabled: true, hasControl: true };

    protected override bool IsCharged(Player player) => SwapManager.instance is { isSwapOnCooldown: false };
    protected override bool IsFree(Player player) => SwapManager.instance!.CanSwap();
    protected override void Execute(Player player) => SwapManager.instance!.Swap(ignoreConditions: false);
}

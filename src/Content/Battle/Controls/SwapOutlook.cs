using Tolvane.Brawlers;
using Tolvane.Content.Interface;
using Tolvane.Core;
using Tolvane.Engine;

namespace Tolvane.Content.Battle;

/// Shows in place of the swap button who could come in, in a ring that closes while the energy for it grows.
public sealed class SwapOutlook : Component
{
    /// A child, so that this component runs on while it is hidden.
    public RoundPlate plate = null!;

    protected override void Update()
    {
        var player = PlayerCharacterContainer.currentPlayer;
        plate.Node.IsActive = SwapButton.Next != null && !SwapButton.CanShowButton() && player?.GetController() is { swapEnabled: true };
        if (plate.Node.IsActive) plate.ring = player!.energyVital.current / (float)GlobalConstants.SWAP_ENERGY_COST;
    }
}

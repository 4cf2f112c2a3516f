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
        var share = (player?.energyVital.current ?? 0) / (float)GlobalConstants.SWAP_ENERGY_COST;
        plate.Node.IsActive = share < 1 && SwapButton.Next != null && player?.GetController() is { swapEnabled: true };
        plate.ring = share;
    }
}

using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Stages;

namespace Tolvane.Brawlers;

/// Brings in the other living brawler. Shown only while there is one, and the energy for it.
public sealed class SwapButton : Component
{
    /// A child, so that this component runs on while the control is hidden.
    public Button buttonSwap = null!;
    public Image cooldownImage = null!;

    /// The brawler who would come in.
    public static Player? Next =>
        PlayerCharacterContainer.instance is { } team && team.GetSwappablePackageIndex() is >= 0 and var index
            ? team.GetPackagePlayer(index) : null;

    protected override void Awake() => buttonSwap.AddListener(Swap);

    protected override void Update()
    {
        UpdateCooldownImage();
        CheckButton();
    }

    public void UpdateCooldownImage() => cooldownImage.Fill = SwapManager.instance?.GetSwapCooldownRate() ?? 0;
    public void CheckButton() => buttonSwap.Node.IsActive = CanShowButton();

    public static bool CanShowButton() =>
        Next != null && PlayerCharacterContainer.currentPlayer is { } player
        && player.GetController() is { swapEnabled: true, hasControl: true }
        && player.energyVital.current >= GlobalConstants.SWAP_ENERGY_COST;

    public static void Swap()
    {
        if (!BattlePause.IsOn) SwapManager.instance?.Swap(ignoreConditions: false);
    }
}

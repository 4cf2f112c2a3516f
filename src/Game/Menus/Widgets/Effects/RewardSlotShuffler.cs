using Tolvane.Economy;

namespace Tolvane.Menus.Widgets;

/// Cycles a reward cell through a list of drops.
public sealed class RewardSlotShuffler : ImageShuffler
{
    public List<RemoteItemDrop> dropRates = [];
    public RewardItemSlot rewardItemSlot = null!;

    protected override int EntryCount => dropRates.Count;

    public override void OnInitialized()
    {
        base.OnInitialized();
        rewardItemSlot.Node.IsActive = dropRates.Count > 0;
    }

    public override void DisplayImage() => rewardItemSlot.SetItem(dropRates[currentIndex].itemAmountPair);
}

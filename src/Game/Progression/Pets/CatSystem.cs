using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Persistence;

namespace Tolvane.Progression.Pets;

/// All pets, with the player's progress.
public sealed class CatSystem : Component
{
    public const int LEVEL_CAP = 50;

    public List<Cat> cats = [];

    /// The price of the third slot.
    public ItemAmountPair petSlotCost = new();

    public static CatSystem? instance => App.Current.Single<CatSystem>();

    public PetEquipSlot[] equippedSlots { get; private set; } = [];

    protected override void Awake()
    {
        if (!BecomePersistentSingle<CatSystem>()) return;
        foreach (var cat in cats)
        {
            var saved = DataManager.LoadCatData(cat.id);
            cat.level = saved.level;
            cat.unlocked = saved.unlocked == 1;
        }
        equippedSlots = [.. Enumerable.Range(0, GlobalConstants.EQUIP_CAT_SLOTS).Select(DataManager.GetPetEquipSlotInfo)];
        equippedSlots[^1].slotUnlocked = DataManager.IsPetSlotUnlocked();
    }

    public Cat? GetCat(int catId) => cats.Find(cat => cat.id == catId);
}

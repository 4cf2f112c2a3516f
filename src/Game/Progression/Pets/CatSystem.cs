using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Menus;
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

    /// Set by the daily pet chest, where there is one: whether pets are open and today's chest is unclaimed.
    public Func<bool>? hasUnclaimedChest { get; set; }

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

    public static void CheckPetNotif() => OverworldMenu.instance?.ShowPetsNotif(instance!.hasUnclaimedChest?.Invoke() ?? false);

    public Cat? GetCat(int catId) => cats.Find(cat => cat.id == catId);
}

using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Persistence;
using Tolvane.Progression.Pets;

namespace Tolvane.Progression.BrawlerScreen;

/// `unlocked`: the player has come far enough to use the tab.
public sealed record PetTabModel(int brawlerId, bool unlocked);

/// Slot i and toggle i belong together.
public sealed class PetTabViewPresenter : Component
{
    public List<PetSlotViewPresenter> petSlots = [];
    public List<SummonToggleViewPresenter> summonToggles = [];
    public SceneNode petsTabNotif = null!;
}

/// The brawler screen's pet tab: the brawler's loadout, and which of its pets comes along. Made anew for every brawler shown.
public sealed class PetTabController
{
    readonly PetTabModel model;
    readonly PetTabViewPresenter view;

    public PetTabController(PetTabModel model, PetTabViewPresenter view)
    {
        this.model = model;
        this.view = view;
        OnPetSelected();
        WrapSummonToggles();
    }

    BrawlerPetData Loadout => DataManager.LoadBrawlerPets(model.brawlerId);

    public void OnPetSelected()
    {
        UpdateNotif();
        WrapPetSlots();
    }

    void UpdateNotif() => view.petsTabNotif.IsActive = model.unlocked && !Loadout.HasPetEquipped();

    void WrapPetSlots()
    {
        var loadout = Loadout;
        for (var i = 0; i < view.petSlots.Count; i++)
        {
            var cat = CatSystem.instance.GetCat(loadout.GetPetId(i));
            var slot = new PetSlotModel
            {
                brawlerId = model.brawlerId,
                petId = cat?.id ?? BrawlerPetData.EMPTY_PET_ID,
                petSlotIndex = i,
                petIcon = cat?.fishUpgrade.fishType.icon ?? "",
                petName = cat?.GetLocalName() ?? "",
                petLevel = cat == null ? "" : LocalizationTermConstants.Format("LEVEL_TAG_FORMAT", cat.level),
                onPetEquipped = OnPetSelected,
            };
            _ = new PetSlotController(slot, view.petSlots[i]);
        }
    }

    void WrapSummonToggles()
    {
        var loadout = Loadout;
        var group = new SummonToggleGroup();
        for (var i = 0; i < view.summonToggles.Count; i++)
        {
            group.toggles.Add(new() { index = i, brawlerId = model.brawlerId, toggleGroup = group, isOn = loadout.IsSummoned(i) });
            _ = new SummonToggleController(group.toggles[i], view.summonToggles[i]);
        }
    }
}

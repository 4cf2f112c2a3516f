namespace Tolvane.Progression.Pets;

/// A brawler's stored pet loadout. Slots and toggles beyond the lists count as empty and off.
public sealed class BrawlerPetData
{
    public const int EMPTY_PET_ID = -1;

    public int brawlerId;
    public List<int> equippedPetsId = [];
    public List<bool> summonedToggles = [];

    public int GetPetId(int slotIndex) => slotIndex >= 0 && slotIndex < equippedPetsId.Count ? equippedPetsId[slotIndex] : EMPTY_PET_ID;
    public int GetSummonedId(int toggleIndex) => IsSummoned(toggleIndex) ? GetPetId(toggleIndex) : EMPTY_PET_ID;
    public bool HasPetEquipped() => equippedPetsId.Exists(static id => id != EMPTY_PET_ID);
    public bool IsSummoned(int toggleIndex) => summonedToggles.ElementAtOrDefault(toggleIndex);
}

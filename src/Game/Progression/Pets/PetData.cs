namespace Tolvane.Progression.Pets;

/// What is stored of a pet.
public sealed class PetData
{
    public int id;

    /// 1 once the player has it.
    public int unlocked;
    public int level;
}

/// One of the three global equip slots.
public sealed class PetEquipSlot
{
    /// An index into the pet list, not an id; -1 for empty.
    public int petIndex = -1;
    public bool slotUnlocked = true;
}

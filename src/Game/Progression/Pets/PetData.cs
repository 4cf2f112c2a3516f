namespace Tolvane.Progression.Pets;

/// What is stored of a pet.
public sealed class PetData
{
    public int id;

    /// 1 once the player has it.
    public int unlocked;
    public int level;
}

/// One of the places for pets that fight along.
public sealed class PetEquipSlot
{
    /// Its place in the catalogue, -1 for none.
    public int petIndex = -1;
    public bool slotUnlocked = true;
}

namespace Tolvane.Progression.Pets;

/// One pet's caps, drawn as a sardine tin.
public sealed class Fish : InventoryItem
{
    public Cat pet = null!;
}

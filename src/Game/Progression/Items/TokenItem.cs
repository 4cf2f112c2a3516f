namespace Tolvane.Progression;

/// One brawler's caps.
public sealed class TokenItem : InventoryItem
{
    public CharacterSelectData characterData = null!;
}

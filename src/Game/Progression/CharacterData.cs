namespace Tolvane.Progression;

/// The saved record of one brawler.
public sealed class CharacterData
{
    public int id;

    /// Also the term of its display name. Some quest and achievement events go by it, in this exact case.
    public string characterName = "";
    public bool unlocked;
    public int currentLevel;
    public int currentLevelCap;
}

namespace Tolvane.Persistence;

/// The moves that the player has earned.
public static partial class DataManager
{
    public static bool IsMoveUnlocked(string moveName) => PlayerPrefs.HasKey(MOVE_KEY + moveName);
    public static void UnlockMove(string moveName) => PlayerPrefs.SetInt(MOVE_KEY + moveName, 1);
    public static void DeleteMove(string moveName) => PlayerPrefs.DeleteKey(MOVE_KEY + moveName);
}

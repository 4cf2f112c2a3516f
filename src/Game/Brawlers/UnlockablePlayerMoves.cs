using Tolvane.Engine;
using Tolvane.Persistence;

namespace Tolvane.Brawlers;

/// Moves that a player has to earn. The names are stored.
public enum UnlockablePlayerMovesName { ATTACK_4TH, ATTACK_5TH, JUMP_ATTACK, CHARGE_ATTACK, DASH_ATTACK, DODGE_ROLL }

/// One such move of one brawler, shared by the brawler's definition and the one who fights.
public sealed class UnlockablePlayerMoveData : Asset
{
    public UnlockablePlayerMovesName moveName;
    public bool unlocked;

    /// The longer attack strings are everybody's.
    public void LoadData() =>
        unlocked = moveName <= UnlockablePlayerMovesName.ATTACK_5TH || DataManager.IsMoveUnlocked(moveName.ToString());

    public void Unlock()
    {
        DataManager.UnlockMove(moveName.ToString());
        unlocked = true;
    }

    public void Lock()
    {
        DataManager.DeleteMove(moveName.ToString());
        unlocked = false;
    }
}

/// All of a brawler's. A move that is not among them is locked.
public sealed class UnlockablePlayerMoves
{
    public UnlockablePlayerMoveData[] movesData = [];

    public bool IsMoveUnlocked(UnlockablePlayerMovesName moveName)
    {
        foreach (var move in movesData)
            if (move.moveName == moveName) return move.unlocked;
        return false;
    }
}

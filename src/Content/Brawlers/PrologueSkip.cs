using Tolvane.Engine;

namespace Tolvane.Content.Brawlers;

/// The prologue opens each move as it teaches it. Whoever skips it gets them all; until it is built, that is every player.
sealed class PrologueSkip : Component
{
    protected override void Awake()
    {
        if (BecomePersistentSingle<PrologueSkip>()) OpenMoves();
    }

    /// Moves are saved for all brawlers alike.
    public static void OpenMoves()
    {
        foreach (var move in App.Current.State<Roster>().Teyan.unlockableMoves.movesData) move.Unlock();
    }
}

using Tolvane.Engine;

namespace Tolvane.Stages;

/// Who has no control at the moment. Published whenever either flag is set.
public readonly record struct PauseEvent(bool PauseEnemies, bool PausePlayers);

/// Takes control away from all enemies or from the player while the rest of the battle goes on.
public sealed class StageModel
{
    public static StageModel Current => App.Current.State<StageModel>();

    public bool PauseEnemies
    {
        get;
        set
        {
            field = value;
            Tell();
        }
    }

    public bool PausePlayers
    {
        get;
        set
        {
            field = value;
            Tell();
        }
    }

    void Tell() => App.Current.Messages.Publish(new PauseEvent(PauseEnemies, PausePlayers));
}

using Tolvane.Core.Wiring;
using Tolvane.Engine;

namespace Tolvane.Stages;

/// Who has no control at the moment. Published whenever either flag is set.
public readonly record struct PauseEvent(bool PauseEnemies, bool PausePlayers);

/// Takes control away from all enemies or from the player while the rest of the battle goes on.
public sealed class StageModel
{
    /// The one in the model store, added on first use.
    public static StageModel Current
    {
        get
        {
            var models = GenericModelContainer.Default;
            if (models.Find<StageModel>("") is not { } model) models.AddModel(model = new(), "");
            return model;
        }
    }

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

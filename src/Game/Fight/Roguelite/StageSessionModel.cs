using Tolvane.Core.Wiring;

namespace Tolvane.Fight.Roguelite;

/// <summary>The player's progress in the current stage. Components that start later read it here.</summary>
public sealed class StageSessionModel
{
    public string StageName { get; set; } = "";
    public bool IsInitialized { get; set; }
    public int CurrentSectionIndex { get; set; }

    public static StageSessionModel GetOrCreate()
    {
        var models = GenericModelContainer.Default;
        if (models.Find<StageSessionModel>("") is not { } session) models.AddModel(session = new(), "");
        return session;
    }

    public void Begin(string stageName)
    {
        CurrentSectionIndex = 0;
        IsInitialized = true;
        StageName = stageName;
    }
}

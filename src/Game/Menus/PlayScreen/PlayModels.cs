using Tolvane.Combat;
using Tolvane.Core.Wiring;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Stages;

namespace Tolvane.Menus;

/// Lives in the model store, which outlives the scene: listeners must leave when they are destroyed.
public sealed class PlayButtonModel
{
    public static PlayButtonModel Shared => SharedModel.Of<PlayButtonModel>();

    public Reactive<bool> OnIsInteractableChange { get; } = new();
    public Reactive<string> OnSelectedStageIdChange { get; } = new("");
    public Action? OnClick { get; set; }

    public bool isInteractable { get => OnIsInteractableChange.Value; set => OnIsInteractableChange.Value = value; }
    public string SelectedStageId { get => OnSelectedStageIdChange.Value; set => OnSelectedStageIdChange.Value = value; }
}

/// Lives in the model store, so that a tutorial step can pin the cost.
public sealed class StageLevelModel
{
    public static StageLevelModel Shared => SharedModel.Of<StageLevelModel>();

    public Reactive<int> OnEnergyCostChange { get; } = new();
    public Picture? recTypeIcon { get; set; }
    public int level { get; set; }

    /// Paid in skip tickets.
    public int EnergyCost { get => OnEnergyCostChange.Value; set => OnEnergyCostChange.Value = value; }
}

public sealed record AreaLabelModel(string areaNumber, string areaName, string stageNumber);
public sealed record MapButtonModel(int centerIndex, bool isActive);

public sealed class StageLevelAdapter(StageInfo stage)
{
    public int GetLevel(int difficulty) => stage.GetLevelInfoOfDifficulty((StageInfo.Difficulty)difficulty).level;
    public WeaknessTriangle.Element GetRecommendedType() => stage.recommendedType;
}

file static class SharedModel
{
    public static T Of<T>() where T : class, new()
    {
        var store = GenericModelContainer.Default;
        if (store.Find<T>("") is { } known) return known;
        var model = new T();
        store.AddModel(model, "");
        return model;
    }
}

using Tolvane.Core;
using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Stages;

namespace Tolvane.Content.Interface;

/// Something to read while the game loads: a stage's own advice, or a line of the town.
sealed class LoadingTip : Component
{
    /// "LOADING TOWN 1" and so on.
    const int TownLines = 6;

    int next;

    protected override void OnEnable()
    {
        var text = Node.FindDownwards<Text>()!;
        // On the way out of a stage its advice comes too late.
        var stage = GameManager.instance == null || Stage.instance != null ? null : GameManager.GetSelectedStageInfo();
        var advice = $"LOADING TIP {stage?.Name}";
        text.Term = LocalizationTermConstants.HasTerm(advice) ? advice : $"LOADING TOWN {next++ % TownLines + 1}";
    }
}

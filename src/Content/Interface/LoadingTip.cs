using Tolvane.Core;
using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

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
        var advice = $"LOADING TIP {(GameManager.instance == null ? "" : GameManager.GetSelectedStageInfo()?.Name)}";
        text.Term = LocalizationTermConstants.HasTerm(advice) ? advice : $"LOADING TOWN {next++ % TownLines + 1}";
    }
}

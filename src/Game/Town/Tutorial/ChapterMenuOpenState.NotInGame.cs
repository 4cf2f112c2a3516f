using Tolvane.Dialogues;
using Tolvane.Engine;
using Tolvane.Town.Overworld;

namespace Tolvane.Town.Tutorial;

// Not used by the game itself

/// <summary>
/// If `open` is true, this condition is met while the chapter menu is open. Otherwise it is met while the menu is closed or does not exist.
/// </summary>
public sealed class ChapterMenuOpenState : ConditionState
{
    public bool open;

    public override bool IsSatisfied() => (App.Current.Singleton<StageScreenMenu>()?.activeChapterMenu is { Node.IsActive: true }) == open;
}

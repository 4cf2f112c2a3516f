using Tolvane.Menus;

namespace Tolvane.Tutorial;

// Not used by the game itself

/// <summary>
/// A condition that is met while the chapter menu is open or, if `open` is false, while it is closed.
/// A menu that does not exist counts as closed.
/// </summary>
public sealed class ChapterMenuOpenState : ConditionState
{
    public bool open;

    public override bool IsSatisfied() => (StageScreenMenu.instance?.activeChapterMenu is { Node.IsActive: true }) == open;
}

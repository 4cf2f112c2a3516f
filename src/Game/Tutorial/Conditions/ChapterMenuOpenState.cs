using Tolvane.Menus;

namespace Tolvane.Tutorial;

// Not used by the game itself

/// Holds while the chapter menu's being open equals `open`. Without any menu, none is open.
public sealed class ChapterMenuOpenState : ConditionState
{
    public bool open;

    public override bool IsSatisfied() => (StageScreenMenu.instance?.activeChapterMenu is { Node.IsActive: true }) == open;
}

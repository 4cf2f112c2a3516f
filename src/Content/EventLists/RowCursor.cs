using Tolvane.Engine;
using Tolvane.Engine.Input;
using Tolvane.Engine.Interface;
using Tolvane.Menus;

namespace Tolvane.Content.EventLists;

/// The keyboard in the event lists: Up and Down move an arrow over the open rows, and Enter presses its row.
sealed class RowCursor : Component
{
    public StageScreenMenu menu = null!;

    int chapterRow, stageRow;

    protected override void Update()
    {
        if (menu.chapterMenu is { } open)
        {
            stageRow = Move(open.stageMenu.rectContentLayout.objects, stageRow, isInUse: menu.stageDifficultyMenu == null);
            return;
        }
        chapterRow = Move(menu.eventChapterMenu._recyclingScrollView.scrollItems, chapterRow, isInUse: true);
        stageRow = 0;
    }

    int Move(IReadOnlyList<SceneNode> rows, int at, bool isInUse)
    {
        var next = at + (App.Input.WasPressed(Key.Down) ? 1 : 0) - (App.Input.WasPressed(Key.Up) ? 1 : 0);
        if (isInUse && next >= 0 && next < rows.Count && rows[next].Get<Button>().Interactable) at = next;
        for (var i = 0; i < rows.Count; i++) rows[i].Get<CursorRow>().Mark(isInUse && i == at);
        return at;
    }
}

sealed class CursorRow : Component
{
    public PressedByKeys enter = null!;
    public SceneNode arrow = null!;

    public void Mark(bool isMarked)
    {
        enter.Enabled = isMarked;
        arrow.IsActive = isMarked;
    }
}

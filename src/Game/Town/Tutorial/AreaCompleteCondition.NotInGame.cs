using Tolvane.Dialogues;
using Tolvane.Fight.Stages;

namespace Tolvane.Town.Tutorial;

// Not used by the game itself

/// <summary>
/// A condition that is met once the area's last stage is cleared on EASY.
/// With `_allDifficulty`, the player must have earned all stars of the area instead.
/// </summary>
public sealed class AreaCompleteCondition : ScriptableCondition
{
    public ChapterInfo _area;
    public bool _allDifficulty;

    public override string GetDescription() => $"Clear area {_area.chapterNumber}";
    public override bool IsSatisfied() => _area.IsChapterComplete(_allDifficulty);
}

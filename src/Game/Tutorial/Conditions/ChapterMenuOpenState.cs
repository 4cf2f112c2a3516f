using Tolvane.Engine;

namespace Tolvane.Tutorial;

/// The screen that chapter menus open in.
public interface IChapterMenuHost
{
    /// Null until a chapter has been opened.
    SceneNode? OpenChapterMenu { get; }
}

/// Holds while a chapter menu's being open equals `open`. Without any menu, none is open.
public sealed class ChapterMenuOpenState : ConditionState
{
    public bool open;

    public override bool IsSatisfied() => (App.Current.Find<IChapterMenuHost>()?.OpenChapterMenu is { IsActive: true }) == open;
}

using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus.Widgets;
using Tolvane.Stages;

namespace Tolvane.Menus.StageScreen;

/// The recycled list of chapters, with its fade and the way back to the play menu.
public sealed class ChapterButtonsMenu : Component
{
    const int FifthChapter = 4;

    public RecyclingScrollView _recyclingScrollView = null!;
    public CanvasGroup _canvasGroup = null!;
    public Fade _fade = null!;
    public string _headerTerm = "";

    IReadOnlyList<ChapterInfo> _chapters = [];
    bool _isAnimating;

    /// Row k shows chapter `topDataIndex + k`.
    public List<ChapterButton> chapterButtons => _recyclingScrollView.scrollItems.ConvertAll(static row => row.Get<ChapterButton>());

    protected override void OnEnable()
    {
        // The play panel was left and opened again while this list was fading out.
        if (StageScreenMenu.instance?.chapterMenu != null)
        {
            FadeOut();
            return;
        }
        FadeIn();
        MainMenuHeader.instance!.ShowHeader(_headerTerm, hasBack: true, OverworldMenu.OverworldScreen.AREAS);
        Back.instance!.Register(OnBack);
    }

    protected override void OnDisable()
    {
        Back.instance?.Unregister(OnBack);
        _canvasGroup.alpha = 1;
    }

    public void InitializeDisplay(IReadOnlyList<ChapterInfo>? chapters)
    {
        _chapters = chapters ?? [];
        _recyclingScrollView.SetDataCount(_chapters.Count, reInitialize: true);
        SetChapterButtons();
    }

    public void SetChapterButtons() => SetChapterButtonsInfo(chapterButtons, _chapters.Skip(_recyclingScrollView.topDataIndex));

    public void UpdateEntries()
    {
        App.Current.Log.Info("Updating entries");
        SetChapterButtons();
    }

    public static void SetChapterButtonsInfo(IEnumerable<ChapterButton?> buttons, IEnumerable<ChapterInfo> infos)
    {
        foreach (var (button, chapter) in buttons.Zip(infos)) button?.Show(chapter);
    }

    /// Counts from 1. A chapter above the rows, or the one just below four rows, takes over the nearest row.
    public ChapterButton? GetChapterButton(int chapterNumber)
    {
        var buttons = chapterButtons;
        var row = chapterNumber - 1 - _recyclingScrollView.topDataIndex;
        if (buttons.Count == 0 || chapterNumber < 1) return null;
        if (row < 0) return Rebind(buttons[0], chapterNumber - 1);
        if (row < buttons.Count) return buttons[row];
        return row == FifthChapter && _chapters.Count > FifthChapter ? Rebind(buttons[^1], FifthChapter) : null;
    }

    public ChapterButton? GetChapterButtonTutorial(int chapterIndex) =>
        chapterButtons.ElementAtOrDefault(chapterIndex - _recyclingScrollView.topDataIndex);

    public void CheckStageUnlock()
    {
        if (ChapterManager.instance!.storyChapters.Find(static chapter => !chapter.unlocked && chapter.IsAvailableForUnlock()) is { } next)
            StageScreenMenu.instance!.UnlockChapter(next);
    }

    public void FadeIn()
    {
        BeginFade(OnFadeIn);
        _fade.FadeInCanvasGroup(_canvasGroup, 0.2f);
    }

    public void FadeOut()
    {
        BeginFade(OnFadeOut);
        _fade.FadeOutCanvasGroup(_canvasGroup, 0.3f);
    }

    public void OnFadeOut()
    {
        _isAnimating = false;
        Node.IsActive = false;
    }

    public void OnBack()
    {
        if (_isAnimating) return;
        App.Log.Info("From Event to Menu panels");
        PlayMenu.BackToMenu();
    }

    void OnFadeIn() => _isAnimating = false;

    void BeginFade(Action onComplete)
    {
        _isAnimating = true;
        _fade.StopFade();
        _fade.OnComplete = onComplete;
    }

    ChapterButton Rebind(ChapterButton button, int chapterIndex)
    {
        button.Show(_chapters[chapterIndex]);
        return button;
    }
}

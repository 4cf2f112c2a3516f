using System.Globalization;
using Tolvane.Content.Battle;
using Tolvane.Content.Interface;
using Tolvane.Content.Stages;
using Tolvane.Core;
using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Engine.Input;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Stages;

namespace Tolvane.Content.Overworld;

/// All stages of a chapter at one difficulty. Each shows who waits there; the last one takes the room that is left in its row.
static class StageBoard
{
    public const float Width = 682, Height = 2 * CardHeight + Gap;
    const int Columns = 3;
    const float CardWidth = 218, CardHeight = 256, Gap = 14, Lean = 0.1f;

    public static SceneNode Build(IReadOnlyList<StageInfo> stages, StageInfo.Difficulty difficulty)
    {
        var board = new SceneNode($"{difficulty} stages")
        {
            IsActive = false,
            Rect = Ui.Pin(1, 1, -24, -152, Width, Height),
            Components = { new UprightRect { upright = Ui.Pin(0.5f, 0, 0, 30, Width, Height) } },
        };
        for (var i = 0; i < stages.Count; i++)
        {
            var (column, row) = (i % Columns, i / Columns);
            var width = i == stages.Count - 1 ? Width - column * (CardWidth + Gap) : CardWidth;
            var card = Card(stages[i], difficulty, width);
            card.Rect = Ui.Pin(0, 1, column * (CardWidth + Gap), -row * (CardHeight + Gap), width, CardHeight);
            board.Children.Add(card);
        }
        return board;
    }

    static SceneNode Card(StageInfo stage, StageInfo.Difficulty difficulty, float width)
    {
        var progress = stage.Model;
        var isHard = difficulty == StageInfo.Difficulty.HARD;
        var state = new StageCard
        {
            isOpen = isHard ? progress.IsHardModeUnlocked : progress.IsUnlocked,
            Stars = progress.Of(difficulty).CountStar(),
        };
        var tone = !state.isOpen ? Look.QuietTone : isHard ? Look.HotTone : state.Stars > 0 ? Look.TealTone : Look.GoldTone;
        var card = Ui.Button(stage.id, tone, () => Choose(stage, difficulty, state.isOpen), width, CardHeight);
        card.Components.Add(state);
        card.Get<Plate>().slant = Lean;

        var name = card.FindChild("title")!;
        name.Rect = Ui.Pin(0, 0, 18, 6, 120, 56);
        var text = name.Get<Text>();
        (text.Size, text.across, text.color, text.outline) = (40, Across.Left, Look.Words, Look.Ink);
        if (state.isOpen) text.lower = Look.Gold;

        state.mark = Mark();
        SceneNode[] parts = [Foe(stage, state.isOpen), Strip(), state.mark, state.isOpen ? Stars(state.Stars) : Lock()];
        foreach (var part in parts) card.Children.Add(part);
        name.SetAsLastSibling();
        return card;
    }

    static SceneNode Foe(StageInfo stage, bool isOpen) => new("foe")
    {
        Rect = Ui.Inside(8, 8, 8, 8),
        Components =
        {
            new FigureImage
            {
                figure = Catalogue.Layouts.First(layout => layout.Name == stage.id).Face, focus = "head", zoom = 0.82f, offset = new(0, 22),
                facesLeft = true, isFramed = true, slant = CardHeight * Lean, isKnown = isOpen, catchesTouches = false,
            },
        },
    };

    static SceneNode Strip() => new("strip")
    {
        Rect = new()
        {
            AnchorMin = default,
            AnchorMax = new(1, 0),
            Pivot = default,
            AnchoredPosition = new(5, 5),
            SizeDelta = new(-CardHeight * Lean - 2, 60)
        },
        Components = { new Plate { tone = Tone.Flat("#1b102b"), slant = Lean, catchesTouches = false } },
    };

    static SceneNode Stars(int earned)
    {
        var row = new SceneNode("stars")
        {
            Rect = Ui.Pin(1, 0, -30, 17, 96, 34),
            Components = { new Row { alignment = new(1, 0.5f), gap = new(-3, 0) } },
        };
        for (var i = 0; i < 3; i++) row.Children.Add(Ui.Sign(i < earned ? "star" : "starEmpty", 32));
        return row;
    }

    static SceneNode Lock()
    {
        var sign = Ui.Sign("lock", 44);
        sign.Rect = Ui.Pin(1, 0, -32, 12, 44, 44);
        return sign;
    }

    /// Enter presses whatever carries it.
    static SceneNode Mark() => new("mark")
    {
        IsActive = false,
        Rect = Ui.Pin(0.5f, 1, 8, 12, 60, 52),
        Components = { new Icon { name = "down" }, new Beat(), new PressedByKeys { keys = [Key.Enter] } },
    };

    static void Choose(StageInfo stage, StageInfo.Difficulty difficulty, bool isOpen)
    {
        if (!isOpen)
        {
            Notif.Show(WhatOpens(stage, difficulty), 2);
            return;
        }
        GameManager.SetSelectedStageInfo(stage, difficulty);
        StageLevelInfo.PlaySelected();
    }

    static string WhatOpens(StageInfo stage, StageInfo.Difficulty difficulty)
    {
        if (difficulty == StageInfo.Difficulty.EASY)
        {
            var before = stage.GetPreviousStageInfo()!;
            return Tell(LocalizationTermConstants.CLEAR_STAGE_TO_UNLOCK_FORMAT, before.chapterNumber, before.stageNumber);
        }
        var required = ChapterManager.instance!.hardModeRequiredStage!;
        return required.Model.IsEasyDone ? Tell(LocalizationTermConstants.HARD_MODE_NOTIF_FORMAT2)
            : Tell(LocalizationTermConstants.HARD_MODE_NOTIF_FORMAT, required.id);
    }

    static string Tell(string term, params object[] values) =>
        string.Format(CultureInfo.InvariantCulture, LocalizationTermConstants.GetLocalized(term), values);
}

/// What the map knows of a card.
sealed class StageCard : Component
{
    public bool isOpen;
    public int Stars;
    public SceneNode? mark;
}

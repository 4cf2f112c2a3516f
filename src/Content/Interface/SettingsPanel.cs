using Tolvane.Core;
using Tolvane.Core.Localization;
using Tolvane.Core.Sound;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Persistence;
using Tolvane.Stages.Screens;
using Tolvane.Stages.View;

namespace Tolvane.Content.Interface;

/// Sound, language, controls and window. Every change is felt and kept at once.
static class SettingsPanel
{
    const float Width = 660, RowHeight = 64;

    /// The gear that opens it, at that place of a screen, and the panel over the screen.
    public static void AddTo(SceneNode canvas, UiRect place)
    {
        var panel = Build();
        var gear = Ui.IconButton("settings", Look.QuietTone, () => panel.IsActive = true, 52);
        gear.Rect = place;
        canvas.Children.Add(gear);
        canvas.Children.Add(panel);
    }

    static SceneNode Build()
    {
        SceneNode popUp = null!;
        popUp = Ui.PopUp("SETTINGS", "", [], () => Motion.Close(popUp), Width, 566);
        var plate = popUp.FindChild("plate")!;
        plate.FindChild("close")!.Components.Add(new BackButtonHandler());
        SceneNode[] rows =
        [
            Row("MUSIC", Volume(AudioType.BGM)),
            Row("SOUNDS", Volume(AudioType.SFX)),
            Row("LANGUAGE", Languages()),
            Row("MOVE_WITH", Choice("LEFT_HAND", "RIGHT_HAND", DataManager.GetMovementHand() == SettingsScreen.MovementHand.RIGHT, MoveWith)),
            Row("AUTO_AIM", Ui.Switch(AutoaimSetting.IsEnabled(), AutoaimSetting.SaveAutoaimSetting)),
            Row("ZOOM", Zoom()),
            Row("SCREEN", Choice("WINDOW", "FULL_SCREEN", DataManager.IsFullScreen(), static isFull =>
            {
                DataManager.SaveFullScreen(isFull);
                App.Current.Screen.IsFull = isFull;
            })),
        ];
        for (var i = 0; i < rows.Length; i++)
        {
            rows[i].Rect = new() { Anchor = new(0.5f, 1), AnchoredPosition = new(0, -92 - i * (RowHeight + 4)), SizeDelta = new(Width - 90, RowHeight) };
            plate.Children.Add(rows[i]);
        }
        popUp.IsActive = false;
        return popUp;
    }

    static void MoveWith(bool isRight)
    {
        DataManager.SaveMovementHand(isRight ? SettingsScreen.MovementHand.RIGHT : SettingsScreen.MovementHand.LEFT);
        if (isRight) BattleScreenMenu.instance?.SetSkillAlignLeft();
        else BattleScreenMenu.instance?.SetSkillAlignRight();
    }

    static SceneNode Row(string term, SceneNode control)
    {
        var title = Ui.Title(term, 24, Across.Left);
        title.Rect = Ui.Inside(10, 0, 340, 0);
        control.Rect!.Anchor = new(1, 0.5f);
        control.Rect.Pivot = new(1, 0.5f);
        return new(term) { Children = { title, control } };
    }

    static SceneNode Volume(AudioType type) => Ui.Slider(DataManager.GetAudioVolume(type), volume =>
    {
        DataManager.SaveAudioVolume(type, volume);
        TaggedAudioSource.UpdateVolume(type, volume);
    }, 320);

    static SceneNode Languages() => Steps(Ui.Title("LOCAL_OF_LANGUAGE", 26, color: Look.Gold), Step);

    /// A mark for each level up to the chosen one. Behind the panel the street moves at once.
    static SceneNode Zoom()
    {
        var marks = new SceneNode("marks") { Components = { new Row { alignment = new(0.5f), gap = new(4, 0) } } };
        foreach (var _ in GlobalSettings.zoomLevels)
            marks.Children.Add(new("mark") { Rect = Ui.Sized(34, 20), Components = { new Plate { line = 3, catchesTouches = false } } });
        Show();
        return Steps(marks, by =>
        {
            ZoomLevelController.Step(by);
            Show();
        });

        void Show()
        {
            for (var i = 0; i < marks.Children.Count; i++)
                marks.Children[i].Get<Plate>().tone = i < DataManager.GetZoomLevel() ? Look.GoldTone : Tone.Flat("#3a2a5e");
        }
    }

    static SceneNode Steps(SceneNode shown, Action<int> step)
    {
        shown.Rect = Ui.Inside(60, 0, 60, 0);
        var (back, forth) = (Ui.IconButton("left", null, () => step(-1), 46), Ui.IconButton("right", null, () => step(1), 46));
        back.Rect = Ui.Pin(0, 0.5f, 0, 0, 52, 46);
        forth.Rect = Ui.Pin(1, 0.5f, 0, 0, 52, 46);
        return new("steps") { Rect = Ui.Sized(320, 50), Children = { shown, back, forth } };
    }

    static void Step(int by)
    {
        var languages = LocalizationTermConstants.GetAllLanguages();
        var next = LocalizationTermConstants.GetCurrentLanguageIndex() + by;
        LocalizationTermConstants.SetLanguage(languages[(next + languages.Count) % languages.Count]);
    }

    static SceneNode Choice(string offTerm, string onTerm, bool isOn, Action<bool> choose)
    {
        var group = new ToggleGroup();
        var off = Ui.Tab(offTerm, group, !isOn, chosen => { if (chosen) choose(false); }, 156, 50);
        var on = Ui.Tab(onTerm, group, isOn, chosen => { if (chosen) choose(true); }, 156, 50);
        off.Rect = Ui.Pin(0, 0.5f, 0, 0, 156, 50);
        on.Rect = Ui.Pin(1, 0.5f, 0, 0, 156, 50);
        return new("choice") { Rect = Ui.Sized(320, 50), Components = { group }, Children = { off, on } };
    }
}

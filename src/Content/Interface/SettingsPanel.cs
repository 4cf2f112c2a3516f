using Tolvane.Content.Startup;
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
    const float ControlWidth = 320;

    public static PanelEntry Entry => new("settings", Build);

    /// Adds the gear at that place of a screen, and the panel over the screen.
    public static void AddTo(SceneNode screen, UiRect gearPlace)
    {
        var panel = Build();
        screen.Holding(Ui.IconButton("settings", null, () => panel.IsActive = true, 52).In(gearPlace), panel);
    }

    static SceneNode Build()
    {
        SceneNode popUp = null!;
        return Ui.Dialog("SETTINGS", 660, 566, () => Motion.Close(popUp), Rows().At(45, 60)).Hidden().Bind(out popUp);
    }

    /// All settings as one block of 570 by 472.
    public static SceneNode Rows() => Ui.Column(4,
        Line("MUSIC", Volume(AudioType.BGM)),
        Line("SOUNDS", Volume(AudioType.SFX)),
        Line("LANGUAGE", Stepper(Ui.Title("LOCAL_OF_LANGUAGE", 26, color: Look.Gold), StepLanguage)),
        Line("MOVE_WITH", Choice("LEFT_HAND", "RIGHT_HAND", DataManager.GetMovementHand() == SettingsScreen.MovementHand.RIGHT, MoveWith)),
        Line("AUTO_AIM", Ui.Switch(AutoaimSetting.IsEnabled(), AutoaimSetting.SaveAutoaimSetting)),
        Line("ZOOM", Zoom()),
        Line("SCREEN", Choice("WINDOW", "FULL_SCREEN", DataManager.IsFullScreen(), UpdateManager.SetFullScreen))).Sized(570, 472);

    static void MoveWith(bool isRight)
    {
        DataManager.SaveMovementHand(isRight ? SettingsScreen.MovementHand.RIGHT : SettingsScreen.MovementHand.LEFT);
        if (isRight) BattleScreenMenu.instance?.SetSkillAlignLeft();
        else BattleScreenMenu.instance?.SetSkillAlignRight();
    }

    static SceneNode Line(string term, SceneNode control) => Ui.Box(term, 570, 64).Holding(
        Ui.Title(term, 24, Across.Left).Inset(10, 0, ControlWidth + 20, 0),
        control.In(Ui.Pin(1, 0.5f, 0, 0, control.Rect!.Size.X, control.Rect.Size.Y)));

    static SceneNode Volume(AudioType type) => Ui.Slider(DataManager.GetAudioVolume(type), volume =>
    {
        DataManager.SaveAudioVolume(type, volume);
        TaggedAudioSource.UpdateVolume(type, volume);
    }, ControlWidth);

    /// A mark for each level up to the chosen one. Behind the panel the street moves at once.
    static SceneNode Zoom()
    {
        var marks = Ui.Row(4, GlobalSettings.zoomLevels.Select(static _ => Ui.Slab(Look.EmptyTone, 3).Sized(34, 20)));
        Show();
        return Stepper(marks, by =>
        {
            ZoomLevelController.Step(by);
            Show();
        });

        void Show()
        {
            for (var i = 0; i < marks.Children.Count; i++)
                marks.Children[i].Get<Plate>().tone = i < DataManager.GetZoomLevel() ? Look.EnergyTone : Look.InkTone;
        }
    }

    static SceneNode Stepper(SceneNode shown, Action<int> step) => Ui.Box("steps", ControlWidth, 46).Holding(
        shown.Inset(60, 0, 60, 0),
        Ui.IconButton("left", null, () => step(-1), 46).At(0, 0),
        Ui.IconButton("right", null, () => step(1), 46).At(ControlWidth - 52, 0));

    static void StepLanguage(int by)
    {
        var languages = LocalizationTermConstants.GetAllLanguages();
        var next = LocalizationTermConstants.GetCurrentLanguageIndex() + by;
        LocalizationTermConstants.SetLanguage(languages[(next + languages.Count) % languages.Count]);
    }

    static SceneNode Choice(string offTerm, string onTerm, bool isOn, Action<bool> choose)
    {
        var group = new ToggleGroup();
        return Ui.Box("choice", ControlWidth, 52).With(group).Holding(
            Ui.Tab(offTerm, group, !isOn).At(0, 0),
            Ui.Tab(onTerm, group, isOn, choose).At(160, 0));
    }
}

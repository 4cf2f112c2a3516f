using Tolvane.Brawlers;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Stages;
using Tolvane.Stages.View;
using Tolvane.Tutorial;

namespace Tolvane.Content.Story;

/// While its lines are shown, it hides the battle screen and turns the camera to the side that speaks.
sealed class Director : Component
{
    public Dialogue[] lines = [], foeLines = [];

    readonly List<Canvas> hidden = [];
    Dialogue? shown;

    static SceneNode? Foe => Section.activeSection?.areas.FirstOrDefault(static area => area.isActive && !area.IsComplete)?.objectives
        .Where(static foe => foe.Alive() && foe.IsActiveInTree).OrderBy(static foe => foe.WorldPosition.X)
        .FirstOrDefault(static foe => foe.WorldPosition.X > PlayerCharacterContainer.currentPlayer!.Node.WorldPosition.X);

    protected override void LateUpdate()
    {
        var line = DialogueBox.instance is { IsVisible: true, currentDialogue: { } current } && lines.Contains(current) ? current : null;
        if (line == shown) return;
        if (shown == null) HideBattleScreen();
        if (line == null) ShowBattleScreen();
        shown = line;
        if (foeLines.Length == 0) return;
        CameraBoundsController.Instance?.SetNewTarget((foeLines.Contains(line) ? Foe : null) ?? PlayerCharacterContainer.currentPlayer!.Node);
    }

    protected override void OnDisable() => ShowBattleScreen();

    void HideBattleScreen()
    {
        App.FindAll(hidden);
        hidden.RemoveAll(static canvas => !canvas.Enabled || !IsOfBattleScreen(canvas));
        foreach (var canvas in hidden) canvas.Enabled = false;
    }

    /// The perk button has a canvas in the stage's own scene. The stage's overlays lie below order 0 and stay.
    static bool IsOfBattleScreen(Canvas canvas) =>
        canvas.Node.Scene?.Name == GlobalConstants.SCENE_NAME_BATTLE_SCREEN || canvas is { layer: CanvasLayer.Screens, order: >= 0 };

    void ShowBattleScreen()
    {
        foreach (var canvas in hidden) canvas.Enabled = true;
        hidden.Clear();
    }
}

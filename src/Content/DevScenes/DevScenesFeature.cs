using Tolvane.Content.Startup;

namespace Tolvane.Content.DevScenes;

/// Scenes for those who make the game. Only `--scene` leads to them.
sealed class DevScenesFeature : Feature
{
    public override IEnumerable<SceneEntry> Scenes =>
    [
        new("training", Training.Build),
        new("training-divuz", static () => Training.Build("divuz")),
        new("training-viraz", static () => Training.Build("viraz")),
        new("gestures", GestureYard.Build),
        new("showroom", Showroom.Build),
        new("gallery", GalleryScene.Build),
        new("playground", Playground.Build),
        new("yard", Yard.Build),
        new("workbench", Workbench.Build),
        new("skills", SkillRange.Build),
        .. Gauntlet.Scenes,
        .. Backlot.Scenes,
    ];
}

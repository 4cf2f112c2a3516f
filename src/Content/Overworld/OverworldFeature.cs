using Tolvane.Content.Brawlers;
using Tolvane.Content.Stages;
using Tolvane.Content.Startup;
using Tolvane.Core;
using Tolvane.Stages;
using Tolvane.Tutorial;

namespace Tolvane.Content.Overworld;

/// The scene between battles.
sealed class OverworldFeature : Feature
{
    public override IEnumerable<SceneEntry> Scenes =>
    [
        new(GlobalConstants.SCENE_NAME_OVERWORLD, StageMap.Build),
    ];

    public override IEnumerable<Variable> Variables =>
    [
        new(GlobalConstants.TUTORIAL_STAGE_SELECT_START, "0"),
        new(GlobalConstants.EVENT_MODE_UNLOCK_ANIM, "0"),
        new(GlobalConstants.RAVEV_BUFFET_MODE_UNLOCK_ANIM, "0"),
        new(GlobalConstants.DISPATCH_MODE_UNLOCK_ANIM, "0"),
        new(GlobalConstants.PREMIUM_SHOP_UNLOCK_ANIM, "0"),
        new(GlobalConstants.VENDO_SHOP_UNLOCK_ANIM, "0"),
    ];
}

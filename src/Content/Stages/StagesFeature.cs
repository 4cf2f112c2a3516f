using Tolvane.Content.Brawlers;
using Tolvane.Content.Startup;
using Tolvane.Core;
using Tolvane.Engine;

namespace Tolvane.Content.Stages;

/// The chapters, and a scene for each of their stages.
sealed class StagesFeature : Feature
{
    public override IEnumerable<SceneEntry> Scenes => Catalogue.Layouts.Select(static stage => new SceneEntry(stage.Name,
        () => GameManager.GetSelectedStageInfo() == null
            ? StageScenes.Starter(new() { stage = stage.Name }, Team.Standard)
            : StageBuilder.Build(stage)));

    public override IEnumerable<LastingObject> LastingObjects =>
    [
        new("Stages", App.Current.State<Catalogue>().CreateManager()),
    ];
}

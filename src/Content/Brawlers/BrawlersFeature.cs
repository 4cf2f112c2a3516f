using Tolvane.Content.Startup;
using Tolvane.Core;
using Tolvane.Tutorial;

namespace Tolvane.Content.Brawlers;

/// The brawlers that a player collects.
sealed class BrawlersFeature : Feature
{
    public override IEnumerable<LastingObject> LastingObjects =>
    [
        new("Brawlers", Team.CreateManager()),
    ];

    public override IEnumerable<Variable> Variables =>
    [
        new(GlobalConstants.PET_TUTORIAL, "0"),
    ];
}

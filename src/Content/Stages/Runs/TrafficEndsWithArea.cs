using Tolvane.Engine;
using Tolvane.Stages;
using Tolvane.Stages.Props;

namespace Tolvane.Content.Stages;

/// Stops its car from coming back once the room is cleared, so that the way to the exit is safe.
sealed class TrafficEndsWithArea : Component
{
    public SectionArea area = null!;

    protected override void Update()
    {
        if (area.IsComplete) Get<HazardCar>().repeatingHazard = false;
    }
}

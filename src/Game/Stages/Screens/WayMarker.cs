using Tolvane.Engine;
using Tolvane.Engine.Physics;

namespace Tolvane.Stages.Screens;

/// Points to an area that has opened, until the brawler comes.
public sealed class WayMarker : Component
{
    public SectionArea area = null!;

    StageSignal? signal;

    protected override void OnEnable()
    {
        if (area.isActive) return;
        area.OnNewAreaTransition += Hide;
        var bounds = Get<Collider>().Bounds;
        signal = GoSignal.ShowGenericSignal(bounds.Center, StageSignal.Direction.RIGHT);
    }

    protected override void OnDisable() => Hide(area);

    void Hide(SectionArea entered)
    {
        entered.OnNewAreaTransition -= Hide;
        if (signal.Alive()) signal.Node.Destroy();
        signal = null;
    }
}

using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Stages.Props;

namespace Tolvane.Combat;

/// Shows in a fighter's hand what it has picked up. Sits beside its drawing.
public sealed class Paperdoll : Component
{
    public Character character = null!;

    Item? shown;

    protected override void LateUpdate()
    {
        var held = character.item.OrNone();
        if (held == shown) return;
        shown = held;
        Get<PuppetRenderer>().Hold(held?.figure ?? "");
    }
}

using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Puppets;

namespace Tolvane.Stages.View;

/// What can be seen of a fighter's state on its body.
public sealed class SpriteOutline : Component
{
    public bool hasOutline;

    PuppetRenderer? body;

    PuppetRenderer? Body => body ??= Node.FindDownwards<PuppetRenderer>(includeInactive: true);

    protected override void OnEnable() => UpdateOutline(hasOutline);
    protected override void OnDisable() => UpdateOutline(hasOutline);

    public void UpdateOutline(bool outline) => Show(Condition.Armoured, outline);
    public void SetFreeze(bool isFrozen) => Show(Condition.Frozen, isFrozen);

    public void Show(Condition condition, bool isOn)
    {
        if (Body != null) Body.Condition = isOn ? Body.Condition | condition : Body.Condition & ~condition;
    }
}

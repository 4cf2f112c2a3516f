using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Fight.Stages;

/// <summary>Fades its canvas group out each time the node is shown, and then hides the node's parent.</summary>
sealed class FadesAway : Component
{
    const float PerSecond = 2.2f;

    CanvasGroup group;

    protected override void Awake() => group = Get<CanvasGroup>();
    protected override void OnEnable() => group.alpha = 1;

    protected override void Update()
    {
        group.alpha -= PerSecond * Time.RealDelta;
        if (group.alpha <= 0) Node.Parent!.IsActive = false;
    }
}

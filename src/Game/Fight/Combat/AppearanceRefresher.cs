using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;

namespace Tolvane.Fight.Combat;

/// <summary>
/// Resets a sprite's position and colour each time its node is activated, because its last animation may have stopped in the middle.
/// </summary>
public sealed class AppearanceRefresher : Component
{
    public Sprite spriteRenderer;

    Vector2 spritePosition;
    Color spriteColor;

    protected override void Awake()
    {
        spritePosition = spriteRenderer.Node.Position;
        spriteColor = spriteRenderer.tint;
    }

    protected override void OnEnable()
    {
        App.Log.Info(FormattableString.Invariant($"Alpha {spriteColor.A / 255f}"));
        spriteRenderer.Node.Position = spritePosition;
        spriteRenderer.tint = spriteColor;
    }
}

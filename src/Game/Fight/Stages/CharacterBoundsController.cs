using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Physics;

namespace Tolvane.Fight.Stages;

/// <summary>Keeps a character inside the play area.</summary>
public class CharacterBoundsController : Component
{
    public Collider? _collider;
    public bool isBounded = true;

    protected override void Update()
    {
        if (isBounded) ClampToArea();
    }

    public virtual void ClampToArea() =>
        Node.WorldPosition =
            AreaBounds.ClampToBounds(Node.WorldPosition, (Vector2.Zero, (_collider?.Bounds.Size ?? default) / 2), clampX: true);
}

using System.Numerics;
using Tolvane.Core.Helpers;
using Tolvane.Engine;
using Tolvane.Stages;

namespace Tolvane.Brawlers;

/// Points from a brawler to where the finger steers it, the farther away the farther the finger has gone.
public sealed class DirectionArrow : Component
{
    public SceneNode arrowBaseTransform = null!, arrowTransform = null!;

    /// From pixels to units of the world.
    public float arrowOffsetScale = 0.001f;
    public PlayerController controller = null!;

    protected override void LateUpdate()
    {
        // A finger that is lifted in a pause or a talk is noticed only after it.
        var steering = controller.recorder.GetMovementTouchRecord();
        var canSteer = !BattlePause.IsOn && controller.hasControl && controller.moveEnabled && !controller.playerAction.isDead;
        if (canSteer && steering.id != -1) SetArrowDirection(steering.GetDirection());
        else arrowTransform.IsActive = false;
    }

    /// Without a direction it keeps its last one.
    public void SetArrowDirection(Vector2 direction)
    {
        arrowTransform.Position = new(0, -arrowOffsetScale * direction.Length());
        // Undoes the mirroring of a brawler who faces left.
        if (Node.World.M11 < 0) direction.X = -direction.X;
        // Its drawing points down.
        if (direction.Normalized() != Vector2.Zero) arrowBaseTransform.Rotation = VectorRotationHelper.GetRotation(direction) + 90;
        arrowTransform.IsActive = true;
    }
}

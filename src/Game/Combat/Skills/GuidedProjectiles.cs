using System.Numerics;
using Tolvane.Core.Helpers;
using Tolvane.Engine;
using Tolvane.Engine.Physics;

namespace Tolvane.Combat.Skills;

/// Flies straight and grows faster or slower on the way. It strikes nobody by itself.
public class AcceleratedProjectile : Component
{
    public float startSpeed = 1, endSpeed = 2, lerpDuration = 1;

    float time;

    /// Its length is the present speed.
    public Vector2 direction { get; private set; } = Vector2.UnitX;
    protected Body rb { get; private set; } = null!;

    protected override void Awake() => rb = Get<Body>();

    public void Launch(Vector2 launchDirection) => (direction, time) = (launchDirection, 0);

    protected override void Update()
    {
        if (time >= 1) return;
        time += Time.Delta / lerpDuration;
        direction = direction.Normalized() * float.Lerp(startSpeed, endSpeed, Math.Clamp(time, 0, 1));
    }

    protected override void FixedUpdate() => rb.Velocity = direction;
}

/// Flies at one speed and turns slowly towards its target. It strikes nobody by itself.
public class HomingProjectile : Component
{
    public Vector2 targetPosition;

    /// In degrees a second.
    public float rotationSpeed = 30;
    public float speed = 1;

    float currentAngle;
    Body rb = null!;

    public Vector2 direction { get; private set; } = Vector2.UnitX;

    protected override void Awake() => rb = Get<Body>();

    public void Launch(Vector2 initialDirection)
    {
        direction = initialDirection;
        currentAngle = VectorRotationHelper.GetRotationUnsigned(initialDirection);
    }

    protected override void Update()
    {
        var wanted = VectorRotationHelper.GetRotationUnsigned(targetPosition - Node.WorldPosition);
        currentAngle = VectorRotationHelper.MoveTowards(currentAngle, wanted, rotationSpeed * Time.Delta);
        direction = VectorRotationHelper.GetDirection(currentAngle);
    }

    protected override void FixedUpdate() => rb.Velocity = direction.Normalized() * speed;
}

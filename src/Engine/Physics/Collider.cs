namespace Tolvane.Engine.Physics;

/// The shape of an object in the physics world.
public abstract class Collider : Component
{
    /// Reports what overlaps it and stops nothing.
    public bool isTrigger;
}

using System.Numerics;
using Tolvane.Engine;
using Tolvane.Menus;

namespace Tolvane.Stages.View;

/// A visual effect template. It is skipped below its minimum graphics quality.
public class InstantiatedEffect : Component
{
    public Vector2 offset;
    public bool ignoreFacing, flipsOnFacing, isParentedToOrigin;
    public int minQualityLevel = 2;

    /// Where used ones are taken from instead of making new ones.
    public ObjectPoolFactory? factory;

    public virtual InstantiatedEffect? GetInstance() =>
        QualitySettingsScreen.qualityIndex < minQualityLevel ? null
        : factory.Alive() ? factory.GetNext()?.Find<InstantiatedEffect>()
        : this.Copy();

    public virtual Vector2 GetOffset() => offset;

    /// Takes an instance and shows it at the origin. None when the quality is too low or the pool is empty.
    public SceneNode? Spawn(SceneNode origin, bool isFlipped = false) => Place(GetInstance(), origin, isFlipped);

    /// Shows an instance that the caller took and prepared.
    public SceneNode? Place(InstantiatedEffect? instance, SceneNode origin, bool isFlipped)
    {
        if (instance?.Node is not { } node) return null;
        var shift = GetOffset();
        if (isFlipped && !ignoreFacing) shift.X = -shift.X;
        // Set, not multiplied: a pooled instance still has the sign of its last use.
        if (flipsOnFacing) node.Scale = node.Scale with { X = MathF.Abs(node.Scale.X) * (isFlipped ? -1 : 1) };
        node.WorldPosition = origin.WorldPosition + shift;
        if (isParentedToOrigin) node.SetParent(origin);
        node.IsActive = true;
        return node;
    }

    /// The effect is over.
    public void DestroyObject()
    {
        if (!factory.Alive())
        {
            Node.Destroy();
            return;
        }
        Node.SetParent(factory.Node);
        Node.IsActive = false;
        factory.SetAvailable(Node);
    }
}

public sealed class RandomOffsetInstantiatedEffect : InstantiatedEffect
{
    public float radius = 1;

    public override Vector2 GetOffset()
    {
        var (sin, cos) = MathF.SinCos(App.Current.Dice.Between(0, 2 * MathF.PI));
        return new Vector2(cos, sin) * (radius * MathF.Sqrt(App.Current.Dice.Share()));
    }
}

/// A fixed number of effects that are used over and over.
public sealed class ObjectPoolFactory : InstantiatedEffect
{
    public List<SceneNode> available = [];

    /// With all in use, takes the oldest one away from where it is.
    public bool forceReuse;

    readonly List<SceneNode> inUse = [];

    public override InstantiatedEffect? GetInstance() => GetNext()?.Find<InstantiatedEffect>();

    public SceneNode? GetNext()
    {
        if (available.Count == 0)
        {
            if (!forceReuse) App.Log.RoutineError("Pool empty");
            return forceReuse && inUse.Count > 0 ? inUse[0] : null;
        }
        var next = available[0];
        available.RemoveAt(0);
        inUse.Add(next);
        return next;
    }

    public void SetAvailable(SceneNode node)
    {
        available.Add(node);
        inUse.Remove(node);
    }
}

/// Copies things when a clip says so.
public sealed class Instantiator : Component
{
    public void InstantiateTarget(SceneNode originalObject) => originalObject.Copy(originalObject.Parent).IsActive = true;

    public void InstantiateTargetParented(SceneNode originalObject)
    {
        var copy = originalObject.Copy(originalObject.Parent, Node.WorldPosition);
        copy.Rotation = 0;
        copy.IsActive = true;
    }
}

/// An object that appears beside its fighter.
public sealed class FlippableObjectData : Asset
{
    public float facingOffset, heightOffset;
    public bool flipsWithCharacter;
    public SceneNode? Object;
}

/// Shown exactly while its caster is.
public sealed class ShadowController : Component
{
    public SceneNode? shadowCaster, shadow;

    protected override void LateUpdate()
    {
        if (shadow.Alive()) shadow.IsActive = shadowCaster.Alive() && shadowCaster.IsActive;
    }
}

using System.Numerics;
using Tolvane.Engine;

namespace Tolvane.Stages;

/// A visual effect that clips and moves may bring into the world.
public class InstantiatedEffect : Component
{
    public Vector2 offset;
    public bool ignoreFacing, flipsOnFacing, isParentedToOrigin;
    public int minQualityLevel;

    public virtual SceneNode? GetInstance() => Menus.QualitySettingsScreen.qualityIndex < minQualityLevel ? null : Node.Copy();
    public virtual Vector2 GetOffset() => offset;
}

/// An object that appears beside its fighter.
public sealed class FlippableObjectData : Asset
{
    public float facingOffset, heightOffset;
    public bool flipsWithCharacter;
    public SceneNode? Object;
}

/// A trail of fading copies of a character.
public sealed class AfterImageController : Component
{
    public void Activate() { }
    public void Deactivate() { }
}

/// The outline of a fighter's body, and its tint when it is frozen.
public sealed class SpriteOutline : Component
{
    public void SetFreeze(bool isFrozen) { }
}

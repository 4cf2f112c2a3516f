using Tolvane.Core;
using Tolvane.Engine;

namespace Tolvane.Combat;

/// Who stands farther up the street is drawn behind the others.
public sealed class CharacterZSorter : Component
{
    /// Its height on the screen decides, normally that of the fighter's root.
    public SceneNode? baseTransform;
    public float zSortingOffset;

    /// For what never moves: sorts once.
    public bool isStatic;

    protected override void Start()
    {
        if (isStatic) Call(SetZSorting);
        else SetZSorting();
    }

    protected override void LateUpdate()
    {
        if (!isStatic) SetZSorting();
    }

    void SetZSorting()
    {
        if (baseTransform.Alive()) Node.Depth = baseTransform.WorldPosition.Y * GlobalSettings.sortingScale + zSortingOffset;
    }
}

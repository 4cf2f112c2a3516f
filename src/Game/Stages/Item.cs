using Tolvane.Engine;
using Tolvane.Engine.Drawing;

namespace Tolvane.Stages;

/// Something that lies in the street and can be held.
public class Item : Component
{
    /// One for each pose of the hand.
    public Picture[] sprites = [];

    public virtual void OnItemDropped(System.Numerics.Vector2 position) => Node.WorldPosition = position;
}

public static class GameOverMenu
{
    public static bool isPanelShown => false;
}

/// Something heavy that can be pushed.
public class StageObstacle : Combat.HitBox;

/// Something to eat or drink.
public class ConsumableItem : Component;

/// A part of a stage between two exits.
public sealed class Section : Component
{
    public static Section? activeSection => null;
}

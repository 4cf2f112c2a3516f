using Tolvane.Engine;
using Tolvane.Engine.Drawing;

namespace Tolvane.Stages;

/// Something that lies in the street and can be held.
public class Item : Component
{
    /// One for each pose of the hand.
    public Picture[] sprites = [];
    public float durability = 1;

    public static List<Item> GetItems(Combat.AttackHitValues hitValues, Combat.Character caster) => [];
    public virtual void OnItemPickedUp() { }
    public virtual void OnItemDropped(System.Numerics.Vector2 position) => Node.WorldPosition = position;
    public virtual void OnAttack(float wear) => durability -= wear;
}

/// Something heavy that can be pushed.
public class StageObstacle : Combat.HitBox;

/// Something to eat or drink.
public class ConsumableItem : Component;

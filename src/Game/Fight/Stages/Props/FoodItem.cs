using Tolvane.Fight.Combat;
using Tolvane.Fight.Combat.Buffs;

namespace Tolvane.Fight.Stages.Props;

/// <summary>Food that makes the character who eats it stronger for a while.</summary>
public sealed class FoodItem : ConsumableItem
{
    public Buff[] buffs = [];

    public override void Consume(Character character)
    {
        foreach (var buff in buffs) BuffService.AddBuff(buff, character);
        CountMeal();
        base.Consume(character);
    }
}

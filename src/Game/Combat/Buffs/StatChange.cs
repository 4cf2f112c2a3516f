using Tolvane.Progression.Stats;

namespace Tolvane.Combat.Buffs;

/// Raises one number of a character until it is taken back.
public abstract class StatChange
{
    public abstract void Add(Character character);
    public abstract void Remove(Character character);

    /// On a stat that only brawlers have.
    public static StatChange Plus(float value, ComputationStat stat) => new Bonus(new AddStatCalculationHandler(value, stat), stat);

    /// By that share of what the stat is without any bonus.
    public static StatChange Times(float share, ComputationStat stat) => new Bonus(new MultiplyStatCalculationHandler(share, stat), stat);

    /// On a number that every character has.
    public static StatChange Plus(float value, Func<Character, DelegateFormulatedStructure_float> number) => new Term(() => value, number);

    sealed class Bonus(CalculationHandler handler, ComputationStat stat) : StatChange
    {
        public override void Add(Character character)
        {
            if (character.Find<PlayerStat>() is not { } stats) return;
            stats.BonusStatHandler.AddCalculationHandler(handler);
            character.App.Messages.Publish(new PlayerStatCalculationSignal(stat));
        }

        public override void Remove(Character character)
        {
            if (character.Find<PlayerStat>() is not { } stats) return;
            stats.BonusStatHandler.RemoveCalculationHandler(handler);
            character.App.Messages.Publish(new PlayerStatCalculationSignal(stat));
        }
    }

    sealed class Term(FloatFormula term, Func<Character, DelegateFormulatedStructure_float> number) : StatChange
    {
        public override void Add(Character character) => number(character).Register(term);
        public override void Remove(Character character) => number(character).Unregister(term);
    }
}

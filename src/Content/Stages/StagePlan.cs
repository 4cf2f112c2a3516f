using Tolvane.Combat;
using Tolvane.Content.Brawlers;
using Tolvane.Stages;

namespace Tolvane.Content.Stages;

/// What every stage has, whether it is a `Run` or a hand-built `StageLayout`.
abstract record StagePlan(int Chapter, int Number, Strength Easy, Strength Hard)
{
    public bool IsEvent { get; init; }

    /// Its id, and its name for `--stage` and `--scene`.
    public string Name => $"{(IsEvent ? "e" : "")}{Chapter}-{Number}";

    /// Whose face stands for it on the map.
    public required string Face { get; init; }
    public bool IsRaining { get; init; }
    public bool IsMisty { get; init; }

    /// The clear time for the second star.
    public int Minutes { get; init; } = 5;

    /// The brawler that is lent on EASY, at the level of the enemies. Unless given: who is met here, but no boss.
    public Character.CharacterName? Lends
    {
        get => field ?? Roster.Kinds.FirstOrDefault(kind => kind.Stage == Name && kind != Roster.BossOf(Chapter))?.Id;
        init;
    }

    /// Of all its enemies. Unless given: the boss's in stages 1, 3 and 5, the one that the boss beats in 2, the one that beats the boss in 4.
    public WeaknessTriangle.Element Element
    {
        get => field != WeaknessTriangle.Element.NONE ? field : Number switch
        {
            2 => WeaknessTriangle.GetElementWeakness(WeaknessTriangle.GetElementWeakness(BossElement)),
            4 => WeaknessTriangle.GetElementWeakness(BossElement),
            _ => BossElement,
        };
        init;
    } = WeaknessTriangle.Element.NONE;

    WeaknessTriangle.Element BossElement => Roster.BossOf(Chapter).Element;

    public Strength At(StageInfo.Difficulty difficulty) => difficulty == StageInfo.Difficulty.HARD ? Hard : Easy;
}

/// The levels at which both sides meet. `Attack` is that of the enemies, in percent of their kind's, and `Announced` that of the moves
/// that a boss announces, where it differs: the knobs that balance.md is tuned with.
readonly record struct Strength(int Enemies, int Team, int Attack = 100, int? Announced = null);

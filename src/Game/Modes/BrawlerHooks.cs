using Tolvane.Combat;
using Tolvane.Engine;
using Tolvane.Progression;
using Tolvane.Progression.Stats;

namespace Tolvane.Modes;

/// The lasting strength that dispatches have earned. Without a component that has it, the bonus is 0.
public interface IDispatchBonus
{
    /// In percent, for `HP` or `DMG`.
    float GetBonusPercent(WeaknessTriangle.Element element, ComputationStat stat);

    static float PercentFor(WeaknessTriangle.Element element, ComputationStat stat) =>
        App.Current.Find<IDispatchBonus>()?.GetBonusPercent(element, stat) ?? 0;
}

/// What a brawler's button needs of the dispatch mode.
public interface IDispatchPicker
{
    bool IsOnDispatch(CharacterSelectData brawler);

    /// From 0 to 100, for the area that is chosen.
    float GetSuccessRate(CharacterSelectData brawler);
    void OnCharacterSelect(CharacterSelectData brawler);
}

/// What a brawler's button needs of the buffet.
public interface IBuffetPicker
{
    void SetSelectedCharacter(CharacterSelectData brawler);
}

using Tolvane.Brawlers;
using Tolvane.Brawlers.Kits;
using Tolvane.Combat;
using Tolvane.Content.Brawlers.Kits;
using Tolvane.Engine;
using Tolvane.Progression;

namespace Tolvane.Content.Brawlers;

/// The brawlers that can be played. Made once for each running game: `App.Current.State<Roster>()`.
public sealed class Roster
{
    public CharacterSelectData Teyan { get; } = Define(
        new("teyan", Character.CharacterName.TEYAN, WeaknessTriangle.Element.PAPER),
        static (data, build) => BrawlerTemplate.Build<TeyanAction, TeyanAnimationController>(data, build, TeyanKit.Equip));

    public CharacterSelectData Divuz { get; } = Define(
        new("divuz", Character.CharacterName.DIVUZ, WeaknessTriangle.Element.ROCK)
        {
            Speed = 3.1f,
            StepFrames = [10, 11, 15, 15, 20],
            Power = 1.25f,
            Reach = 0.3f
        },
        static (data, build) => BrawlerTemplate.Build<DivuzAction, DivuzAnimationController>(data, build, DivuzKit.Equip));

    public CharacterSelectData Viraz { get; } = Define(
        new("viraz", Character.CharacterName.VIRAZ, WeaknessTriangle.Element.SCISSORS)
        {
            Speed = 4,
            StepFrames = [7, 8, 11, 11, 14],
            Power = 0.9f
        },
        static (data, build) => BrawlerTemplate.Build<VirazAction, VirazAnimationController>(data, build, VirazKit.Equip));

    static CharacterSelectData Define(BrawlerBuild build, Func<CharacterSelectData, BrawlerBuild, SceneNode> make)
    {
        var data = new CharacterSelectData
        {
            Name = build.Figure,
            figure = build.Figure,
            data = new()
            {
                id = (int)build.Name,
                characterName = build.Figure.ToUpperInvariant(),
                unlocked = true,
                currentLevel = 1,
                currentLevelCap = 10
            },
            characterGlobalData = new()
            {
                characterName = build.Name,
                element = build.Element,
                hpStatGrowth = new() { maxLevel = 120, firstLevelValue = 500, lastLevelValue = 6450 },
                attackStatGrowth = new() { maxLevel = 120, firstLevelValue = 50, lastLevelValue = 645 },
            },
            unlockableMoves = new()
            {
                movesData = [.. Enum.GetValues<UnlockablePlayerMovesName>().Select(move =>
                new UnlockablePlayerMoveData { Name = move.ToString(), moveName = move })]
            },
            airRecoverSkill = Skill(build, "recover", 0, 30, 0),
            chargeSkill = Skill(build, "charge", 240, 25, 4),
            jumpAtkSkill = Skill(build, "jump", 140, 20, 3),
            burstSkill = Skill(build, "burst", 90, 0, 0),
            groundSkill = Skill(build, "ground", 60, 0, 0),
        };
        data.packageReference = new() { Name = build.Figure, content = () => make(data, build) };
        return data;
    }

    /// Each level makes it a tenth of the first one stronger.
    static SkillData Skill(BrawlerBuild build, string move, float damage, float stamina, float cooldown) => new()
    {
        Name = move,
        id = $"{build.Figure}_{move}",
        rows = [.. Enumerable.Range(0, 10).Select(level => new Dictionary<SkillData.StatName, float>
        {
            [SkillData.StatName.DAMAGE] = damage * (1 + level * 0.1f), [SkillData.StatName.STAMINA_COST] = stamina,
            [SkillData.StatName.COOLDOWN] = cooldown,
        })],
    };
}

using Tolvane.Content.Brawlers;
using Tolvane.Content.Stages;
using Tolvane.Content.Startup;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Stages;

namespace Tolvane.Content.Enemies.Bosses;

/// Each boss alone in its arena, as a battle outside the catalogue: `--scene duel-viraz`, and `duel-viraz-hard`.
public static class Duels
{
    /// The boss and the team have the same level. He hits as hard as in his own stage.
    sealed record Duel(string Boss, int Chapter, string Arena, int Level)
    {
        /// The world x of the arena's left end, and where the boss waits in the play area.
        public float ArenaAt { get; init; }
        public float From { get; init; } = 2.6f;
        public float BossAt { get; init; } = 7;
    }

    static readonly Duel[] All =
    [
        new("divuz", 1, "ball-court", 10),
        new("viraz", 2, "clock-square", 20),
        new("virevuv", 3, "root-hollow", 30),
        new("zidud-u", 4, "mud-crater", 40),
        new("dod-ururez", 5, "billboard-roof", 50),
        new("d300", 6, "sound-booth", 56),
        new("mega-d300", 6, "speaker-hall", 60) { ArenaAt = -21, From = -14.1f, BossAt = 5.1f },
    ];

    public static IEnumerable<string> Bosses => All.Select(static duel => duel.Boss);

    public static string SceneOf(string boss, bool isHard) => isHard ? $"duel-{boss}-hard" : $"duel-{boss}";

    internal static IEnumerable<SceneEntry> Scenes => All.SelectMany(static duel => new[] { Scene(duel, isHard: false), Scene(duel, isHard: true) });

    static SceneEntry Scene(Duel duel, bool isHard)
    {
        var name = SceneOf(duel.Boss, isHard);
        return new(name, () => StageBuilder.Build(Layout(duel)))
        {
            Enter = () =>
            {
                var level = new StageLevelInfo { level = duel.Level, stageSceneName = name };
                var stage = new StageInfo { Name = name, stageNumber = 0, easyLevel = level, hardLevel = level };
                GameManager.instance!.selectedCharactersData = Team.Practice(Team.Standard, duel.Level);
                GameManager.SetSelectedStageInfo(stage, isHard ? StageInfo.Difficulty.HARD : StageInfo.Difficulty.EASY);
                StageLevelInfo.PlaySelected();
            },
        };
    }

    static StageLayout Layout(Duel duel)
    {
        var own = Catalogue.Layouts.First(stage => stage.Face == duel.Boss);
        Strength Level(Strength strength) => strength with { Enemies = duel.Level, Team = duel.Level };
        return new(duel.Chapter, 5, Level(own.Easy), Level(own.Hard))
        {
            Face = duel.Boss,
            Sections =
            [
                new(duel.Arena, duel.From)
                {
                    BackdropAt = duel.ArenaAt,
                    Areas = [new(Width: 10.2f) { HasBoss = true, Waves = [[Foe.Waits(duel.Boss, duel.BossAt)]] }],
                },
            ],
        };
    }
}

using System.Globalization;
using Tolvane.Content.Brawlers;
using Tolvane.Content.Buffet;
using Tolvane.Content.Stages;
using Tolvane.Content.Startup;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Persistence;
using Tolvane.Progression;
using Tolvane.Progression.Pets;
using Tolvane.Stages;

namespace Tolvane.Content.Autoplay;

/// A battle that is begun from outside the game's menus: which stage, how hard, and who fights it.
public sealed record AutoplayPlan(string Stage)
{
    public const float UsualSkill = BattleBot.UsualSkill;

    /// No stage has a medium difficulty.
    static readonly StageInfo.Difficulty[] Difficulties = [StageInfo.Difficulty.EASY, StageInfo.Difficulty.HARD];

    public string Difficulty { get; init; } = nameof(StageInfo.Difficulty.EASY);

    /// The first one leads.
    public IReadOnlyList<string> Team { get; init; } = Content.Brawlers.Team.Standard;

    /// Without one the team has the usual level.
    public int? Level { get; init; }

    /// Of all skills. It is stored, so it is only for games without a data folder.
    int? SkillLevel { get; init; }

    /// Without one the partner is as strong as the lead.
    public int? PartnerLevel { get; private init; }

    /// Of the lead's two cats; at 0 he has none. Stored too.
    int CatLevel { get; init; }

    /// How well the bot plays, from 0 to 1; without a value a person plays.
    public float? Skill { get; init; }

    public PlayStyle Style { get; init; }

    /// Plays the stage's cut-scenes, as for somebody who has not won it yet.
    public bool ShowsStory { get; init; }

    public int EnemyLevel => Strength.Enemies;

    /// In percent; with a second number where their announced moves differ.
    public string EnemyAttack => Strength.Announced is { } announced ? $"{Strength.Attack}, {announced}" : $"{Strength.Attack}";

    /// The lead's level that the stage is balanced for.
    public int UsualLevel => Strength.Team;

    /// The others fall behind while the lead takes most of the gold, and catch up when his caps grow rare.
    int UsualPartnerLevel => Math.Min(UsualLevel, UsualLevel < 58 ? 11 + UsualLevel * 2 / 5 : UsualLevel - 23);

    /// Cats count from level 15 on. They grow slowly until EASY is done, and quickly afterwards.
    int UsualCatLevel => UsualLevel switch
    {
        < 15 => 0,
        < 58 => UsualLevel / 7,
        _ => 13 + (UsualLevel - 58) * 4 / 3,
    };

    StagePlan Layout => Catalogue.Layouts.First(stage => stage.Name == Stage);
    Strength Strength => BuffetArena.Find(Stage) is { } buffet ? new(buffet.Level, buffet.Level, BuffetWaves.Attack)
        : Layout.At(Enum.Parse<StageInfo.Difficulty>(Difficulty));

    /// With the team that the stage is balanced for: on EASY the lead alone, or the lent brawler at the enemies' level.
    /// Skills have gained a level for every ten of the lead's when he comes on EASY, and for every seven on HARD.
    public AutoplayPlan AsBalanced()
    {
        if (Difficulty != nameof(StageInfo.Difficulty.EASY))
            return this with { PartnerLevel = UsualPartnerLevel, SkillLevel = Math.Max(1, UsualLevel / 7), CatLevel = UsualCatLevel };
        return Catalogue.Layouts.FirstOrDefault(stage => stage.Name == Stage)?.Lends is { } lent
            ? this with { Team = [Roster.KindOf(lent).Key], Level = EnemyLevel }
            : this with { Team = [Team[0]], SkillLevel = Math.Max(1, UsualLevel / 10), CatLevel = UsualCatLevel };
    }

    public static IEnumerable<string> Stages => Catalogue.Layouts.Select(static stage => stage.Name);

    /// These are fought by the lead alone, and always on HARD.
    public static IEnumerable<string> BuffetStages => BuffetArena.Stages.Select(static stage => stage.Name);
    public static IEnumerable<string> DifficultyNames => Difficulties.Select(static difficulty => difficulty.ToString());

    /// A name that does not exist is refused with those that do.
    public void Check()
    {
        KnownNames.Check("stage", Stage, [.. Stages, .. BuffetStages]);
        KnownNames.Check("difficulty", Difficulty, DifficultyNames);
        foreach (var brawler in Team) KnownNames.Check("brawler", brawler, Content.Brawlers.Team.Names);
        if (Team.Count is 0 or > 2 || Team.Distinct().Count() < Team.Count) throw new FormatException("a team has one brawler or two different ones");
    }

    /// Makes this the first scene of a new game.
    public void Open(App app)
    {
        if (Skill is { } skill) BattleBot.TakeOver(skill, Style);
        GameStart.RunSteps(app);
        app.State<Story.StorySwitch>().IsOn = ShowsStory;
        var team = Content.Brawlers.Team.Practice(Team, Level ?? UsualLevel);
        if (PartnerLevel is { } partnerLevel) team[1]!.data.currentLevel = partnerLevel;
        GameManager.instance!.selectedCharactersData = team;
        if (SkillLevel is { } skillLevel)
            foreach (var move in Content.Brawlers.Team.Fighters.SelectMany(static brawler => brawler.Skills))
                DataManager.SaveSkillData(new SkillProgressData { id = move.id, level = skillLevel });
        if (CatLevel > 0) EquipCats(team[0]!);
        if (BuffetArena.Find(Stage) is { } buffet) BuffetArena.Play(buffet, team[0]!);
        else StagesFeature.Play(Stage, Enum.Parse<StageInfo.Difficulty>(Difficulty));
    }

    /// The two that a player finds first.
    void EquipCats(CharacterSelectData lead)
    {
        foreach (var cat in CatSystem.instance.cats.Take(2))
        {
            cat.level = CatLevel;
            CatSystem.instance.UnlockCatForced(cat);
            EquipPetUtility.Equip(lead.data.id, cat.id, petSlotIndex: cat.id);
        }
    }

    /// By the command line, which has no options for skills, cats and styles.
    public bool IsRepeatable => SkillLevel == null && PartnerLevel == null && Style == default;

    /// As on the command line.
    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"--stage {Stage} {(BuffetStages.Contains(Stage) ? $"--team {Team[0]}" : $"--difficulty {Difficulty} --team {string.Join(',', Team)}")}"
        + $"{(Level is { } level ? $" --level {level}" : "")}{(Skill is { } skill ? $" --skill {skill * 100:0}" : "")}"
        + $"{(ShowsStory ? " --story" : "")}");
}

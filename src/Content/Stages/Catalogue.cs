using Tolvane.Combat;
using Tolvane.Content.Brawlers;
using Tolvane.Content.Holdings;
using Tolvane.Economy;
using Tolvane.Engine;
using Tolvane.Modes;
using Tolvane.Progression;
using Tolvane.Stages;

namespace Tolvane.Content.Stages;

/// All stages that menus offer, and what they give. Made once for each running game: `App.Current.State<Catalogue>()`.
public sealed class Catalogue
{
    internal static readonly RunChapter[] Story = [ChapterOne.Chapter];

    public Catalogue()
    {
        Chapters = [.. Story.Select(static (chapter, index) => new ChapterInfo
        {
            Name = chapter.Name,
            chapterName = chapter.Name,
            chapterNumber = index + 1,
            isRoguelite = true,
            requiredStarsFromPrevStage = StageRewards.StarsToOpen(index + 1),
            stages = [.. chapter.Stages.Select(Describe)],
            rogueStages = RunAssets.Layouts(chapter),
        })];
    }

    public List<ChapterInfo> Chapters { get; }

    public StageInfo First => Chapters[0].stages[0];

    internal static IEnumerable<StagePlan> Layouts => Story.SelectMany(static chapter => chapter.Stages);

    public StageInfo? Find(string id) => Chapters.SelectMany(static chapter => chapter.stages).FirstOrDefault(stage => stage.id == id);

    static StageInfo Describe(StagePlan layout) => new()
    {
        Name = layout.Name,
        chapterNumber = layout.Chapter,
        stageNumber = layout.Number,
        stageTime = layout.Minutes,
        easyLevel = Level(layout, layout.Easy, StageRewards.FirstEasy(layout.Chapter, layout.Number)) with
        {
            trialCharacter = layout.Lends is { } lent ? App.Current.State<Roster>()[lent] : null,
            trialCharacterLevel = layout.Easy.Enemies,
        },
        hardLevel = Level(layout, layout.Hard, StageRewards.FirstHard(layout.Chapter, layout.Number)),
        recommendedType = WeaknessTriangle.GetElementWeakness(layout.Element),
        quicklootReward = QuickLoot(layout),
    };

    static StageLevelInfo Level(StagePlan layout, Strength strength, ItemAmountPair reward) =>
        new() { level = strength.Enemies, stageSceneName = layout.Name, reward = reward };

    static IQuicklootReward QuickLoot(StagePlan layout)
    {
        var (candidates, amount) = StageRewards.QuickLoot(layout.Chapter, layout.Number);
        if (candidates is [var only]) return new FixedQuicklootReward { _reward = new(only, amount) };
        return new RandomQuicklootReward { _dropRates = { dropRates = [.. candidates.Select(item => new DropRate(item, amount, 1))] } };
    }

    public ChapterManager CreateManager() => new()
    {
        storyChapters = Chapters,
        _hardModeRequiredStage = Chapters[0].GetLastStage(),
        comebackStage = Chapters[0].GetLastStage()
    };
}

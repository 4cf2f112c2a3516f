using Tolvane.Combat;
using Tolvane.Content.Holdings;
using Tolvane.Progression;
using Tolvane.Stages;

namespace Tolvane.Content.Stages;

/// All stages that menus offer, and what they give. Made once for each running game: `App.Current.State<Catalogue>()`.
public sealed class Catalogue
{
    static readonly (string Name, StageLayout[] Stages)[] Story = [("HIDEOUT", ChapterOne.Stages)];

    public Catalogue()
    {
        Chapters = [.. Story.Select((chapter, index) => new ChapterInfo
        {
            Name = chapter.Name, chapterName = chapter.Name, chapterNumber = index + 1,
            requiredStarsFromPrevStage = StageRewards.StarsToOpen(index + 1), stages = [.. chapter.Stages.Select(Describe)],
        })];
    }

    public List<ChapterInfo> Chapters { get; }

    public StageInfo First => Chapters[0].stages[0];

    internal static IEnumerable<StageLayout> Layouts => Story.SelectMany(static chapter => chapter.Stages);

    public StageInfo? Find(string id) => Chapters.SelectMany(static chapter => chapter.stages).FirstOrDefault(stage => stage.id == id);

    static StageInfo Describe(StageLayout layout) => new()
    {
        Name = layout.Name,
        chapterNumber = layout.Chapter,
        stageNumber = layout.Number,
        stageTime = layout.Minutes,
        easyLevel = Level(layout, layout.Easy, StageRewards.FirstEasy(layout.Chapter, layout.Number)),
        hardLevel = Level(layout, layout.Hard, StageRewards.FirstHard(layout.Chapter, layout.Number)),
        recommendedType = WeaknessTriangle.GetElementWeakness(layout.Element),
        autoLootReward = QuickLoot(layout),
    };

    static StageLevelInfo Level(StageLayout layout, Strength strength, ItemAmountPair reward) =>
        new() { level = strength.Enemies, stageSceneName = layout.Name, reward = reward };

    static ItemAmountPair QuickLoot(StageLayout layout)
    {
        var (candidates, amount) = StageRewards.QuickLoot(layout.Chapter, layout.Number);
        return new(candidates[0], amount);
    }

    public ChapterManager CreateManager() => new()
    {
        storyChapters = Chapters,
        _hardModeRequiredStage = Chapters[0].GetLastStage(),
        comebackStage = Chapters[0].GetLastStage()
    };
}

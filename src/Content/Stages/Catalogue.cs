using Tolvane.Core;
using Tolvane.Progression;
using Tolvane.Stages;

namespace Tolvane.Content.Stages;

/// All stages that menus offer, and what they give. Made once for each running game: `App.Current.State<Catalogue>()`.
public sealed class Catalogue
{
    static readonly (string Name, StageLayout[] Stages)[] Story = [("HIDEOUT", ChapterOne.Stages)];

    public Catalogue()
    {
        Gems = new() { id = GlobalConstants.GEM_ID, Name = "GEMS", icon = "gems" };
        Gold = new() { id = GlobalConstants.GOLD_ID, Name = "GOLD", icon = "gold" };
        Chapters = [.. Story.Select((chapter, index) => new ChapterInfo
        {
            Name = chapter.Name, chapterName = chapter.Name, chapterNumber = index + 1, stages = [.. chapter.Stages.Select(Describe)],
        })];
    }

    public InventoryItem Gems { get; }
    public InventoryItem Gold { get; }
    public List<ChapterInfo> Chapters { get; }

    public StageInfo First => Chapters[0].stages[0];

    internal static IEnumerable<StageLayout> Layouts => Story.SelectMany(static chapter => chapter.Stages);

    public StageInfo? Find(string id) => Chapters.SelectMany(static chapter => chapter.stages).FirstOrDefault(stage => stage.id == id);

    StageInfo Describe(StageLayout layout) => new()
    {
        Name = layout.Name,
        chapterNumber = layout.Chapter,
        stageNumber = layout.Number,
        stageTime = layout.Minutes,
        easyLevel = new() { level = layout.Easy.Enemies, stageSceneName = layout.Name, reward = new(Gems, layout.Gems) },
        hardLevel = new() { level = layout.Hard.Enemies, stageSceneName = layout.Name, reward = new(Gems, layout.Gems * 2) },
        // As much as a further victory there.
        autoLootReward = new(Gold, layout.Hard.Enemies * 15),
    };

    public ChapterManager CreateManager() => new()
    {
        storyChapters = Chapters,
        _hardModeRequiredStage = Chapters[0].GetLastStage(),
        comebackStage = Chapters[0].GetLastStage()
    };
    public Inventory CreateInventory() => new() { itemsList = [Gems, Gold] };
}

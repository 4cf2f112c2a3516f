using Tolvane.Content.Brawlers;
using Tolvane.Content.Startup;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Persistence;
using Tolvane.Stages;

namespace Tolvane.Content.Stages;

/// The chapters, and a scene for each of their stages.
sealed class StagesFeature : Feature
{
    /// The chapter that the player of the middle save has just opened.
    const int MidChapter = 3;

    public override IEnumerable<SceneEntry> Scenes => Catalogue.Layouts.Select(static stage =>
        new SceneEntry(stage.Name, () => StageBuilder.Build(stage)) { Enter = () => Practise(stage) });

    public override IEnumerable<LastingObject> LastingObjects =>
    [
        new("Stages", App.Current.State<Catalogue>().CreateManager()),
    ];

    /// Starts a stage as a menu would, without asking for its lock or its price.
    public static void Play(string stage, StageInfo.Difficulty difficulty)
    {
        GameManager.SetSelectedStageInfo(App.Current.State<Catalogue>().Find(stage), difficulty);
        StageLevelInfo.PlaySelected();
    }

    static void Practise(StageLayout stage)
    {
        GameManager.instance!.selectedCharactersData = Team.Practice(Team.Standard, stage.Easy.Team);
        Play(stage.Name, StageInfo.Difficulty.EASY);
    }

    public override void PrepareSave(PreparedSave save)
    {
        var isAll = save == PreparedSave.All;
        foreach (var chapter in App.Current.State<Catalogue>().Chapters)
        {
            if (isAll || chapter.chapterNumber <= MidChapter) DataManager.UnlockChapter(chapter.chapterNumber);
            if (!isAll && chapter.chapterNumber >= MidChapter) continue;
            foreach (var stage in chapter.stages)
            {
                DataManager.SaveStage(stage.chapterNumber, stage.stageNumber, stage.isEvent, new()
                {
                    chapterNum = stage.chapterNumber,
                    stageNum = stage.stageNumber,
                    normalStars = [1, 1, 1],
                    hardStars = isAll ? [1, 1, 1] : [0, 0, 0],
                });
            }
        }
    }
}

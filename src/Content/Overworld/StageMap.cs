using Tolvane.Content.Interface;
using Tolvane.Content.Stages;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Stages;

namespace Tolvane.Content.Overworld;

/// The play panel: who leads the team, the chapter's stages with their stars, the difficulty and the way into battle.
static class StageMap
{
    const float DeskHeight = StageBoard.Height + 116;

    public static SceneNode Build()
    {
        var guide = new MapGuide { isHard = GameManager.instance!.stageDifficulty == StageInfo.Difficulty.HARD };
        var stages = App.Current.State<Catalogue>().Chapters[0].stages;
        guide.boards =
            [StageBoard.Build(stages, StageInfo.Difficulty.EASY, guide), StageBoard.Build(stages, StageInfo.Difficulty.HARD, guide)];
        return Ui.Layer(guide).Named("play panel").Holding(
            TeamCorner.Build().Placed(Spot.Middle(-352, 6), Spot.Middle(0, -250, 0.94f)).Slides(-160, 0),
            Chapter(guide).Placed(new(0, 0, 186, 36), new(0, 0, 186, 32, 0.9f)),
            Ui.Box("desk", StageBoard.Width, DeskHeight).Placed(Spot.Middle(282, 6), Spot.Middle(0, 284))
                .Slides(160, 0).Holding(guide.boards).Holding(
                    Difficulties(guide).At(0, StageBoard.Height + 32, 350, 60),
                    Ui.PriceButton("PLAY", "energy", $"{GlobalConstants.PLAY_ENERGY_COST}", Look.GoldTone, guide.Play, 324, 96)
                        .At(StageBoard.Width - 324, StageBoard.Height + 16).Bind(out guide.playButton)),
            Ui.Column(6).Named("shortcuts").Sized(92, 340).Placed(Spot.Middle(-114, -128, 0.8f), Spot.Middle(308, -360, 0.8f)));
    }

    static SceneNode Chapter(MapGuide guide) => Ui.Slab(Look.InkTone, 0).Named("chapter").Sized(340, 56).Holding(
        Ui.Title("HIDEOUT", 26, Across.Left).At(22, 0, 190, 56),
        Ui.Sign("star", 32).At(216, 12),
        Ui.Title("", 22, Across.Left, Look.Gold).At(250, 0, 78, 56).Bind(out guide.stars));

    static SceneNode Difficulties(MapGuide guide)
    {
        var group = new ToggleGroup();
        guide.tabs = [Tab("EASY", isHard: false, null), Tab("HARD", isHard: true, "skull")];
        return Ui.Row(0, guide.tabs.Select(static tab => tab.Node)).With(group);

        Toggle Tab(string term, bool isHard, string? icon) => Ui.Tab(term, group, guide.isHard == isHard, isOn =>
        {
            if (isOn) guide.Show(isHard);
        }, isHard ? 190 : 160, 60, icon).Get<Toggle>();
    }
}

using Tolvane.Content.Brawlers;
using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Progression;

namespace Tolvane.Content.Overworld;

/// The map's corner for the team: choose a leader, and unlock, level up or cap up whoever is chosen.
static class TeamCorner
{
    const float Width = 560, Height = 494;
    const float FaceWidth = 168, FaceHeight = 118;
    const float DeskLeft = 326, DeskWidth = 232, Floor = 352;

    public static SceneNode Build()
    {
        var menu = new TeamCornerMenu();
        var group = new ToggleGroup();
        menu.faces = [.. Team.Fighters.Select(brawler => Face(brawler, group, menu))];
        return Ui.Box("team", Width, Height).Placed(new(0, 1, Width / 2 + 10, -Height / 2 - 16), new(0.5f, 0, 0, 290, 0.9f))
            .Slides(-160, 0).With(menu).Holding(
                Ui.Box("partner", 0, 0).At(84, Floor - 22).Bind(out menu.partnerPlace)
                    .Holding(Ui.Shadow(0, 0, 190), Ui.Figure("teyan", 0.6f).Bind(out menu.partner)),
                Ui.Box("shown", 0, 0).At(184, Floor).Holding(Ui.Shadow(0, 0, 240), Ui.Figure("teyan", 0.74f).Bind(out menu.figure)),
                Ui.Box("sparks", 200, 200).At(84, Floor - 100).Bind(out menu.sparkPlace),
                Desk(menu),
                Ui.Row(6, menu.faces.Select(static face => face.toggle.Node)).At(0, Height - FaceHeight, Width, FaceHeight).With(group));
    }

    static SceneNode Desk(TeamCornerMenu menu) => Ui.Box("desk", DeskWidth, 340).At(DeskLeft, 14).Holding(
        Ui.Slab(Look.PanelTone, 4, 0).At(0, 0, DeskWidth, 126).Holding(
            Ui.Title("", 32, Across.Left).At(14, 6, DeskWidth - 64, 40).Bind(out menu.nameText),
            Ui.Box("element", 34, 34).At(DeskWidth - 46, 10).With(new Image { catchesTouches = false }).Bind(out menu.element),
            Ui.Title("", 24, Across.Left, Look.Gold).At(14, 46, DeskWidth - 28, 32).Bind(out menu.levelText),
            Ui.Sign("heart", 30).At(12, 84),
            Ui.Number(0, 22, Across.Left).At(46, 84, 72, 30).Bind(out menu.health),
            Ui.Sign("perkAttack", 30).At(122, 84),
            Ui.Number(0, 22, Across.Left).At(156, 84, 68, 30).Bind(out menu.attack)),
        Step("UNLOCK", Look.PinkTone, menu.Unlock, out menu.unlock).At(0, 136),
        Step("LEVEL UP", Look.TealTone, menu.LevelUp, out menu.levelUp).At(0, 136),
        Step("CAP UP", Look.VioletTone, menu.CapUp, out menu.capUp).At(0, 240));

    /// A button above its two prices.
    static SceneNode Step(string term, Tone tone, Action onClick, out TeamCornerMenu.Step step)
    {
        step = new();
        return Ui.Box(term, DeskWidth, 96).Bind(out step.root).Holding(
            Ui.Slab(Look.InkTone, 0, 0).At(4, 48, DeskWidth - 12, 48).Holding(
                Ui.Sign("gold", 36).At(4, 10).Bind(out step.firstIcon),
                Ui.Title("", 20, Across.Left).At(42, 12, 68, 32).Bind(out step.firstPrice),
                Ui.Sign("gold", 36).At(112, 10).Bind(out step.secondIcon),
                Ui.Title("", 20, Across.Left).At(150, 12, 66, 32).Bind(out step.secondPrice)),
            Ui.Button(term, tone, onClick, DeskWidth, 56).At(0, 0).Bind(out step.button));
    }

    static TeamCornerMenu.Face Face(CharacterSelectData brawler, ToggleGroup group, TeamCornerMenu menu)
    {
        var face = new TeamCornerMenu.Face { brawler = brawler };
        var tab = Ui.Tab(brawler.data.characterName, group, onChange: Choose, width: FaceWidth, height: FaceHeight).Bind(out face.toggle)
            .Set<Plate>(static plate => plate.slant = 0.1f)
            .Holding(
                Ui.Portrait(brawler.figure, 0.56f, lean: 8, headroom: 14).Inset(12, 6, 12, 36).Bind(out face.portrait),
                Ui.Sign("lock", 40).At(14, 40).Bind(out face.padlock),
                Ui.Sign("new", 34).At(FaceWidth - 28, -10).Bind(out face.mark));
        tab.FindChild("title")!.At(8, FaceHeight - 36, FaceWidth - 28, 32).Set<Text>(static text => text.Size = 22).SetAsLastSibling();
        return face;

        void Choose(bool isOn)
        {
            if (isOn) menu.Choose(brawler);
        }
    }
}

using Tolvane.Content.Brawlers;
using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus.Widgets;
using Tolvane.Progression;

namespace Tolvane.Content.Overworld;

/// The map's corner for the team: choose a leader, and unlock, level up or cap up whoever is chosen.
static class TeamCorner
{
    const float Width = 548, Height = 540;
    const float FaceWidth = 100, FaceHeight = 92, StepWidth = 268;

    public static SceneNode Build()
    {
        var menu = new TeamCornerMenu();
        var group = new ToggleGroup();
        menu.faces = [.. Team.Fighters.Select(brawler => Face(brawler, group, menu))];
        return Ui.Box("team", Width, Height).With(menu).Holding(
            Street(menu).At(32, -62).Scaled(0.75f),
            Ui.List(menu.faces.Select(static face => face.toggle.Node)).At(-8, 0, FaceWidth + 20, 336).With(group)
                .Set<ScrollControls>(static controls => controls.needsHover = true)
                .Set<Row>(static column =>
                {
                    column.alignment = new(0.5f, 1);
                    column.padding = new(0, 12, 0, 12);
                }),
            Facts(menu).At(0, 360),
            Step("UNLOCK", Look.PinkTone, menu.Unlock, out menu.unlock).At((Width - StepWidth) / 2, 436),
            Step("LEVEL UP", Look.TealTone, menu.LevelUp, out menu.levelUp).At(0, 436),
            Step("CAP UP", Look.VioletTone, menu.CapUp, out menu.capUp).At(Width - StepWidth - 6, 436));
    }

    static SceneNode Street(TeamCornerMenu menu) => Ui.Box("street", 600, 480).Holding(
        Ui.Art("floors/floorStore"),
        Ui.Box("partner", 0, 0).At(170, 362).Bind(out menu.partnerPlace)
            .Holding(Ui.Shadow(0, 0, 190), Ui.Figure("teyan", 0.48f).Bind(out menu.partner)),
        Ui.Box("shown", 0, 0).At(344, 380).Holding(Ui.Shadow(0, 0, 210), Ui.Figure("teyan", 0.54f).Bind(out menu.figure)),
        Ui.Box("sparks", 200, 200).At(244, 280).Bind(out menu.sparkPlace));

    static SceneNode Facts(TeamCornerMenu menu) => Ui.Slab(Look.InkTone, 0).Named("facts").Sized(Width, 64).Holding(
        Ui.Box("element", 42, 42).At(18, 11).With(new Image { catchesTouches = false }).Bind(out menu.element),
        Ui.Title("", 30, Across.Left).At(68, 3, 220, 36).Bind(out menu.nameText),
        Ui.Title("", 20, Across.Left, Look.Gold).At(66, 35, 220, 26).Bind(out menu.levelText),
        Ui.Sign("heart", 34).At(296, 15),
        Ui.Number(0, 24, Across.Left).At(334, 15, 84, 34).Bind(out menu.health),
        Ui.Sign("perkAttack", 34).At(422, 15),
        Ui.Number(0, 24, Across.Left).At(460, 15, 72, 34).Bind(out menu.attack));

    /// A button above its two prices.
    static SceneNode Step(string term, Tone tone, Action onClick, out TeamCornerMenu.Step step)
    {
        step = new();
        return Ui.Box(term, StepWidth, 100).Bind(out step.root).Holding(
            Ui.Slab(Look.InkTone, 0).At(-8, 50, StepWidth - 4, 50).Holding(
                Ui.Sign("gold", 36).At(18, 10).Bind(out step.firstIcon),
                Ui.Title("", 22, Across.Left).At(58, 12, 76, 32).Bind(out step.firstPrice),
                Ui.Sign("gold", 36).At(138, 10).Bind(out step.secondIcon),
                Ui.Title("", 22, Across.Left).At(178, 12, 74, 32).Bind(out step.secondPrice)),
            Ui.Button(term, tone, onClick, StepWidth, 56).At(0, 0).Bind(out step.button));
    }

    static TeamCornerMenu.Face Face(CharacterSelectData brawler, ToggleGroup group, TeamCornerMenu menu)
    {
        var face = new TeamCornerMenu.Face { brawler = brawler };
        Ui.Tab("", group, onChange: Choose, width: FaceWidth, height: FaceHeight).Named(brawler.data.characterName).Bind(out face.toggle)
            .Set<Plate>(static plate => plate.slant = Look.SoftSlant)
            .Holding(
                Ui.Portrait(brawler.figure, 0.52f, lean: 8).Inset(5, 5, 5, 5).Bind(out face.portrait),
                Ui.Sign("lock", 36).At(4, FaceHeight - 42).Bind(out face.padlock),
                Ui.Sign("new", 30).At(FaceWidth - 24, -8).Bind(out face.mark));
        return face;

        void Choose(bool isOn)
        {
            if (isOn) menu.Choose(brawler);
        }
    }
}

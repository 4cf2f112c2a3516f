using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Input;
using Tolvane.Engine.Interface;
using Tolvane.Progression;

namespace Tolvane.Content.PlayScreen;

/// The team screen: lead and partner side by side, all brawlers as cards below them.
static class TeamScreen
{
    const float PlaceWidth = 250, PlaceHeight = 290;

    public static SceneNode Build()
    {
        var team = new TeamSelectManager { charactersData = CharacterManager.instance.characters, hidesOnStart = true, teamSlots = [new(), new()] };
        team.scrollView = new() { entryTemplate = Card(), lerpSpeed = 0.5f, autoFocusMagnitude = 250, spacing = 22 };
        team.scrollView.contentView = Ui.ScrollWindow(isVertical: false, out var area, team.scrollView);
        team.scrollView.content = area.content!;
        return Ui.Layer(team).Named("team screen").Holding(
            Ui.Shade("#1d1044").Hidden().Bind(out team.panel).Holding(
                Ui.Spotlight(Spot.Middle(0, -128), Spot.Middle(0, -250)),
                Ui.Ribbon(276).Placed(Spot.Middle(0, 204), Spot.Middle(0, 178)),
                Ui.Box("places", 540, PlaceHeight).Placed(Spot.Middle(0, -128), Spot.Middle(0, -250, 1.2f)).Holding(
                    Ui.Slab(Look.PaperTone, 0, Look.SoftSlant).At(0, 0, PlaceWidth + 16, PlaceHeight + 14).Bind(out team.selectedSlotOutline),
                    Place(team.teamSlots[0], 0, "TEAM_LEAD", Look.HotTone).At(0, 0).OnKey(Key.Up),
                    Place(team.teamSlots[1], 1, "TEAM_PARTNER", Look.BlueTone).At(290, 0).OnKey(Key.Down)),
                team.scrollView.contentView.Sized(1280, 310).Placed(Spot.Middle(0, 186), Spot.Middle(0, 160)),
                Ui.Heading("TEAM", 240, 60).Placed(new(0, 0, 150, 52), new(0.5f, 0, 0, 110)),
                Ui.Slab(Look.InkTone, 0, Look.SoftSlant).Named("hint").Sized(310, 136).Placed(Spot.Middle(-460, -110), Spot.Middle(0, 392))
                    .Holding(Ui.Sentence("TEAM_HINT", 21).Inset(20, 6, 20, 6)),
                Ui.IconButton("close", null, team.OnClose, 56).Placed(new(1, 0, -52, 46)).OnEscape(),
                Ui.PriceButton("PLAY", "energy", "", Look.GoldTone, team.Play, 310, 92).Placed(Spot.Middle(460, -110), new(0.5f, 1, 0, -100))
                    .Bind(out team.playState).Bind("price", out team.playPrice)));
    }

    static SceneNode Place(TeamCharacterSlot slot, int index, string term, Tone tone)
    {
        slot.slotIndex = index;
        return Ui.Slab(tone.Matte, 5, Look.SoftSlant).Named(term).Sized(PlaceWidth, PlaceHeight).With(slot).Clickable(slot.SetSelectingSlot).Holding(
            Ui.Dots(Look.Ink.Fade(0.2f), slant: Look.SoftSlant).At(10, 130, PlaceWidth - 30, 112),
            Ui.Figure("", 0.56f).At(0, 0, PlaceWidth - 10, 238).Bind(out slot.image),
            Ui.Sign("plus", 72).At(90, 86).Bind(out slot.emptyMark),
            Ui.Slab(Look.InkTone, 0, Look.SoftSlant).At(4, 242, PlaceWidth - 32, 44).Holding(
                Ui.Title(term, 22, Across.Left).At(12, 0, 116, 44),
                Ui.Title("", 18, Across.Right, Look.Gold).At(128, 0, 80, 44).Bind(out slot.levelText)));
    }

    static TeamSelectContent Card()
    {
        var card = new TeamSelectContent { selectedIdentifiers = new SceneNode[2] };
        Ui.Slab(Tone.Flat("#ffffff"), 4, Look.SoftSlant).Named("card").In(new() { Anchor = new(0, 0.5f), SizeDelta = new(150, 184) })
            .With(card).Clickable(card.OnClick).Hidden().Bind(out card.border).Holding(
                Ui.Slab(Tone.Of("#d0d0d0", "#909090", "#909090", "#606060"), 0, Look.SoftSlant).Inset(9, 8, 9, 8).Bind(out card.entryBG),
                Ui.Portrait("", 0.82f, 14, motion: "bust").At(8, 4, 138, 141).Bind(out card.portrait),
                Ui.Box("element", 38, 38).At(4, 104).With(new Image { catchesTouches = false }).Bind(out card.triangleIcon),
                Ui.Tag("", Look.InkTone, 127, 36).At(4.5f, 144).Set<Plate>(static plate => plate.slant = Look.SoftSlant).Bind(out card.nameText),
                Ui.Slab(Tone.Flat("#1b102ba8"), 0, Look.SoftSlant).Bind(out card.lockObject).Holding(Ui.Sign("lock", 52).At(84, 88)),
                Ui.Tag("ON_DISPATCH", Look.VioletTone.Matte, 116, 30).At(26, -16).Bind(out card.awayMark),
                Ui.Tag("TEAM_LEAD", Look.HotTone.Matte, 116, 30).At(26, -16).Bind(out card.selectedIdentifiers[0]),
                Ui.Tag("TEAM_PARTNER", Look.BlueTone.Matte, 116, 30).At(26, -16).Bind(out card.selectedIdentifiers[1]),
                Ui.Button("TEAM_SELECT", Look.VioletTone, card.SelectCharacter, 140, 42).At(-2, 177).OnKey(Key.Space).Bind(out card.selectButton));
        return card;
    }
}

using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.KitGallery;

/// What lies over a page: a question, a prize, a hand of cards. Each comes back a moment after it was closed.
static class PopUpSamples
{
    public static SceneNode Ask()
    {
        SceneNode popUp = null!;
        return Ui.Ask("KIT ASK", Ui.Sign("vending", 150), "KIT ASK SENTENCE", Close,
            Ui.Button("LEAVE", Look.QuietTone, Close, 190, 64),
            Ui.PriceButton("GET", "gems", "75", Look.GoldTone, Close)).Bind(out popUp).Returning();

        void Close() => Motion.Close(popUp);
    }

    public static SceneNode Prize()
    {
        SceneNode popUp = null!;
        return Ui.Prize("KIT PRIZE",
            Ui.Row(12,
                Ui.Cell(136, "gold", "1200").Pops(0.2f),
                Ui.Cell(136, "caps", "8").Pops(0.28f),
                Ui.Cell(136, "petCaps", "3", rarity: 1).Pops(0.36f),
                Ui.Cell(164, "orbs", "1", rarity: 2).Holding(Ui.Sparkles()).PopsAsSuperRare(0.44f)),
            Ui.MainButton("CLAIM", () => Motion.Close(popUp)).Pops(0.3f)).Bind(out popUp).Returning();
    }

    public static SceneNode Hand()
    {
        var cards = new List<SceneNode>();
        var popUp = Ui.Shade();
        return popUp.Holding(
            Ui.Box("hand", 920, 420).Placed(Spot.Middle(0, 30), Spot.Middle(0, 0, 0.74f)).Holding(
                Ui.Rays("#ffa028", 460, 190, 1100),
                Card("perkHealth", Look.BlueTone, 15).At(8, 30).Turned(4).Dealt(0),
                Card("perkAttack", Look.GoldTone, 24).At(320, 6).Dealt(1),
                Card("perkGamble", Look.PinkTone, 30).At(632, 30).Turned(-4).Dealt(2)),
            Ui.Heading("ChooseAPerkTitle", 540, 76).Placed(Spot.Middle(0, -280)).Turned(1.5f).Pops(),
            Ui.AdButton("REFRESH", () => Motion.Close(popUp)).Placed(Spot.Middle(0, 300))).Returning();

        SceneNode Card(string icon, Tone tone, int percent)
        {
            var card = Ui.Slab(tone.Matte, 5, 0).Sized(280, 390);
            cards.Add(card);
            return card.Clickable(() => Motion.Choose(card, cards)).AsCard().Holding(
                Ui.Slab(Look.PanelTone, 4, 0).At(14, 14, 252, 236).Holding(
                    Ui.Dots(tone.BelowSplit.Fade(0.4f), 18, 0).At(4, 110, 244, 122),
                    Ui.Glow(tone.AboveSplit).At(6, -2, 240, 230),
                    Ui.Sign(icon, 180).At(36, 20)),
                Ui.Slab(Look.PaperTone, 4, 0).At(14, 246, 252, 130)
                    .Holding(Ui.Title($"+{percent}%", 48, color: Look.Ink).Inset(14, 32, 14, 10)),
                Ui.Slab(Look.InkTone, 0, 0).At(14, 220, 252, 54).Holding(Ui.Title("KIT HEALTH", 32).Inset(12, 0, 12, 0)));
        }
    }

    static SceneNode Returning(this SceneNode popUp) => Ui.Page("sample", CanvasLayer.PopUps, popUp).With(new Reopener { popUp = popUp });

    sealed class Reopener : Component
    {
        public SceneNode popUp = null!;

        protected override void Update()
        {
            if (!popUp.IsActive && !IsPending(Open)) Call(Open, 1);
        }

        void Open() => popUp.IsActive = true;
    }
}

using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus.Widgets;
using Tolvane.Progression;

namespace Tolvane.Content.Growth;

/// The two other ways to list brawlers, for screens to come: a row of slots that drop in, and a scaling carousel.
static class TileSamples
{
    public static SceneNode Build()
    {
        var slots = Enumerable.Range(0, 3).Select(static place => Slot().At(20 + place * 204, 0)).ToArray();
        var row = new GridRow
        {
            slots = [.. slots.Select(static slot => slot.Get<SlotButton>())],
            _slotStartY = slots[0].Rect!.AnchoredPosition.Y,
            _scrollInterval = 0.08f,
        };
        return Ui.Box("tiles", 640, 480).Holding(Ui.Box("row", 640, 200).At(0, 0).With(row).Holding(slots), Carousel().At(0, 240, 640, 240));
    }

    public static void Show(GridRow row)
    {
        foreach (var (slot, brawler) in row.slots.Zip(CharacterManager.instance.characters)) slot.Bind(SlotButtonModelFactory.Create(brawler));
        row.Test_Animation();
    }

    static SceneNode Slot()
    {
        var slot = new SlotButton();
        return Ui.Box("slot", 190, 200).With(slot).Slides(0, -60)
            .Holding(BrawlerGrids.Tile().Bind(out slot.tile), BrawlerGrids.Cover("IS_FULL").Bind(out slot._fullObject));
    }

    static SceneNode Carousel()
    {
        var entry = new CharacterContent { border = new Image() };
        Ui.Layer(entry.border, entry, new Button { onClick = entry.OnClick }).In(new() { Anchor = new(0, 0.5f), SizeDelta = new(160, 160) })
            .Hidden().Holding(
                Ui.Glow(Look.Words).Bind(out entry.entryBG),
                Ui.Portrait("", 0.8f, motion: "bust").Inset(6, 6, 6, 6).Bind(out entry.portrait),
                Ui.Layer(new Image { catchesTouches = false }).At(6, 114, 40, 40).Bind(out entry.triangleIcon),
                Ui.Sign("lock", 56).Bind(out entry.lockObject));
        var view = new ScalingScrollView { entryTemplate = entry, spacing = 20, data = App.Current.State<Brawlers.Roster>().All };
        view.contentView = Ui.ScrollWindow(isVertical: false, out var area, view);
        view.content = area.content!;
        return view.contentView;
    }
}

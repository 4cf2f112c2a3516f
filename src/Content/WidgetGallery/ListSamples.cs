using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Menus.Widgets;

namespace Tolvane.Content.WidgetGallery;

/// Lists that scroll up and down. Keys go to the one under the mouse, else to the first.
static class ListSamples
{
    const float Width = 204, Height = 530, RowWidth = 176;

    public static SceneNode[] Build(Exhibits page)
    {
        SceneNode[] others = [Recycling(page), Looping(), Dynamic(page), Chapters(page), Map(page)];
        foreach (var tile in others) tile.Set<ScrollControls>(static controls => controls.needsHover = true);
        return [Recycled(page), .. others];
    }

    static SceneNode Row(Tone tone, float height = 64) => Exhibits.Plate("", tone, RowWidth, height);

    static SceneNode Recycled(Exhibits page)
    {
        var view = new RecycledScrollView
        {
            _scrollingType = RecycledScrollView.ScrollingType.VERTICAL,
            OnItemAppear = static (row, index) => Exhibits.Write(row, $"{index + 1}/2000"),
        };
        page.start += () => view.SetDataCount(2000, 0, reInitialize: true);
        return Exhibits.Tile(nameof(RecycledScrollView), Width, Height, Ui.RecycledList(view, Row(Look.BlueTone)).Inset(0, 0, 10, 0));
    }

    static SceneNode Recycling(Exhibits page)
    {
        var view = new RecyclingScrollView { topBorder = 8, botBorder = 8 };
        view.OnItemShift = () =>
        {
            for (var i = 0; i < view.scrollItems.Count; i++) Exhibits.Write(view.scrollItems[i], view.topDataIndex + i + 1);
        };
        page.start += () =>
        {
            view.SetDataCount(200, reInitialize: true);
            view.OnItemShift();
        };
        return Exhibits.Tile(nameof(RecyclingScrollView), Width, Height, Ui.RecycledList(view, Row(Look.TealTone, 84)).Inset(0, 0, 10, 0));
    }

    static SceneNode Looping()
    {
        var list = new LoopingScrollViewController { itemCount = 40 };
        list.slots = [.. Enumerable.Range(1, 7).Select(static row => Row(Look.PinkTone, 100).Plain($"{row}").AsListItem())];
        list.OnItemShiftToTop = () => Exhibits.Write(list.GetTopRect(), list.topIndex + 1);
        list.OnItemShiftToBot = () => Exhibits.Write(list.GetBotRect(), list.botIndex + 1);
        var hint = new ScrollViewArrowIndicator
        {
            conditionToShow = new(ScrollViewArrowIndicator.Condition.ConditionOperator.GREATER_THAN, 0.01f),
        };
        var window = Ui.ScrollWindow(isVertical: true, out var area, list, hint);
        hint.referenceContent = area.content!.Holding(Enumerable.Reverse(list.slots));
        area.onMove = position => hint.OnValueChange(position.Y);
        return Exhibits.Tile("LoopingScrollView", Width, Height, window, Ui.Sign("down", 40).At(130, 446).Bind(out hint.displayObject));
    }

    static SceneNode Dynamic(Exhibits page)
    {
        var arranger = new AutoGridListView(3, new GridArranger(1, 0, 5), new GridArranger(2, 4, 5, 0.5f));
        var list = new DynamicListView { itemTemplate = Exhibits.Plate("", Look.GreenTone, 172, 150).AsListItem(), arranger = arranger };
        var count = 0;
        page.start += () => Change(2);
        return Exhibits.Tile(nameof(DynamicListView), Width, Height,
            Ui.ScrollWindow(isVertical: true, out list.scrollRect, list).Inset(0, 0, 0, 54),
            Ui.Row(4, Exhibits.Press("-1", () => Change(-1), 88), Exhibits.Press("+1", () => Change(1), 88)).At(0, 444, 188, 48));

        void Change(int by)
        {
            count = Math.Max(0, count + by);
            list.SetItems(count);
            for (var i = 0; i < count; i++) Exhibits.Write(list.Items[i], i + 1);
        }
    }

    static SceneNode Chapters(Exhibits page)
    {
        var layout = new ChapterRectContentLayout
        {
            rowTemplate = Row(Look.VioletTone).AsListItem(),
            eventRowTemplate = Row(Look.HotTone).AsListItem(),
            objectSpacing = 6,
        };
        var window = Ui.ScrollWindow(isVertical: true, out var area, layout);
        layout.rectT = area.content!;
        page.start += () =>
        {
            layout.CreateRectObjects(2, 10);
            foreach (var (index, plate) in layout.GetObjectsComponent<Plate>().Index()) Exhibits.Write(plate!.Node, index + 1);
        };
        return Exhibits.Tile(nameof(RectContentLayout), Width, Height, window);
    }

    static SceneNode Map(Exhibits page)
    {
        const float Pitch = 160;
        var map = new StageSelectionController { openSlot = 20, posY = Pitch, unitSize = 68 };
        map.maps = [.. Enumerable.Range(1, 8)
            .Select(static piece => Row(Look.GreyTone, Pitch - 4).Plain($"{piece}").In(Ui.Pin(0, 1, 0, 0, RowWidth, 156)))];
        var window = Ui.ScrollWindow(isVertical: true, out map.mapScrollrect, map);
        map.mapScrollrect.content!.Holding(map.maps).Rect!.SizeDelta = new(0, Pitch * (map.openSlot + 1));
        map.mapScrollrect.onMove = _ => map.StopMovementScrollview();
        page.start += map.ResetMaps;
        return Exhibits.Tile("StageSelection", Width, Height, window);
    }
}

using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus.Widgets;

namespace Tolvane.Content.WidgetGallery;

/// Carousels that move sideways. Keys go to the one under the mouse, else to the first.
static class CarouselSamples
{
    const float Width = 620, Height = 172, Inner = Width - 16;

    public static SceneNode[] Build(Exhibits page)
    {
        SceneNode[] others = [Paged(page), AuthoredPages(page), Scaling(), Linked(page), Shelf(page)];
        foreach (var tile in others) tile.Set<ScrollControls>(static controls => controls.needsHover = true);
        return [Cards(page), .. others];
    }

    static SceneNode Cards(Exhibits page)
    {
        var view = new RecycledScrollView { itemSpacing = 8, OnItemAppear = static (card, index) => Exhibits.Write(card, index + 1) };
        view.OnCenterChange = static (card, _) => Motion.Bump(card!);
        page.start += () => view.SetDataCount(2000, 2, reInitialize: true);
        return Exhibits.Tile(nameof(RecycledCarousel), Width, Height,
            Ui.CardCarousel(view, Exhibits.Plate("", Look.BlueTone, 170, 126), Inner));
    }

    static SceneNode Shelf(Exhibits page)
    {
        var view = new RecycledScrollView { OnItemAppear = static (card, index) => Exhibits.Write(card, index + 1) };
        page.start += () => view.SetDataCount(60, 0, reInitialize: true);
        return Exhibits.Tile(nameof(RecycledScrollView), Width, Height,
            Ui.RecycledList(view, Exhibits.Plate("", Look.GreyTone, 110, 116)).Inset(0, 0, 0, 14));
    }

    static SceneNode Paged(Exhibits page)
    {
        var view = new PagedScrollView { pageSize = new(Inner, 104), loopPage = true, autoScrollinterval = 4, lerpSpeed = 2 };
        view.onPageChangeEnd = () =>
        {
            Exhibits.Write(view.leftPageContainer, view.GetLeftPageIndex() + 1);
            Exhibits.Write(view.frontPageContainer, view.GetCurrentPageIndex() + 1);
            Exhibits.Write(view.rightPageContainer, view.GetRightPageIndex() + 1);
        };
        page.start += () => view.Initialize(5);
        return Exhibits.Tile(nameof(PagedScrollView), Width, Height, Ui.PagedCarousel(view,
            Page(Look.TealTone).Bind(out view.leftPageContainer),
            Page(Look.TealTone).Bind(out view.frontPageContainer),
            Page(Look.TealTone).Bind(out view.rightPageContainer)).At(0, 0));
    }

    static SceneNode AuthoredPages(Exhibits page)
    {
        var view = new PagedViewComponent { pageSize = new(Inner, 104), lerpSpeed = 2 };
        view.pages = [Page(Look.PinkTone), Page(Look.GreenTone), Page(Look.HotTone)];
        page.start += () => _ = new PagedViewFacade(view, view.pages.Length,
            info => Exhibits.Write(view.pages[info.centerPage], $"{info.leftPage} / {info.centerPage} / {info.rightPage}"));
        return Exhibits.Tile(nameof(PagedViewComponent), Width, Height, Ui.PagedCarousel(view, view.pages).At(0, 0));
    }

    static SceneNode Page(Tone tone) => Exhibits.Plate("", tone, Inner, 104);

    static SceneNode Scaling()
    {
        var entry = new NamedEntry();
        Exhibits.Plate("", Look.VioletTone, 160, 104).In(new() { Anchor = new(0, 0.5f), SizeDelta = new(160, 104) })
            .With(Ui.Click(), new Button { onClick = entry.OnClick }, entry).Set<Plate>(static plate => plate.catchesTouches = true).Hidden();
        var view = new ScalingScrollView
        {
            entryTemplate = entry,
            lerpSpeed = 0.5f,
            autoFocusMagnitude = 250,
            data = [.. Enumerable.Range(1, 12).Select(static number => new LoopingContentData { Name = $"{number}" })],
        };
        view.contentView = Ui.ScrollWindow(isVertical: false, out var area, view);
        view.content = area.content!;
        return Exhibits.Tile(nameof(ScalingScrollView), Width, Height, view.contentView);
    }

    static SceneNode Linked(Exhibits page)
    {
        SceneNode[] entries =
            [.. Enumerable.Range(0, 4).Select(static i => Exhibits.Plate($"{i + 1}", Look.HotTone, 460, 126).At(i * 460, 4))];
        var view = new LinkedScrollViewComponent { linkItemTemplate = entries[0] };
        view.content = Ui.Layer().In(Ui.Pin(0, 1, 0, 0, 0, 134)).Holding(entries);
        page.start += () => view.Initialize(entries.Length, index => Motion.Bump(entries[index]));
        return Exhibits.Tile(nameof(LinkedScrollViewComponent), Width, Height,
            Ui.Layer(new Image(), new Mask(), view, new ScrollControls()).Sized(460, 134).Holding(view.content),
            Ui.IconButton("left", null, view.Left, 52).At(4, 40),
            Ui.IconButton("right", null, view.Right, 52).At(540, 40));
    }

    sealed class NamedEntry : ScalingContent
    {
        public override void SetDataToUI() => Exhibits.Write(Node, data!.Name);
        public override void OnContentOnCenter() => Get<Plate>().lineColor = Look.Words;
        public override void OnContentUncenter() => Get<Plate>().lineColor = Look.Ink;
    }
}

namespace Tolvane.Interface;

public readonly record struct PageInfo(int leftPage, int centerPage, int rightPage);

/// <summary>Starts a `PagedViewComponent` and reports the pages in view after each change.</summary>
public sealed class PagedViewFacade
{
    readonly PagedViewComponent component;
    readonly Action<PageInfo>? onChange;

    public PagedViewFacade(PagedViewComponent component, int pageCount, Action<PageInfo>? onChange)
    {
        this.component = component;
        this.onChange = onChange;
        component.onPageChangeEnd += OnPageChange;
        component.Initialize(pageCount);
    }

    public PageInfo GetPageInfo() => new(component.GetLeftPageIndex(), component.currentPageIndex, component.GetRightPageIndex());

    void OnPageChange() => onChange?.Invoke(GetPageInfo());
}

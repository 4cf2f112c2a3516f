using Tolvane.Engine;

namespace Tolvane.Interface;

public sealed class TabButtonGroup : Component
{
    public TabButton? selectedTab;

    /// <summary>The tabs by index. Some entries may be null.</summary>
    public TabButton?[] tabs = [];

    protected override void Start() => UpdateTabDisplay();

    public void RegisterTab(TabButton tab) => RegisterTab(tab, tabs.Length);

    public void RegisterTab(TabButton tab, int preferredIndex)
    {
        if (tabs.Length <= preferredIndex) SetTabsSize(preferredIndex + 1);
        tabs[preferredIndex] = tab;
    }

    public void SetTabsSize(int newSize) => Array.Resize(ref tabs, newSize);

    public void SelectTab(TabButton? tab)
    {
        selectedTab = tab;
        UpdateTabDisplay();
    }

    public void UpdateTabDisplay()
    {
        foreach (var tab in tabs)
        {
            if (!tab.Exists()) continue;
            if (tab == selectedTab) tab.ShowSelected();
            else tab.ShowUnselected();
        }
    }
}

using Tolvane.Modes;

namespace Tolvane.Tutorial;

/// The first of today's menus.
public sealed class RavevBuffetMenuButtonUIInstantiator : UIInstantiator
{
    public override void InstantiateDynamicUI()
    {
        if (RavevBuffetScreen.instance?._bannersUI.banners is [var first, ..]) Highlight(first.Node, first._button);
    }
}

/// The first stage of the open menu.
public sealed class RavevBuffetStageButtonUIInstantiator : UIInstantiator
{
    public override void InstantiateDynamicUI()
    {
        if (RavevBuffetScreen.instance?._menuBorder._stageSelectUI.ravevStageButtons is [var first, ..]) Highlight(first.Node, first._button);
    }
}

using Tolvane.Engine;

namespace Tolvane.Menus;

/// A question whose yes either costs an ad or is free.
public sealed class WatchAdConfirmUI : Component
{
    public SceneNode withAdButton = null!, noAdButton = null!;

    public void SetButtons(bool hasAds)
    {
        withAdButton.IsActive = hasAds;
        noAdButton.IsActive = !hasAds;
    }
}

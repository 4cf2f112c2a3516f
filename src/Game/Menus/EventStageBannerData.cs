namespace Tolvane.Menus;

/// What the overworld tells of an event.
public sealed class EventStageBannerData
{
    /// When it ends, in words.
    public string eventEnd = "";
}

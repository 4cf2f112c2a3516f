namespace Tolvane.Menus;

/// The data of an event's banner on the overworld.
public sealed class EventStageBannerData
{
    /// The end of the event, as display text.
    public string eventEnd = "";
}

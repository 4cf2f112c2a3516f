using Tolvane.Core.Localization;

namespace Tolvane.Services;

/// What the player is told while the game is closed.
public static class NotificationManager
{
    const int COMEBACK_ID = 7;

    static readonly TimeSpan ComebackDelay = TimeSpan.FromDays(1);

    static INotificationClient Client => OutsideServices.Current.Notifications;

    public static void CancelComebackNotif() => Client.Cancel(COMEBACK_ID);

    public static void CreateComeBackNotif() => Client.Send(COMEBACK_ID, AndroidNotificationHelper.ChannelId,
        LocalizationTermConstants.GetLocalized("notif6"), LocalizationTermConstants.GetLocalized("notif6 info"), ComebackDelay);

    public static void CancelEnergyFull() => Client.Cancel(4);
    public static void CancelTicketsFull() => Client.Cancel(6);
    public static void CreateEnergyFull(double seconds) => Send(4, "notif3", seconds);
    public static void CreateTicketFull(double seconds) => Send(6, "notif4", seconds);

    static void Send(int id, string term, double seconds) => Client.Send(id, AndroidNotificationHelper.ChannelId,
        LocalizationTermConstants.GetLocalized(term), LocalizationTermConstants.GetLocalized($"{term} info"), TimeSpan.FromSeconds(seconds));
}

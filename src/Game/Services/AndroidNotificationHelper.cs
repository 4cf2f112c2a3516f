using Tolvane.Engine;

namespace Tolvane.Services;

/// Registers the channel that all notifications of the game come through.
public static class AndroidNotificationHelper
{
    public const string ChannelId = "channel_0";

    sealed class State
    {
        public bool IsInitialized;
    }

    public static bool IsInitialized => App.Current.State<State>().IsInitialized;

    public static void RegisterChannel()
    {
        OutsideServices.Current.Notifications.RegisterChannel(ChannelId, "Tolvane");
        App.Current.State<State>().IsInitialized = true;
    }
}

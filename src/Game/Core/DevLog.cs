using Tolvane.Engine;

namespace Tolvane.Core;

/// Diagnostics for those who build the game. They stand out in the log by their level and prefix.
public static class DevLog
{
    public const string Prefix = "[DevLog]";

    public static void Write(string text) => App.Current.Log.Error(Prefix + text);
}

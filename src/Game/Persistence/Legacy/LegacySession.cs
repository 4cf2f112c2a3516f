using Tolvane.Engine;

namespace Tolvane.Persistence.Legacy;

/// Whether this run is logged in to the legacy backend.
public sealed class LegacySession
{
    public static LegacySession Current => App.Current.State<LegacySession>();

    public bool IsClientLoggedIn { get; set; }
}

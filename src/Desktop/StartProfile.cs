using System.Runtime;

namespace Tolvane.Desktop;

/// The runtime notes which code a start needs, and at the next start prepares that on an idle core before it is called.
static class StartProfile
{
    public static void Begin(string folder)
    {
        ProfileOptimization.SetProfileRoot(folder);
        ProfileOptimization.StartProfile("start.profile");
    }

    /// Writes the notes. Otherwise that happens at the exit, or after twelve seconds.
    public static void End() => ProfileOptimization.StartProfile(null);
}

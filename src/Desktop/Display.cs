using System.Reflection;
using System.Runtime.InteropServices;

namespace Tolvane.Desktop;

/// Whether anybody can see the window. Without a display the library quietly draws into the void.
static class Display
{
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    delegate nint Ask();

    public static string LibraryName =>
        OperatingSystem.IsWindows() ? "SDL2.dll" : OperatingSystem.IsMacOS() ? "libSDL2.dylib" : "libSDL2-2.0.so.0";

    public static nint LoadLibrary() => NativeLibrary.Load(LibraryName, Assembly.GetExecutingAssembly(), null);

    /// True when there is none, and none was asked for.
    public static bool IsMissing()
    {
        if (Environment.GetEnvironmentVariable("SDL_VIDEODRIVER") is { Length: > 0 }) return false;
        var ask = Marshal.GetDelegateForFunctionPointer<Ask>(NativeLibrary.GetExport(LoadLibrary(), "SDL_GetCurrentVideoDriver"));
        return Marshal.PtrToStringUTF8(ask()) is null or "offscreen" or "dummy";
    }
}

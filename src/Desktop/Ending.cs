using System.Runtime.InteropServices;
using Tolvane.Engine;

namespace Tolvane.Desktop;

/// Ends the game well when not the player but the machine ends it.
sealed class Ending : IDisposable
{
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    delegate int Hear(nint display);

    readonly App app;
    readonly PosixSignalRegistration[] requests;

    /// Kept, because the library holds nothing but its address.
    readonly Hear displayLost;
    int asked;

    public Ending(App app)
    {
        this.app = app;
        PosixSignal[] signals = [PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP];
        requests = [.. signals.Select(signal => PosixSignalRegistration.Create(signal, Answer))];
        displayLost = SaveAndGo;
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad(XLibrary, out _)) SetFatalHandler(Marshal.GetFunctionPointerForDelegate(displayLost));
    }

    /// The first request is answered like a closed window. Whoever asks again gets his way at once.
    void Answer(PosixSignalContext request)
    {
        if (Interlocked.Increment(ref asked) > 1) return;
        request.Cancel = true;
        app.Post(app.Quit);
    }

    /// The X library ends the program when its server goes away, in the middle of any call and with a riddle for a message.
    int SaveAndGo(nint display)
    {
        app.DataFolder.Flush();
        Console.Error.WriteLine("tolvane: the display is gone; your progress is saved");
        // Whatever else wants to tidy up would ask the same server.
        EndProcess(1);
        return 0;
    }

    public void Dispose()
    {
        foreach (var request in requests) request.Dispose();
    }

    const string XLibrary = "libX11.so.6";

    [DllImport(XLibrary, EntryPoint = "XSetIOErrorHandler")]
    static extern nint SetFatalHandler(nint handler);

    [DllImport("libc", EntryPoint = "_exit")]
    static extern void EndProcess(int code);
}

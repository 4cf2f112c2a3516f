using System.Runtime.InteropServices;
using Tolvane.Engine.Input;

namespace Tolvane.Desktop;

sealed class SystemClipboard : IClipboard
{
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    delegate nint Read();

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    delegate int Write([MarshalAs(UnmanagedType.LPUTF8Str)] string text);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    delegate void Free(nint memory);

    public string Text
    {
        get
        {
            var memory = Display.Find<Read>("SDL_GetClipboardText")();
            var text = Marshal.PtrToStringUTF8(memory) ?? "";
            Display.Find<Free>("SDL_free")(memory);
            return text;
        }
        set => Display.Find<Write>("SDL_SetClipboardText")(value);
    }
}

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Dwellory.Engine;

/// <summary>
/// X11 ends a program of which it refuses a request, unless somebody hears of it. Where a GPU's driver is broken, or the display
/// is another computer's, it refuses OpenGL; SDL notices that by itself, and the game draws on the processor.
/// </summary>
static unsafe class X11Errors
{
    public static void Forgive()
    {
        if (NativeLibrary.TryLoad("libX11.so.6", out var library) && NativeLibrary.TryGetExport(library, "XSetErrorHandler", out var set))
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<nint, nint, int>, nint>)set)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Ignore(nint display, nint error) => 0;
}

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Dwellory.Engine;

/// <summary>
/// X11 tells of each click twice: for the mouse, and for the pointer that it moves. SDL joins the two while the button is down. But a
/// window manager that looks at clicks first holds the second back until a short one is over, and it would count as another click.
/// </summary>
static unsafe class X11Clicks
{
    /// <summary>X11's clock begins anew every 49 days: a press is a copy if it came before the last one, but not by more (milliseconds).</summary>
    const uint LongestDelay = 60_000;

    static uint lastPress;
    static bool isCopy;

    /// <summary>When the button moved of which X11 tells right now, in milliseconds; 0 when it tells of something else.</summary>
    public static uint Time { get; set; }

    /// <summary>From now on copies don't get into the event queue. Without X11 there are none.</summary>
    public static void DropCopies()
    {
        SDL_SetX11EventHook(&Note, 0);
        SDL_SetEventFilter(&Admit, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Note(nint _, nint told)
    {
        var input = (XInput*)told;
        Time = input->Type == XInput.Extended && input->Kind is XInput.Press or XInput.Release ? (uint)input->Details->Time : 0;
        return true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Admit(nint _, SDL_Event* happened)
    {
        if (happened->Type is not (SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP)
            || happened->button.Button != SDLButton.SDL_BUTTON_LEFT)
            return true;
        if (happened->Type == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN)
        {
            isCopy = Time != 0 && lastPress - Time < LongestDelay;
            if (!isCopy)
                lastPress = Time;
        }
        return !isCopy;
    }

    /// <summary>The beginning of X11's XGenericEventCookie.</summary>
    [StructLayout(LayoutKind.Sequential)]
    struct XInput
    {
        public const int Extended = 35, Press = 4, Release = 5;

        public int Type;
        readonly nuint serial;
        readonly int isSent;
        readonly nint display;
        readonly int extension;
        public int Kind;
        readonly uint cookie;
        public XInputDetails* Details;
    }

    /// <summary>The beginning of X11's XIDeviceEvent.</summary>
    [StructLayout(LayoutKind.Sequential)]
    struct XInputDetails
    {
        readonly int type;
        readonly nuint serial;
        readonly int isSent;
        readonly nint display;
        readonly int extension, kind;
        public nuint Time;
    }
}

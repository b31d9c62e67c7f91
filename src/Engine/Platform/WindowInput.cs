/*
 * Each SDL event enters through Take, which picks a case by type and leaves the result as an
 * InputEvent with Pointer. Positions pass through ToScreen first, which maps window coordinates to
 * the game's picture using the window's size at that moment. Touches also pass through NumberOf,
 * which swaps SDL's finger id for a small number that stays the same until Lift frees it. That
 * table of fingers is the state kept between events, so a touch's events must arrive in order.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Dwellory.Engine;

/// <summary>Turns the window's events into the game's. The mouse is finger 0, fingers on the glass count from 1.</summary>
sealed unsafe class WindowInput(SDL_Window* window)
{
    /// <summary>A finger lifted here has hit nothing.</summary>
    static readonly Vector2 nowhere = new(-10000, -10000);

    /// <summary>
    /// The index plus 1 is the finger's number, and null marks a number that is free. Entries are
    /// never removed, as that would renumber the fingers behind them.
    /// </summary>
    readonly List<SDL_FingerID?> fingers = [];

    public void Take(in SDL_Event happened)
    {
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Push(InputKind.Move, 0, ToScreen(happened.motion.x, happened.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                Push(InputKind.Down, 0, ToScreen(happened.button.x, happened.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                Push(InputKind.Up, 0, ToScreen(happened.button.x, happened.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                // Built here because Push carries no wheel amounts.
                Pointer.Push(new InputEvent(
                    InputKind.Wheel, Position: ToScreen(happened.wheel.mouse_x, happened.wheel.mouse_y), Wheel: happened.wheel.y,
                    WheelAcross: happened.wheel.x));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                Push(InputKind.Down, NumberOf(happened.tfinger.fingerID), ToScreen(happened.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                Push(InputKind.Move, NumberOf(happened.tfinger.fingerID), ToScreen(happened.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                Lift(happened.tfinger.fingerID, ToScreen(happened.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                // Frees the number like a normal lift, but far outside the picture, so that a
                // cancelled touch doesn't click.
                Lift(happened.tfinger.fingerID, nowhere);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                Press(happened.key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Type(Marshal.PtrToStringUTF8((nint)happened.text.text));
                break;
        }
    }

    /// <summary>Ends a press without a click. Over another program's window the button comes up unseen.</summary>
    public static void LetGo() => Push(InputKind.Up, 0, nowhere);

    static void Push(InputKind kind, int finger, Vector2 position) => Pointer.Push(new InputEvent(kind, finger, position));

    static void Type(string? text)
    {
        if (!string.IsNullOrEmpty(text))
            Pointer.Push(new InputEvent(InputKind.Text, Text: text));
    }

    void Press(in SDL_KeyboardEvent pressed)
    {
        // Either Ctrl key will do. The clipboard takes the same way as typed text, and no key
        // event is sent for the V.
        if (pressed.key == SDL_Keycode.SDLK_V && (pressed.mod & SDL_Keymod.SDL_KMOD_CTRL) != 0)
            Type(Machine.Clipboard);
        // A held key repeats where it edits text; a held back key closes one window, not all.
        else if (KeyOf(pressed.key) is var key && key != Key.None && (!pressed.repeat || key is not (Key.Escape or Key.Enter)))
            Pointer.Push(new InputEvent(InputKind.Key, Key: key));
    }

    /// <summary>
    /// Keys without an entry become None, which Press drops; characters arrive as text input
    /// instead.
    /// </summary>
    static Key KeyOf(SDL_Keycode code) => code switch
    {
        SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_F1 => Key.F1,
        SDL_Keycode.SDLK_F2 => Key.F2,
        SDL_Keycode.SDLK_F3 => Key.F3,
        SDL_Keycode.SDLK_F4 => Key.F4,
        SDL_Keycode.SDLK_F12 => Key.F12,
        _ => Key.None,
    };

    /// <summary>
    /// A known finger keeps its number, a new one takes the lowest free one. With A as 1 and B as
    /// 2, lifting A empties index 0; C then becomes 1 while B stays 2.
    /// </summary>
    int NumberOf(SDL_FingerID finger)
    {
        var index = fingers.IndexOf(finger);
        // The second search runs when the first finds nothing, and leaves index at a free entry if
        // there is one.
        if (index < 0 && (index = fingers.IndexOf(null)) < 0)
        {
            index = fingers.Count;
            fingers.Add(null);
        }
        fingers[index] = finger;
        return index + 1;
    }

    void Lift(SDL_FingerID finger, Vector2 position)
    {
        // The number must be read before the entry is cleared, or the finger would be taken for a
        // new one.
        var number = NumberOf(finger);
        fingers[number - 1] = null;
        Push(InputKind.Up, number, position);
    }

    Vector2 ToScreen(in SDL_TouchFingerEvent touch)
    {
        // SDL gives touches as fractions of the window: 0.5 across a window 1600 wide is 800.
        var (width, height) = Size;
        return ToScreen(touch.x * width, touch.y * height);
    }

    Vector2 ToScreen(float x, float y)
    {
        var (width, height) = Size;
        return Letterbox.Fit(width, height).ToScreen(x, y);
    }

    // Events count in the window's units, which are larger than pixels on a dense display.
    (int Width, int Height) Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSize(window, &width, &height);
            return (width, height);
        }
    }
}

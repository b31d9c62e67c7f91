using System.Numerics;

namespace Dwellory.Engine;

public enum TouchPhase { Began, Moved, Held, Ended }

/// <summary>A finger, or the mouse with its button down, as it stands in this frame.</summary>
public struct Touch
{
    public int Finger;
    public TouchPhase Phase;

    /// <summary>Went down in this frame. A quick tap may have ended in it, too.</summary>
    public bool IsNew;

    public Vector2 Position;
    public Vector2 Delta;
}

public enum InputKind { Down, Move, Up, Wheel, Key, Text }

/// <summary>One event of a pointer or the keyboard. Positions are screen units; finger 0 is the mouse.</summary>
/// <param name="Wheel">Steps of the wheel away from the player.</param>
/// <param name="WheelAcross">Steps to the right, of a wheel that tilts or of two fingers on a touchpad.</param>
public readonly record struct InputEvent(
    InputKind Kind, int Finger = 0, Vector2 Position = default, float Wheel = 0, Key Key = Key.None, string? Text = null,
    float WheelAcross = 0);

public enum Key { None, Escape, Enter, Backspace, Delete, Left, Right, Up, Down, Home, End, Tab, Space, F1, F2, F3, F4, F11, F12 }

/// <summary>
/// Mouse, fingers and keys. Each event counts, also when several come in one frame: a click shorter than a frame is a
/// click, and each press is a touch of its own.
/// </summary>
public static class Pointer
{
    /// <summary>How far a finger may move before a tap becomes a drag.</summary>
    const float DragThreshold = 12;

    /// <summary>How long after its first half the second half of a double click may come.</summary>
    const double SecondsOfDoubleClick = 0.4;

    const float PinchOfWheelStep = 1.1f;

    static readonly List<InputEvent> queue = [];
    static readonly List<Touch> touches = [];
    static readonly List<Grip> presses = [];
    static TouchArea? hovered;
    static bool hasMoved;
    static (double At, Vector2 Position, TouchArea? Thing, bool IsButton)? lastPress;

    /// <summary>What was pressed, was released or is held in this frame.</summary>
    public static IReadOnlyList<Touch> Touches => touches;

    /// <summary>Where the mouse or the first finger is.</summary>
    public static Vector2 Position { get; private set; }

    /// <summary>True in the frame in which the primary pointer went down.</summary>
    public static bool WentDown { get; private set; }

    public static bool IsDown { get; private set; }
    public static bool WentUp { get; private set; }

    /// <summary>True while a press, a tap or a key is being delivered: what begins now is the player's own doing.</summary>
    public static bool IsDelivering { get; private set; }

    /// <summary>Steps of the mouse wheel in this frame that nobody on the screen took.</summary>
    public static float Wheel { get; private set; }

    /// <summary>
    /// How much two fingers have spread in this frame; turning the wheel over the open map does the same. 1 is not at all.
    /// </summary>
    public static float Pinch
    {
        get
        {
            if (touches.Count < 2)
                return MathF.Pow(PinchOfWheelStep, Wheel);
            var (apart, moved) = (touches[0].Position - touches[1].Position, touches[0].Delta - touches[1].Delta);
            return apart.Length() / MathF.Max((apart - moved).Length(), 1);
        }
    }

    /// <summary>The touch area under the pointer, or null over the open map.</summary>
    public static TouchArea? Over => AreaAt(Position);

    /// <summary>Raised for each key press, the back key (<see cref="Key.Escape"/>) included.</summary>
    public static event Action<Key>? KeyPressed;

    /// <summary>Raised for typed text.</summary>
    public static event Action<string>? Typed;

    /// <summary>Raised for each press with the area that takes it, if any, before the area hears of it.</summary>
    public static event Action<TouchArea?>? Pressing;

    /// <summary>The area that would take a touch at a point of the screen.</summary>
    public static TouchArea? AreaAt(Vector2 screen) => SceneWalk.Hit(screen);

    /// <summary>
    /// False for the second half of a double click that would reach something else than the first, if either is a button: what a
    /// button has opened, or what lay behind its window, is not meant. Other things may change under a finger as fast as it taps.
    /// </summary>
    internal static bool IsMeant(TouchArea? area, Vector2 position) => lastPress is not { } last
        || Time.RealNow - last.At > SecondsOfDoubleClick || (position - last.Position).Length() > DragThreshold
        || ThingOf(area) == last.Thing || !(last.IsButton || area is Button);

    /// <summary>A list counts as one thing, for its rows are taken or scrolled away one after the other.</summary>
    static TouchArea? ThingOf(TouchArea? area) => area?.DragTarget() ?? area;

    /// <summary>Adds an event; it counts in the next frame.</summary>
    public static void Push(in InputEvent input) => queue.Add(input);

    /// <summary>A whole tap, for scripted runs.</summary>
    public static void Tap(Vector2 position)
    {
        Push(new InputEvent(InputKind.Down, Position: position));
        Push(new InputEvent(InputKind.Up, Position: position));
    }

    internal static void Reset()
    {
        queue.Clear();
        touches.Clear();
        presses.Clear();
        (Position, WentDown, IsDown, WentUp, Wheel) = (default, false, false, false, 0);
        (hovered, hasMoved, lastPress) = (null, false, null);
        KeyPressed = null;
        Typed = null;
        Pressing = null;
    }

    internal static void Deliver()
    {
        Wheel = 0;
        WentDown = WentUp = false;
        touches.RemoveAll(static touch => touch.Phase == TouchPhase.Ended);
        var held = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(touches);
        foreach (ref var touch in held)
            (touch.Phase, touch.IsNew, touch.Delta) = (TouchPhase.Held, false, Vector2.Zero);

        var count = queue.Count;
        IsDelivering = true;
        for (var i = 0; i < count; i++)
            Deliver(queue[i]);
        IsDelivering = false;
        queue.RemoveRange(0, count);

        if (hasMoved)
            Hover(IsDown ? null : Over);
        hasMoved = false;
    }

    static void Hover(TouchArea? area)
    {
        if (area == hovered)
            return;
        if (hovered.Alive())
            hovered.Hover(false);
        hovered = area;
        area?.Hover(true);
    }

    static void Deliver(in InputEvent input)
    {
        switch (input.Kind)
        {
            case InputKind.Down: Press(input); break;
            case InputKind.Move: Move(input); break;
            case InputKind.Up: Release(input); break;
            case InputKind.Wheel: Turn(input); break;
            case InputKind.Key: Stage.Tell(KeyPressed, input.Key); break;
            case InputKind.Text: Stage.Tell(Typed, input.Text!); break;
        }
    }

    static void Press(in InputEvent input)
    {
        var area = AreaAt(input.Position);
        if (!IsMeant(area, input.Position))
            return;
        lastPress = (Time.RealNow, input.Position, ThingOf(area), area is Button);
        if (IsPrimary(input.Finger))
            (Position, WentDown, IsDown, hasMoved) = (input.Position, true, true, true);
        touches.Add(new Touch { Finger = input.Finger, Phase = TouchPhase.Began, IsNew = true, Position = input.Position });
        Stage.Tell(Pressing, area);
        if (area is not { IsAwake: true })
            return;
        presses.Add(new Grip(input.Finger, area, input.Position));
        area.TouchDown();
    }

    static void Move(in InputEvent input)
    {
        if (IsPrimary(input.Finger))
            (Position, hasMoved) = (input.Position, true);
        foreach (ref var touch in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(touches))
            if (touch.Finger == input.Finger && touch.Phase != TouchPhase.Ended)
            {
                touch.Delta += input.Position - touch.Position;
                touch.Position = input.Position;
                if (touch.Phase == TouchPhase.Held)
                    touch.Phase = TouchPhase.Moved;
            }
        if (presses.Find(input.Finger) is not { } press)
            return;
        var step = input.Position - press.Last;
        press.Last = input.Position;
        if (!press.IsDrag && (input.Position - press.Start).Length() > DragThreshold)
        {
            press.IsDrag = true;
            step = input.Position - press.Start;
            press.Dragged = press.Area.DragTarget();
            press.Dragged?.DragBegin(press.Start);
            if (press.Dragged is not null && press.Dragged != press.Area)
                press.Area.TouchUp(click: false);
        }
        if (press.IsDrag && press.Dragged.Alive())
            press.Dragged.Drag(input.Position, step);
    }

    static void Release(in InputEvent input)
    {
        if (IsPrimary(input.Finger))
            (Position, WentUp, IsDown, hasMoved) = (input.Position, true, false, input.Finger == 0);
        foreach (ref var touch in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(touches))
            if (touch.Finger == input.Finger)
                (touch.Phase, touch.Position) = (TouchPhase.Ended, input.Position);
        if (presses.Find(input.Finger) is not { } press)
            return;
        presses.Remove(press);
        if (press.Dragged.Alive())
            press.Dragged.DragEnd(input.Position);
        if (press.Area.Alive() && (press.Dragged is null || press.Dragged == press.Area))
            press.Area.TouchUp(click: press.Dragged is null && AreaAt(input.Position) == press.Area);
    }

    static void Turn(in InputEvent input)
    {
        Position = input.Position;
        if (AreaAt(input.Position)?.WheelTarget() is { } target)
            target.TurnWheel(input.Wheel, input.WheelAcross);
        else
            Wheel += input.Wheel;
    }

    static bool IsPrimary(int finger) => touches.Count == 0 || touches[0].Finger == finger;

    static Grip? Find(this List<Grip> all, int finger)
    {
        foreach (var press in all)
            if (press.Finger == finger)
                return press;
        return null;
    }

    sealed class Grip(int finger, TouchArea area, Vector2 start)
    {
        public readonly int Finger = finger;
        public readonly TouchArea Area = area;
        public readonly Vector2 Start = start;
        public Vector2 Last = start;
        public bool IsDrag;
        public TouchArea? Dragged;
    }
}

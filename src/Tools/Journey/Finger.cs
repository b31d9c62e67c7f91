using System.Numerics;

namespace Dwellory.Tools;

/// <summary>All that the journey's player can do to the game: pointer events and keys. Each action tells whether there was something to do it to.</summary>
static class Finger
{
    public static bool Tap(Vector2? point, int times = 1)
    {
        for (var i = 0; i < times && point is { } at; i++)
        {
            Pointer.Tap(at);
            GameRun.Play(1);
        }
        return point is not null;
    }

    public static bool Tap(Node? node) => node.Alive() && Tap(Aim.At(node));

    /// <summary>Taps the first of these that can be reached.</summary>
    public static bool Tap(params string[] paths) => Array.Exists(paths, static path => Tap(Aim.At(path)));

    /// <summary>Taps the first button in an object that fits and can be reached.</summary>
    public static bool TapButton(Node root, Func<Button, bool> fits) =>
        root.GetAllInTree<Button>(hidden: false).Exists(button => fits(button) && Tap(button.Node));

    public static bool Drag(Vector2 from, Vector2 to)
    {
        const int frames = 8;
        Send(new InputEvent(InputKind.Down, Position: from));
        for (var i = 1; i <= frames; i++)
            Send(new InputEvent(InputKind.Move, Position: Vector2.Lerp(from, to, i / (float)frames)));
        // The hand rests before it lets go, so that the map doesn't glide on.
        GameRun.Play(4);
        return Send(new InputEvent(InputKind.Up, Position: to));
    }

    public static bool Send(InputEvent input)
    {
        Pointer.Push(input);
        GameRun.Play(1);
        return true;
    }
}

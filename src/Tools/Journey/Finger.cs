using System.Numerics;

namespace Dwellory.Tools;

/// <summary>
/// All that the journey's player can do to the game: pointer events and keys. Each action tells whether there was something to
/// do it to.
/// </summary>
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

    /// <summary>Follows a way through some windows, as far as it leads. False when it doesn't begin.</summary>
    public static bool TapInTurn(params string[] paths)
    {
        var tapped = 0;
        for (; tapped < paths.Length && Tap(paths[tapped]); tapped++)
            GameRun.Play((int)(0.8f / GameRun.FrameSeconds));
        return tapped > 0;
    }

    /// <summary>Taps the first link of a text that shows.</summary>
    public static bool TapLink(Node root)
    {
        const int Step = 8;
        // A label knows where its links are only when it has been drawn.
        Snapshot.OfStage();
        return Tap((
            from text in root.GetAllInTree<LinkImageText>(hidden: false)
            let area = text.Node.WithRect().Area
            from y in Enumerable.Range(0, (int)area.Height / Step)
            let point = new Vector2(area.X + 60, area.Y + Step * y + 12)
            where text.Node.Get<Label>()!.LinkAt(point) is not null
            select (Vector2?)text.Node.LocalToScreen(point)).FirstOrDefault());
    }

    /// <summary>Types into a field, in place of what stands there.</summary>
    public static bool Type(InputField? field, string text)
    {
        if (field is null || field.Text == text || !Tap(field.Node))
            return false;
        Send(new InputEvent(InputKind.Key, Key: Key.End));
        for (var left = field.Text.Length; left > 0; left--)
            Send(new InputEvent(InputKind.Key, Key: Key.Backspace));
        return Send(new InputEvent(InputKind.Text, Text: text));
    }

    public static bool Hold(string path, float seconds)
    {
        if (Aim.At(path) is not { } point)
            return false;
        Send(new InputEvent(InputKind.Down, Position: point));
        GameRun.Play((int)(seconds / GameRun.FrameSeconds));
        return Send(new InputEvent(InputKind.Up, Position: point));
    }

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

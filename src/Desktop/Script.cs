/*
 * Plays the game from a line of text. Parse splits the text into words and turns each into a
 * function, so a bad word fails before anything is played. Start then awaits these functions one
 * after another and quits the stage even when one fails. Input goes through Pointer a frame at a
 * time, at points whose y counts from the bottom.
 */
using System.Numerics;
using System.Text.RegularExpressions;

namespace Dwellory.Desktop;

/// <summary>Plays by itself: waits, taps, types and takes pictures, so that anybody can see the running game without a display.</summary>
sealed partial class Script
{
    const int LongestWait = 30; // seconds

    readonly List<Func<GameWindow, Task>> steps = [];

    /// <exception cref="FormatException">A step can't be understood.</exception>
    public static Script Parse(string text)
    {
        var script = new Script();
        // Text without words gives a script with no steps, which ends the game at once.
        foreach (Match word in Words().Matches(text))
            script.steps.Add(ParseStep(word.Value));
        return script;
    }

    /// <summary>Plays all steps and ends the game.</summary>
    public void Start(GameWindow window) => Flow.Run(async () =>
    {
        try
        {
            foreach (var step in steps)
                await step(window);
        }
        catch (Exception error) when (error is TimeoutException or IOException or UnauthorizedAccessException)
        {
            Log.Error(error.Message);
        }
        finally
        {
            Stage.Quit();
        }
    });

    static Func<GameWindow, Task> ParseStep(string word)
    {
        if (word.EndsWith(".png", StringComparison.Ordinal))
            return _ => TakePicture(word);
        if (word.StartsWith('@'))
            return _ => TapButton(word[1..]);
        if (word.StartsWith('"'))
            return _ => Send(new InputEvent(InputKind.Text, Text: word.Trim('"')));
        if (Pause().Match(word) is { Success: true } pause)
            return _ => Rest(double.Parse(pause.Groups[1].Value), inFrames: pause.Groups[2].Value == "f");
        if (Size().Match(word) is { Success: true } size)
            return window => Resize(window, (int.Parse(size.Groups[1].Value), int.Parse(size.Groups[2].Value)));
        // The third group is there only after ">". Points are worked out when the step runs, so
        // they follow an earlier resize: at a screen height of 768, "640,360" becomes (640, 408).
        if (Touch().Match(word) is { Success: true } touch)
            return touch.Groups[3].Success ? _ => Drag(Point(touch, 1), Point(touch, 3)) : _ => Tap(Point(touch, 1));
        if (Enum.TryParse<Key>(word, ignoreCase: true, out var key))
            return _ => Send(new InputEvent(InputKind.Key, Key: key));
        throw new UsageException($"'{word}' is no step of a script.");
    }

    /// <summary>A point as one reads it off a picture: y counts from the top.</summary>
    static Vector2 Point(Match touch, int group) => new(
        float.Parse(touch.Groups[group].Value), Screen.Height - float.Parse(touch.Groups[group + 1].Value));

    static async Task Rest(double length, bool inFrames)
    {
        if (!inFrames)
            await Wait.RealSeconds(length);
        // A broken count is rounded up: 2.5 runs at 2.5, 1.5 and 0.5, which makes three frames.
        for (; inFrames && length > 0; length--)
            await Wait.Frame;
    }

    static async Task Send(InputEvent input)
    {
        Pointer.Push(input);
        // Each input gets a frame of its own, so a tap's press and release don't fall into the
        // same one.
        await Wait.Frame;
    }

    static async Task Tap(Vector2 at)
    {
        await Send(new InputEvent(InputKind.Down, Position: at));
        await Send(new InputEvent(InputKind.Up, Position: at));
    }

    /// <summary>Waits until a button can be reached and taps it where it is.</summary>
    static async Task TapButton(string path)
    {
        var latest = Time.RealNow + LongestWait;
        while (Time.RealNow < latest)
        {
            // The deadline is part of the condition, or a button that never comes would hold the
            // script here.
            await Wait.Until(() => Aim.At(path) is not null || Time.RealNow >= latest);
            await Wait.RealSeconds(0.5); // it may still be moving to its place
            // Looked up again, as the button may have moved or gone in that half second. If it is
            // gone, the loop goes on until the deadline.
            if (Aim.At(path) is { } point)
            {
                await Tap(point);
                return;
            }
        }
        throw new TimeoutException($"The button '{path}' did not come in {LongestWait} seconds.");
    }

    static async Task Drag(Vector2 from, Vector2 to)
    {
        const int frames = 20;
        await Send(new InputEvent(InputKind.Down, Position: from));
        // The cast keeps the division from being whole, which would give 0 until the last step.
        // From x 100 to 900 each move adds 40, and the twentieth lands on the end.
        for (var i = 1; i <= frames; i++)
            await Send(new InputEvent(InputKind.Move, Position: Vector2.Lerp(from, to, i / (float)frames)));
        await Send(new InputEvent(InputKind.Up, Position: to));
    }

    /// <summary>Gives the window a size and looks at the game in it for a moment.</summary>
    static async Task Resize(GameWindow window, (int Width, int Height) size)
    {
        window.Size = size;
        await Wait.RealSeconds(1);
        // Start catches this kind of exception, so a size that the window doesn't take is logged
        // and ends the script.
        if (window.Size != size)
            throw new IOException($"The window has {window.Size.Width}x{window.Size.Height} pixels in place of {size.Width}x{size.Height}.");
    }

    static async Task TakePicture(string file)
    {
        await Wait.EndOfFrame;
        File.WriteAllBytes(file, Snapshot.OfStage().ToPng());
    }

    /// <summary>
    /// The quoted form stands first, so "Ada B" in quotes stays one word; the other form would
    /// split it at the space.
    /// </summary>
    [GeneratedRegex("""
        "[^"]*"|\S+
        """)]
    private static partial Regex Words();

    [GeneratedRegex(@"^(\d+(?:\.\d+)?)([sf])$")]
    private static partial Regex Pause();

    [GeneratedRegex(@"^(\d+)x(\d+)$")]
    private static partial Regex Size();

    /// <summary>
    /// The second pair is optional as a whole: "100,360&gt;900" is neither a tap nor a drag.
    /// </summary>
    [GeneratedRegex(@"^(\d+),(\d+)(?:>(\d+),(\d+))?$")]
    private static partial Regex Touch();
}

/*
 * Times the renderer and counts allocated bytes, printing the figures to standard output. Run
 * takes one renderer through busy screens, then a large map, then the game itself; the map has a
 * larger pixel buffer of its own, the rest share one. Compare alternates engine and hand drawing
 * on the same screen and throws if the last pictures differ too much, while Milliseconds times one
 * action over many frames. Both rely on Median, so a few slow frames hardly move a result.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Dwellory.Tools;

/// <summary>
/// Measures drawing on the processor, one "name value" a line. A ratio compares the engine with the same picture drawn by
/// hand: both take turns in one run, on the same number of threads.
/// </summary>
static class Bench
{
    public const int Width = 1280;
    public const int Height = 720;
    /// <summary>
    /// Compare throws away this many rounds before it records; Milliseconds runs them too but keeps
    /// their times, leaving the median to absorb them.
    /// </summary>
    const int WarmUp = 30;
    const int Frames = 200;

    public static unsafe int Run()
    {
        var pixels = (nint)NativeMemory.AllocZeroed(Width * Height * 4);
        using var renderer = new Renderer();
        var screen = BusyScreen.Create();
        DrawFrame(renderer, screen, pixels);
        // Counted from the start of the process, so it includes runtime start-up and building the
        // screen. It has to be taken before any other measurement, though it is printed later.
        var firstFrame = (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds;

        Say("screen-ratio", Compare(renderer, screen, pixels));
        Say("frame-bytes", MeasureBytes(renderer, screen, pixels));
        Say("still-ratio", MeasureStill(renderer, screen, pixels));
        Say("upright-ratio", Compare(renderer, BusyScreen.Create(turns: false), pixels));
        Say("sprites-ratio", Compare(renderer, BusyScreen.CreateSprites(2000), pixels));
        Say("first-frame-ms", firstFrame);
        MeasureMap(renderer);
        MeasureKitchen(renderer, pixels);
        NativeMemory.Free((void*)pixels);
        return 0;
    }

    /// <summary>A frame in which nothing changes against one that is drawn.</summary>
    static double MeasureStill(Renderer renderer, BusyScreen screen, nint pixels)
    {
        var drawn = Milliseconds(_ => DrawFrame(renderer, screen, pixels));
        // Without the screen, DrawFrame skips MoveOn: the stage still steps and the renderer is
        // still called, but no thing has moved.
        return Milliseconds(_ => DrawFrame(renderer, pixels)) / drawn;
    }

    /// <summary>At 1920 by 1080.</summary>
    static unsafe void MeasureMap(Renderer renderer)
    {
        const int width = 1920, height = 1080;
        var pixels = (nint)NativeMemory.AllocZeroed(width * height * 4);
        var map = new BusyMap();
        var most = 0L;
        Say("map-pan-ms", Moving(map.Pan));
        // Both movements raise the same maximum, so the picture memory may be printed only after
        // this one.
        Say("map-zoom-ms", Moving(map.Zoom));
        Say("map-pictures-mb", most >> 20);
        NativeMemory.Free((void*)pixels);

        double Moving(Action<int> move) => Milliseconds(frame =>
        {
            move(frame);
            renderer.Draw(pixels, width, height, width * 4);
            // Keeps the peak over all frames in bytes; the shift by 20 turns it into whole
            // mebibytes.
            most = Math.Max(most, Pictures.Bytes);
        });
    }

    /// <summary>What the middle one of many frames takes.</summary>
    static double Milliseconds(Action<int> drawFrame) => Median([.. Enumerable.Range(0, WarmUp + Frames).Select(frame =>
    {
        var start = Stopwatch.GetTimestamp();
        drawFrame(frame);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    })]);

    static void MeasureKitchen(Renderer renderer, nint pixels)
    {
        var folder = Directory.CreateTempSubdirectory("dwellory-bench").FullName;
        GameRun.Start(folder, new KeyValueStore());
        GameRun.PlayUntilHome();
        var (loading, frame, bytes) = KitchenBench.Measure(() => DrawFrame(renderer, pixels));
        // The game was started on this folder, so it may go only when the measuring is over.
        Directory.Delete(folder, recursive: true);
        Say("level-load-ms", loading);
        Say("kitchen-frame-ms", frame);
        Say("kitchen-frame-bytes", bytes);
    }

    public static void Say(string name, double value) => Console.WriteLine($"{name} {value:0.##}");

    static void DrawFrame(Renderer renderer, BusyScreen screen, nint pixels)
    {
        screen.MoveOn();
        DrawFrame(renderer, pixels);
    }

    public static void DrawFrame(Renderer renderer, nint pixels)
    {
        // A fixed step moves the stage on equally in each frame, however long drawing really
        // takes.
        Stage.Step(1 / 60f);
        renderer.Draw(pixels, Width, Height, Width * 4);
        Stage.EndFrame();
    }

    static unsafe double Compare(Renderer renderer, BusyScreen screen, nint pixels)
    {
        var byHandPixels = (nint)NativeMemory.AllocZeroed(Width * Height * 4);
        using var byHand = new HandDrawn(screen, byHandPixels, Width, Height);
        var engineTimes = new List<double>();
        var handTimes = new List<double>();
        for (var i = 0; i < WarmUp + Frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            // The engine goes first because this call moves the screen on; drawing by hand then
            // finds the things where the engine drew them.
            DrawFrame(renderer, screen, pixels);
            var middle = Stopwatch.GetTimestamp();
            byHand.Draw();
            var end = Stopwatch.GetTimestamp();
            if (i < WarmUp)
                continue;
            engineTimes.Add(middle - start);
            handTimes.Add(end - middle);
        }
        // Goes to the error stream, so that standard output keeps to its one value a line.
        Console.Error.WriteLine(
            $"  {screen.Things.Count} things: the engine takes {Median(engineTimes) / Stopwatch.Frequency * 1000:0.0} ms, "
            + $"the same by hand {Median(handTimes) / Stopwatch.Frequency * 1000:0.0} ms");
        Check(pixels, byHandPixels);
        NativeMemory.Free((void*)byHandPixels);
        return Median(engineTimes) / Median(handTimes);
    }

    /// <summary>A ratio means nothing unless both draw the same picture.</summary>
    static unsafe void Check(nint engine, nint byHand)
    {
        var a = new ReadOnlySpan<byte>((void*)engine, Width * Height * 4);
        var b = new ReadOnlySpan<byte>((void*)byHand, Width * Height * 4);
        var different = 0;
        // Four bytes make a pixel, and the fourth is not compared. Differences of 10, 10 and 4 add
        // up to 24 and still pass; 25 counts as different.
        for (var i = 0; i < a.Length; i += 4)
            if (Math.Abs(a[i] - b[i]) + Math.Abs(a[i + 1] - b[i + 1]) + Math.Abs(a[i + 2] - b[i + 2]) > 24)
                different++;
        // Allows one pixel in 200, which is 4608 of 921,600, before the ratio is refused.
        if (different > Width * Height / 200)
            throw new InvalidOperationException(
                $"The picture drawn by hand differs from the engine's in {different} pixels: the ratio means nothing.");
    }

    static double Median(List<double> times)
    {
        // Sorts the caller's list in place. Of an even number it takes the upper middle, index 100
        // of 200; an empty list would throw.
        times.Sort();
        return times[times.Count / 2];
    }

    static double MeasureBytes(Renderer renderer, BusyScreen screen, nint pixels)
    {
        const int frames = 300;
        // The counter covers all threads and only grows, so a collection in between doesn't
        // disturb the difference.
        var before = GC.GetTotalAllocatedBytes(precise: true);
        for (var i = 0; i < frames; i++)
            DrawFrame(renderer, screen, pixels);
        return (GC.GetTotalAllocatedBytes(precise: true) - before) / (double)frames;
    }
}

/*
 * Plays the same scene several times and times three things in each run: the busy screen drawn by
 * hand, the frames in which the store opens, and the frames in which it scrolls. The times are
 * kept by frame number in dictionaries that outlive the runs, so that a frame is compared with the
 * same frame of the other runs. From them come two figures: the slowest opening frame, and
 * scrolling as a ratio to drawing by hand.
 */
using System.Runtime.InteropServices;

namespace Dwellory.Tools;

/// <summary>Measures the slowest frame of the store's first opening, and its scrolling, against the busy screen drawn by hand.</summary>
static class StoreBench
{
    const int Runs = 4, OpeningFrames = 30, ScrollFrames = 240;

    /// <summary>Each frame counts with the best time of several runs, so that other programs don't count as slow frames.</summary>
    public static unsafe int Run()
    {
        // Four bytes a pixel, outside the garbage collector's reach, so both buffers must be freed
        // by hand below.
        var pixels = (nint)NativeMemory.AllocZeroed(Bench.Width * Bench.Height * 4);
        var handPixels = (nint)NativeMemory.AllocZeroed(Bench.Width * Bench.Height * 4);
        Dictionary<int, double> opening = [], scrolling = [], handTimes = [];
        Stage.Reset();
        using (var renderer = new Renderer())
        using (var byHand = new HandDrawn(BusyScreen.Create(), handPixels, Bench.Width, Bench.Height))
            for (var run = 0; run < Runs; run++)
                WheelBench.Play(_ =>
                {
                    for (var frame = 0; frame < ScrollFrames; frame++)
                    {
                        Bench.DrawFrame(renderer, pixels);
                        Measure(handTimes, frame, byHand.Draw);
                    }
                    // Declared outside the loop because the first measured frame opens the store
                    // and the later ones only draw it; that frame's time thus holds the opening
                    // and its drawing.
                    StoreUIController store = null!;
                    for (var frame = 0; frame < OpeningFrames; frame++)
                    {
                        // At the screen's rate, since other threads make pictures between the frames.
                        var next = Task.Delay(TimeSpan.FromSeconds(1 / 60.0));
                        Measure(opening, frame, () =>
                        {
                            store ??= StoreUIController.Open(null)!;
                            Bench.DrawFrame(renderer, pixels);
                        });
                        // Waits for what is left of the 16.7 ms, outside the measured time; a
                        // slower frame goes on at once.
                        next.Wait();
                    }
                    store.OnUnfoldClicked();
                    // These frames aren't measured, which keeps the work of unfolding in them out
                    // of the scrolling times.
                    for (var frame = 0; frame < OpeningFrames; frame++)
                        Bench.DrawFrame(renderer, pixels);
                    for (var frame = 0; frame < ScrollFrames; frame++)
                    {
                        // Swings smoothly between 0 and 1: frame 0 stands at 0, frame 63 at about
                        // 1 and frame 126 near 0 again, so 240 frames make almost two trips there
                        // and back.
                        store.Part<ScrollView>("Scroll View").NormalizedPosition = new(0.5f - MathF.Cos(frame / 20f) / 2, 0);
                        Measure(scrolling, frame, () => Bench.DrawFrame(renderer, pixels));
                    }
                });
        // Only after the block above has disposed of the renderer and the hand-drawn screen, which
        // was given one of these addresses.
        NativeMemory.Free((void*)pixels);
        NativeMemory.Free((void*)handPixels);

        var (hand, slow) = (WheelBench.Percentile(handTimes, 0.5), WheelBench.Percentile(scrolling, 0.95));
        Console.Error.WriteLine($"  opening frames: {string.Join(' ', opening.Values.Select(static time => $"{time:0}"))} ms\n"
            + $"  95 % of the scrolling frames take {slow:0.0} ms, the busy screen by hand {hand:0.0} ms");
        Bench.Say("store-open-ms", opening.Values.Max());
        // If the 95th percentile of scrolling is 6 ms and the median by hand 4 ms, the ratio is
        // 1.5.
        Bench.Say("store-scroll-ratio", slow / hand);
        return 0;
    }

    static void Measure(Dictionary<int, double> times, int frame, Action work) =>
        WheelBench.KeepBest(times, frame, WheelBench.Milliseconds(work));
}

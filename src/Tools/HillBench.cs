using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Dwellory.Tools;

/// <summary>
/// Drags and zooms over the finished hill in the real game, for a minute of its time. Each frame takes turns with the busy
/// screen drawn by hand; a ratio compares the 95th percentiles of both.
/// </summary>
static class HillBench
{
    const int Width = 1280, Height = 720;
    const int Frames = 30 * 60, WarmUp = 120;

    public static unsafe int Run()
    {
        var (pixels, handPixels) =
            ((nint)NativeMemory.AllocZeroed(Width * Height * 4), (nint)NativeMemory.AllocZeroed(Width * Height * 4));
        using var renderer = new Renderer();
        using var byHand = new HandDrawn(BusyScreen.Create(), handPixels, Width, Height);
        var folder = Directory.CreateTempSubdirectory("dwellory-bench").FullName;
        using (var server = new LocalServer(folder))
        {
            server.StartGame(new KeyValueStore());
            Bench.Say("hill-first-ms", MeasureArrival(renderer, pixels));
            HomeMap.BuildAll();
            Bench.Say("hill-pan-ratio", Measure("panning", Pan));
            Bench.Say("hill-zoom-ratio", Measure("zooming", Zoom));
            HomeMap.World.Evening!.Fall(0, isLit: true, stays: true);
            Bench.Say("hill-evening-ratio", Measure("panning in the evening", Pan));
            HomeMap.World.Evening.Break(0);
            Bench.Say("hill-mb", Environment.WorkingSet >> 20);
            Bench.Say("hill-return-ms", MeasureReturn(renderer, pixels));
        }
        Directory.Delete(folder, recursive: true);
        return 0;

        double Measure(string what, Action<int> move)
        {
            List<double> engine = [], hand = [];
            for (var frame = 0; frame < WarmUp + Frames; frame++)
            {
                var start = Stopwatch.GetTimestamp();
                move(frame);
                Bench.DrawFrame(renderer, pixels);
                var middle = Stopwatch.GetTimestamp();
                byHand.Draw();
                engine.Add(Stopwatch.GetElapsedTime(start, middle).TotalMilliseconds);
                hand.Add(Stopwatch.GetElapsedTime(middle).TotalMilliseconds);
            }
            Console.Error.WriteLine(
                $"  {what}: 95 of 100 frames take at most {Slow(engine):0.0} ms, the busy screen by hand {Slow(hand):0.0} ms");
            return Slow(engine) / Slow(hand);
        }
    }

    /// <summary>The longest frame from the login's bar to the hill, none of whose pictures is unpacked yet.</summary>
    static double MeasureArrival(Renderer renderer, nint pixels)
    {
        var longest = 0.0;
        for (var framesAtHome = 0; framesAtHome < WarmUp;)
        {
            GameRun.Click("AgreeButton", "PlayButton");
            var start = Stopwatch.GetTimestamp();
            Bench.DrawFrame(renderer, pixels);
            if (GameMain.App?.DecorationMgr.CurrentWorld is null)
                continue;
            framesAtHome++;
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return longest;
    }

    /// <summary>From a level to the first picture of the hill, which is drawn behind the closed curtains.</summary>
    static double MeasureReturn(Renderer renderer, nint pixels)
    {
        GameRun.Enter(LevelIds.Of(1, 1));
        for (var frame = 0; frame < Frames / 3; frame++)
            Bench.DrawFrame(renderer, pixels);
        var start = Stopwatch.GetTimestamp();
        SceneFsm.mInstance.ChangeScene(SceneType.World);
        Bench.DrawFrame(renderer, pixels);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    static double Slow(List<double> times) => times.Skip(WarmUp).Order().ElementAt(Frames * 95 / 100);

    /// <summary>Winds over all of the hill, as fast as a hand drags.</summary>
    static void Pan(int frame)
    {
        var camera = HomeMap.World.PinchMap!;
        var (low, high) = (camera.MinPosition!.WorldPosition, camera.MaxPosition!.WorldPosition);
        var share = (new Vector3(MathF.Sin(frame / 100f), MathF.Sin(frame / 290f), 0) + Vector3.One) / 2;
        camera.FocusTargetPosition(low + (high - low) * share, 1, check_boundary: true);
    }

    /// <summary>Turns the wheel all the way out and in again over each area.</summary>
    public static void Zoom(int frame)
    {
        const int FramesOfArea = 160, FramesOfStep = 6;
        if (frame % FramesOfArea == 0)
            HomeMap.World.PinchMap!.FocusVisitPosition(
                HomeMap.Map.Areas.Keys.ElementAt(frame / FramesOfArea % HomeMap.Map.Areas.Count));
        if (frame % FramesOfStep == 0)
            Pointer.Push(
                new InputEvent(InputKind.Wheel, Position: Screen.Center, Wheel: frame % FramesOfArea is < 40 or > 105 ? -1 : 1));
    }
}

using System.Diagnostics;

namespace Dwellory.Tools;

/// <summary>
/// The longest frames of the real game in a window of 1920 by 1080 without a GPU, at the pace at which a player sees them.
/// </summary>
static class WindowBench
{
    const int Width = 1920, Height = 1080;
    const float FrameSeconds = 1 / 60f;

    public static int Run()
    {
        var folder = Directory.CreateTempSubdirectory("dwellory-bench").FullName;
        using (var window = new GameWindow("Bench"))
        using (var server = new LocalServer(folder))
        {
            window.Size = (Width, Height);
            server.StartGame(new KeyValueStore());
            GameRun.PlayUntilHome();
            HomeMap.BuildAll();
            Measure("arriving", window, 180, static _ => { });
            Bench.Say("hill-zoom-hd-worst-ms", Measure("zooming", window, 1800, HillBench.Zoom));
            Bench.Say("resize-worst-ms", Measure("resizing", window, 1200, frame => Drag(window, frame)));
        }
        Directory.Delete(folder, recursive: true);
        return 0;
    }

    /// <summary>Moves the window's lower right corner for a second, and lets go of it for another.</summary>
    static void Drag(GameWindow window, int frame)
    {
        const int framesOfMove = 60;
        var moved = frame % framesOfMove;
        if (frame / framesOfMove % 2 == 0)
            window.Size = (Width - 5 * moved, Height - 4 * moved);
    }

    /// <summary>The longest of some frames, in milliseconds.</summary>
    static double Measure(string what, GameWindow window, int frames, Action<int> move)
    {
        List<double> times = [];
        for (var frame = 0; frame < frames; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            move(frame);
            window.Frame(FrameSeconds);
            var time = Stopwatch.GetElapsedTime(start);
            times.Add(time.TotalMilliseconds);
            if (TimeSpan.FromSeconds(FrameSeconds) - time is { Ticks: > 0 } rest)
                Thread.Sleep(rest);
        }
        times.Sort();
        Console.Error.WriteLine(
            $"  {what}: half of the frames take at most {times[frames / 2]:0.0} ms, 99 of 100 {times[frames * 99 / 100]:0.0} ms");
        return times[^1];
    }
}

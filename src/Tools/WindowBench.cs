using System.Diagnostics;

namespace Dwellory.Tools;

/// <summary>
/// The longest frames of the real game in a window of 1920 by 1080 without a GPU, at the pace at which a player sees them.
/// </summary>
static class WindowBench
{
    const int Width = 1920, Height = 1080;

    public static int Run()
    {
        var folder = Directory.CreateTempSubdirectory("dwellory-bench").FullName;
        using (var window = new GameWindow("Bench"))
        using (var server = new LocalServer(folder))
        {
            window.Resize(Width, Height);
            server.StartGame(new KeyValueStore());
            GameRun.PlayUntilHome();
            HomeMap.BuildAll();
            Measure(window, 120, static _ => { });
            Bench.Say("hill-zoom-hd-worst-ms", Measure(window, 60 * 60, HillBench.Zoom));
            Measure(window, 120, static _ => { });
            Bench.Say("resize-worst-ms", Measure(window, 20 * 60, frame => Drag(window, frame)));
        }
        Directory.Delete(folder, recursive: true);
        return 0;
    }

    /// <summary>Moves the window's lower right corner to and fro, and lets go of it for a second each time.</summary>
    static void Drag(GameWindow window, int frame)
    {
        const int FramesOfMove = 60;
        if (frame / FramesOfMove % 2 == 0)
            window.Resize(Width - 5 * (frame % FramesOfMove), Height - 4 * (frame % FramesOfMove));
    }

    /// <summary>The longest of some frames, in milliseconds.</summary>
    static double Measure(GameWindow window, int frames, Action<int> move)
    {
        List<double> times = [];
        for (var frame = 0; frame < frames; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            move(frame);
            window.Frame(1 / 60f);
            var took = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            times.Add(took);
            if (took < 1000 / 60.0)
                Thread.Sleep((int)(1000 / 60.0 - took));
        }
        times.Sort();
        Console.Error.WriteLine($"  half of the frames take at most {times[frames / 2]:0.0} ms, 99 of 100 {times[frames * 99 / 100]:0.0} ms");
        return times[^1];
    }
}

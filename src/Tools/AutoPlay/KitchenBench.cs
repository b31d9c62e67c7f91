using System.Diagnostics;

namespace Dwellory.Tools;

/// <summary>Measures the game where it is busiest: a kitchen full of customers, in which somebody works calmly.</summary>
static class KitchenBench
{
    const int Frames = 300;
    const float CalmPace = 1.5f;

    /// <summary>Milliseconds in which a level loads, and what a frame with four customers takes in milliseconds and bytes.</summary>
    public static (double Loading, double Frame, double Bytes) Measure(Action drawFrame)
    {
        var start = Stopwatch.GetTimestamp();
        var level = LevelRun.Enter(LevelIds.Of(1, 38));
        var loading = Stopwatch.GetElapsedTime(start).TotalMilliseconds;

        var times = new List<double>(Frames);
        var bytes = 0L;
        var cook = LevelRun.Cook(level, CalmPace);
        while (times.Count < Frames && !level.GameUICtr.IsGameEnd)
        {
            cook();
            var isFull = level.CustomerMgr.GetCustomerCountOnScreen() == GameCommonConst.C_MaxCustomerCount;
            var before = GC.GetAllocatedBytesForCurrentThread();
            start = Stopwatch.GetTimestamp();
            drawFrame();
            if (!isFull)
                continue;
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            bytes += GC.GetAllocatedBytesForCurrentThread() - before;
        }
        times.Sort();
        return (loading, times[times.Count / 2], bytes / (double)times.Count);
    }
}

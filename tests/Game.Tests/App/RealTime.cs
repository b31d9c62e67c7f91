using System.Diagnostics;
using Dwellory.Tools;

namespace Game.Tests.App;

/// <summary>For tests in which other threads answer in their own time, however slow the machine is.</summary>
static class RealTime
{
    /// <summary>A time-out in seconds of the game that the frames of a waiting test never reach.</summary>
    public const int NoTimeout = 100_000;

    public static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    public static void PlayUntil(Func<bool> isSo)
    {
        for (var watch = Stopwatch.StartNew(); !isSo(); Thread.Sleep(1))
        {
            Assert.True(watch.Elapsed < Patience, "It did not happen.");
            GameRun.Play(1);
        }
    }
}

/*
 * Plays the wheel in fresh games on a local server and reports three things: how slow its frames
 * are, how much memory it holds and whether the prizes add up. Run first times the frames over
 * several equal games, then plays one long game in which a WheelLedger adds up the server's
 * answers beside the game's own purse. One renderer and one pixel buffer serve both parts. Only
 * the comparison of the purses decides the exit code; times and memory are just reported.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Dwellory.Tools;

/// <summary>Measures the wheel through its window and the real server.</summary>
static class WheelBench
{
    /// <summary>
    /// The names "wheel-mb-after-50" and "wheel-mb-after-500" repeat these numbers as plain text,
    /// so they have to change together.
    /// </summary>
    const int Spins = 500, EarlySpins = 50;
    const int Runs = 4, Frames = 1500;

    public static unsafe int Run()
    {
        // Four bytes for each pixel; this memory isn't managed, so it is freed by hand after the
        // last drawing.
        var pixels = (nint)NativeMemory.AllocZeroed(Bench.Width * Bench.Height * 4);
        using var renderer = new Renderer();
        MeasureFrames(renderer, pixels);
        var isExact = false;
        Play(server => isExact = MeasureSpins(server, renderer, pixels));
        NativeMemory.Free((void*)pixels);
        return isExact ? 0 : 1;
    }

    /// <summary>
    /// The 95th percentile of the frames in which the wheel turns, against the middle frame of the busy screen drawn by hand. The same
    /// spins are played several times and each frame counts with its best time, so that other programs don't count as slow frames.
    /// </summary>
    static unsafe void MeasureFrames(Renderer renderer, nint pixels)
    {
        Stage.Reset();
        var handPixels = (nint)NativeMemory.AllocZeroed(Bench.Width * Bench.Height * 4);
        using var byHand = new HandDrawn(BusyScreen.Create(), handPixels, Bench.Width, Bench.Height);
        Dictionary<int, double> wheelTimes = [], handTimes = [];
        for (var run = 0; run < Runs; run++)
            Play(_ =>
            {
                // Every run starts from a new game and makes the same moves, so a frame number
                // means the same moment in each of them.
                var wheel = WheelRun.Open().Node.GetInTree<WheelComponent>()!;
                // Auto-spin on coins: the last prize still shows while the wheel runs again.
                SpinModule.Instance.m_DebugSpinType = (int)SpinType.Coin;
                WheelRun.Hold(0.6f);
                for (var frame = 0; frame < Frames; frame++)
                {
                    var drawn = Milliseconds(() => Bench.DrawFrame(renderer, pixels));
                    // Frames at the wheel's end aren't counted, but they keep their number, so
                    // later frames still match between the runs.
                    if (wheel.State == WheelSpinState.End)
                        continue;
                    KeepBest(wheelTimes, frame, drawn);
                    // Timed right after the wheel's frame, so that both sides of the ratio meet
                    // the same load on the machine.
                    KeepBest(handTimes, frame, Milliseconds(byHand.Draw));
                }
            });
        NativeMemory.Free((void*)handPixels);
        var (usual, slow, hand) = (Percentile(wheelTimes, 0.5), Percentile(wheelTimes, 0.95), Percentile(handTimes, 0.5));
        Console.Error.WriteLine(
            $"  the wheel takes {usual:0.0} ms, 95 % of its frames {slow:0.0} ms, the busy screen by hand {hand:0.0} ms");
        Bench.Say("wheel-ratio", slow / hand);
    }

    /// <summary>
    /// A frame's first time is compared with itself and stays. Times of 5, 4 and 6 ms leave 4.
    /// </summary>
    public static void KeepBest(Dictionary<int, double> times, int frame, double time) =>
        times[frame] = Math.Min(time, times.GetValueOrDefault(frame, time));

    static bool MeasureSpins(LocalServer server, Renderer renderer, nint pixels)
    {
        WheelRun.Open();
        GameNetConnection.Instance.RequestDebug(DebugType.AddSpinEnergy, Spins * 10);
        GameRun.Play(10);
        // The ledger starts from what the player holds now and hears only later answers, so it
        // comes after the wheel is open and the energy has been asked for.
        var ledger = new WheelLedger(server);
        WheelRun.Hold(0.6f);
        Bench.Say("wheel-mb-after-50", PlayTo(EarlySpins));
        WheelRun.Hold(0.6f);
        Bench.Say("wheel-mb-after-500", PlayTo(Spins));
        Console.Error.WriteLine($"  {ledger.Spins} spins, {ledger.Visits} visits, {ledger.Steals} steals\n"
            + $"  answers: {ledger.Expected}\n  game:    {WheelLedger.Held}");
        Bench.Say("wheel-spins-exact", ledger.Expected == WheelLedger.Held ? 1 : 0);
        return ledger.Expected == WheelLedger.Held;

        // Megabytes in use at the idle wheel: objects and kept pictures.
        double PlayTo(int spins)
        {
            while (ledger.Spins < spins)
            {
                // The wheel goes on by itself after the long press, so this only waits for the
                // ledger to count one more spin.
                var before = ledger.Spins;
                WheelRun.PlayUntil(() =>
                {
                    if (Time.Frame % 30 == 0)
                        renderer.Draw(pixels, Bench.Width, Bench.Height, Bench.Width * 4);
                    return ledger.Spins > before;
                });
            }
            // A spin counts when its answer arrives, while the wheel may still turn. Hold throws
            // if the button can't be reached, hence the wait; the short press ends the run, and
            // the purse is compared only at the idle wheel.
            GameRun.PlayUntil(static () => Aim.At(WheelRun.SpinButton) is not null);
            WheelRun.Hold(0.1f);
            WheelRun.PlayUntil(static () => WheelRun.IsIdle);
            for (var frame = 0; frame < 1200; frame++)
                Bench.DrawFrame(renderer, pixels);
            var objects = Heap.Megabytes();
            Console.Error.WriteLine(
                $"  after {ledger.Spins} spins: {objects:0.0} MB of objects, {Pictures.Bytes / 1e6:0.0} MB of pictures, "
                + $"{Stage.Root.GetAllInTree<Component>().Count} components, {Environment.WorkingSet / 1e6:0} MB in the process");
            // The memory of the whole process is printed but isn't part of the result: 30 MB of
            // objects and 12,000,000 bytes of pictures give 42.
            return objects + Pictures.Bytes / 1e6;
        }
    }

    /// <summary>
    /// The inner block ends the server before its folder is deleted.
    /// </summary>
    public static void Play(Action<LocalServer> play)
    {
        var folder = Directory.CreateTempSubdirectory("dwellory-bench").FullName;
        using (var server = new LocalServer(folder))
        {
            server.StartGame(new KeyValueStore());
            GameRun.PlayUntilHome();
            play(server);
        }
        Directory.Delete(folder, recursive: true);
    }

    public static double Milliseconds(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>
    /// Takes the value at the cut-off index of the sorted times: of 1000 values, 0.95 picks index
    /// 950. The share must be below 1, and an empty dictionary throws.
    /// </summary>
    public static double Percentile(Dictionary<int, double> times, double share) =>
        times.Values.Order().ElementAt((int)(times.Count * share));
}

using System.IO.Enumeration;
using Game.Tests.Samples;

namespace Dwellory.Tools;

/// <summary>
/// How many processors the game keeps busy while a window stands open and nobody does anything, at 2560 by 1440 and without
/// a GPU. Whatever moves without end in it, or behind it, shows here.
/// </summary>
static class IdleBench
{
    const int Width = 2560, Height = 1440;
    const int FramesBefore = 300, Frames = 120, FrameRate = 60;

    /// <param name="pattern">The windows to open, among those that have a sample.</param>
    public static int Run(string pattern)
    {
        var most = 0.0;
        using var window = new GameWindow("Bench") { Size = (Width, Height) };
        foreach (var sample in WindowSample.All.Where(sample => FileSystemName.MatchesSimpleExpression(pattern, sample.Window)))
        {
            var folder = Directory.CreateTempSubdirectory("dwellory-bench").FullName;
            using (var server = new LocalServer(folder))
            {
                server.StartGame(new KeyValueStore());
                GameRun.PlayUntilHome();
                sample.Show();
                Play(window, FramesBefore);
                var before = Environment.CpuUsage.TotalTime;
                Play(window, Frames);
                var share = (Environment.CpuUsage.TotalTime - before).TotalSeconds * FrameRate / Frames;
                Console.Error.WriteLine($"  {share:0.00} {sample.Window}");
                most = Math.Max(most, share);
            }
            Directory.Delete(folder, recursive: true);
        }
        Bench.Say("idle-processors", most);
        return 0;
    }

    static void Play(GameWindow window, int frames)
    {
        for (; frames > 0; frames--)
            window.Frame(1f / FrameRate);
    }
}

using System.Diagnostics;

namespace Dwellory.Tools;

/// <summary>How many levels of a restaurant are won at the first try, by how fast somebody taps.</summary>
static class FirstTries
{
    const int RestaurantsAtOnce = 3;

    // Levels that the game makes after the last written one. Who loses one tries again, and that decides how hard the next is.
    const int MadeLevels = 30, TriesAtMadeLevel = 6;

    /// <summary>Prints a line for each level and then the table, with a process for each restaurant.</summary>
    public static void OfAll(string[] args)
    {
        var tables = Config.Maps.MapConfigDict.Keys.Order().AsParallel().AsOrdered().WithDegreeOfParallelism(RestaurantsAtOnce)
            .Select(map =>
            {
                string[] command = [Environment.GetCommandLineArgs()[0], "autoplay", .. args, "--map", $"{map}"];
                var program = new ProcessStartInfo(Environment.ProcessPath!, command) { RedirectStandardOutput = true };
                using var run = Process.Start(program)!;
                var lines = run.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
                run.WaitForExit();
                return run.ExitCode == 0 ? lines : throw new InvalidOperationException($"Restaurant {map} can't be measured.");
            }).ToList();
        var lines = tables.SelectMany(static lines => lines).ToLookup(static line => line.StartsWith('|'));
        foreach (var line in lines[false].Concat(lines[true].Distinct()))
            Console.WriteLine(line);
    }

    /// <summary>The same for one restaurant.</summary>
    public static void Of(int map, List<int>? levels, List<float> paces, int tries)
    {
        var name = LocalizationManager.Instance.GetLocalizedString(Config.Worlds.GetWorldMapConfig(map)?.NameKey);
        var written = Config.Maps.MapConfigDict[map].CopyConfigs.Count;
        var shares = (levels ?? [.. Enumerable.Range(1, written)]).Select(level => Of(map, level, paces, tries)).ToList();
        Console.WriteLine($"| | {string.Join(" | ", paces.Select(static pace => $"{pace:0.0} s"))} |");
        Console.WriteLine($"|---|{string.Concat(Enumerable.Repeat("---|", paces.Count))}");
        PrintRow(name, paces.Select((_, i) => shares.Average(share => share[i])));
        if (levels is null)
            PrintRow($"{name}, made levels", paces.Select(pace => OfMade(map, written, pace)));
    }

    static void PrintRow(string name, IEnumerable<float> shares) =>
        Console.WriteLine($"| {name} | {string.Join(" | ", shares.Select(static share => $"{share:0 %}"))} |");

    /// <summary>The share of first tries won at each pace. Also prints when the first pace reaches the goal.</summary>
    static List<float> Of(int map, int level, List<float> paces, int tries)
    {
        var reports = paces.ConvertAll(pace => Enumerable.Range(0, tries).Select(_ => Play(map, level, pace)).ToList());
        var shares = reports.ConvertAll(static tries => tries.Average(static report => report.IsWon ? 1f : 0));
        var goalAt = reports[0].Average(static report => (report.GoalAt ?? report.Seconds) / report.Seconds);
        Console.WriteLine($"{map}-{level,-3} {string.Join(' ', shares.Select(static share => $"{share * 100,4:0}"))}   goal after {goalAt:0 %}");
        return shares;
    }

    static LevelReport Play(int map, int level, float pace)
    {
        LevelRun.ForgetLosses(map);
        LevelRun.Pace = pace;
        return LevelRun.Play(LevelIds.Of(map, level));
    }

    static float OfMade(int map, int written, float pace)
    {
        var state = TimelineManager.Instance.getStorageTimelineState(map);
        (state.PlayerTier, state.FailCount, LevelRun.Pace) = (0, 0, pace);
        return Enumerable.Range(written + 1, MadeLevels).Average(level =>
        {
            var tries = Enumerable.Range(0, TriesAtMadeLevel).Select(_ => LevelRun.Play(LevelIds.Of(map, level)));
            return tries.TakeWhile(static report => !report.IsWon).Count() > 0 ? 0f : 1;
        });
    }
}

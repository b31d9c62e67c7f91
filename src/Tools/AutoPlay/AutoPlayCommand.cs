namespace Dwellory.Tools;

/// <summary>Plays levels by fair play, with the upgrades that a player would have by then, and tells how each went.</summary>
static class AutoPlayCommand
{
    const string Usage = """
        Usage: tools/autoplay [--levels 1-40] [--map 1] [--pace 0.12] [--slips 0] [--seed 1] [--player planner|robot]
        --levels  all written ones without it; beyond them the game makes its own
        --pace    seconds between two taps; a calm person takes 0.8, somebody new 1.2
        --slips   every so many seconds a tap goes wrong
        --player  robot is the one of the debug panel, which has a pace of its own and never slips
        """;

    public static int Run(string[] args)
    {
        var (first, last, map, seed) = (1, 0, 1, 1);
        for (var i = 0; i + 1 < args.Length; i += 2)
            switch (args[i])
            {
                case "--levels" when args[i + 1].Split('-') is { Length: <= 2 } ends && ends.All(static end => int.TryParse(end, out _)):
                    (first, last) = (int.Parse(ends[0]), int.Parse(ends[^1]));
                    break;
                case "--map" when int.TryParse(args[i + 1], out map):
                case "--seed" when int.TryParse(args[i + 1], out seed):
                    break;
                case "--pace" when float.TryParse(args[i + 1], out var pace):
                    LevelRun.Pace = pace;
                    break;
                case "--slips" when float.TryParse(args[i + 1], out var seconds):
                    LevelRun.SlipSeconds = seconds;
                    break;
                case "--player" when args[i + 1] is "planner" or "robot":
                    LevelRun.UsesRobot = args[i + 1] == "robot";
                    break;
                default:
                    return Explain();
            }
        return args.Length % 2 == 0 ? Play(map, first, last, seed) : Explain();
    }

    static int Explain()
    {
        Console.Error.WriteLine(Usage);
        return 2;
    }

    static int Play(int map, int first, int last, int seed)
    {
        var folder = Directory.CreateTempSubdirectory("dwellory-autoplay").FullName;
        try
        {
            GameRun.FrameSeconds = 1 / 30f;
            GameRun.Start(folder, new KeyValueStore(), seed);
            GameRun.PlayUntilHome();
            last = last > 0 ? last : Config.Maps.MapConfigDict[map].CopyConfigs.Count;
            var won = 0;
            for (var level = first; level <= last; level++)
            {
                var report = LevelRun.Play(LevelIds.Of(map, level));
                won += report.IsWon ? 1 : 0;
                Console.WriteLine(report);
            }
            Console.WriteLine($"{won} of {last - first + 1} won, {Heap.Megabytes():0} MB in use");
            return won == last - first + 1 ? 0 : 1;
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }
}

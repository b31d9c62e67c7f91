using System.Text.RegularExpressions;

namespace Dwellory.Tools;

/// <summary>Plays levels by fair play, with the upgrades that a player would have by then, and tells how each went.</summary>
static partial class AutoPlayCommand
{
    const string Usage = """
        Usage: tools/autoplay [--levels 1-40,50] [--map 1] [--pace 0.12] [--slips 0] [--seed 1] [--tries 1]
                              [--boosts 1,2] [--player planner|robot] [--sound DIR]
               tools/autoplay --first-tries 0.8,1.2,1.6 [--tries 1] [--map 1] [--levels 1-40,50] [--seed 1]
        --levels  all written ones without it; beyond them the game makes its own
        --pace    seconds between two taps; a calm person takes 0.8, somebody new 1.2
        --slips   every so many seconds a tap goes wrong
        --tries   so often a lost level is tried again, each time as much easier as it gets for a player
        --boosts  come along: 1 super cook, 2 double pay, 3 instant cook, 9 auto-serve
        --sound   leaves what is heard there, as music.wav and effects.wav
        --first-tries  tells how many levels are won at the first try, at each of these paces; of all restaurants without --map
        --player  robot is the one of the debug panel, which has a pace of its own and never slips
        """;

    public static int Run(string[] args)
    {
        var (levels, map, seed, tries, sound, paces) = ((List<int>?)null, 0, 1, 1, (string?)null, (List<float>?)null);
        for (var i = 0; i + 1 < args.Length; i += 2)
            switch (args[i])
            {
                case "--levels" when Ranges().IsMatch(args[i + 1]):
                    levels = [.. args[i + 1].Split(',').Select(static range => range.Split('-')).SelectMany(static ends =>
                        Enumerable.Range(int.Parse(ends[0]), int.Parse(ends[^1]) - int.Parse(ends[0]) + 1))];
                    break;
                case "--map" when int.TryParse(args[i + 1], out map):
                case "--seed" when int.TryParse(args[i + 1], out seed):
                case "--tries" when int.TryParse(args[i + 1], out tries):
                    break;
                case "--pace" when float.TryParse(args[i + 1], out var pace):
                    LevelRun.Pace = pace;
                    break;
                case "--slips" when float.TryParse(args[i + 1], out var seconds):
                    LevelRun.SlipSeconds = seconds;
                    break;
                case "--first-tries" when Paces().IsMatch(args[i + 1]):
                    paces = [.. args[i + 1].Split(',').Select(float.Parse)];
                    break;
                case "--boosts" when Ranges().IsMatch(args[i + 1]):
                    LevelRun.Boosts = [.. args[i + 1].Split(',').Select(Enum.Parse<BoostTypeEnum>)];
                    break;
                case "--player" when args[i + 1] is "planner" or "robot":
                    LevelRun.UsesRobot = args[i + 1] == "robot";
                    break;
                case "--sound":
                    sound = args[i + 1];
                    break;
                default:
                    return Explain();
            }
        if (args.Length % 2 != 0)
            return Explain();
        using var recorder = sound is null ? null : GameRun.Record(sound);
        return InGame(seed, () =>
        {
            if (paces is null)
                return Play(Math.Max(map, 1), levels, tries);
            if (map == 0)
                FirstTries.OfAll(args);
            else
                FirstTries.Of(map, levels, paces, tries);
            return 0;
        });
    }

    [GeneratedRegex(@"^\d+(-\d+)?(,\d+(-\d+)?)*$")]
    private static partial Regex Ranges();

    [GeneratedRegex(@"^\d+(\.\d+)?(,\d+(\.\d+)?)*$")]
    private static partial Regex Paces();

    static int Explain()
    {
        Console.Error.WriteLine(Usage);
        return 2;
    }

    static int InGame(int seed, Func<int> run)
    {
        var folder = Directory.CreateTempSubdirectory("dwellory-autoplay").FullName;
        try
        {
            GameRun.FrameSeconds = 1 / 30f;
            GameRun.Start(folder, new KeyValueStore(), seed);
            GameRun.PlayUntilHome();
            return run();
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    static int Play(int map, List<int>? levels, int tries)
    {
        levels ??= [.. Enumerable.Range(1, Config.Maps.MapConfigDict[map].CopyConfigs.Count)];
        var won = 0;
        foreach (var level in levels)
        {
            TimelineManager.Instance.getStorageTimelineState(map).FailCount = 0;
            for (var (left, isWon) = (tries, false); left > 0 && !isWon; left--)
            {
                var report = LevelRun.Play(LevelIds.Of(map, level));
                isWon = report.IsWon;
                won += isWon ? 1 : 0;
                Console.WriteLine(report);
            }
        }
        Console.WriteLine($"{won} of {levels.Count} won, {Heap.Megabytes():0} MB in use");
        return won == levels.Count ? 0 : 1;
    }
}

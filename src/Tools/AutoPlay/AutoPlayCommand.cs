/*
 * Reads the options of the autoplay tool, starts the game in a temporary folder and plays levels
 * there. Options are parsed before the game starts, and those about the manner of play go into
 * static settings of LevelRun and KitchenPlanner, which hold for the whole process. Then either
 * Play runs the chosen levels with repeated tries, or FirstTries measures the share of levels won
 * at several paces. The number returned is the result of the run: 0 for success, 1 when Play
 * leaves a level unwon.
 */
using System.Text.RegularExpressions;

namespace Dwellory.Tools;

/// <summary>Plays levels by fair play, with the upgrades that a player would have by then, and tells how each went.</summary>
static partial class AutoPlayCommand
{
    const string Usage = """
        Usage: tools/autoplay [--levels 1-40,50] [--map 1] [--pace 0.12] [--slips 0] [--seed 1] [--tries 1]
                              [--boosts 1,2] [--player planner|hasty|robot] [--sound DIR]
               tools/autoplay --first-tries 0.8,1.2,1.6 [--tries 1] [--map 1] [--levels 1-40,50] [--seed 1]
        --levels  all written ones without it; beyond them the game makes its own
        --pace    seconds between two taps; a calm person takes 0.8, somebody new 1.2
        --slips   every so many seconds a tap goes wrong
        --tries   so often a lost level is tried again, each time as much easier as it gets for a player
        --boosts  come along: 1 super cook, 2 double pay, 3 instant cook, 9 auto-serve
        --sound   leaves what is heard there, as music.wav and effects.wav
        --player  hasty cooks nothing ahead of a rush; robot is the one of the debug panel, which has a pace of its own and never slips
        --first-tries  tells how many levels are won at the first try, at each of these paces, of so many tries; without --map in
                       all restaurants
        """;

    public static int Run(string[] args) => CommandLine.Run(Usage, () =>
    {
        var options = new CommandLine(args);
        // Null means that no levels were named; Play then takes all written ones of the
        // restaurant.
        var levels = options.Text("--levels") is { } written ? ParseLevels(written) : null;
        var paces = options.Text("--first-tries") is { } list ? ParsePaces(list) : null;
        // Map 0 stands for no choice: Play falls back to restaurant 1, while the first tries go
        // through all restaurants.
        var (map, seed, tries) = (options.Number("--map", 0, 1, 99), options.Number("--seed", 1, 0, int.MaxValue), options.Number("--tries", 1, 1, 99));
        LevelRun.Pace = options.Number("--pace", LevelRun.Pace, 0.01f, 60);
        LevelRun.SlipSeconds = options.Number("--slips", 0f, 0, 3600);
        // Two switches come from one word: planner cooks ahead, hasty doesn't, and robot sets
        // UsesRobot.
        var player = options.Choice("--player", "planner", "hasty", "robot");
        (KitchenPlanner.CooksAhead, LevelRun.UsesRobot) = (player != "hasty", player == "robot");
        LevelRun.Boosts = options.Text("--boosts") is { } boosts ? [.. boosts.Split(',').Select(Enum.Parse<BoostTypeEnum>)] : [];
        var sound = options.Text("--sound");
        options.End();

        using var recorder = sound is null ? null : GameRun.Record(sound);
        return InGame(seed, () =>
        {
            // The restaurants can be checked only here, once the game has started and its tables
            // are there.
            if (map > 0 && !Config.Maps.MapConfigDict.ContainsKey(map))
                throw new UsageException($"There is no restaurant {map}.");
            if (paces is null)
                return Play(Math.Max(map, 1), levels, tries);
            // OfAll gets the raw arguments because it starts a process for each restaurant with
            // the same ones plus "--map". Each of those has a map above 0 and so ends up in the
            // other branch.
            if (map == 0)
                FirstTries.OfAll(args);
            else
                FirstTries.Of(map, levels, paces, tries);
            return 0;
        });
    });

    static List<int> ParseLevels(string text)
    {
        // The pattern is checked first, so int.Parse sees only one to three digits. "1-3,50"
        // becomes [1,3] and [50], then 1, 2, 3, 50; a single number is both ends of its range. A
        // backward range such as "5-3" adds nothing, and alone it leaves the list empty, which is
        // refused below. Repeated levels stay and are played again.
        List<int> levels = Ranges().IsMatch(text)
            ? [.. text.Split(',').Select(static range => Array.ConvertAll(range.Split('-'), int.Parse))
                .SelectMany(static ends => Enumerable.Range(ends[0], Math.Max(0, ends[^1] - ends[0] + 1)))]
            : [];
        return levels.Count > 0 && levels.TrueForAll(static level => level is >= 1 and <= LevelIds.Most)
            ? levels
            : throw new UsageException($"'--levels' are numbers from 1 to {LevelIds.Most} such as 1-40,50, not '{text}'.");
    }

    static List<float> ParsePaces(string text) => Paces().IsMatch(text)
        ? [.. text.Split(',').Select(float.Parse)]
        : throw new UsageException($"'--first-tries' are seconds such as 0.8,1.2, not '{text}'.");

    [GeneratedRegex(@"^\d{1,3}(-\d{1,3})?(,\d{1,3}(-\d{1,3})?)*$")]
    private static partial Regex Ranges();

    /// <summary>
    /// Digits are needed before the point, and a sign or a space isn't allowed: "0.8,1.2" passes,
    /// ".8" doesn't.
    /// </summary>
    [GeneratedRegex(@"^\d+(\.\d+)?(,\d+(\.\d+)?)*$")]
    private static partial Regex Paces();

    /// <summary>
    /// The store is new and the folder temporary, so no run builds on the progress of another. The
    /// folder is deleted even when the run throws.
    /// </summary>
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
            // Once for each level, not for each try: losses at one level may make its next try
            // easier, but not the next level.
            LevelRun.ForgetLosses(map);
            // Ends at the first win, so a level adds at most 1 to the count. With three tries, a
            // loss and then a win print two reports.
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

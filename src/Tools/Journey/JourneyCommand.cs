/*
 * Runs a journey from the command line and prints what it reached. Run reads and checks the
 * options, then hands over either to InterruptionCommand or to Play, which builds a Journey, lets
 * it play by days or by minutes, and writes a report of one named value a line. The number
 * returned tells whether the journey went well.
 */
namespace Dwellory.Tools;

static class JourneyCommand
{
    /// <summary>
    /// Defaults and choices are repeated here by hand, such as 60 minutes, seed 1 and pace 0.8, so
    /// a change in Run or in Journey.KitchenPace needs one here too.
    /// </summary>
    const string Usage = """
        Plays the real game from a new save, by pointer and keys alone, and tells how it went.
        Usage: tools/journey [--minutes 60 | --days N] [--player steady|light|curious|monkey] [--seed 1]
                             [--pace 0.8] [--pictures DIR] [--calendar-day N] [--keep DIR] [--from DIR/day-N]
                             [--sound DIR]
               tools/journey --interrupt all|DEED
        --player    steady plays 50 minutes a day and light 15; curious also opens everything, makes test purchases
                    and watches videos; monkey is curious, clicks at random and quits without warning
        --pace      seconds between two taps in a kitchen; somebody new takes 1.2
        --pictures  leaves a picture of each window's first showing there
        --sound     leaves what is heard there, as music.wav and effects.wav
        --keep      leaves the data of each day's end there; --from goes on from one of them, on the next morning
        --interrupt ends the program at each frame of a deed that changes the disk, and looks whether anything is lost
        """;

    public static int Run(string[] args) => CommandLine.Run(Usage, () =>
    {
        var options = new CommandLine(args);
        var deed = options.Text("--interrupt");
        var (days, minutes) = (options.Number("--days", 0, 1, 1000), options.Number("--minutes", 60, 1, 100_000));
        // The choices are the names of JourneyPlayer in lower case, hence the parsing without
        // regard to case. A new kind of player must be added to this list as well.
        var (seed, player) = (options.Number("--seed", 1, 0, int.MaxValue), Enum.Parse<JourneyPlayer>(options.Choice("--player", "steady", "light", "curious", "monkey"), ignoreCase: true));
        var pace = options.Number("--pace", Journey.KitchenPace, 0.1f, 60);
        // The default of -1 lies outside the range and stands for no day given. Day 0 is a real
        // choice and is passed on, while -1 becomes null.
        int? calendarDay = options.Number("--calendar-day", -1, 0, CalendarConfigManager.LastDay) is >= 0 and var day ? day : null;
        var (pictures, sound, keep, from) = (options.Text("--pictures"), options.Text("--sound"), options.Text("--keep"), options.Text("--from"));
        options.End();
        if (from is not null && !Directory.Exists(from))
            throw new UsageException($"There is no day in {from}.");
        // Only PlayDays writes kept days; PlayMinutes has no use for the folder.
        if (keep is not null && days == 0)
            throw new UsageException("--keep needs --days: it keeps whole days.");
        // With a deed the other options are still read and checked, but have no effect.
        return deed is null ? Play(player, seed, pace, days, minutes, calendarDay, (pictures, sound, keep, from)) : InterruptionCommand.Run(deed);
    });

    static int Play(JourneyPlayer player, int seed, float pace, int days, int minutes, int? calendarDay,
        (string? Pictures, string? Sound, string? Keep, string? From) folders)
    {
        var (pictures, sound, keep, from) = folders;
        // Declared before the journey, so it records the game's start and is disposed only after
        // the journey has been.
        using var recorder = sound is null ? null : GameRun.Record(sound);
        using var journey = new Journey(player, seed, pictures, Console.WriteLine, calendarDay, from, pace);
        // Any number of days outweighs the minutes. From a new save, three days of a light player
        // are 60 + 15 + 15 minutes, and more where a level has to be finished.
        if (days > 0)
            journey.PlayDays(days, keep);
        else
            journey.PlayMinutes(minutes);
        var reached = journey.Milestones;
        // A dash stands for a value that was not reached, such as an ending day that never came.
        // The heap is measured here, with the journey still alive.
        Console.WriteLine($"""
            terrace-minute {reached.TerraceMinute?.ToString("0.0") ?? "-"}
            longest-gap-minutes {reached.LongestGapMinutes:0.0}
            longest-lull-minutes {journey.Novelties.LongestLullMinutes:0.0}
            longest-wait-seconds {journey.LongestWait:0}
            areas-complete {reached.AreasComplete}
            longest-area-days {reached.LongestAreaDays}
            ending-day {reached.EndingDay?.ToString() ?? "-"}
            levels-left {string.Join(' ', reached.LevelsLeft)}
            stale-minutes {string.Join(' ', journey.Novelties.StaleMinutes.Select(static minutes => $"{minutes:0}"))}
            most-losses {reached.MostLosses}
            weeks {journey.Weeks}
            candy-left-after-happy-levels {journey.Candies}
            daily-tasks-a-day {reached.DailyTasksADay:0.0}
            restaurants {string.Join(',', reached.Restaurants)}
            windows-seen {journey.WindowsSeen}
            windows-all {Journey.AllWindows.Count()}
            errors {journey.Errors}
            stuck {(journey.IsStuck ? 1 : 0)}
            heap-mb {Heap.Megabytes():0}
            heap-growth {journey.HeapGrowth?.ToString("0.00") ?? "-"}
            never seen: {string.Join(' ', journey.WindowsUnseen)}
            """);
        // One logged error since the journey was built is enough for 1, even if the player got
        // through.
        return journey.IsStuck || journey.Errors > 0 ? 1 : 0;
    }
}

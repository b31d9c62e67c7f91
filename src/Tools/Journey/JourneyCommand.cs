namespace Dwellory.Tools;

static class JourneyCommand
{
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

    public static int Run(string[] args)
    {
        if (args is ["--interrupt", var deed])
            return InterruptionCommand.Run(deed);
        var (minutes, days, seed, player, pictures) = (60, 0, 1, JourneyPlayer.Steady, (string?)null);
        var (calendarDay, keep, from, pace) = ((int?)null, (string?)null, (string?)null, Journey.KitchenPace);
        var sound = (string?)null;
        foreach (var option in args.Chunk(2))
            switch (option)
            {
                case ["--minutes", var value] when int.TryParse(value, out minutes):
                    break;
                case ["--days", var value] when int.TryParse(value, out days):
                    break;
                case ["--seed", var value] when int.TryParse(value, out seed):
                    break;
                case ["--player", var value] when Enum.TryParse(value, ignoreCase: true, out player):
                    break;
                case ["--pace", var value] when float.TryParse(value, out pace):
                    break;
                case ["--calendar-day", var value] when int.TryParse(value, out var day):
                    calendarDay = day;
                    break;
                case ["--pictures", var value]:
                    pictures = value;
                    break;
                case ["--sound", var value]:
                    sound = value;
                    break;
                case ["--keep", var value]:
                    keep = value;
                    break;
                case ["--from", var value] when Directory.Exists(value):
                    from = value;
                    break;
                default:
                    Console.Error.WriteLine(Usage);
                    return 2;
            }

        using var recorder = sound is null ? null : GameRun.Record(sound);
        using var journey = new Journey(player, seed, pictures, Console.WriteLine, calendarDay, from, pace);
        if (days > 0)
            journey.PlayDays(days, keep);
        else
            journey.PlayMinutes(minutes);
        var reached = journey.Milestones;
        Console.WriteLine($"""
            terrace-minute {reached.TerraceMinute?.ToString("0.0") ?? "-"}
            longest-gap-minutes {reached.LongestGapMinutes:0.0}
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
        return journey.IsStuck || journey.Errors > 0 ? 1 : 0;
    }
}

using Dwellory.Tables;

namespace Dwellory.Server;

/// <summary>One occurrence of something that comes back. Times are milliseconds since 1970.</summary>
readonly record struct Season(int Round, ulong Start, ulong End)
{
    const long Day = TimeSpan.SecondsPerDay;

    static readonly long FirstDay = new DateTimeOffset(2026, 1, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();

    /// <summary>By how many days the calendar must run ahead for today to be a given day of it; 0 without one.</summary>
    public static int DaysAhead(long now, int? calendarDay) => calendarDay - (int)((now / 1000 - FirstDay) / Day) ?? 0;

    /// <summary>The one that runs, or else the next. It counts as running for some seconds after its end, too.</summary>
    public static Season At(long now, SeasonConfig season, int daysAhead = 0, int after = 0)
    {
        var first = FirstDay - daysAhead * Day + season.Begin;
        var sinceFirst = now / 1000 - first;
        var round = season.Every <= 0 || sinceFirst < 0 ? 0 : sinceFirst / season.Every;
        if (season.Every > 0 && sinceFirst - round * season.Every >= season.Length + after)
            round++;
        return Of((int)round, season, daysAhead);
    }

    public static Season Of(int round, SeasonConfig season, int daysAhead)
    {
        var start = FirstDay - daysAhead * Day + season.Begin + (long)round * season.Every;
        return new Season(round, (ulong)start * 1000, (ulong)(start + season.Length) * 1000);
    }

    /// <summary>Those that ran at some time between two moments.</summary>
    public static IEnumerable<Season> Between(long from, long to, SeasonConfig season, int daysAhead)
    {
        for (var next = At(from, season, daysAhead); (long)next.Start <= to && (long)next.End > from;
            next = At(from = (long)next.End, season, daysAhead))
            yield return next;
    }
}

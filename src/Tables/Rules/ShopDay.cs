namespace Dwellory.Tables;

/// <summary>The period for which the store's daily lists are drawn. Times are milliseconds since 1970.</summary>
public static class ShopDay
{
    // A countdown counts whole seconds, so it ends just before its moment: these seconds belong to the coming day already.
    const long Lead = 5_000;

    public static long NumberAt(GlobalConfig rules, long now) => (now + Lead - Offset(rules)) / Period(rules);

    /// <summary>The first refresh that lies some seconds ahead.</summary>
    public static long NextRefresh(GlobalConfig rules, long now) => (NumberAt(rules, now) + 1) * Period(rules) + Offset(rules);

    /// <summary>Lasts from now to the next refresh.</summary>
    public static Countdown RestOf(GlobalConfig rules, long now) => new(now, NextRefresh(rules, now) - now);

    /// <summary>Whether such a rest still runs. Older files know only the day (UTC) of it.</summary>
    public static bool Runs(Countdown rest, long now) => rest.Length == 0 ? rest.IsToday(now) : rest.Runs(now + Lead);

    static long Period(GlobalConfig rules) => (rules.ShopDailySaleRefreshCD > 0 ? rules.ShopDailySaleRefreshCD : TimeSpan.SecondsPerDay) * 1000;
    static long Offset(GlobalConfig rules) => rules.ShopDailySaleRefreshTime * TimeSpan.MillisecondsPerHour;
}

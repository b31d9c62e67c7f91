namespace Game.Tests.Storage;

/// <summary>The computer's clock is wrong for one start of the game.</summary>
public sealed class StoredTimeTests : SavedGame
{
    const long Hour = TimeSpan.MillisecondsPerHour;

    /// <summary>Every time that the save can hold begins to run for five hours, by the wrong clock or before it.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(24 * 10)]
    [InlineData(24 * 400)]
    [InlineData(24 * -10)]
    public void One_wrong_start_stops_prolongs_and_ends_no_time_of_the_save(int hours)
    {
        var known = Fill(Common) + Fill(Cook);
        if (hours < 0)
            Begin();
        Play(1);
        ComeBack(hours);
        if (hours > 0)
            Begin();
        Play(1);
        ComeBack(-hours);
        Assert.Equal(known, HoursLeft().Count);
        Assert.Equal([5], HoursLeft().Distinct());

        // The own start of an hour ahead counts again after that hour.
        ComeBack(3);
        Assert.Equal([hours == 1 ? 3 : 2], HoursLeft().Distinct());
        ComeBack(4);
        Assert.Equal([0], HoursLeft().Distinct());
        ComeBack(Math.Max(0, hours - 7));
        Assert.Equal([0], HoursLeft().Distinct());
    }

    /// <summary>
    /// An end would stand by what a wrong clock once said. Who stores a new time makes it a countdown; who stores a large number
    /// that is no time adds it here.
    /// </summary>
    [Fact]
    public void Every_time_of_the_save_is_a_countdown()
    {
        Assert.Equal(["Planted.Ends", "Planted.GiftEnd"], StoredNumbers.In(typeof(Planted)));

        string[] known =
        [
            "StorageCommon.PlayerId", "StorageCommon.RevenueUSDCents",
            "StorageCommon.UpdatedAt", // what the clock said at the last write
            "DailyDealClaim.Day", "DailyTaskClaim.Day", // names of days, which are only compared
            "StorageStoreActivityConfig.StartTime", "StorageStoreActivityConfig.EndTime", // the server's calendar
            // Ends that older saves know. Each has a countdown beside it.
            "StorageCook.AdResetTime", "StorageCook.UnlimitEnergyEndUTCTimeInSeconds",
            "StorageCookPiggyBankOneData.EndTimestamp", "StorageJob.EndTime", "StorageJob.RemainingTime",
        ];
        Assert.Equal(known.Order(StringComparer.Ordinal), StoredNumbers.In([
            typeof(StorageCommon), typeof(StorageCook),
            .. typeof(Claim).Assembly.GetTypes().Where(static type =>
                type.IsSubclassOf(typeof(Claim)) || type.IsSubclassOf(typeof(Due))),
        ]));
    }

    sealed class Planted : StorageBase
    {
        public Countdown Gift { get; set; }
        public long GiftEnd { get; set; }
        public StorageDictionary<string, ulong> Ends { get; } = new();
    }

    void ComeBack(int hoursLater)
    {
        Restart(later: TimeSpan.FromHours(hoursLater));
        Play(1);
    }

    static void Begin()
    {
        ForEachTime(static _ => new(Time.UtcMilliseconds, 5 * Hour));
        Save.SyncForce = true;
    }

    static List<long> HoursLeft()
    {
        List<long> left = [];
        ForEachTime(time =>
        {
            left.Add((time.Left(Time.UtcMilliseconds) + Hour / 2) / Hour);
            return time;
        });
        return left;
    }

    static void ForEachTime(Func<Countdown, Countdown> change)
    {
        ((ISaved)Common).ForEachTime(change);
        ((ISaved)Cook).ForEachTime(change);
    }

    /// <summary>Puts an entry into every dictionary and list of a record, and counts the times in all of it.</summary>
    static int Fill(object? part)
    {
        switch (part)
        {
            case Countdown:
                return 1;
            case StorageBase record:
                return record.GetType().GetProperties().Sum(property => Fill(property.GetValue(record)));
            case ISaved collection:
                var types = collection.GetType().GetGenericArguments();
                if (types[^1] != typeof(Countdown) && !types[^1].IsSubclassOf(typeof(StorageBase)))
                    return 0;
                var entry = Activator.CreateInstance(types[^1]);
                collection.GetType().GetMethod("Add", types)!.Invoke(
                    collection, types.Length == 1 ? [entry] : [types[0] == typeof(string) ? "7" : 7, entry]);
                return Fill(entry);
            default:
                return 0;
        }
    }
}

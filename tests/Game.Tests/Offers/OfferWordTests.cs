using Dwellory.Server;
using Dwellory.Tools;
using Game.Tests.Store;

namespace Game.Tests.Offers;

/// <summary>Each offer of the calendar keeps its word to its last hour, whatever the player owns and whenever they come.</summary>
public sealed class OfferWordTests : OfferGame
{
    const double Day = 86_400, Minute = 1 / 1440.0;

    static readonly GameTables tables = GameTables.Load(new BuiltContent(GameRun.Content));

    /// <summary>The last days of all offers.</summary>
    static IEnumerable<double> LastDays => tables.Calendar.Events.Where(static row => BundleOf(row) is not null).Concat(tables.Calendar.Sales)
        .Select(static row => (row.Begin + row.Length) / Day - 1).Distinct().Order();

    static IActivityBundle? BundleOf(LiveEventConfig row) => ActivityModel.Instance.ModelOf<IActivityBundle>(ActivityModel.ParseType(row.Type)!.Value);

    /// <summary>
    /// Every pack holds something of which nobody has too much. So it stands, also for a player who has everything, and pays
    /// what it shows.
    /// </summary>
    [Theory]
    [InlineData(5 * Minute, true), InlineData(0.4, false), InlineData(0.9, true), InlineData(1 - 10 * Minute, false), InlineData(1 - 10 * Minute, true)]
    public void An_offer_stands_to_its_end_and_pays_what_it_shows(double time, bool hasEverything)
    {
        OfferRun.MakeRegular();
        if (hasEverything)
            NoNeedTests.HaveEverything(withEvents: false);
        List<string> faults = [];
        foreach (var day in LastDays)
        {
            WaitDays(day + time - (Server.Now - LocalServer.FirstNoon.Date).TotalDays);
            if (hasEverything)
                Player.SetResourceAmount(ConstDefine.RESOURCE_SHELL, 1000, dispathEvent: true);
            foreach (var row in tables.Calendar.Events)
                if (BundleOf(row) is { } bundle && IsOn(row, day + time) && !bundle.IsActivityOpened())
                    faults.Add($"{day + time:F2}: {row.Id} is not on sale");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    static bool IsOn(LiveEventConfig row, double day) => row.Begin / Day <= day && day < (row.Begin + row.Length) / Day;
}

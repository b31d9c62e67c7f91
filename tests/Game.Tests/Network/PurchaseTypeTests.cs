/*
 * Checks into which purchase type PlayerPropertiesManager sorts a player. One test sets revenue,
 * saved group and remote flags by hand and calls FetchPlayerPurchaseType itself; the other puts a
 * campaign table at the office and lets the running game find it. Both read the result from the
 * manager.
 */
using Game.Tests.App;

namespace Game.Tests.Network;

public sealed class PurchaseTypeTests : ReportedGame
{
    static PlayerPropertiesManager Properties => PlayerPropertiesManager.Instance;

    public override void Dispose()
    {
        ChangeableConfig.Instance.Remote = null;
        base.Dispose();
    }

    [Theory]
    [InlineData(0, 3, "", PlayerPurchaseType.LOW_POSSIBILITY_TO_PAY)]
    [InlineData(0, 3, "purchase_probability_least_likely", PlayerPurchaseType.NO_POSSIBILITY_TO_PAY)]
    [InlineData(0, 0, "purchase_probability_middle purchase_probability_most_likely", PlayerPurchaseType.HIGH_POSSIBILITY_TO_PAY)]
    [InlineData(99, 3, "purchase_probability_least_likely", PlayerPurchaseType.PAID)]
    public void Who_has_paid_is_a_payer_and_for_others_the_forecast_counts(ulong revenue, int saved, string forecast, PlayerPurchaseType expected)
    {
        (Common.RevenueUSDCents, Common.AdsPredictUserGroup) = (revenue, saved);
        // The last row shows the order of rank: revenue of 99 makes a payer in spite of the least
        // likely flag.
        var remote = new RemoteValues { IsInitialized = true };
        foreach (var flag in forecast.Split(' '))
            remote[flag] = "true";
        ChangeableConfig.Instance.Remote = remote;

        Properties.FetchPlayerPurchaseType();

        Assert.Equal(expected, Properties.PlayerPurchaseType);
    }

    [Fact]
    public void What_is_known_of_a_campaign_counts_for_all_who_came_through_it()
    {
        Common.Marketing.Campaign = "SPRING sale";
        // Group 2 is expected, so "springsale" matches "SPRING sale" without regard to case and
        // blank, its value may be a string, and the 0 doesn't win.
        office.Documents["campaigns_group"] = """{"Spring Sale":0,"Autumn":3,"springsale":"2"}""";

        _ = Properties;
        Play(121);

        Assert.Equal((PlayerPurchaseType.HIGH_POSSIBILITY_TO_PAY, 2), (Properties.PlayerPurchaseType, Common.AdsPredictUserGroup));
    }
}

/*
 * Checks the balances of the player: first presents, giving, spending, amounts set by the server,
 * and the arguments a change is reported with. Most tests change a balance through Player, play a
 * moment, and compare the new balance with the events that Hear collected. Gems begin at 50 from
 * the tables, which is the number behind most expectations.
 */
namespace Game.Tests.Player;

public sealed class ResourceTests : PlayedGame
{
    [Fact]
    public void A_new_player_begins_with_the_presents_of_the_tables()
    {
        Assert.Equal((50, 200, 5, 2), (Player.Gem, Player.BuildCoin, Player.GetResourceAmount(Energy), Player.GetResourceAmount(1)));
        // A present of 0 makes no entry at all, unlike a balance that was spent down to 0.
        Assert.False(Player.UserCurrency.ContainsKey(2));
        Assert.Equal((1, 1, 1), (Player.HomeLevel, Player.CandyMakerLevel, Player.FriendTreeLevel));
        Player.CostResource(Gems, 50, Reason, true);
        Play(0.1);
        Restart();
        // The presents must not come again just because a balance is 0 at the next start.
        Assert.Equal(0, Player.Gem);
    }

    /// <summary>
    /// An amount of 0 or less changes nothing and raises no event. 50 + int.MaxValue would
    /// overflow, so the balance stops at int.MaxValue.
    /// </summary>
    [Theory]
    [InlineData(5, 55)]
    [InlineData(0, 50)]
    [InlineData(-20, 50)]
    [InlineData(int.MaxValue, int.MaxValue)]
    public void Giving_never_takes(int amount, int balance)
    {
        var heard = Hear<CurrencyChangeEvent>("CURRENCY_CHANGED");
        Player.AddResource(Gems, amount, Reason, disEvent: true);
        Play(0.1);
        Assert.Equal(balance, Player.Gem);
        Assert.Equal(amount > 0 ? [(Gems, balance, 50)] : [], heard.Select(change => (change.CurrencyId, change.CurrencyAmount, change.PreAmount)));
    }

    [Theory]
    [InlineData(Gems, 50, 0)]
    [InlineData(Gems, 51, 50)]
    [InlineData(Gems, 0, 50)]
    [InlineData(Gems, -20, 50)]
    [InlineData(999, 1, 0)]
    public void Spending_never_gives_and_never_owes(int resource, int price, int left)
    {
        var before = Player.GetResourceAmount(resource);
        // The expected answer is derived from the balance: success has to change it. So a price of
        // 0 is refused like a negative one, and so is resource 999, of which the player has none.
        Assert.Equal(left != before, Player.CostResource(resource, price, Reason, disEvent: true));
        Assert.Equal(left, Player.GetResourceAmount(resource));
        Assert.Equal(left != before && resource == Gems, Player.Gem != 50);
    }

    [Fact]
    public void Friend_coins_that_the_server_reports_count_for_the_daily_task()
    {
        var progress = Hear<TaskProgressEvent>("DAILYTASK_PROGRESS");
        Player.SetResourceAmount(ConstDefine.RESOURCE_FRIEND_COIN_ID, 10, true);
        Player.SetResourceAmount(ConstDefine.RESOURCE_FRIEND_COIN_ID, 25, true);
        Player.SetResourceAmount(Gems, 99, true);
        Player.SetResourceAmount(ConstDefine.RESOURCE_FRIEND_COIN_ID, 10, true);
        Play(0.1);
        // The count is the gain, not the balance: 0 to 10 gives 10, and 10 to 25 gives 15. The
        // fall back to 10 and the change of gems give nothing.
        Assert.Equal([(EDailyTaskType.FRIEND_COIN, 10), (EDailyTaskType.FRIEND_COIN, 15)], progress.Select(p => (p.m_TaskType, p.m_Count)));
    }

    /// <summary>
    /// With Iap, resource 3 goes in front and pushes a and b one place on, so c is lost and d
    /// stays. MainTask with 101 and Iap with 21100005 overwrite the first place instead. Visit with
    /// 101 changes the reason and leaves the data alone.
    /// </summary>
    [Theory]
    [InlineData(ItemChangeReason.Iap, 3, ItemChangeReason.Iap, "3", "a", "b", "d")]
    [InlineData(ItemChangeReason.Iap, 101, ItemChangeReason.Iap, "a", "b", "c", "d")]
    [InlineData(ItemChangeReason.MainTask, 101, ItemChangeReason.MainTask, "101", "b", "c", "d")]
    [InlineData(ItemChangeReason.Iap, 21100005, ItemChangeReason.Iap, "21100005", "b", "c", "d")]
    [InlineData(ItemChangeReason.Visit, 101, ItemChangeReason.FragmentRecycle, "a", "b", "c", "d")]
    [InlineData(ItemChangeReason.Visit, 501, ItemChangeReason.Visit, "a", "b", "c", "d")]
    public void A_report_names_the_resource_where_its_reason_has_a_place(ItemChangeReason reason, int resource, ItemChangeReason told,
        string data1, string data2, string data3, string data4)
    {
        var args = new DIZE.ItemChangeReasonArgs(reason) { data1 = "a", data2 = "b", data3 = "c", data4 = "d" };
        var report = Player.ItemChangeReasonAddInfo(args, resource);
        Assert.Equal((told, data1, data2, data3, data4), (report.reason, report.data1, report.data2, report.data3, report.data4));
    }
}

/*
 * Checks how rewards are booked, shown and written, and how their icons fly to their places. The
 * window tests give rewards through the client helper or open the window directly, and read its
 * cells; the flight tests play up to just before and just after the expected arrival, and check
 * that callbacks come once and that no node stays behind.
 */
namespace Game.Tests.Ui;

public sealed class RewardTests : ShownGame
{
    const int Gems = ConstDefine.RESOURCE_GEM_ID, SpinEnergy = ConstDefine.RESOURCE_SPIN_ENERGY_ID;

    static readonly DIZE.ItemChangeReasonArgs reason = new(ItemChangeReason.Debug);

    static int Amount(int id) => UserDataMoudule.Instance.GetResourceAmount(id);

    /// <summary>
    /// The gems of both calls are booked at once, 50 + 5, while the window shows the second reward
    /// as a further cell. One OK reports to both callers in their order, and a second OK reports
    /// nothing.
    /// </summary>
    [Fact]
    public void Rewards_that_come_while_others_are_shown_join_them()
    {
        var (gems, spins) = (Amount(Gems), Amount(SpinEnergy));
        List<Proceeds> row = [new(Gems, 50), new(SpinEnergy, 10)];
        var told = "";
        GameMain.App.ClientHelper.CommonGetReward(row, reason, true, true, () => told += "a");
        GameMain.App.ClientHelper.CommonGetReward([new(Gems, 5)], reason, true, true, () => told += "b");
        Assert.Equal((gems + 55, spins), (Amount(Gems), Amount(SpinEnergy))); // the server has set the spin energy

        PlaySeconds(0.6f);
        var window = Windows.GetUIWindow<CommonGetRewardController>()!;
        Assert.Equal(["x50", "x10", "x5"], window.Node.Find("Content")!.Children.Select(cell => cell.Get<Label>("Text")!.Text));
        Assert.Equal("", told);
        window.OnBtnOK();
        window.OnBtnOK();
        Assert.Equal("ab", told);
        // The caller's own list must not grow by the reward that joined.
        Assert.Equal(2, row.Count);

        // The next rewards start with empty cells and don't join those already confirmed.
        GameMain.App.ClientHelper.PopupGetRewardWindow([new(Gems, 7)], null);
        Assert.Single(window.Node.Find("Content")!.Children);
    }

    [Fact]
    public void Each_reward_shows_its_own_picture()
    {
        const int PieceOfBuilding = 21100001;
        int[] rewards = [Gems, SpinEnergy, PieceOfBuilding];
        CommonGetRewardController.Open([.. rewards.Select(static id => new Proceeds(id, 1))]);
        PlaySeconds(0.6f);
        // Takes the first visible picture of a cell, in the order in which the rewards were given.
        Assert.Equal(rewards.Select(Icons.OfResource), Windows.GetUIWindow<CommonGetRewardController>()!.Node.Find("Content")!.Children
            .Select(static cell => cell.GetAllInTree<Image>(hidden: false).First(static image => image.Enabled).Sprite));
    }

    [Fact]
    public void Amounts_are_written_as_people_read_them()
    {
        (int Id, int Amount, AmountStyle Style, string Text)[] rows =
        [
            (Gems, 1500, AmountStyle.Plain, "1,500"),
            (Gems, 1, AmountStyle.Times, "x1"),
            (Gems, 1, AmountStyle.TimesAboveOne, ""),
            (Gems, 2, AmountStyle.TimesAboveOne, "x2"),
            (Gems, 3, AmountStyle.LargeTimes, "X3"),
            (ConstDefine.RESOURCE_INFINITY_ENERGY_ID, 3600, AmountStyle.Times, "1h"),
            (ConstDefine.RESOURCE_BUFF_FLOWER_DOUBLE, 1800, AmountStyle.Plain, "30min"),
        ];
        // Boosts that last are written as a time whatever the style: 3600 seconds are "1h" and
        // 1800 are "30min", without an "x".
        Assert.All(rows, static row => Assert.Equal(row.Text, RewardView.AmountText(new Proceeds(row.Id, row.Amount), row.Style)));
    }

    [Fact]
    public void Diamonds_fly_in_a_swarm_of_five_and_come_back_to_their_pool()
    {
        var arrived = 0;
        EffectManager.Instance.FlyDiamonds(default, new(3, 2), time: 0.5f, diamondNum: 1000, () => arrived++);
        Play(2);
        // Even 1000 diamonds fly as five.
        Assert.Equal(5, EffectManager.Instance.EffectRoot.Children.Count);
        PlaySeconds(0.55f);
        // The callback waits for the whole swarm and then comes once, not once for a diamond.
        Assert.Equal(0, arrived);
        PlaySeconds(0.2f);
        Assert.Equal(1, arrived);
        Assert.Empty(EffectManager.Instance.EffectRoot.Children);
    }

    [Theory]
    [InlineData(0.25f)]
    [InlineData(0.5f)]
    [InlineData(0.9f)]
    public void A_flight_is_as_far_along_its_curve_as_its_time(float share)
    {
        var icon = UIRoot.Instance.mRoot.AddChild("Icon");
        icon.Add<EffectFly>().InitData(default, new(5, 0), new(10, 0), time: 1);
        PlaySeconds(share);
        // The middle point lies halfway, so x grows evenly: 2.5 after a quarter of the time. At 60
        // frames a second a frame moves it by about 0.17, so the tolerance allows for two frames.
        Assert.Equal(10 * share, icon.WorldPosition.X, tolerance: 0.4f);
    }

    /// <summary>
    /// One shield takes 3.8 seconds, and three take 5.2, so a further one adds 0.7. The second row
    /// expects two normal arrivals and then one marked as overflow.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 3.8f)]
    [InlineData(2, 1, 5.2f)]
    public void Shields_fly_to_their_places_one_after_the_other(int won, int exceeding, float seconds)
    {
        List<bool> arrived = [];
        EventDispatcher.Instance.AddEventListener("UPDATE_DEFENSE", change => arrived.Add(((UpdateShieldEvent)change).IsOverflow));
        var slot = UIRoot.Instance.mRoot.AddChild("Slot");
        var isOver = false;
        EffectManager.Instance.SpinEffectShield([slot, slot], slot, new(exceeding > 0, exceeding, 0, won), () => isOver = true);
        // Stops 0.1 seconds short of the expected end and then goes 0.1 beyond it, which pins the
        // duration from both sides.
        PlaySeconds(seconds - 0.1f);
        Assert.False(isOver);
        PlaySeconds(0.2f);
        Assert.True(isOver);
        Assert.Equal([.. Enumerable.Repeat(false, won), .. Enumerable.Repeat(true, exceeding)], arrived);
        Assert.Empty(EffectManager.Instance.EffectRoot.Children);
    }
}

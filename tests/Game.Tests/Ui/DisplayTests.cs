/*
 * Checks that an open window keeps up with changes nobody announces to it. The two broad tests
 * show a sample window, change the game or let midnight pass behind it, and read its nodes into
 * lines of text. They then start a second game in which the same changes come before the window
 * opens, and compare the two readings. Both games must go through the same changes in the same
 * number, or the texts differ for the wrong reason. The other tests follow single displays: a
 * boost, the coin counter, the candy bar, the store badge and the daily task.
 */
using System.Text.RegularExpressions;
using Dwellory.Tools;
using Game.Tests.App;
using Game.Tests.Samples;
using static Dwellory.Tables.ConstDefine;

namespace Game.Tests.Ui;

/// <summary>What a window shows stays true while it stands, whoever changes it.</summary>
public sealed partial class DisplayTests : HomeGame
{
    static readonly DIZE.ItemChangeReasonArgs reason = new(ItemChangeReason.Debug);

    static UserDataMoudule Player => UserDataMoudule.Instance;

    /// <summary>Gone after a moment, or open only while a batch is larger than the room for it.</summary>
    static readonly string[] passing = ["UICommon/CommonNotice", UICandyMakerGetWarningController.Path];

    /// <summary>
    /// Rows carry only the window's path, and the test looks the sample up again by it. Single
    /// there fails if two samples share a path.
    /// </summary>
    public static TheoryData<string> Samples => [.. WindowSample.All.Select(sample => sample.Window).Except(passing)];

    [Theory, MemberData(nameof(Samples))]
    public void A_window_that_stands_shows_what_a_new_one_would(string window)
    {
        var sample = WindowSample.All.Single(sample => sample.Window == window);
        sample.Show();
        PlaySeconds(2);
        // Away from home a window belongs to its level or trip, which comes only once.
        var comesAgain = SceneFsm.IsAtHome && window != UIWorldMainController.Path;
        // A window that can be opened again has one change behind it on opening and gets a second
        // while it stands. The second game makes both changes before opening, so the totals agree.
        // A window that comes only once gets a single change in each game: after showing here,
        // while showing there.
        if (comesAgain)
        {
            Close();
            ChangeAll();
            sample.Open();
            PlaySeconds(2);
        }
        ChangeAll();
        PlaySeconds(3);
        // Read before the second game starts, because the lookups that Read uses are static and
        // lead to the newer game from then on.
        var standing = Read(window);
        // Displays look again at news: one that made some itself would do so in every frame. Nor does asking fill the log.
        var news = News.Count;
        List<string> log = [];
        // Collects the log of the next second only, in which nothing is changed. A line that
        // appears more than twice in it counts as filling the log.
        DebugUtil.Sink = log.Add;
        PlaySeconds(1);
        Assert.InRange(News.Count - news, 0, 20);
        Assert.DoesNotContain(log.CountBy(static line => line), static line => line.Value > 2);

        using var other = new OtherGame();
        if (comesAgain)
        {
            sample.Show();
            PlaySeconds(2);
            Close();
            // After Close, so that the pooled copy of this window goes too and the next one is
            // built from nothing.
            ForgetObjects();
            ChangeAll();
            ChangeAll();
            sample.Open();
        }
        else
            sample.Show(ChangeAll);
        PlaySeconds(5);
        AssertSame(standing, Read(window));

        void Close()
        {
            Windows.CloseWindow(window, destroy: true);
            PlaySeconds(1);
        }
    }

    /// <summary>Levels know no days, and one sample has a time for spin energy that the server doesn't know.</summary>
    public static TheoryData<string> SamplesAtHome =>
    [
        .. WindowSample.All.Where(static sample => sample.Level == 0).Select(static sample => sample.Window)
            .Except([.. passing, UICommonNoticeBuyPropsController.Path]),
    ];

    [Theory, MemberData(nameof(SamplesAtHome))]
    public void A_window_that_stands_at_midnight_shows_what_one_of_the_new_day_would(string window)
    {
        var sample = WindowSample.All.Single(sample => sample.Window == window);
        // The clock is moved before the window opens, so that the window sees the old day first
        // and midnight comes while it stands.
        sample.Show(GoToLastMinute);
        PlaySeconds(2);
        // A sample that leads away from home has nothing to compare, and the test ends here as
        // passed.
        if (!SceneFsm.IsAtHome)
            return;
        SleepOverMidnight();
        PlaySeconds(5);
        // One whose time was over then has nothing to say.
        if (Read(window) is not [_, ..] standing)
            return;

        using var other = new OtherGame();
        // Same steps and same played time as in the first game, but with midnight over before the
        // window opens.
        sample.Show(() =>
        {
            GoToLastMinute();
            PlaySeconds(2);
            SleepOverMidnight();
        });
        PlaySeconds(5);
        AssertSame(standing, Read(window));

        static void GoToLastMinute()
        {
            PlaySeconds(4); // the first video is loaded
            // Leads to 20 seconds before midnight by the server's clock: at 15:00:00 the skip is
            // 24 h - 15 h - 20 s = 8:59:40, which gives 23:59:40. The 20 seconds leave room to
            // open the window on the old day.
            CurrentServer.Skip(TimeSpan.FromDays(1) - CurrentServer.Now.TimeOfDay - TimeSpan.FromSeconds(20));
        }

        static void SleepOverMidnight()
        {
            // More than the 20 seconds left, so the date changes whatever time was played between.
            // The skip moves the server's clock alone, and the heartbeat then puts the game in
            // touch with it.
            CurrentServer.Skip(TimeSpan.FromSeconds(25));
            APIManager.Instance.HeartBeat();
        }
    }

    /// <summary>
    /// The cast holds only while the game talks to the local server, whose clock can be moved.
    /// </summary>
    static LocalServer CurrentServer => (LocalServer)APIManager.NextDoor!;

    static void AssertSame(List<string> standing, List<string> opened)
    {
        // Both directions are needed, to find lines that only one side has. A count of 5 that
        // should be 12 gives two entries, one "stands" and one "new". Except works on sets, so
        // order and repeated lines don't matter.
        string[] differences =
        [
            .. standing.Except(opened).Select(static line => "stands: " + line), .. opened.Except(standing).Select(static line => "new: " + line),
        ];
        Assert.True(differences.Length == 0, string.Join('\n', differences));
    }

    /// <summary>The next window at a path has an object of its own, and nothing that hung on the last one.</summary>
    static void ForgetObjects()
    {
        // The list is complete before anything is destroyed, since destroying changes the children
        // that are walked through.
        foreach (var copy in GameMain.App.ObjectPoolMgr.Root.Children.SelectMany(static pool => pool.Children).ToList())
            copy.DestroyNow();
    }

    /// <summary>It had taken diamonds for what the player had.</summary>
    [Fact]
    public void A_second_chance_uses_a_boost_that_has_come_meanwhile()
    {
        const int MoreGuests = (int)BoostTypeEnum.E_AddCustomer;
        // The boost is emptied before the window opens, so that it first offers to buy.
        WindowSample.All.Single(static sample => sample.Window == UICookingMoreguestController.Path)
            .Show(static () => Player.SetResourceAmount(MoreGuests, 0, dispathEvent: false));
        Play(1);
        var (pay, diamonds) = (Windows.GetUIWindow<UICookingMoreguestController>()!.Node.Find("Moreguest/MinUI/BuyAndOk")!, Player.Gem);
        Assert.Equal((false, true), (pay.Find("ButtonOK")!.Active, pay.Find("ButtonBuy")!.Active));
        // Added without an event, so the window has to notice by itself and swap the button.
        StoreUIModel.Instance.AddBoost(MoreGuests, 1, reason, disEvent: false);
        PlaySeconds(0.5f);
        Assert.False(pay.Find("ButtonBuy")!.Active);
        Tap("BuyAndOk/ButtonOK");
        PlaySeconds(0.5f);
        // The new boost was used up and the diamonds are what they were before.
        Assert.Equal((0, diamonds), (Player.GetResourceAmount(MoreGuests), Player.Gem));
    }

    [Fact]
    public void A_counter_waits_for_what_a_window_holds_and_has_all_of_it_however_that_closes()
    {
        var start = Player.BuildCoin;
        foreach (var isTaken in new[] { true, false })
        {
            var tasks = Windows.OpenWindow<UITaskController>()!;
            // The player owns the coins from here on. Handing the same list to the window is what
            // makes the counter wait, so it still shows the old sum a second later.
            GameMain.App.ClientHelper.CommonGetReward([new(RESOURCE_BUILDING_COIN_ID, 1900)], reason, false, false, null);
            tasks.SetRewardListData([new(RESOURCE_BUILDING_COIN_ID, 1900)]);
            PlaySeconds(1);
            Assert.Equal($"{start:N0}", Coins());
            if (isTaken)
                tasks.OnBoxRewardClicked();
            else
                tasks.OnClose();
            PlaySeconds(2.5f);
            // The assignment inside the text also moves the sum on for the next lap: from 500 the
            // first lap expects 2,400 and the second 4,300.
            Assert.Equal($"{start += 1900:N0}", Coins());
        }

        static string Coins() => Main.Get<Label>("UIWorldMainTopGroupStateMain/HomeCoinNum/BgImage/NumberText")!.Text;
    }

    [Fact]
    public void The_candy_bar_has_the_room_of_the_new_level()
    {
        var (bar, maker) = (Main.Find("GetTargetResourceSchedule")!.Part<Label>("Slider/QuantityText"), CandyMakerModule.Instance);
        Play(1);
        // Kept to prove that the text changed at all. The comparison with the new limit alone
        // would not show that.
        var before = bar.Text;
        maker.Upgrade();
        Play(1);
        Assert.Equal($"{Player.Candy}/{maker.GetCurrentLevelLimit()}", bar.Text);
        Assert.NotEqual(before, bar.Text);
    }

    [Fact]
    public void The_store_has_its_badge_once_it_is_open_and_until_the_present_is_taken()
    {
        var badge = Main.Find("RightGroup/StoreButton/RedPoint")!;
        HomeMap.BuildUpTo(Config.Common.GlobalConfig.CookingUnlockCondition);
        Play(3);
        // The news is there already, but the badge stays hidden while the store is locked.
        Assert.Equal((1, false), (RedPointCenter.Instance.Get("dailyDeal"), badge.Active));
        HomeMap.BuildUpTo(Config.Common.GlobalConfig.ShopUnlockCondition);
        Play(3);
        Assert.True(badge.Active);
        // The state is set directly on the deals, without a tap or a call that would tell the
        // badge.
        foreach (var deal in StoreUIModel.Daily.DailySaleData)
            deal.State = StoreUIModel.DealTaken;
        Play(5);
        Assert.False(badge.Active);

        // Somebody else has news behind the same button.
        RedPointCenter.Instance.Set("dailyDeal", 1);
        PlaySeconds(2);
        Assert.True(badge.Active);
        // Counts the deals again. They are all taken, so the 1 set by hand goes and the badge with
        // it.
        StoreUIModel.Instance.RefreshDailyDealRedPoint();
        Play(3);
        Assert.False(badge.Active);
    }

    [Fact]
    public void A_daily_task_that_is_done_while_its_card_shows_can_be_claimed()
    {
        WindowSample.All.Single(static sample => sample.Window == UITaskController.Path).Show();
        var day = GameMain.App.DailyTaskManager;
        // Created again with progress 0, so that the card surely starts as not done, whatever the
        // sample brought.
        day.CreateDailyTask(day.CurrentDailyTask!.Id, 0);
        PlaySeconds(1);
        var buttons = Windows.GetUIWindow<UITaskController>()!.Node.FindDeep("DailyTaskCell")!.FindDeep("ToDoButton")!.Parent!;
        Assert.Equal((true, false), (buttons.Find("ToDoButton")!.Active, buttons.Find("ClaimButton")!.Active));
        var goal = day.CurrentDailyTask.Config.Count;
        // Two beyond the goal, to show that the text isn't capped: a goal of 3 reads 5/3.
        day.CreateDailyTask(day.CurrentDailyTask.Id, goal + 2);
        Play(1);
        Assert.Equal((false, true), (buttons.Find("ToDoButton")!.Active, buttons.Find("ClaimButton")!.Active));
        Assert.Equal($"{goal + 2}/{goal}", Windows.GetUIWindow<UITaskController>()!.Node.FindDeep("TaskTypeSlider")!.Get<Label>("ScheduleText")!.Text);
    }

    static Node Main => Windows.GetUIWindow<UIWorldMainController>()!.Node;

    /// <summary>
    /// Adds nothing to its base. It lets a test start a second game beside the one the test class
    /// itself is.
    /// </summary>
    sealed class OtherGame : HomeGame;

    /// <summary>Everything that the player has or has reached becomes more, and nobody is told.</summary>
    static void ChangeAll()
    {
        // Seven of each resource below the given id. Spin energy is left out here and asked of the
        // server instead.
        foreach (var row in Config.Common.ResourceConfigs)
            if (row.Id is < RESOURCE_BUFF_BEACHPARTY_DOUBLE and not RESOURCE_SPIN_ENERGY_ID)
                Player.AddResource(row.Id, 7, reason, disEvent: false);
        // The server's next word would take it back.
        GameNetConnection.Instance.RequestDebug(DebugType.AddSpinEnergy, 7);
        // Of what events and offers promise, the player gets something elsewhere.
        var promised = HomeMap.Map.Buildings.Values
            .Where(static building => building is { IsUnlock: false, Config.OpenActivityType: > 0 }).ToList();
        // Unlocks the 1st, 3rd, 5th and so on, so that both kinds remain: promised things the
        // player now owns and others still to be won.
        foreach (var (index, building) in promised.Index())
            if (index % 2 == 0)
                building.Unlock();
        CollectForEvents();
        Player.CandyMakerLevel++;
        // The next restaurant: a start window keeps its level.
        Player.PassLevel(2, LevelIds.Of(2, 30));
        Player.FriendTreeLevel++;
        Player.HomeLevel++;
        Player.ShieldNum = 2;
        StorageManager.Instance.GetStorage<StorageCommon>().RevenueUSDCents += 500;
        JobModule.Instance.UpdateJob(JobType.Spin, 420_000);
    }

    /// <summary>
    /// Raises the progress of event runs that are in the save. Where a kind of event has no run its
    /// loop does nothing, so this doesn't start events.
    /// </summary>
    static void CollectForEvents()
    {
        var save = Player.StorageCook;
        save.SpringChallengeActivity.CurrItemCount += 2;
        foreach (var run in save.LanternFestivalActivity.Values)
            run.CurrItemCount += 2;
        foreach (var run in save.ActivityEasterChallenge.Values)
            run.EggCount += 7;
        foreach (var run in save.GreenbackTreasureActivity.Values)
            run.OpenChestTimes += 2;
        foreach (var run in save.LevelRushActivity.Values)
            run.CompleteLevels++;
        foreach (var run in save.WinStreakActivity.Values)
            run.WinLevelContinuousAmount++;
        foreach (var run in save.PropsRushActivity.Values)
            run.PropAmount++;
        foreach (var bank in save.ActivityPiggyBank.Values.SelectMany(static run => run.AllPiggyBankData.Values))
            bank.DiamondData += 20;
    }

    /// <summary>All that can be read in a window, and what its buttons and panels look like, without times that run.</summary>
    internal static List<string> Read(string window)
    {
        // Stays empty if no window is found at the path, which the midnight test takes as a window
        // whose time was over.
        List<string> read = [];
        if (UIManager.Instance.GetUIWindow<UIWindow>(window) is { } open)
            Collect(open.Node);
        return read;

        void Collect(Node node)
        {
            // A hidden node is left out together with all below it, so stale text in hidden parts
            // doesn't count as a difference.
            if (!node.Active)
                return;
            // The path comes first, so a line in a failure tells where it belongs. Sliders are
            // rounded to two places, which lets very small movements pass as equal.
            read.Add(node.PathText() + ": " + Running().Replace(node.Get<Label>()?.Text ?? "", "#") + " " + node.Get<Image>()?.Sprite?.Name
                + (node.Get<Slider>() is { } slider ? $" {slider.Value:0.00}" : "")
                + (node.Get<Button>() is { Interactable: false } ? " rests" : "") + (node.Get<Toggle>() is { IsOn: true } ? " is on" : "")
                + $" {node.Get<Panel>()?.Style} {node.Get<Label>()?.Style}");
            foreach (var child in node.Children)
                Collect(child);
        }
    }

    /// <summary>
    /// Finds times such as 5:07, 1:05:09, 12h or 3d, which Read replaces with #. The word boundary
    /// keeps a number in front of a longer word, as in 5max, from being taken for minutes.
    /// </summary>
    [GeneratedRegex(@"\d+:\d\d(:\d\d)?|\d+[hmd]\b")]
    private static partial Regex Running();
}

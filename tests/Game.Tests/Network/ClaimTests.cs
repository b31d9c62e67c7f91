/*
 * Sends a batch of requests that pay or cost something while the line loses either the request or
 * the reply, then checks that the player's totals moved once or not at all. Rows pairs each
 * request with the changes it should make, and Held takes a snapshot of the totals. The theory
 * adds the changes that count to a first snapshot and compares it with later ones, after a second
 * try and after a restart. The other test sends the same batch while the store is full. Prepare
 * has to run before Rows and Held, since it opens the wheel and grants what the requests use up.
 */
using Dwellory.Tools;
using Game.Tests.App;
using static Dwellory.Tables.ConstDefine;

namespace Game.Tests.Network;

/// <summary>Every request that pays or costs, cut off in every way, on the real server.</summary>
public sealed class ClaimTests : HomeGame
{
    const int Energy = RESOURCE_SPIN_ENERGY_ID, Gems = RESOURCE_GEM_ID, Apples = RESOURCE_FRIEND_COIN_ID;
    const int Coins = RESOURCE_BUILDING_COIN_ID, Fertilizer = RESOURCE_FRIENDTREE_UPGRADE_COST;
    /// <summary>
    /// Totals that are not resource amounts get keys of their own below zero, so that Held and the
    /// Moves can treat them like resource ids.
    /// </summary>
    const int TreeLevels = -1, TasksDone = -2, VideosOwed = -3;

    static UserDataMoudule Player => UserDataMoudule.Instance;
    static GameNetConnection Net => GameNetConnection.Instance;
    static DailyTaskManager Day => GameMain.App.DailyTaskManager;
    static SpinModule Wheel => SpinModule.Instance;

    /// <param name="Moves">What it changes when it counts.</param>
    /// <param name="Counts">Whether it counts without a second try, by whether the server has heard it. Usually just then.</param>
    sealed record Row(Action Send, (int What, int By)[] Moves, Func<bool, bool>? Counts = null);

    /// <summary>
    /// The gem prize is read from the wheel while the array is built, so the wheel must already be
    /// open. The sends are delegates and do nothing until they are called, which lets the theory
    /// send the same rows twice.
    /// </summary>
    static Row[] Rows() =>
    [
        new(static () => Net.RequestDebugSpin(Wheel.CostSpinEnergy(), SpinType.Gem),
            [(Energy, -10), (Gems, (int)Wheel.GetSpinArray()!.First(static slot => slot.Kind == SpinRewardType.Diamond).ItemCount)]),
        new(static () => VisitFriendMoudule.Instance.VisitSettlement(static () => { }), [(Coins, 700)]),
        new(static () => FriendTreeModule.Instance.Upgrade(null), [(TreeLevels, 1), (Fertilizer, -5)]),
        new(static () => Day.ClaimTask(static _ => { }), [(Energy, 20), (TasksDone, 1)]),
        new(static () => Net.ClaimDailyDeal(new(14, ShopDay.NumberAt(Config.Common.GlobalConfig, Time.UtcMilliseconds)), static _ => { }),
            [(Energy, 60), (Gems, -15)]),
        // A video stays owed, and apples come back when nothing was built for them.
        new(static () => AdShowModel.Instance.CheckClaimAdBonus(), [(Energy, 20), (VideosOwed, -1)], static _ => true),
        new(static () => Net.UseFriendCoin(7, static _ => { }), [(Apples, -7)], static _ => false),
    ];

    static readonly int[] Resources = [Energy, Gems, Apples, Coins, Fertilizer];

    /// <summary>
    /// Returns a new dictionary on each call, so a test can add to one snapshot without touching
    /// the game or a later snapshot.
    /// </summary>
    static Dictionary<int, int> Held() => new(Resources.ToDictionary(static id => id, Player.GetResourceAmount))
    {
        [TreeLevels] = Player.FriendTreeLevel,
        [TasksDone] = Day.GetDailyTaskStorage().TodayCompeleteCount,
        [VideosOwed] = (int)AdShowModel.Instance.GetStorage()[0],
    };

    [Theory]
    [InlineData(WireFault.RequestLost, false)]
    [InlineData(WireFault.RequestLost, true)]
    [InlineData(WireFault.ReplyLost, false)]
    [InlineData(WireFault.ReplyLost, true)]
    public void A_claim_counts_once_on_both_sides_or_on_neither(WireFault fault, bool triesAgain)
    {
        Prepare();
        var (rows, expected) = (Rows(), Held());
        // Picks the rows that should count. With a second try that is the whole batch. Without
        // one, Counts is asked whether the server heard the request, which is so just for
        // ReplyLost. Example: with RequestLost and no second try only the video row counts, so
        // Energy rises by 20 and VideosOwed falls by 1; with ReplyLost Energy rises by -10 + 20 +
        // 60 + 20 = 90 and the apples stay.
        foreach (var row in rows.Where(row => triesAgain || (row.Counts ?? (heard => heard))(fault == WireFault.ReplyLost)))
            foreach (var (what, by) in row.Moves)
                expected[what] += by;

        Server.Fault = _ => fault;
        Array.ForEach(rows, static row => row.Send());
        if (triesAgain)
        {
            // The fault stays on while the game runs, so the first tries fail before the line
            // works again.
            Play(20);
            Server.Fault = static _ => WireFault.None;
            // After ReplyLost the server hears the same claims a second time here, and a double
            // payment would show in the comparison below.
            Array.ForEach(rows, static row => row.Send());
            Play(20);
            Assert.Equal(expected, Held());
        }

        // Without a second try the program ends in the very frame of the requests.
        Server.Fault = static _ => WireFault.None;
        // With a second try this repeats the comparison after a restart, so the totals must also
        // hold in what was kept, not just in the running game.
        ComeBack();
        PlaySeconds(3);
        Assert.Equal(expected, Held());
        // A claim that is settled must not stay noted in the save, or it would be open again at
        // the next start.
        Assert.Empty(Player.StorageCook.OpenClaims);
    }

    [Fact]
    public void While_the_disk_is_full_no_claim_leaves_but_the_end_of_a_visit()
    {
        Prepare();
        var (expected, claims) = (Held(), Net.ClaimCarriers);
        // The end of the visit is the one request expected to go through, so its 700 coins are the
        // one change.
        expected[Coins] += 700;
        using (Stage.Store = Computer.OpenFullDisk())
        {
            Array.ForEach(Rows(), static row => row.Send());
            PlayUntil(() => claims.Count == 0);
        }
        // The totals are compared after a forced sync, so a claim that had reached the server in
        // spite of the full disk has a chance to show.
        Net.RequestSyncBagData(isForce: true);
        Play(20);
        Assert.Equal(expected, Held());
    }

    /// <summary>
    /// Gives the rows what they need: an unlocked daily task, an open wheel, enough to spend, one
    /// video owed, a visit reward and a finished task.
    /// </summary>
    static void Prepare()
    {
        HomeMap.BuildUpTo(Config.Common.GlobalConfig.DailyTaskUnlockCondition);
        WheelRun.Open();
        Net.RequestDebug(DebugType.AddSpinEnergy, 500); // above the limit nothing refills
        // 100 gems cover the deal's 15, and the 50 fertilizer below cover the upgrade's 5.
        Player.SetResourceAmount(Gems, 100, dispathEvent: true);
        Player.SetResourceAmount(Fertilizer, 50, dispathEvent: true);
        AdShowModel.Instance.AddRewardTimes(RewardedVideoPositionEnum.E_MainScene, 1);
        // Minimum and maximum are equal, so the reward is exactly the 700 that Rows expects.
        VisitFriendMoudule.Instance.ParseVisitReward([new BoxElement { ItemId = Coins, ItemCountMin = 700, ItemCountMax = 700 }]);
        Day.CheckData();
        // Reports the task's full count at once, so that ClaimTask finds it done. CheckData comes
        // first because CurrentDailyTask is read here without a null check.
        EventDispatcher.Instance.DispatchEvent(new TaskProgressEvent(Day.CurrentDailyTask!.GetTaskType(), Day.CurrentDailyTask.Config.Count));
        Play(10);
    }
}

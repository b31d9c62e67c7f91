/*
 * Sends the wheel on visits and steals and checks what the player holds afterwards, also when
 * messages are lost, answers are forged or the game is restarted on the way. WheelRun opens the
 * wheel and sets out, and PlayUntil lets time pass until the wheel is idle or a notice shows. A
 * WheelLedger gives the expected amounts for comparison with WheelLedger.Held, so it has to be
 * made before the spins and claims it should count. A fault stays in force until Server.Fault is
 * assigned again.
 */
using Dwellory.Tools;
using Game.Tests.App;
using Google.Protobuf;

namespace Game.Tests.Spin;

/// <summary>Visits and steals, through their windows and the real server.</summary>
public sealed class TripTests : HomeGame
{
    static SpinModule Wheel => SpinModule.Instance;

    static bool Shows<T>() where T : UIWindow => Windows.GetOpenWindow<T>() is not null;

    [Fact]
    public void Auto_spin_goes_through_a_visit_and_a_steal_and_back()
    {
        List<EDailyTaskType> tasks = [];
        var claims = 0;
        Wheel.SpinBet = 3;
        WheelRun.Open();
        var home = Standing();
        EventDispatcher.Instance.AddEventListener<TaskProgressEvent>(progress => tasks.Add(progress.m_TaskType));
        EventDispatcher.Instance.AddEventListener<SpinActvityGetTargetItem>(_ => claims++);
        var (ledger, before) = (new WheelLedger(Server), WheelLedger.Held);
        Wheel.m_DebugSpinType = (int)SpinType.Visit;
        // The long hold starts the auto spin, with a visit as its first result. The type is then
        // changed at once for the second spin, and after that has been counted, for the third.
        WheelRun.Hold(0.6f);
        Wheel.m_DebugSpinType = (int)SpinType.Steal;
        WheelRun.PlayUntil(() => ledger.Spins == 2);
        Wheel.m_DebugSpinType = (int)SpinType.Gem;
        // The button must be within reach before the short hold, which ends the auto spin; a
        // fourth spin would break the counts below.
        WheelRun.PlayUntil(() => ledger.Spins == 3 && Aim.At(WheelRun.SpinButton) is not null);
        WheelRun.Hold(0.1f);
        PlayUntil(static () => WheelRun.IsIdle);

        Assert.Equal((3, 1, 1, 2), (ledger.Spins, ledger.Visits, ledger.Steals, claims));
        Assert.Equal(ledger.Expected, WheelLedger.Held);
        Assert.InRange(WheelLedger.Held.Coins - before.Coins, 2 * 3 * 200, 2 * 3 * 400);
        // The order matters: a trip's step is reported after the spin that led to it and before
        // the next spin, and the steal adds one for friend coins.
        Assert.Equal(
            [EDailyTaskType.SPIN, EDailyTaskType.VISIT, EDailyTaskType.SPIN, EDailyTaskType.STEAL, EDailyTaskType.FRIEND_COIN,
                EDailyTaskType.SPIN], tasks);
        Tap("ReturnButton");
        Play(2);
        Assert.True(Shows<UIWorldMainController>() && SceneRoot.Instance.mSceneCamera.Enabled);
        Assert.True(HomeMap.World.PinchMap!.Movable && !HomeMap.Map.IsPauseTouch && !HomeMap.Map.IsPauseMove);
        Assert.Equal(home, Standing());

        static List<int?> Standing() => [.. HomeMap.Map.BuildingPoints.Values.Select(static point => point.CurrentBuilding?.Id)];
    }

    [Theory]
    [InlineData(SpinType.Visit)]
    [InlineData(SpinType.Steal)]
    public void A_trip_that_quitting_has_cut_off_is_made_up_for_once(SpinType trip)
    {
        Wheel.SpinBet = 2;
        WheelRun.Open();
        WheelRun.Travel(trip);
        ComeBack();
        // Lowered after the restart, so that a trip made up for with the current bet would show:
        // TripBet must still be 2, and 1 after the next spin.
        Wheel.SpinBet = 1;
        PlaySeconds(3);
        Tap("MainGroup/SpinButton");
        PlayUntil(static () => UISpinController.Shown is not null);
        var ledger = new WheelLedger(Server);
        WheelRun.PlayUntil(() => ledger.Visits + ledger.Steals == 1);
        Assert.Equal(2, Wheel.TripBet);
        WheelRun.PlayUntil(static () => WheelRun.IsIdle);
        WheelRun.Spin(SpinType.Gem);
        Assert.Equal(1, Wheel.TripBet);
        Play(5);

        ComeBack();
        WheelRun.Open();
        PlaySeconds(3);
        Assert.True(WheelRun.IsIdle);
        Assert.Equal(ledger.Expected, WheelLedger.Held);
    }

    [Theory]
    [InlineData(SpinType.Visit, true)]
    [InlineData(SpinType.Visit, false)]
    [InlineData(SpinType.Steal, true)]
    [InlineData(SpinType.Steal, false)]
    public void A_trip_to_a_home_that_can_t_be_shown_or_that_the_server_has_forgotten_doesn_t_block_the_wheel(SpinType trip, bool isKnown)
    {
        // Writes down an owed trip that no spin has earned, before the wheel opens, so that it
        // sets out by itself. When isKnown is true the trip comes from a spin instead, and the
        // empty map is what can't be shown.
        if (!isKnown)
            UserDataMoudule.Instance.SetExtensionData(ExtensionDataKey.OwedSpinTrip, $"{trip}", "1", "forgotten");
        WheelRun.Open();
        Server.Forge = static (request, reply) => request switch
        {
            nameof(CGetVisitLayout) => new SGetVisitLayout { WorldMap = "{}" }.ToByteArray(),
            nameof(CGetStealLayout) => new SGetStealLayout { WorldMap = "{}" }.ToByteArray(),
            _ => reply,
        };
        if (isKnown)
            WheelRun.Spin(trip);
        PlayUntil(Shows<NoticeController>);
        Windows.GetOpenWindow<NoticeController>()!.Close();
        var ledger = new WheelLedger(Server);
        WheelRun.Spin(SpinType.Coin);
        PlayUntil(static () => WheelRun.IsIdle);
        Assert.Equal((1, ledger.Expected), (ledger.Spins, WheelLedger.Held));
    }

    [Fact]
    public void Finds_are_granted_only_when_their_claim_is_confirmed()
    {
        WheelRun.Open();
        WheelRun.Travel(SpinType.Visit);
        var (ledger, before) = (new WheelLedger(Server), WheelLedger.Held);
        // The server receives the claim but its answer is lost, so the client can't know that it
        // was booked and must grant nothing yet.
        Server.Fault = static request => request == nameof(CFinishBox) ? WireFault.ReplyLost : WireFault.None;
        WheelRun.PlayUntil(Shows<NoticeController>);
        Assert.Equal(before, WheelLedger.Held);

        Server.Fault = static _ => WireFault.None;
        Windows.GetOpenWindow<NoticeController>()!.Close();
        WheelRun.PlayUntil(static () => WheelRun.IsIdle);
        Assert.Equal(ledger.Expected, WheelLedger.Held);
        Assert.NotEqual(before, WheelLedger.Held);
    }

    [Fact]
    public void A_thief_is_repaid_from_the_revenge_list_also_when_the_first_answer_is_lost()
    {
        var steals = StealModule.Instance;
        GameNetConnection.Instance.RequestDebug(DebugType.AddStealHistory, 1);
        WheelRun.Open();
        WheelRun.Travel(SpinType.Steal);
        var (thief, ledger) = (steals.m_StealMeHistoryList!.Single(), new WheelLedger(Server));
        Tap("RevengeGroup/RevengeButton");
        Server.Fault = static request => request == nameof(CGetStealLayout) ? WireFault.RequestLost : WireFault.None;
        Tap("ItemBackground/RevengeButton");
        Tap("RetryButton");
        Server.Fault = static _ => WireFault.None;
        Tap("ItemBackground/RevengeButton");
        // The steal window is already open for the first home, so its closing is awaited first;
        // waiting for an open one right away would end at once.
        PlayUntil(static () => !Shows<UIStealController>());
        PlayUntil(Shows<UIStealController>);
        Assert.Equal(((int)thief.PlayerId, null), (steals.m_StealPlayerId, Aim.At("RevengeGroup/RevengeButton")));

        // This time the steal reaches the server and the answer is lost. The retry asks again, and
        // the ledger shows whether the loot was counted once.
        Server.Fault = static request => request == nameof(CSteal) ? WireFault.ReplyLost : WireFault.None;
        WheelRun.PlayUntil(Shows<NoticeController>);
        Server.Fault = static _ => WireFault.None;
        Tap("RetryButton");
        WheelRun.PlayUntil(static () => WheelRun.IsIdle);
        Assert.Equal(ledger.Expected, WheelLedger.Held);

        WheelRun.Travel(SpinType.Steal);
        Assert.Empty(steals.m_StealMeHistoryList!);
    }

    [Theory]
    [InlineData(WireFault.RequestLost)]
    [InlineData(WireFault.ReplyLost)]
    public void A_steal_without_a_server_can_be_left_and_is_not_lost(WireFault fault)
    {
        WheelRun.Open();
        // Made before the trip, so the final count of 1 proves that the later tap on the wheel
        // made up for the steal and was no new spin.
        var (ledger, apples) = (new WheelLedger(Server), UserDataMoudule.Instance.FriendCoin);
        WheelRun.Travel(SpinType.Steal);
        Server.Fault = _ => fault;
        WheelRun.PlayUntil(Shows<NoticeController>);
        Tap("MapButton");
        PlayUntil(static () => WheelRun.IsIdle);
        Tap("ReturnButton");
        Play(2);
        Assert.Null(UISpinController.Shown);

        // The wheel sets out by itself. Without a server the player stays at it, and the next spin sets out.
        Windows.OpenWindow<UISpinController>();
        PlayUntil(Shows<NoticeController>);
        Windows.GetOpenWindow<NoticeController>()!.Close();
        Server.Fault = static _ => WireFault.None;
        // It is paid for: no energy is needed.
        GameNetConnection.Instance.RequestDebug(DebugType.AddSpinEnergy, -UserDataMoudule.Instance.SpinEnergy);
        PlayUntil(static () => UserDataMoudule.Instance.SpinEnergy == 0);
        Tap(WheelRun.SpinButton);
        // Idle alone could be true before the trip has set out, so the debt has to be gone as
        // well.
        WheelRun.PlayUntil(static () => Wheel.OwedTrip == SpinRewardType.Non && WheelRun.IsIdle);
        Assert.Equal((1, true), (ledger.Spins, UserDataMoudule.Instance.FriendCoin > apples));
    }

    [Fact]
    public void A_visit_that_is_made_up_for_has_the_same_finds()
    {
        WheelRun.Open();
        WheelRun.Travel(SpinType.Visit);
        var finds = VisitFriendMoudule.Instance.ProceedsList;
        ComeBack();
        Windows.OpenWindow<UISpinController>();
        PlayUntil(static () => Scene == SceneType.Visit);
        Assert.Equal(finds, VisitFriendMoudule.Instance.ProceedsList);
    }

    [Fact]
    public void No_neighbour_shows_an_area_that_the_player_has_not_opened()
    {
        WheelRun.Open();
        WheelRun.Travel(SpinType.Steal);
        for (var id = 1001u; id <= 1024; id++)
        {
            GameNetConnection.Instance.RequestStealMapData(static _ => { }, id, waitLoading: false);
            // The layout arrives later; until the id matches, Home can't be taken for this
            // neighbour's.
            PlayUntil(() => StealModule.Instance.m_StealPlayerId == id);
            var areas = StealModule.Instance.Home!.WorldAreaData;
            Assert.Equal((id, true, false), (id, areas[101].State > 0, areas[102].State > 0));
        }
    }

    /// <summary>The player's own home has not come so far: the later areas show in their light versions.</summary>
    [Fact]
    public void Every_dig_point_of_every_area_can_be_tapped()
    {
        var visit = VisitFriendMoudule.Instance;
        PlaySeconds(3);
        visit.IsShowAllDigPoint = true;
        foreach (var area in HomeMap.Map.Areas.Values.Where(static area => area.Config.VisitDigPointsList.Count > 0))
        {
            // In a string with three dollar signs, three braces in a row mark an inserted value
            // and fewer are plain JSON. The spaces between the closing braces keep them from
            // running together. Area 101 gives a map whose worldAreaData holds just "101" with
            // state 1.
            var map = $$$"""{"1":{"worldAreaData":{"{{{area.Id}}}":{"state":1,"buildPointData":{ } } } } }""";
            Assert.True(visit.OnResponseVisitMapData(new SGetVisitLayout { WorldMap = map }));
            SceneFsm.mInstance.ChangeScene(SceneType.Visit);
            GameMain.App.VisitMgr.DisplayVisitMainUI();
            PlaySeconds(1.2f);
            var pins = UIRoot.Instance.mWorldUIRoot.GetAllInTree<UIVisitRewardPointController>(hidden: false);
            // Counts pins whose button a tap can reach, so a covered one is missing from the 6.
            // The id is on both sides to name the area in a failure.
            Assert.Equal((area.Id, 6), (area.Id, pins.Count(static pin => Aim.At(pin.Part("RewaedPointButton")) is not null)));
        }
        SceneFsm.mInstance.ChangeScene(SceneType.World);
        Assert.True(HomeMap.Map.FindArea(110)!.SceneObject!.Parent!.Find("Shadow")!.Active);
    }

    [Fact]
    public void Share_cards_show_a_name_as_plain_text()
    {
        // Carries a colour tag, a line break and a character that turns the writing direction. On
        // the cards the angle brackets become ‹ and ›, and the other two are gone.
        const string Name = "<color=#FF0000>Ida\n\u202E";
        List<string> shown = [];
        Draw<UIStealShareController>(UIStealShareController.Template, card => card.SetData("12", Name, isDefended: false));
        Draw<UIVisitShareController>(UIVisitShareController.Template, card => card.SetData(Name, [new(501, 2500), new(21100001, 2)]));
        Assert.Equal(["‹color=#FF0000›Ida", "‹color=#FF0000›Ida"], shown);

        void Draw<T>(string template, Action<T> fill) where T : Component, new() => UISnapShotModel.Instance.SnapShot<T>(
            template, Path.Combine(Folder, "card.jpg"), card =>
            {
                fill(card);
                shown.Add(card.Node.FindDeep("TargetPlayerNameText")!.Get<Label>()!.Text);
            }, null);
    }

    [Theory]
    [InlineData(false, "StealOfNothing")]
    [InlineData(true, "StealBlocked")]
    public void A_steal_that_takes_nothing_ends_like_any_other(bool isBlocked, string picture)
    {
        WheelRun.Open();
        WheelRun.Travel(SpinType.Steal);
        Shoot("StealTarget");
        Assert.NotEqual("0", ShownHomeLevel());
        // Keeps the bag of the real answer, sets the blocked flag and leaves the other fields at
        // their defaults, so that nothing is taken in either case.
        Server.Forge = (request, reply) => request == nameof(CSteal)
            ? new SSteal { Bag = SSteal.Parser.ParseFrom(reply).Bag, IsDefensed = isBlocked }.ToByteArray()
            : reply;
        WheelRun.PlayUntil(static () => Aim.At("FriendGroup/FriendButton") is null);
        Shoot(picture + "Jump");
        PlayUntil(Shows<UIStealRewardPanelController>);
        Shoot(picture);
        Assert.Equal((0, isBlocked), (StealModule.Instance.m_TotalStealCount, StealModule.Instance.m_IsDefended));
        WheelRun.PlayUntil(static () => WheelRun.IsIdle);
    }

    [Fact]
    public void Fragments_that_are_complete_come_out_of_a_chest_as_diamonds()
    {
        WheelRun.Open();
        // With each kind at its limit, a further fragment has no room and must turn into diamonds.
        foreach (var row in Config.Common.FragementConfigs)
            UserDataMoudule.Instance.SetResourceAmount(row.Id, row.UpperLimit, false);
        var gems = UserDataMoudule.Instance.Gem;
        // A visit need not bring a fragment, so it travels until the gems rise, ten times at most;
        // the last check fails if they never do.
        for (var trips = 0; trips < 10 && UserDataMoudule.Instance.Gem == gems; trips++)
        {
            WheelRun.Travel(SpinType.Visit);
            Shoot("VisitHost");
            Assert.NotEqual("0", ShownHomeLevel());
            // Idle ends the wait for a visit without diamonds, which would otherwise go on in
            // vain.
            WheelRun.PlayUntil(static () => WheelRun.IsIdle || Stage.Root.FindDeep(static node =>
                node is { Name: "DiamondImage", ActiveInTree: true } && node.GetAbove<UIVisitGetBoxRewardCellController>() is not null) is not null);
            Shoot("ChestOfDiamonds");
            WheelRun.PlayUntil(static () => WheelRun.IsIdle);
        }
        Assert.True(UserDataMoudule.Instance.Gem > gems);
    }

    [Fact]
    public void Chests_count_on_from_each_other_to_what_the_player_has_at_home()
    {
        const uint Common = 21121, Perfect = 21122;
        var player = UserDataMoudule.Instance;
        WheelRun.Open();
        // Of each chest's pieces the player can use one kind.
        var useful = Config.Common.FragementConfigs.Where(static row => row.AreaId == HomeMap.Map.GetMaxAreaId() && row.UpperLimit > 3)
            .GroupBy(static row => row.Type).OrderBy(static type => type.Key).Select(static type => type.First()).ToArray();
        // The useful kinds start at their Type number, 1 and 2, the rest at their limits so that
        // they can't take a piece. Two common chests then lead from 1 to 3 and the perfect one
        // from 2 to 3, which stays below the limits, as those are above 3.
        foreach (var row in Config.Common.FragementConfigs)
            player.SetResourceAmount(row.Id, useful.Contains(row) ? row.Type : row.UpperLimit, false);
        Server.Change<SGetVisitLayout>(static visit =>
        {
            visit.BoxList.Clear();
            visit.BoxList.Add(((uint[])[Common, 0, Common, Perfect]).Select(static id => new BoxElement { ItemId = id, ItemCountMin = 1 }));
        });
        WheelRun.Travel(SpinType.Visit);
        List<string> bars = [];
        // The condition is also used to read the bars as time passes. A text that stays is noted
        // again and again, so equal neighbours are dropped before comparing: 1, 1, 2, 3, 3 becomes
        // 1, 2, 3.
        WheelRun.PlayUntil(() =>
        {
            bars.AddRange(Stage.Root.GetAllInTree<UIVisitGetBoxRewardCellController>(hidden: false)
                .Select(static cell => cell.Part<Label>("BG/GetChipSlider/RewardNumberText").Text));
            return WheelRun.IsIdle;
        });
        Assert.Equal([3, 3], useful.Select(row => player.GetResourceAmount(row.Id)));
        Assert.Equal(
            [.. ((int[])[1, 2, 3]).Select(held => $"{held}/{useful[0].UpperLimit}"), .. ((int[])[2, 3]).Select(held => $"{held}/{useful[1].UpperLimit}")],
            bars.Where((bar, i) => i == 0 || bar != bars[i - 1]));
    }

    static string ShownHomeLevel() =>
        Stage.Root.GetAllInTree<UITargetPlayerInfomationController>(hidden: false).Single().Node.FindDeep("LevelText")!.Get<Label>()!.Text;
}

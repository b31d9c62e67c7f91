/*
 * Plays the spin wheel through its window against the test server, from reel conditions and
 * refills to prizes, lost answers and the guided wheels. A test typically opens the wheel with
 * WheelRun, sets the energy, the bet or the wished prize, lets time pass and then compares the
 * model in Player and Wheel, the labels of the window and what WheelLedger expects. Server.Fault
 * and Server.Forge decide which requests are lost or answered otherwise, and have to be set before
 * the request leaves. SpinModule and UserDataMoudule are singletons, so a value set on them stays
 * for the steps that follow.
 */
using Dwellory.Tools;
using Game.Tests.App;
using Google.Protobuf;
using static TorvikSDK.Network.API.Protocol.Reel.Types;

namespace Game.Tests.Spin;

public sealed class WheelTests : HomeGame
{
    static SpinModule Wheel => SpinModule.Instance;
    static UserDataMoudule Player => UserDataMoudule.Instance;
    /// <summary>
    /// Looked up anew at each use, because a wheel that is closed and opened again has another
    /// window. It may be read only while the wheel is open, as Shown is null otherwise.
    /// </summary>
    static UISpinController Window => UISpinController.Shown!;
    static WheelComponent Body => Window.Node.GetInTree<WheelComponent>()!;

    static string Text(string path) => Window.Node.Get<Label>("SpinMain/" + path)!.Text;

    static void TapBack()
    {
        Tap("ReturnButton");
        Play(2);
    }

    [Fact]
    public void Reels_open_by_their_conditions_and_stay_open()
    {
        // Reel 1 has no condition and reel 5 has no elements. Each element of the other reels
        // carries the reel's number as its count, so the first element of the array tells which
        // reel a bet has chosen.
        Reel[] reels =
        [
            Of(1), Of(2, UnlockType.BuildingNode, 3100310), Of(3, UnlockType.SpinEnergy, 50), Of(4, UnlockType.HomeLevel, 99),
            new() { ReelId = 5 },
        ];
        // One short of the 50 that reel 3 asks for.
        Assert.Equal([1u, 4u], Open(energy: 49));
        Assert.Equal([1u, 3u, 4u], Open(energy: 50));
        HomeMap.Build(3100310);
        // Reel 3 stays in the list without any energy, since it was opened once at 50.
        Assert.Equal([1u, 2u, 3u, 4u], Open(energy: 0));

        // Four reels are open, so 5 is out of range and the bet falls back to 1.
        Wheel.SpinBet = 5;
        Assert.Equal((1u, 1), (Wheel.GetSpinArray()![0].ItemCount, Wheel.SpinBet));

        List<uint> Open(int energy)
        {
            Player.SetResourceAmount(ConstDefine.RESOURCE_SPIN_ENERGY_ID, energy, false);
            Wheel.SetReelList(reels);
            // The comparison is there for the assignment inside it: bets start at 1, so it holds,
            // and each step reads the array of the bet just set.
            return [.. Enumerable.Range(1, Wheel.GetMaxBetNum()).Select(
                bet => (Wheel.SpinBet = bet) > 0 ? Wheel.GetSpinArray()![0].ItemCount : 0)];
        }

        static Reel Of(uint id, UnlockType? condition = null, ulong value = 0)
        {
            var reel = new Reel { ReelId = id, ReelElements = { Enumerable.Repeat(new ReelElement { ItemCount = id }, 10) } };
            if (condition is { } type)
                reel.ShowUnlock.Add(new ShowUnlock { UnlockType = type, UnlockValue = value });
            return reel;
        }
    }

    /// <summary>At whatever part of a second its countdown ends.</summary>
    [Fact]
    public void The_open_wheel_brings_each_refill()
    {
        WheelRun.Open();
        for (var i = 0; i < 8; i++)
        {
            // The request takes a difference, so this brings the energy to 10 whatever the last
            // refill has left; above 10 the difference is negative.
            GameNetConnection.Instance.RequestDebug(DebugType.AddSpinEnergy, 10 - Player.SpinEnergy);
            // Moves the start of the job on by 0.13 seconds a round, from 1.00 to 1.91.
            PlaySeconds(1 + i * 0.13f);
            JobModule.Instance.UpdateJob(JobType.Spin, 5000);
            var before = Player.SpinEnergy;
            PlaySeconds(8);
            Assert.True(Player.SpinEnergy > before, $"Refill {i} never came.");
        }
    }

    /// <summary>The wheel asks for them in every frame.</summary>
    [Fact]
    public void The_log_says_once_why_an_event_is_closed()
    {
        List<string> log = [];
        // Set before the game comes back, so that lines logged during the start count too.
        DebugUtil.Sink = log.Add;
        ComeBack(TimeSpan.FromDays(21));
        WheelRun.Open();
        PlaySeconds(1);
        // A second has many frames, so a line for each of them would go far beyond two.
        Assert.Equal(2, log.Count(static line => line.StartsWith("GreenbackTreasureModel is closed", StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData(0.1f, 2.25f)]
    [InlineData(5f, 5.25f)]
    public void The_wheel_lands_after_the_answer_and_six_turns(float answerAfter, float landsAfter)
    {
        WheelRun.Open();
        foreach (var slot in (uint[])[2, 7])
        {
            // Takes away the result of the last round, so that only the new answer can tell the
            // wheel where to land.
            Wheel.Clear();
            var ticket = Wheel.CostSpinEnergy();
            var start = Time.Now;
            Window.Run(() => Body.Spin(fast: false));
            PlaySeconds(answerAfter);
            // The ticket ties the answer to the spin that was paid for.
            Wheel.OnResponseSpinResult(ticket, new SSpin { ReelOffset = slot, Bag = new() });
            PlayUntil(static () => Body.State == WheelSpinState.PreEnd);
            // An answer after 0.1 seconds waits for the turns to end at 2.25. One after 5 seconds
            // comes later than that and lands the wheel 0.25 seconds on, at 5.25. The upper margin
            // leaves room for the frame in which the state changes.
            Assert.InRange(Time.Now - start, landsAfter - 0.001, landsAfter + 0.02);
            PlayUntil(static () => Body.State == WheelSpinState.End);
            Assert.Equal(slot, Body.SlotOnTop, 0.001f);
        }

        Window.Close();
        Windows.OpenWindow<UISpinController>();
        // A newly opened wheel stands at the slot of the last round, which was 7.
        Assert.Equal(7, Body.SlotOnTop, 0.001f);
    }

    [Fact]
    public void The_back_key_asks_whether_to_leave_the_game_over_the_wheel_too()
    {
        WheelRun.Open();
        Press(Key.Escape);
        Shoot("wheel-quit");
        Assert.Equal("Leave the hill for today?", Windows.GetOpenWindow<NoticeController>()?.Data!.DescString);
        // Here MapButton is the answer that stays: the notice goes and the wheel is still open.
        Tap("ButtonObject/MapButton");
        PlaySeconds(1);
        Assert.Null(Windows.GetOpenWindow<NoticeController>());
        Assert.NotNull(UISpinController.Shown);
    }

    [Fact]
    public void Every_prize_is_paid_by_the_bet_and_shown_only_when_the_wheel_has_landed()
    {
        WheelRun.Open();
        // The button steps through the bets and goes from 3 back to 1, so the last tap leaves a
        // bet of 2 for the spins below.
        foreach (var bet in (int[])[2, 3, 1, 2])
        {
            Tap("BetButton");
            Play(2);
            Assert.Equal($"x{bet}", Text("MainGroup/BetGroup/BetButton/BetMultipleText"));
        }
        var ledger = new WheelLedger(Server);
        foreach (var wish in (SpinType[])[SpinType.Coin, SpinType.Gem, SpinType.Energy, SpinType.Sheild, SpinType.Sheild])
        {
            var before = Shown();
            WheelRun.Spin(wish);
            PlaySeconds(2);
            // Two seconds into the spin the prize is already in the player's purse, while the
            // labels show only the price: 10 * 2 = 20 energy.
            Assert.Equal(ledger.Expected, WheelLedger.Held);
            Assert.Equal(before with { SpinEnergy = before.SpinEnergy - 20 }, Shown());

            PlayUntil(static () => !Window.IsSpinning);
            // Shields that are still flying keep the wheel from being closed. This is checked at
            // each step until the last one has arrived.
            while (EffectManager.Instance.EffectRoot.GetInTree<SpinRewardShieldFlyer>() is not null)
            {
                Assert.False(Window.CanCloseSpin);
                Play(1);
            }
            // Gives the labels time to catch up with the purse.
            PlaySeconds(5.5f);
            Assert.Equal(ledger.Expected, Shown());
        }
        Assert.Equal(3u, Player.ShieldNum);
        TapBack();
        Assert.Null(UISpinController.Shown);

        // Energy whose number the closed wheel never showed is in the bar of the next.
        Windows.OpenWindow<UISpinController>();
        WheelRun.Spin(SpinType.Energy);
        PlaySeconds(2);
        Window.Close();
        PlaySeconds(5);
        Windows.OpenWindow<UISpinController>();
        PlaySeconds(2);
        Assert.Equal(ledger.Expected, Shown());

        // Reads the purse from the screen. Energy is the number before the slash plus that of the
        // extra label, so what lies above a full bar counts too. Friend coins are taken from the
        // player and not from a label.
        static WheelLedger.Purse Shown() => new(
            Number(Text("HomeCoinNum/BgImage/NumberText")),
            Number(Text("DiamondNum/BgImage/NumberText")),
            Number(Text("MainGroup/ScheduleSlider/ScheduleText").Split('/')[0])
                + Number(Text("MainGroup/ScheduleSlider/ExtraGroup/ExtraText")),
            Window.Node.GetAllInTree<ShieldItemController>().Count(static slot => !slot.IsEmpty),
            Player.FriendCoin);

        // Keeps only the digits, so separators and signs drop out: "1,250" gives 1250. A text
        // without a digit throws.
        static long Number(string text) => long.Parse(string.Concat(text.Where(char.IsAsciiDigit)));
    }

    [Fact]
    public void A_prize_survives_quitting_before_the_wheel_has_landed()
    {
        WheelRun.Open();
        var (ledger, gems) = (new WheelLedger(Server), Player.Gem);
        WheelRun.Spin(SpinType.Gem);
        // Enough for the answer to arrive, and too short for the wheel to land.
        Play(2);
        ComeBack();
        PlaySeconds(1);
        Assert.Equal(ledger.Expected, WheelLedger.Held);
        // The fixed 3 checks the prize independently of the ledger.
        Assert.Equal(gems + 3, Player.Gem);
    }

    [Fact]
    public void A_late_answer_pays_but_lands_no_other_spin()
    {
        WheelRun.Open();
        // This ticket becomes the late one: its request is sent, and then the wheel is cleared and
        // a second spin is paid before the answer is taken in.
        var (late, coins) = (Wheel.CostSpinEnergy(), Player.BuildCoin);
        // Slot 0 with an empty bag replaces the server's own choice, so that the prize is known
        // beforehand.
        Server.Forge = static (name, reply) => name == nameof(CSpin) ? new SSpin { ReelOffset = 0, Bag = new() }.ToByteArray() : reply;
        GameNetConnection.Instance.RequestSpin(late);
        Wheel.Clear();
        Wheel.CostSpinEnergy();
        Play(5);
        // The 130 coins have come, but the current spin still has no result and goes on waiting
        // for its own.
        Assert.Equal((SpinModule.None, coins + 130), (Wheel.m_SpinResult, Player.BuildCoin));
    }

    /// <summary>
    /// The last column is the energy that stays spent. When the spin itself is lost, nothing is
    /// taken. When the layout for a visit or a steal is lost, the spin before it has already been
    /// paid with 10.
    /// </summary>
    [Theory]
    [InlineData(nameof(CSpinDebug), SpinType.Coin, 0)]
    [InlineData(nameof(CGetVisitLayout), SpinType.Visit, 10)]
    [InlineData(nameof(CGetStealLayout), SpinType.Steal, 10)]
    public void A_lost_request_ends_auto_spin_at_a_wheel_that_can_be_closed(string lost, SpinType wish, int spent)
    {
        WheelRun.Open();
        var energy = Player.SpinEnergy;
        Server.Fault = request => request == lost ? WireFault.RequestLost : WireFault.None;
        Wheel.m_DebugSpinType = (int)wish;
        // Long enough to turn on auto spin, which the lost request then has to end.
        WheelRun.Hold(0.6f);
        PlayUntil(static () => Windows.GetOpenWindow<NoticeController>() is not null);
        PlaySeconds(2);
        Assert.Equal((energy - spent, false), (Player.SpinEnergy, Wheel.m_IsAutoSpinState));
        Windows.GetOpenWindow<NoticeController>()!.Close();
        TapBack();
        Assert.Null(UISpinController.Shown);
    }

    [Fact]
    public void Holding_spins_until_a_short_tap_or_until_the_energy_is_used_up()
    {
        WheelRun.Open();
        var ledger = new WheelLedger(Server);
        Wheel.m_DebugSpinType = (int)SpinType.Coin;
        // The first hold starts auto spin and another long one leaves it running. The press of 0.3
        // seconds ends it, so the 8 seconds after it bring no third spin.
        WheelRun.Hold(2);
        WheelRun.Hold(0.7f);
        PlayUntil(() => ledger.Spins == 2);
        WheelRun.Hold(0.3f);
        PlaySeconds(8);
        Assert.Equal((2, false), (ledger.Spins, Wheel.m_IsAutoSpinState));

        // A press that is let go when no spin can start must not turn into a hold.
        var point = Aim.At(WheelRun.SpinButton)!.Value;
        Pointer.Push(new InputEvent(InputKind.Down, Position: point));
        Play(2);
        // Starts a spin while the button is still down, so the release comes at a time when no
        // other spin can start.
        Window.SpinOnce();
        Pointer.Push(new InputEvent(InputKind.Up, Position: point));
        PlaySeconds(1);
        Assert.False(Wheel.m_IsAutoSpinState);
        PlayUntil(static () => WheelRun.IsIdle);

        // Enough for one spin at a bet of 1. The next one can't be paid, which has to end the
        // hold.
        GameNetConnection.Instance.RequestDebug(DebugType.AddSpinEnergy, 10 - Player.SpinEnergy);
        Play(5);
        var offered = 0;
        GameMain.App.SpinMgr.EnergyOffers.Clear();
        // Counts its calls and returns false, since a count from 1 upwards is not below 0. With no
        // offer made, the notice comes instead.
        GameMain.App.SpinMgr.EnergyOffers.Add(_ => ++offered < 0);
        WheelRun.Hold(0.6f);
        PlayUntil(static () => Windows.GetOpenWindow<NoticeController>() is not null);
        Assert.Equal((0, 1, false), (Player.SpinEnergy, offered, Wheel.m_IsAutoSpinState));
    }

    [Fact]
    public void Energy_that_doesn_t_pay_the_bet_turns_nothing_and_what_helps_without_money_is_told()
    {
        // At home level 1 no second bet is open, so the tap on the bet button only brings the
        // hint.
        WheelRun.Open(homeLevel: 1);
        Tap("BetButton");
        AssertTold("Bigger bets open as your home level rises.");
        GameRun.Play(300);
        Window.Close();
        WheelRun.Open();
        Wheel.SpinBet = 3;
        // A bet of 3 costs 30 and one of 2 costs 20, so 15 pays for neither, but still for a bet
        // of 1, which is the one that the hint names.
        GameNetConnection.Instance.RequestDebug(DebugType.AddSpinEnergy, 15 - Player.SpinEnergy);
        PlayUntil(static () => Player.SpinEnergy == 15);
        // An offer that the player declines at once.
        var offers = GameMain.App.SpinMgr.EnergyOffers;
        offers.Clear();
        // Calls back at once and returns true, which stands for an offer that was made.
        offers.Add(static onClose =>
        {
            onClose();
            return true;
        });
        // A video comes first, and the hint when there is none.
        Player.PassLevel(1, LevelIds.Of(1, 9));
        Tap(WheelRun.SpinButton);
        Tap("TopGroup/CloseButton");
        Assert.Null(Windows.GetOpenWindow<UISpinNoticeGetEnergyBuyVideoController>());
        // Without a video, the same tap goes on to the hint.
        AdLogicManager.Instance.isRewardedVideoBanned = true;
        Tap(WheelRun.SpinButton);
        AssertTold("You still have enough for a bet of x1.");
        Assert.Equal((15, true), (Player.SpinEnergy, WheelRun.IsIdle));

        // The way to the kitchen is told once, and again only when the wheel has turned meanwhile.
        Wheel.SpinBet = 1;
        foreach (var _ in (int[])[1, 2])
        {
            WheelRun.Spin(SpinType.Coin);
            PlayUntil(static () => WheelRun.IsIdle);
            // Below the 10 of the smallest bet, so lowering the bet can't help and the way to the
            // kitchen is told.
            GameNetConnection.Instance.RequestDebug(DebugType.AddSpinEnergy, 5 - Player.SpinEnergy);
            PlayUntil(static () => Player.SpinEnergy == 5);
            Tap(WheelRun.SpinButton);
            Shoot("wheel-dry");
            Assert.NotNull(Windows.GetOpenWindow<NoticeSpinSwitchToCookingController>());
            Tap("NoticeSpinSwitchToCooking/TopGroup/CloseButton");
            PlaySeconds(1);
            Tap(WheelRun.SpinButton);
            PlaySeconds(1);
            Assert.True(WheelRun.IsIdle);
            // 5 + 10 = 15 pays for the spin of the next round, and that spin lets the notice come
            // again.
            GameNetConnection.Instance.RequestDebug(DebugType.AddSpinEnergy, 10);
            PlayUntil(static () => Player.SpinEnergy == 15);
        }

        // Waits half a second for the banner to appear and then looks through those on show for
        // the text. Other banners beside it do no harm.
        static void AssertTold(string text)
        {
            PlaySeconds(0.5f);
            SavePicture("wheel-told");
            Assert.Contains(Stage.Root.GetAllInTree<TipTextNoticeController>(hidden: false),
                banner => banner.Part<Label>("DescriptionText").Text == text);
        }
    }

    [Fact]
    public void A_spin_that_the_server_refuses_leaves_the_energy_and_a_wheel_that_can_be_closed()
    {
        WheelRun.Open(homeLevel: 1);
        // A second reel that the server has not offered.
        Wheel.SetReelList([.. Enumerable.Range(1, 2).Select(static id =>
            new Reel { ReelId = (uint)id, ReelElements = { Wheel.GetSpinArray() } })]);
        // The client now takes a bet of 2 as open while the server knows no second reel, so the
        // refusal has to come from the server.
        Wheel.SpinBet = 2;
        var before = WheelLedger.Held;
        Tap(WheelRun.SpinButton);
        Tap("notice/ButtonObject/RetryButton");
        PlaySeconds(1);
        TapBack();
        // An equal purse means that the refused spin has cost nothing in the end.
        Assert.Equal((before, null), (WheelLedger.Held, UISpinController.Shown));
    }

    [Theory]
    [InlineData(nameof(CGetInit))]
    [InlineData(nameof(CPrepareSpin))]
    public void A_wheel_without_an_answer_says_so_and_opens_at_the_next_tap(string lost)
    {
        const string Button = "MainGroup/SpinButton";
        // Opened once beforehand, so that the loss below meets a player who already has the wheel.
        WheelRun.Open().Close();
        PlaySeconds(1.5f); // the save
        // Only the named request is lost, from the start of the game on; the others get through.
        Server.Fault = request => request == lost ? WireFault.RequestLost : WireFault.None;
        ComeBack();
        PlaySeconds(3);
        Tap(Button);
        PlaySeconds(1);
        Assert.Null(UISpinController.Shown);
        // Answers the notice that has come in place of the wheel. From the next line on the server
        // replies, so the same button works.
        Tap("ButtonObject/RetryButton");
        Server.Fault = static _ => WireFault.None;
        Tap(Button);
        PlayUntil(static () => WheelRun.IsIdle);
    }

    [Fact]
    public void A_server_that_has_lost_its_record_learns_at_the_wheel_what_the_player_has()
    {
        WheelRun.Open().Close();
        PlaySeconds(1.5f);
        // The player now claims 100 more told bags than the server has counted, as if the server's
        // record were gone. The 500 energy is set on the player's side only and has to outlast the
        // server's answer.
        Player.StorageCook.BagsTold += 100;
        Player.SetResourceAmount(ConstDefine.RESOURCE_SPIN_ENERGY_ID, 500, false);
        Tap("MainGroup/SpinButton");
        PlayUntil(static () => WheelRun.IsIdle);
        Assert.Equal(500, Player.SpinEnergy);
    }

    [Fact]
    public void The_go_cooking_notice_leads_from_the_wheel_to_the_next_level()
    {
        WheelRun.Open();
        Windows.OpenWindow<NoticeSpinSwitchToCookingController>();
        Shoot("GoCooking");
        Tap("ButtonGroup/ComfirmButton");
        PlaySeconds(1);
        Assert.Null(UISpinController.Shown);
        Assert.NotNull(Aim.At("ButtonGroup/PlayButton"));
    }

    [Fact]
    public void Energy_comes_back_once_while_the_wheel_is_open()
    {
        WheelRun.Open();
        GameNetConnection.Instance.RequestDebug(DebugType.AddSpinEnergy, 30 - Player.SpinEnergy);
        PlaySeconds(2);
        // Skips to 10 seconds before the refill and then plays 15, so it falls due once: 30 + 10 =
        // 40.
        Server.Skip(TimeSpan.FromSeconds(Wheel.SpinEnergyRefillInterval - 10));
        PlaySeconds(15);
        Assert.Equal((40, "40 / 120"), (Player.SpinEnergy, Text("MainGroup/ScheduleSlider/ScheduleText")));

        // A full bar waits for nothing, and grows no more.
        foreach (var (energy, below) in new[] { (121, "ExtraGroup"), (119, "TimerGroup"), (120, "FullGroup") })
        {
            // One above, one below and exactly at the limit of 120. The order counts, because the
            // last round leaves the bar full for the check after the loop.
            GameNetConnection.Instance.RequestDebug(DebugType.AddSpinEnergy, energy - Player.SpinEnergy);
            PlaySeconds(2);
            Assert.Equal([below], ((string[])["TimerGroup", "FullGroup", "ExtraGroup"]).Where(
                static group => Window.Node.Find("SpinMain/MainGroup/ScheduleSlider/" + group)!.Active));
        }
        // A whole interval passes with a full bar, which would lead to 130 if it still refilled.
        Server.Skip(TimeSpan.FromSeconds(Wheel.SpinEnergyRefillInterval));
        PlaySeconds(5);
        Assert.Equal(120, Player.SpinEnergy);
    }

    [Fact]
    public void The_guided_wheels_follow_their_script_without_a_server()
    {
        List<int> exits = [];
        EventDispatcher.Instance.AddEventListener<ExitSpinEvent>(exit => exits.Add(exit.ExitSpinId));
        // Each request is lost from here on, so what the guided wheels pay has to come from the
        // client alone.
        Server.Fault = static _ => WireFault.RequestLost;
        var (coins, gems) = (Player.BuildCoin, Player.Gem);

        HomeMap.BuildUpTo(3100340);
        Assert.True(GameMain.App.SpinMgr.CheckResume());
        // Each of the four spins costs 10. Neither the close button nor a hold of a second
        // disturbs the script: the next round finds the wheel still open and the energy just 10
        // lower.
        foreach (var left in (int[])[40, 30, 20, 10])
        {
            PlayUntil(static () => WheelRun.IsIdle && Aim.At(WheelRun.SpinButton) is not null);
            Assert.Equal($"{left} / 120", Text("MainGroup/ScheduleSlider/ScheduleText"));
            Window.OnBtnClose();
            WheelRun.Hold(1);
        }
        PlayUntil(() => exits.Count == 1);
        Assert.Equal((coins + 2500, gems + 10, null), (Player.BuildCoin, Player.Gem, UISpinController.Shown));

        HomeMap.BuildUpTo(3100330);
        Wheel.SpinBet = 3;
        Assert.False(GameMain.App.SpinMgr.CheckResume()); // its guide leads there first
        Assert.True(UIWorldMainController.OfflineSpin());
        for (var i = 0; i < 3; i++)
        {
            PlayUntil(static () => WheelRun.IsIdle);
            Tap(WheelRun.SpinButton);
            Play(2);
        }
        WheelRun.PlayUntil(static () => Player.GetResourceAmount(21100001) == 2);
        Assert.Equal(3, Player.GetOfflineSpinCount(2)); // who quits now has made the visit
        WheelRun.PlayUntil(() => exits.Count == 2);
        Assert.Equal([1, 2], exits);
        // The coins count from the start of the test: 2500 from the first wheel and 2700 from the
        // second.
        Assert.Equal((coins + 5200, 2, 3), (Player.BuildCoin, Player.GetResourceAmount(21100001), Player.GetOfflineSpinCount(2)));
        Assert.Equal((SceneType.World, -1), (Scene, Wheel.DueGuidedWheel));
    }

    [Theory]
    [InlineData(1, 3, 10000501)]
    [InlineData(2, 1, 10100401)]
    public void A_guided_wheel_goes_on_where_the_program_ended_and_its_story_is_told(int wheel, int spins, int story)
    {
        HomeMap.BuildUpTo(wheel == 1 ? 3100340 : 3100330);
        // For the second wheel, the first has to count as finished, with all four of its spins.
        Player.SetOfflineSpinCount(1, wheel == 1 ? 0 : 4);
        GameMain.App.StoryMgr.SaveStoryToFinished(10000101);
        Wheel.EnterGuided(wheel);
        Windows.OpenWindow<UISpinController>();
        for (var spin = 1; spin <= spins; spin++)
        {
            PlayUntil(static () => WheelRun.IsIdle);
            Tap(WheelRun.SpinButton);
            // Waits only until the spin is counted, so that the restart doesn't depend on the
            // round having played out.
            PlayUntil(() => Player.GetOfflineSpinCount(wheel) == spin);
        }
        Play(2);
        Restart();
        PlayUntil(static () => WheelRun.IsIdle);
        // Plays the rest of the script. After a tap the wait ends at an idle wheel, at the end of
        // the guide or at a count of 3, which on the second wheel is the spin that leads to a
        // visit and so away from the wheel.
        while (Player.GetOfflineSpinCount(wheel) < Config.Tables.SpinGuides.GetSpinGuideMaxNum(wheel))
        {
            PlayUntil(static () => WheelRun.IsIdle || Scene != SceneType.World);
            if (WheelRun.IsIdle)
                Tap(WheelRun.SpinButton);
            WheelRun.PlayUntil(() => WheelRun.IsIdle || Wheel.IsCurrSpinGuideOver() || Player.GetOfflineSpinCount(wheel) == 3);
        }
        Play(2);
        Restart();
        PlaySeconds(2);
        // After the second restart no guided wheel is due any more, and the story that belongs to
        // its end is the one found.
        Assert.Equal((-1, story), (Wheel.DueGuidedWheel, GameMain.App.StoryMgr.GetOriginalStoryId()));

        // Starts the game anew on the same store, so it finds what the ended one has saved. The
        // tutorial is switched on again before play goes on.
        void Restart()
        {
            Server.StartGame(Stage.Store);
            Tutorial.IsSkipped = false;
            PlayUntilHome();
        }
    }

    [Fact]
    public void An_event_has_its_places_at_the_wheel_and_holds_auto_spin_for_its_rewards()
    {
        var activity = new Collection();
        // Registered before the wheel opens, so that the window finds it when it fills its places.
        GameMain.App.SpinMgr.Activities.Add(activity);
        WheelRun.Open().Close();
        PlaySeconds(1);
        Windows.OpenWindow<UISpinController>();
        var offers = Window.Node.Find("SpinMain/RightGroup/FunctionGroup/ActivityGroup")!;
        Assert.Single(Window.Node.Find("SpinMain/LeftGroup/ActivityGroup")!.Children);
        Assert.Single(offers.Children);
        activity.HasOffer = false;
        // The event tells the wheel to ask for its offers again.
        EventDispatcher.Instance.DispatchEvent(new ActivityUpdateEvent());
        Play(2);
        Assert.Empty(offers.Children);

        (Wheel.m_IsAutoSpinState, Wheel.m_DebugSpinType) = (true, (int)SpinType.Gem);
        // The first call opens the due reward, so auto spin is held back. The second finds none
        // due and lets the wheel turn.
        Window.RefreshActivityBarProgress();
        Assert.False(Window.IsSpinning);
        Window.RefreshActivityBarProgress();
        PlayUntil(() => activity.Landed is not null);
        Assert.Equal(SpinRewardType.Diamond, activity.Landed);
    }

    sealed class Collection : SpinActivity
    {
        /// <summary>
        /// The test needs a template that can be loaded, not this cell in particular.
        /// </summary>
        const string AnyTemplate = "UI/UIVisit/UIVisitRewardCell";

        int rewardsDue = 1;

        public bool HasOffer { get; set; } = true;
        public SpinRewardType? Landed { get; private set; }

        public override IEnumerable<SpinWidget> Buttons => [new(AnyTemplate, static _ => { })];
        public override IEnumerable<SpinWidget> OfferButtons => HasOffer ? Buttons : [];
        public override SpinWidget MissionTarget => new(AnyTemplate, static bar => bar.Add<SpinMissionTargetController>());

        /// <summary>
        /// True once, while the count goes from 1 to 0, and false on the calls after it.
        /// </summary>
        public override bool OpenDueReward() => rewardsDue-- > 0;
        public override void OnSpinDecided(SpinRewardType prize, int bet) => Landed = prize;
    }
}

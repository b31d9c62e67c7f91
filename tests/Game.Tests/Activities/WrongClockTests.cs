/*
 * Begins countdowns, events and rewards under a right or a wrong clock, corrects it and checks
 * what is left, paid or kept. Three helpers move the time, and a test depends on choosing the
 * right one: PassDays lets time really pass, SetClock only turns the clock of the running game,
 * and Restart closes the game and turns the clock before it comes back. Each of them plays for at
 * least a second, so a few seconds are lost on the way and the checks allow for that.
 */
using Dwellory.Tools;
using static Game.Tests.Samples.LevelEventSamples;

namespace Game.Tests.Activities;

/// <summary>The computer's clock is wrong for one start of the game: the player plays, puts it right and comes back.</summary>
public sealed class WrongClockTests : LevelEventGame
{
    /// <summary>
    /// Counted in seconds; the models take milliseconds, hence the factor 1000 wherever it is used.
    /// </summary>
    const long Hour = TimeSpan.SecondsPerHour;
    const int Pancake = 1201;

    /// <summary>How each begins, and the seconds that are left of it.</summary>
    static readonly (string Name, Action Begin, Func<long> Left)[] countdowns =
    [
        ("the refill of energy", static () => EnergyModel.Instance.SetEnergy(1),
            static () => EnergyModel.Instance.MilisecondsBeforeEnergyFull() / 1000),
        ("unlimited energy", static () => EnergyModel.Instance.SetEnergyUnlimitedTimeDirectly(Hour * 1000),
            static () => EnergyModel.Instance.EnergyUnlimitedLeftTime() / 1000),
        ("candy", static () => CandyMakerModule.Instance.Collect(-1), Job(JobType.Candy)),
        ("the level pass", static () => LevelPassGuideModel.Instance.OnCompleteLevel(1, LevelPassGuideModel.Track.OpenLevelId),
            static () => LevelPassGuideModel.RemainingMilliseconds / 1000),
        ("the spin gift", static () => SalePackModel.Instance.OnSpinEnergyNotEnough(null), Job(JobType.SpinSpecialGift)),
        ("the apple gift",
            static () => SalePackModel.Instance.OnUnlockBuildingPoint(Config.Common.GlobalConfig.FriendTreeSpecialGiftUnlockCondition),
            Job(JobType.FriendTreeSpecialGift)),
        ("twice the petals", static () => BuffModel.Instance.AddBuff(BuffModel.BuffType.Buff_Flower_Double, (ulong)Hour * 1000),
            Job(JobType.Buff_Flower_Double)),
        ("the pause of an offer", static () => JobModule.Instance.UpdateJob(JobType.ActivityPopCD_FlowerDouble, (ulong)Hour * 1000),
            Job(JobType.ActivityPopCD_FlowerDouble)),
        ("the day of the tasks", static () => GameMain.App.DailyTaskManager.RefreshNewDayTask(),
            static () => GameMain.App.DailyTaskManager.GetRefreshTime()),
        ("the starter pack", static () => Player.StorageCook.StarterPackBeginTime = new(Time.UtcMilliseconds, 72 * Hour * 1000),
            static () => StarterPackModel.Instance.GetLeftTime() / 1000),
    ];

    /// <summary>What these bring the player has, whatever the clock says later.</summary>
    static readonly string[] isDoneOnce = ["the refill of energy", "candy"];

    /// <summary>These end by the clock, whatever it said when they began.</summary>
    static readonly string[] isOver = ["the day of the tasks", "the starter pack"];

    /// <summary>
    /// The clock is ten days fast or slow, either before the countdowns begin or only after that,
    /// and is turned between two starts or in the running game.
    /// </summary>
    [Theory]
    [InlineData(10, true)]
    [InlineData(10, false)]
    [InlineData(-10, false)]
    [InlineData(10, true, true)]
    [InlineData(-10, false, true)]
    [InlineData(-10, true, true)]
    public void Countdowns_go_on_as_if_the_clock_had_been_right(int days, bool beginByWrongClock, bool isSetWhileRunning = false)
    {
        Action<double> moveClock = isSetWhileRunning ? SetClock : Restart;
        if (beginByWrongClock)
            moveClock(days);
        foreach (var (_, begin, _) in countdowns)
            begin();
        var left = Left();
        // A countdown that had not begun would pass the later checks without proving anything.
        Assert.All(left, static countdown => Assert.True(countdown.Value > 0, countdown.Key));
        // If they began by the right clock, it goes wrong only now. The remaining seconds were
        // read before that and are what the end is compared with.
        if (!beginByWrongClock)
            moveClock(days);
        moveClock(-days);
        // Three outcomes are possible. What ends by the clock and began ten days in the past is
        // over once the clock is right. Nearly everything else has lost less than 300 seconds and
        // gained none. Energy and candy that ripened while the clock was ten days fast stay at 0
        // and do not come a second time.
        foreach (var (name, seconds) in Left())
            if (days < 0 && beginByWrongClock && isOver.Contains(name))
                Assert.True(seconds <= 0, $"Of {name} {seconds} s are left.");
            else if (days < 0 || beginByWrongClock || !isDoneOnce.Contains(name))
                Assert.True(left[name] - seconds is >= 0 and < 300, $"Of {name} {seconds} s are left, and {left[name]} s before.");
            else
                Assert.True(seconds == 0, $"{name} came by the wrong clock, and would come again in {seconds} s.");

        // Once the longest of the first readings has passed, all countdowns must have run out.
        // This finds one that was stretched by the correction.
        var longest = left.Values.Max() / (double)TimeSpan.SecondsPerDay;
        if (isSetWhileRunning)
            PassDays(longest);
        else
            Restart(longest);
        Assert.All(Left(), static countdown => Assert.True(countdown.Value <= 0, $"{countdown.Key} still runs."));
    }

    /// <summary>The server may be another computer's, whose clock has been right all the time.</summary>
    [Theory]
    [InlineData(2, true), InlineData(-2, true), InlineData(2, false), InlineData(-2, false)]
    public void Paid_time_lasts_as_long_when_the_clock_is_put_right(int hoursAhead, bool isServerElsewhere)
    {
        // The game's clock is about to go wrong by these hours, so the server's replies are
        // shifted the other way and tell the right time. For -2 the cast wraps around, and the
        // subtraction wraps back to two hours more.
        if (isServerElsewhere)
            Server.Change<SHeartBeat>(reply => reply.Timestamp -= (ulong)(hoursAhead * Hour * 1000));
        Restart(hoursAhead / 24.0);
        BuffModel.Instance.AddBuff(BuffModel.BuffType.Buff_Flower_Double, (ulong)Hour * 1000);
        EnergyModel.Instance.SetEnergyUnlimitedTime(Hour * 1000, default);
        JobModule.Instance.UpdateJob(JobType.Candy, 0);
        // From here on the replies go out unchanged, because the clock is put right on the next
        // line.
        Server.Forge = static (_, reply) => reply;
        SetClock(-hoursAhead / 24.0);
        // The steps add up: after 50 minutes the paid hour still runs, after 70 it is over.
        foreach (var minutes in (int[])[50, 20])
        {
            PassDays(minutes / 60.0 / 24);
            Assert.Equal((minutes == 50, minutes == 50),
                (BuffModel.Instance.IsBuffActive(BuffModel.BuffType.Buff_Flower_Double), EnergyModel.Instance.IsEnergyUnlimited()));
            Assert.Equal(0, Job(JobType.Candy)()); // a batch that is done stays so
        }
    }

    /// <summary>The server's time stands still meanwhile.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Paid_time_passes_once_while_the_server_is_silent(bool isFromSave)
    {
        BuffModel.Instance.AddBuff(BuffModel.BuffType.Buff_Flower_Double, 9 * (ulong)Hour * 1000);
        // With a restart the buff is read from the save, without one it is still in memory; both
        // must count the same.
        if (isFromSave)
            Restart(0);
        Server.Fault = static _ => WireFault.RequestLost;
        // Six of nine hours pass, which leaves three. The restart below must not take off the same
        // six hours again.
        PassDays(6 / 24.0);
        Assert.InRange(Job(JobType.Buff_Flower_Double)(), 3 * Hour - 300, 3 * Hour);
        Restart(0);
        Assert.InRange(Job(JobType.Buff_Flower_Double)(), 3 * Hour - 300, 3 * Hour);
    }

    [Fact]
    public void Another_computers_clock_counts_from_the_start()
    {
        // The server is three days behind all the time. That difference must not be taken for time
        // gone by, or the hour would be over after the restart.
        Server.Change<SHeartBeat>(static reply => reply.Timestamp -= 3 * (ulong)TimeSpan.MillisecondsPerDay);
        PlaySeconds(40);
        BuffModel.Instance.AddBuff(BuffModel.BuffType.Buff_Flower_Double, (ulong)Hour * 1000);
        Restart(0);
        Assert.True(BuffModel.Instance.IsBuffActive(BuffModel.BuffType.Buff_Flower_Double));
    }

    /// <summary>The clock is put right three hours before midnight, or before the end of the party.</summary>
    [Theory]
    [InlineData(2), InlineData(-2)]
    public void What_ends_with_a_day_or_an_event_does_so_by_any_clock(int hoursAhead)
    {
        // By the wrong clock it is 23 or 19 o'clock. Turning it back by hoursAhead makes it 21 in
        // both cases, three hours before midnight.
        ComeBackOn(SummerDay + (21 + hoursAhead) / 24.0);
        var bonus = Day7BonusModel.Instance;
        bonus.CheckGenerateDay7Bonus();
        bonus.Claim(default);
        SetClock(-hoursAhead / 24.0);
        List<string> days = [];
        // Twelve half hours lead from 21 to about 3 o'clock. The bonus is claimed after each step,
        // so it can be open again only if a new day has begun, and that must happen once, in the
        // hour after midnight.
        for (var halves = 0; halves < 12; halves++)
        {
            PassDays(0.5 / 24);
            if (!Day7BonusModel.Saved.IsClaim)
                days.Add($"{Server.Now:HH}");
            bonus.Claim(default);
        }
        Assert.Equal(["00"], days);

        // Goes to 3 - hoursAhead hours before the end, so that the correction leaves three: for 2
        // it is one hour and then three, for -2 five and then three.
        PassDays((BeachPartyActivityBuildingSaleModel.Instance.GetActivityLeftTime() / 3_600_000.0 - 3 + hoursAhead) / 24);
        BeachPartyActivityBuildingSaleModel.Instance.StartBuff(BuffModel.BuffType.Buff_BeachParty_Triple);
        SetClock(-hoursAhead / 24.0);
        // Five half hours end half an hour before the party does, so the shells must still be
        // tripled.
        for (var halves = 0; halves < 5; halves++)
        {
            PassDays(0.5 / 24);
            Assert.Equal(3, BuffModel.Instance.CalculateResourceBuffFactor(ConstDefine.RESOURCE_SHELL));
        }
    }

    [Fact]
    public void A_level_rush_goes_on_after_a_moment_of_a_later_day()
    {
        ComeBackOn(RushDay + 0.5);
        Rush.GetStorageActivityData().CompleteLevels = 2;
        Restart(0);
        // Three days is as long as a round lasts, so for five seconds the round seems to be over.
        // It must not begin anew because of that.
        SetClock(3);
        PlaySeconds(5);
        SetClock(-3);
        Assert.Equal(2, Rush.GetCompletedLevels());
    }

    [Fact]
    public void A_daily_task_is_paid_once_whatever_the_clock_says()
    {
        Restart(-2 / 24.0);
        ClosePopups();
        HomeMap.BuildUpTo(Config.Common.GlobalConfig.DailyTaskUnlockCondition);
        var day = GameMain.App.DailyTaskManager;
        day.RefreshNewDayTask();
        day.Debug_finshNowTask();
        var before = Player.SpinEnergy;
        // Only the answer to the claim is lost, so the game can not know whether it was paid.
        Server.Fault = static request => request == nameof(CClaimDailyTask) ? WireFault.ReplyLost : WireFault.None;
        day.ClaimTask(static _ => { });
        PlaySeconds(40);
        ClosePopups();
        Server.Fault = static _ => WireFault.None;
        SetClock(2 / 24.0);
        // The second claim comes at another time of day than the first, and still the 20 energy
        // may be added only once.
        day.ClaimTask(static _ => { });
        PlaySeconds(5);
        Assert.Equal(20, Player.SpinEnergy - before);
    }

    [Fact]
    public void After_a_sleep_of_the_computer_the_time_is_known_at_once()
    {
        CandyMakerModule.Instance.UpdateJob();
        PlaySeconds(1);
        Server.Skip(TimeSpan.FromHours(3));
        // The candy was begun before the three hours, and the game has little more than a second
        // to see that they are gone.
        PlaySeconds(1.2f);
        Assert.False(JobModule.Instance.GetJob(JobType.Candy)!.IsRuning());
    }

    [Fact]
    public void Two_taps_are_no_double_tap_because_the_clock_was_set_back()
    {
        OpenNextLevel();
        var desk = StartLevel().DeskCtr;
        var plate = desk.PlateComponents[0];
        plate.RecoverDropFood(Pancake);
        for (var taps = 0; taps < 2; taps++)
        {
            Tap(desk.ResponseAreas.Find(static area => area.Name == "Plate1")!);
            // The clock goes back about 14 minutes after each tap, so the second seems to come
            // before the first. A negative gap must not count as a short one, or the plate would
            // be emptied.
            SetClock(-0.01);
        }
        Assert.NotEqual(0, plate.CurrentFoodId);
    }

    [Fact]
    public void The_next_run_of_an_event_takes_nothing_from_the_running_one()
    {
        ComeBackOn(CollectionRun.PetalWeek + 0.5);
        SpringChallengeModel.Instance.GetActivityStorageData().CurrItemCount = 7;
        ComeBackOn(Round + CollectionRun.PetalWeek + 0.5);
        Assert.Equal(0, SpringChallengeModel.Instance.GetItemCollectedAmount());
        // Both runs keep their own count: the next one began at 0, and the 7 of this one are still
        // there.
        ComeBackOn(CollectionRun.PetalWeek + 0.6);
        Assert.Equal(7, SpringChallengeModel.Instance.GetItemCollectedAmount());

        ComeBackOn(SummerDay + 0.5);
        Kitchen.SaveCurrencyNum(35);
        ComeBackOn(Round + SummerDay + 0.5);
        Assert.Equal(0, Kitchen.GetTotalCurrencyNum());
        ComeBackOn(SummerDay + 0.6);
        Assert.Equal(35, Kitchen.GetTotalCurrencyNum());
    }

    /// <summary>It waits a day for its buyer, and a clock that is a week behind brings back the one before it.</summary>
    [Fact]
    public void The_last_piggy_bank_of_an_event_keeps_its_diamonds()
    {
        ComeBackOn(PiggyDay + 0.5);
        Piggy.AddRandomDiamondData(20);
        ComeBackOn(PiggyDay + 4.5);
        Piggy.RefreshNowPiggyBank();
        Piggy.AddRandomDiamondData(300);
        // The days in between jump back a week, into the time of the first bank. The one that got
        // 300 must be there again afterwards.
        foreach (var day in (double[])[7.6, 0.6, 7.7])
            ComeBackOn(PiggyDay + day);
        Assert.Equal(400, Piggy.GetRewardDiamondNumber());
    }

    /// <summary>
    /// The wrong start falls either ten days later or into the next run. Afterwards the eggs must
    /// be neither spent on a building nor lost.
    /// </summary>
    [Theory]
    [InlineData(CollectionRun.EggHunt + 10)]
    [InlineData(Round + CollectionRun.EggHunt + 0.5)]
    public void A_wrong_start_does_not_choose_for_what_the_saved_eggs_go(double wrongDay)
    {
        ComeBackOn(CollectionRun.EggHunt + 0.5);
        var (hunt, owned) = (EasterChallengeModel.Instance, EasterChallengeModel.Instance.GotBuildingAmount());
        hunt.GetStorageActivityData().EggCount = 200;
        ComeBackOn(wrongDay);
        ClosePopups();
        ComeBackOn(CollectionRun.EggHunt + 0.6);
        Assert.Equal((200, owned), (EasterChallengeModel.Instance.GetEggAmount(), EasterChallengeModel.Instance.GotBuildingAmount()));
    }

    [Fact]
    public void What_a_wrong_start_began_in_the_next_run_begins_anew_with_that()
    {
        ComeBackOn(CollectionRun.LanternWeek + 0.5);
        var whole = LanternFestivalModel.Instance.GetExtraRewardLeftTime();
        Assert.True(whole > 0);
        ComeBackOn(Round + CollectionRun.LanternWeek + 0.5);
        ComeBackOn(CollectionRun.LanternWeek + 0.6);
        ComeBackOn(CollectionRun.LanternWeek + 5);
        // The wrong start was at 0.5 of this run. Had its countdown been kept, two and a half days
        // would be missing here; instead it is whole, give or take a minute.
        ComeBackOn(Round + CollectionRun.LanternWeek + 3);
        Assert.InRange(LanternFestivalModel.Instance.GetExtraRewardLeftTime(), whole - 60_000, whole + 60_000);
    }

    /// <summary>
    /// Time passes for the server and the game together, and the game then gets a moment to notice.
    /// </summary>
    void PassDays(double days)
    {
        Server.Skip(TimeSpan.FromDays(days));
        PlaySeconds(1.2f);
    }

    /// <summary>
    /// No time passes, only the clock changes. The days add to earlier calls, so the opposite
    /// number puts it right.
    /// </summary>
    void SetClock(double days)
    {
        Server.SetClock(TimeSpan.FromDays(days));
        PlaySeconds(1.2f);
    }

    /// <summary>
    /// The game plays on for a moment first, because what was just changed must be in the save
    /// before it closes.
    /// </summary>
    void Restart(double days)
    {
        PlaySeconds(1.2f); // the save
        ComeBack(TimeSpan.FromDays(days));
        Settle();
    }

    static Dictionary<string, long> Left() => countdowns.ToDictionary(static row => row.Name, static row => row.Left());

    /// <summary>
    /// The job is looked up at each call, so the same entry also works after a restart. A job that
    /// does not exist counts as 0 seconds, just like one that has run out.
    /// </summary>
    static Func<long> Job(JobType type) => () => (long)(JobModule.Instance.GetJob(type)?.RemainingTime ?? 0);
}

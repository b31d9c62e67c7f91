/*
 * Lists deeds at the wheel: plain spins with the visit or steal they lead to, steps of the
 * collecting events, and the guided wheels. OpenWheel qualifies the player, opens the wheel and
 * marks the events' greetings as shown. Spin plays on from that open wheel, while Step closes it
 * and starts from the home. Play and GoesOn share EndTrips, TakeRewards, LearnTheWheel and
 * TurnGuidedWheel, so that a player who was cut off can finish the same business after a restart.
 * Those that tap the home's spin button need the wheel closed when they begin.
 */
namespace Dwellory.Tools;

partial record Deed
{
    // What a visit digs up, what a tree holds, and what events give for a lucky visit and for a steal that a shield stops.
    const string Coins = "userResourceDic/501", Diamonds = "userResourceDic/101", Pieces = "userResourceDic/211",
        Apples = "userResourceDic/601", Collected = "currItemCount", Progress = "dailyTask/process";

    static SpinModule Wheel => SpinModule.Instance;

    static Deed[] WheelDeeds =>
    [
        Spin("a spin on a day of eggs", SpinType.Coin, CollectionRun.EggHunt, EDailyTaskType.SPIN),
        Spin("a spin on a day of clovers", SpinType.Coin, CollectionRun.CloverChests, EDailyTaskType.SPIN),
        Spin("a spin for shields", SpinType.Sheild, CollectionRun.PetalWeek, EDailyTaskType.SPIN),
        Spin("a visit", SpinType.Visit, CollectionRun.PetalWeek, EDailyTaskType.VISIT, Coins, Diamonds, Pieces, Collected),
        Spin("a steal", SpinType.Steal, CollectionRun.LanternWeek, EDailyTaskType.STEAL, Apples, Collected),
        Spin("a steal on a day for apples", SpinType.Steal, Summer, EDailyTaskType.FRIEND_COIN, Apples, Progress),
        Step("a petal chest", CollectionRun.PetalWeek, static () => SpringChallengeModel.Instance, "userResourceDic/2113"),
        Step("a lantern step", CollectionRun.LanternWeek, static () => LanternFestivalModel.Instance),
        new("what the wheel teaches", static () =>
        {
            // Opened and closed once in Prepare, so the first real look at the wheel comes in
            // Play, after BeginTutorial has chosen what is still to be taught.
            CollectionRun.Qualify();
            WheelRun.Open().Close();
        }, LearnTheWheel, static () => false) { News = [1012101, 1012201, 1012301], GoesOn = LearnTheWheel },
        GuidedWheel(1, 3100340, 10000501),
        GuidedWheel(2, 3100330, 10100401),
    ];

    /// <summary>Turns the wheel once, and makes the visit or the steal to which it leads.</summary>
    /// <param name="task">What the day's task counts.</param>
    /// <param name="chance">Where only chance says how much it is.</param>
    static Deed Spin(string name, SpinType wish, int day, EDailyTaskType task, params string[] chance) => new(name, () =>
    {
        OpenWheel();
        // One item each is collected beforehand, because a chance field that is missing from the
        // standing before the deed is left out of the comparison.
        SpringChallengeModel.Instance.CollectItem(1, default, "");
        LanternFestivalModel.Instance.CollectItem(1, default, "");
        var tasks = GameMain.App.DailyTaskManager;
        tasks.RefreshNewDayTask();
        // Takes the first configured task of the wanted type, so that the spin counts towards it.
        // First throws if the tables hold none.
        tasks.CreateDailyTask(Config.Tasks.DailyTaskDict.Values.First(row => row.Type == (int)task).Id, 0);
        // Where chance decides, only more than before can be told.
        if (chance.Contains(Progress))
            TaskProgressEvent.Book(task, 1);
    }, () =>
    {
        // The deed is decided as soon as the wheel has a reward type, which can be before the trip
        // is over. GoesOn therefore has to finish a trip that is still owed.
        WheelRun.Spin(wish);
        EndTrips();
    }, static () => Wheel.LastSpinRewardType != SpinRewardType.Non)
    {
        Configure = options => options with { CalendarDay = day },
        GoesOn = static () =>
        {
            // With no trip owed there is nothing to finish, and the wheel stays closed.
            if (!Wheel.OwesTrip)
                return;
            GameRun.Tap("MainGroup/SpinButton");
            EndTrips();
        },
        Chance = chance,
    };

    static void OpenWheel()
    {
        CollectionRun.Qualify();
        WheelRun.Open();
        // The events have greeted today: their windows lead to the wheel.
        SpringChallengeModel.Instance.SaveLastPopTime();
        LanternFestivalModel.Instance.SaveLastPopTime();
        EasterChallengeModel.Instance.SaveLastPopTime();
        GreenbackTreasureModel.Instance.SaveLastPopTime();
    }

    /// <summary>Takes at the wheel what visits and steals have filled.</summary>
    static Deed Step(string name, int day, Func<IStepCollection> steps, params string[] chance) => new(name, () =>
    {
        OpenWheel();
        UISpinController.Shown!.Close();
        // The visit's drop is booked with its range replaced by exactly the target amount. If a
        // step asks for 30, then 30 are booked, and chance has no say in whether the step is full.
        var drop = steps().DropFrom(SpinActivityTargetItemFromType.Visit)!;
        (drop with { Range = DropRange.Exactly(steps().GetItemTargetAmount()) }).Book(ItemChangeReason.Visit);
    }, TakeRewards, () => steps().GetCurrStepIdx() > 0)
    {
        Configure = options => options with { CalendarDay = day },
        GoesOn = TakeRewards,
        Chance = chance,
    };

    static void TakeRewards()
    {
        GameRun.Tap("MainGroup/SpinButton");
        GameRun.Play(150);
        // Taps on for as long as a button is there, so any number of rewards is taken. After a
        // restart there may be none, and the loop ends at once.
        for (; Aim.At("GoOnButton") is { } point; GameRun.Play(150))
            Pointer.Tap(point);
        UISpinController.Shown!.Close();
        GameRun.Play(60);
    }

    static Deed GuidedWheel(int index, int point, int story) => new($"guided wheel {index}", () =>
    {
        HomeMap.BuildUpTo(point);
        HomeMap.TakeRewards();
        // The second guided wheel follows the first, whose spins are therefore set to their
        // maximum.
        if (index == 2)
            UserDataMoudule.Instance.SetOfflineSpinCount(1, Config.Tables.SpinGuides.GetSpinGuideMaxNum(1));
        // Guided mode is entered before the window opens, so that the wheel comes up guided.
        Wheel.EnterGuided(index);
        UIManager.Instance.OpenWindow<UISpinController>();
    }, static () =>
    {
        TurnGuidedWheel();
        Interruption.Accept();
    }, static () => false)
    { News = [story], GoesOn = TurnGuidedWheel };

    /// <summary>Looks in at the wheel and follows the hand.</summary>
    static void LearnTheWheel()
    {
        // Seconds without a busy tutorial after which a visit ends. If the hand was last busy at
        // 5.0, the wheel is closed at about 8.0.
        const float Quiet = 3;
        // Looks in twice, so that a lesson which waits for the next opening of the wheel is met as
        // well.
        for (var visit = 0; visit < 2; visit++)
        {
            GameRun.Tap("MainGroup/SpinButton");
            for (var last = Time.RealNow; Time.RealNow - last < Quiet; GameRun.Play(1))
                if (Tutorial.IsBusy)
                {
                    Pupil.TapNext(static () => { });
                    last = Time.RealNow;
                }
            UISpinController.Shown!.Close();
            GameRun.Play(60);
        }
    }

    static void EndTrips()
    {
        // An idle wheel may still owe a trip, so both conditions must hold before it is closed.
        WheelRun.PlayUntil(static () => WheelRun.IsIdle && !Wheel.OwesTrip);
        GameRun.Play(400);
        UISpinController.Shown!.Close();
    }

    static void TurnGuidedWheel()
    {
        // Does nothing when no guided wheel is running, which lets deeds use it as GoesOn at every
        // restart.
        while (Wheel.IsGuided)
        {
            if (WheelRun.IsIdle && Wheel.CanSpin())
                GameRun.Tap(WheelRun.SpinButton);
            // Ends when the guide is over or the wheel is ready for another spin. Without the
            // first case the last spin would leave it waiting.
            WheelRun.PlayUntil(static () => !Wheel.IsGuided || WheelRun.IsIdle && Wheel.CanSpin());
        }
        GameRun.PlayUntil(static () => SceneFsm.IsAtHome);
        Interruption.Accept();
    }
}

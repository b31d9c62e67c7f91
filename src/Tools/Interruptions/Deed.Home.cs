/*
 * Lists deeds of furnishing the home, and the day's last task. Build makes most of them: Prepare
 * opens up the point, gives coins and lets the home come to rest, then Play buys the first choice
 * through BuyFirst and accepts what follows. Such a deed is decided once the point has a building,
 * except for the flower bed, which never is. ClaimDay and TurnGuidedWheel also serve as GoesOn, so
 * they run again after each restart and have to cope with work already done.
 */
namespace Dwellory.Tools;

partial record Deed
{
    const int FlowerBed = 3100340, Sign = 3100220, Stair = 3100330, AppleTree = 3101670, TerraceLantern = 3101660;

    static Deed[] HomeDeeds =>
    [
        new("the arrival, and the gate", static () => { }, static () =>
        {
            // The world is entered again here, in Play, because BeginTutorial settles which
            // stories and guides are still to come only after Prepare.
            SceneFsm.mInstance.ChangeScene(SceneType.World);
            Interruption.Accept();
        }, static () => false) { News = [10000101, 1000101, 10000201] },
        Build("the path", 3100320, 10000301),
        Build("the flower bed, and the first guided wheel", FlowerBed, 10010301, 1005201, 10000501) with { IsDecided = static () => false },
        Build("the home's sign, and its name", Sign, 10000701, 10000601),
        Build("the fifth thing on the hill, and Bram's first words", Stair, 10110301, 1015001) with
        {
            Words = [typeof(UITaskController), typeof(CommonGetRewardController)], GoesOn = TurnGuidedWheel,
        },
        Build("the diner, and the way to the first level", Diner, 10100801, 1010301),
        Build("the letter box", 3100500, 10010101, 1005301),
        Build("the yard's floor", 3100510, 10000801, 1005401),
        Build("the apple tree", AppleTree, 10111201, 10111211, 1015201, 1011501),
        Build("the last thing of an area", TerraceLantern, 10101001) with { Words = [typeof(NoticeOldAreaFinishedController)] },
        new("the day's last task, with a day away", static () =>
        {
            HomeMap.BuildUpTo(Config.Common.GlobalConfig.DailyTaskUnlockCondition);
            HomeMap.TakeRewards();
            var day = GameMain.App.DailyTaskManager;
            day.CheckData();
            // One short of the maximum, so that the task finished next is the last of the day.
            day.GetDailyTaskStorage().TodayCompeleteCount = DailyTaskManager.MAX_FINISH_NUM - 1;
            day.Debug_finshNowTask();
            Interruption.Accept();
        }, ClaimDay, static () => false)
        {
            Absence = TimeSpan.FromDays(1), GoesOn = ClaimDay, Chance = ["dailyTask"],
        },
    ];

    /// <summary>Claims a finished task, and the box that may follow it.</summary>
    static void ClaimDay()
    {
        GameRun.Tap("TaskButton/ButtonBg");
        GameRun.Play(60);
        // Finger.Tap tells whether it tapped. After a restart the task may be claimed already, and
        // then the long wait is skipped; the box is handled likewise.
        if (Finger.Tap("LowerContentGroup/ButtonGroup/ClaimButton"))
            GameRun.Play(400);
        if (Finger.Tap("Task_Open/ButtonGroup/OkayButton"))
            GameRun.Play(120);
        UIManager.Instance.GetOpenWindow<UITaskController>()?.Close();
        GameRun.Play(60);
    }

    static void BuyFirst(int point)
    {
        GameRun.Tap("BuildButton");
        GameRun.Play(60);
        HomeMap.TapPoint(point);
        GameRun.Tap("DetermineButton");
        // Waits for the building itself, so that the caller does not go on while the purchase is
        // still under way.
        GameRun.PlayUntil(() => HomeMap.Point(point).HasBuilding);
    }

    /// <summary>Builds the first choice on a point, and does what follows from it.</summary>
    static Deed Build(string name, int point, params int[] news) => new(name, () =>
    {
        HomeMap.OpenUp(point);
        HomeMap.TakeRewards();
        // Elsewhere the first guided wheel's spins are set to their maximum, so that it counts as
        // used up. The flower bed is the deed that plays it.
        if (point != FlowerBed)
            UserDataMoudule.Instance.SetOfflineSpinCount(1, Config.Tables.SpinGuides.GetSpinGuideMaxNum(1));
        UserDataMoudule.Instance.SetResourceAmount(ConstDefine.RESOURCE_BUILDING_COIN_ID, 50_000, true);
        // The hand may lead into a level, and whether the player follows is another matter.
        EnergyModel.Instance.SetEnergyUnlimitedTime(TimeSpan.MillisecondsPerHour, default);
        // What the home offers already is taken now, so that it does not mix with what the
        // building brings.
        Interruption.Accept();
    }, () =>
    {
        BuyFirst(point);
        Interruption.Accept();
    }, () => HomeMap.Point(point).HasBuilding)
    { News = news };
}

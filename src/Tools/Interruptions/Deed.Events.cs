/*
 * Lists deeds done while a live event or a bonus runs, and one step of the level pass. All but the
 * level pass go through AtHome, which brings a regular player home on the wanted calendar day,
 * clears the greetings and then runs the deed's own preparation. That sets the stock or progress
 * the deed needs, where it needs any, and opens the window or level from which Play goes on. The
 * store deeds are built on AtHome as well.
 */
namespace Dwellory.Tools;

partial record Deed
{
    /// <summary>
    /// Days of the live-event calendar, which reach the server through Configure, both in the
    /// played run and at each restart.
    /// </summary>
    const int PiggyBank = 7, Summer = 35;
    /// <summary>
    /// SeventhDay is written to CurrentRewardIndex, where the seventh day is 6 because the index
    /// starts at zero.
    /// </summary>
    const int CherryPiece = 21130001, PiecesOfArbour = 5, SeventhDay = 6;

    static Deed[] EventDeeds =>
    [
        AtHome("a summer level that ends the boost rush, with a day away", Summer, static () =>
        {
            ActivityRestaurantModel.Instance.SaveCurrencyNum(35);
            UserDataMoudule.Instance.SetResourceAmount((int)BoostTypeEnum.E_SupperCook, 3, true);
            ActivityRestaurantModel.Instance.OpenStartUI();
            GameRun.Play(60);
            GameRun.Tap("Boost1");
            GameRun.Tap("ButtonGroup/PlayButton");
            // Win needs a level that is running. The pattern fails while there is no level
            // collection and while the game is paused, and the loading cover must have gone as
            // well.
            GameRun.PlayUntil(static () => GameGuideManager.Instance.LevelCollection is { SceneFsmGame.IsPause: false }
                && !UIRoot.Instance.IsShowingCookingLoading());
        }, Win, IsOpen<UICookingLevelCompletedNoticeController>) with
        {
            Absence = TimeSpan.FromDays(1), Words = [typeof(CommonGetRewardController)],
        },
        AtHome("a hut for shells", Summer, static () =>
        {
            ActivityRestaurantModel.Instance.SaveCurrencyNum(40);
            UIManager.Instance.OpenWindow<UIBeachPartyActivityMainUIController>();
        }, static () => GameRun.Tap("ClaimButton")),
        AtHome("a nest for eggs, and its gift", CollectionRun.EggHunt, static () =>
        {
            EasterChallengeModel.Instance.GetStorageActivityData().EggCount = 60;
            UIManager.Instance.OpenWindow<UIEasterChallengeMainUIController>();
        }, static () =>
        {
            GameRun.Tap("Content/BuildingCommodityCell");
            GameRun.Tap("BuildGroup/DetermineButton");
            GameRun.Tap("ButtomGroup/ConfirmButton");
        }),
        AtHome("an arbour of petals", CollectionRun.PetalWeek, static () =>
        {
            UserDataMoudule.Instance.SetResourceAmount(CherryPiece, PiecesOfArbour, true);
            UIManager.Instance.OpenWindow<UISpringChallengeMainController>();
        }, static () =>
        {
            GameRun.Tap("ProgressGroup/BuildButton");
            GameRun.Tap("DetermineButton/ButtonBg");
        }),
        AtHome("a chest for clovers", CollectionRun.CloverChests, static () =>
            UIManager.Instance.OpenWindow<UIOpenTreasureBoxActivityMainController>(), static () =>
        {
            // What the chest gives is left to chance, so fields with "userResourceDic" in their
            // names are compared only by whether they have changed.
            GameRun.Tap("OnceButton");
            GameRun.Tap("GoOnButton");
            GameRun.Play(210);
            GameRun.Tap("GoOnButton");
        }) with { Chance = ["userResourceDic"] },
        AtHome("the tent for many chests", CollectionRun.CloverChests, static () =>
        {
            var clovers = GreenbackTreasureModel.Instance;
            clovers.GetStorageActivityData().OpenChestTimes = 50;
            // Rewards 0, 1 and 2 are claimed during preparation, so they belong to the standing
            // before the deed and not to its outcome.
            for (var reward = 0; reward < 3; reward++)
                clovers.ClaimProgressReward(reward);
            UIManager.Instance.OpenWindow<UIOpenTreasureBoxTimesController>();
        }, static () => GameRun.Tap("ClaimState/ClaimButton")),
        AtHome("the tower of the seventh day", 0, static () =>
        {
            HomeMap.BuildUpTo(Config.Common.GlobalConfig.Day7BonusUnlockCondition);
            HomeMap.TakeRewards();
            Day7BonusModel.Instance.ToNextDay7Bonus();
            // Set after ToNextDay7Bonus, so that this index is the one in force when the window
            // opens.
            Day7BonusModel.Saved.CurrentRewardIndex = SeventhDay;
            Day7BonusModel.Instance.OpenDay7BonusWithCheck(false, true);
        }, static () => GameRun.Tap("BottomGroup/ConfirmButton")),
        new("a step of the level pass", static () =>
        {
            HomeMap.BuildUpTo(Diner);
            HomeMap.TakeRewards();
            // Levels 5 to 9 are completed both for the level pass and in the player's record,
            // which leaves level 10 for Play to win.
            for (var level = 5; level < 10; level++)
            {
                LevelPassGuideModel.Instance.OnCompleteLevel(1, LevelIds.Of(1, level));
                UserDataMoudule.Instance.PassLevel(1, LevelIds.Of(1, level));
            }
            GameRun.Enter(LevelIds.Of(1, 10));
        }, WinAndListen, IsOpen<UICookingLevelCompletedNoticeController>),
    ];

    /// <summary>Something that a player past the first hour does at home on a day of the calendar of live events.</summary>
    static Deed AtHome(string name, int day, Action prepare, Action play, Func<bool>? isDecided = null) => new(name, () =>
    {
        OfferRun.MakeRegular();
        UserDataMoudule.Instance.PassLevel(1, LevelIds.Of(1, 22));
        HomeMap.TakeRewards();
        GameRun.Play(120);
        // Must come before prepare, because it closes every open window but the home's own and
        // would take away the one that prepare opens.
        BeGreeted();
        prepare();
        GameRun.Play(60);
    }, () =>
    {
        // Without an isDecided the deed never counts as decided, so a restart may end with the old
        // standing or the new one.
        play();
        GameRun.Play(240);
    }, isDecided ?? (static () => false))
    { Configure = options => options with { CalendarDay = day } };
}

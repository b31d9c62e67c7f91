using ItemState = Dwellory.UpgradeShopModel.ItemState;

namespace Dwellory.Tools;

// Kitchens and their shops. Who has lost takes the help that is offered: boosts in stock, the recommended one for diamonds, a video's.
// After many losses they cook elsewhere for a while.
sealed partial class Habits
{
    const int LossesBeforeBreak = 6;

    LevelResult? lastTry;
    KitchenPlanner? planner;
    int triesToLose;

    static Rows CookingRows => new()
    {
        [typeof(UICookingMainController)] = static (player, _) => player.Cook(),
        [typeof(CookingLevelStartUIController)] = static (player, window) => player.StartLevel(window),
        [typeof(UICookingLevelPauseController)] = static (player, window) => player.TakePause(window),
        [typeof(UICookingExitController)] = static (player, window) =>
            (player.IsCurious || IsHopeless) && Finger.Tap("Exit/Button") || Leave(window),
        [typeof(GiveUpWarning)] = static (_, window) => Leave(window),
        [typeof(UICookingMoreguestController)] = static (player, window) =>
            player.TakeSecondChance((int)window.Get<UICookingMoreguestController>()!.BoostType) || Leave(window),
        [typeof(UICookingLevelFailedUIController)] = static (player, window) => player.TryAgain() || Leave(window),
        [typeof(UICookingCompleteRewardController)] = static (player, _) =>
            player.TapsOutOfCuriosity("ButtonGroup/WatchButton", Day) || Finger.Tap("ButtonGroup/ConfirmButton"),
        [typeof(UICookingBoostRecommendNoticeController)] = static (_, window) =>
            CanHave(window.Get<UICookingBoostRecommendNoticeController>()!.BoostId) && Finger.Tap("Bottom/RetryButton") || Finger.Tap("Bottom/MapButton"),
        [typeof(UICookingNoticeGetPropsController)] = static (player, window) =>
            player.TapsOutOfCuriosity("GetButton", Day) || !player.IsCurious && Finger.Tap("GetButton") || Leave(window),
        [typeof(UICookingBigMagicPuddingStoreController)] = static (player, window) =>
            player.TapsOutOfCuriosity("BigMagicPuddingStore/Button", Day) || Leave(window),
        [typeof(UpgradeCookerController)] = static (player, window) => player.Upgrade(window) || Leave(window),
    };

    /// <summary>Who loses a level on purpose gets on with each guest who comes or leaves.</summary>
    public int GuestsLeftWaiting => triesToLose > 0 && Level is { } level ? level.CustomerMgr.CustomerBornList.Count : 0;

    static LevelCollection? Level => GameGuideManager.Instance.LevelCollection;

    /// <summary>No level takes so long, unless a muffin holds a customer whose dish has no plate where nothing may be thrown away.</summary>
    static bool IsHopeless => Level is { SceneFsmGame.SceneTotalElapseTime: > 4 * Minute };

    bool TapsOutOfCuriosity(string path, int seconds) =>
        IsCurious && Aim.At(path) is { } point && IsDue(path, seconds) && Finger.Tap(point);

    /// <summary>
    /// A tap on an older restaurant opens its next level: for who can't win in the newest one, and after the ending for who left
    /// some behind.
    /// </summary>
    bool CookingErrands()
    {
        var newest = Player.GetMaxUnlockMapId();
        var older = Map.BuildingPoints.Values.Where(point => point.Config.UnlockMapId is > 0 and var map && map < newest).MaxBy(WrittenLevelsLeft);
        if (older is null || EnergyModel.Instance.IsEnergyEmpty()
            || !(Player.GetFailedLevelCount(Player.GetNextLevelId(newest)) >= LossesBeforeBreak && IsDue("another restaurant", Minute)
                || IsHillFinished && WrittenLevelsLeft(older) > 0 && IsDue("written levels", 10 * Minute)
                || IsCurious && IsDue("older restaurant", Day)))
            return false;
        return TapPoint(older);
    }

    static int WrittenLevelsLeft(DecorationBuildingPoint restaurant) =>
        Config.Maps.MapConfigDict[restaurant.Config.UnlockMapId].CopyConfigs.Count
            - LevelIds.NumberOf(Player.GetMaxPassedLevelId(restaurant.Config.UnlockMapId));

    bool StartLevel(Node window)
    {
        if (EnergyModel.Instance.IsEnergyEmpty())
            return Leave(window);
        if (window.FindDeep("CurrentUnLockState") is { ActiveInTree: true } && IsDue("upgrades", Minute)
            && Finger.Tap("UpgradeButton")
            || TapsOutOfCuriosity("UpgradeButton", Day) || TapsOutOfCuriosity("Target/Target1", Day))
            return true;
        var level = window.Get<CookingLevelStartUIController>()!.m_CookLevel;
        var (levelId, losses) = (level.m_LevelCfg.LevelId, triesToLose == 0 ? Player.GetFailedLevelCount(level.m_LevelCfg.LevelId) : 0);
        foreach (var (i, boost) in level.Boosts.Index())
        {
            var slot = $"MiddleBG/Boost{i + 1}";
            // Two losses bring a recommendation, and who loses again buys that boost.
            var helps = losses > 0 && boost.NoNeed is null && (boost.m_TheBoostState == WorldMoudule.BoostState.Enough
                || losses > 2 && boost.m_BoostConfig.Id == StoreUIModel.Instance.GetRecommendedBoostId(levelId) && CanHave(boost.m_BoostConfig.Id));
            if (window.FindDeep($"Boost{i + 1}")?.Find("checked") is { Active: false } && tapsInWindow < TriesOfGreen
                && (helps ? Finger.Tap(slot) : TapsOutOfCuriosity(slot, Day / 2)))
                return true;
        }
        return TapsOutOfCuriosity("ButtonGroup/PlayAdButton", Day) || Finger.Tap("ButtonGroup/PlayButton");
    }

    bool Cook()
    {
        hasCooked = true;
        if (Level is not { SceneFsmGame.IsPause: false } level)
            return false;
        var seconds = level.SceneFsmGame.SceneTotalElapseTime;
        if (level.LevelResult != lastTry)
        {
            (lastTry, planner) = (level.LevelResult, new KitchenPlanner(level));
            // Twice in a row, for only then a boost is recommended.
            triesToLose = IsCurious && level.LevelId > LevelIds.Of(1, 12) && IsDue("lose", 2 * Day)
                ? 2 : Math.Max(0, triesToLose - 1);
        }
        // Who has a muffin waits for ever, and has to be served even by a cook who means to lose.
        if (triesToLose > 0 && !level.CustomerMgr.CustomerBornList.Exists(static customer => customer.IsBigFoodNow))
            return false;
        var needsMuffin = Player.GetFailedLevelCount(level.LevelId) > 0 && Player.GetResourceAmount((int)BoostTypeEnum.E_BigFood) > 0
            && level.CustomerMgr.CustomerBornList.Count(static customer =>
                customer is { IsWaiting: true, CurrentProcess: < 0.7f }) > 1;
        return IsHopeless && Finger.Tap("PauseButton")
            || needsMuffin && IsDue("muffin", 30) && Finger.Tap("MuffinButton")
            || seconds > 10 && (TapsOutOfCuriosity("PauseButton", Day / 2) || TapsOutOfCuriosity("MuffinButton", 5 * Minute))
            || planner!.TapNext();
    }

    bool TakePause(Node window) => IsHopeless && Finger.Tap("Button/ExitButton")
        || TapsOutOfCuriosity("Boost/Boost4", Day) || TapsOutOfCuriosity("Button/ExitButton", 2 * Day) || GoOn(window);

    bool TakeSecondChance(int boost) => triesToLose != 1
        && (TapsOutOfCuriosity("WatchVideo/VideoButton", Day) || TapsOutOfCuriosity("Root/GetBuy", 7 * Day)
            || triesToLose == 0 && (Finger.Tap("ButtonOK")
                || Player.GetFailedLevelCount(Level!.LevelId) > 1 && (Finger.Tap("WatchVideo/VideoButton") || CanHave(boost) && Finger.Tap("ButtonBuy"))));

    // Who would leave the start window of the summer kitchen again goes home at once.
    bool TryAgain() => !EnergyModel.Instance.IsEnergyEmpty() && (!Level!.IsActivityRestaurant || CooksOnTheBeach)
        && Player.GetFailedLevelCount(Level.LevelId) % LossesBeforeBreak != 0
        && (triesToLose == 0 && (TapsOutOfCuriosity("Button/PlayAdButton", Day) || NeedsVideo && Finger.Tap("Button/PlayAdButton"))
            || Finger.Tap("Button/RetryButton"));

    /// <summary>The second loss brings a recommendation. Once that is used up, or didn't help, a video does.</summary>
    static bool NeedsVideo => Player.GetFailedLevelCount(Level!.LevelId) is > 2 and var losses
        && (losses > 4 || StoreUIModel.Instance.BoostCount(StoreUIModel.Instance.GetRecommendedBoostId(Level.LevelId)) == 0);

    static bool CanHave(int boost) => StoreUIModel.Instance.BoostCount(boost) > 0
        || Player.GetResourceAmount(ConstDefine.RESOURCE_GEM_ID) >= StoreUIModel.Instance.GetBoostConfig(boost)?.CostDiamond;

    /// <summary>Takes each step that is open. The curious also look at one item of every other state.</summary>
    bool Upgrade(Node shop) => shop.GetAllInTree<UpgradeCookerItemController>(hidden: false)
        .Select(static item => (item.Node, State: UpgradeShopModel.Instance.GetItemState(item.MapId, item.ItemId)))
        .OrderBy(static item => item.State switch { ItemState.EnableToUpgrade => 0, ItemState.UnableToUpgrade => 2, _ => 1 })
        .Any(item => (item.State == ItemState.EnableToUpgrade || IsCurious && IsDue($"item {item.State}", Day))
            && Finger.Tap(item.Node));
}

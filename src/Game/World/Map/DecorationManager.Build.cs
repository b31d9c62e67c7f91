using static Dwellory.Tables.ConstDefine;

namespace Dwellory;

/// <summary>
/// What is finished after the next login if the game stops in the middle of it. The name begins its key in the save.
/// </summary>
public enum ResumeEventType { Build = 1, LevelResult = 2 }

/// <summary>From the confirmed choice to the building that stands, and all that follows from it.</summary>
public sealed partial class DecorationManager
{
    const float PauseBeforeExperience = 0.5f, PauseAfterExperience = 0.3f;

    public enum BuildResult { Success, CostNotEnough, NetworkError }

    /// <param name="resourceId">What paid, or was to; 0 for a building that the player had.</param>
    /// <param name="cb">With a success: to be called when the caller's coins have flown.</param>
    public delegate void BuildCallBack(BuildResult result, int resourceId, Action? cb);

    /// <summary>What a confirmed choice cost and brought. The default is the change to a building that the player had.</summary>
    readonly record struct Purchase(int ResourceId, List<Proceeds>? Rewards, int Experience, bool IsFirstUnlock)
    {
        public bool IsUnlock => ResourceId != 0;
    }

    /// <summary>A confirmed choice is being paid or placed; another one is ignored until then.</summary>
    public bool IsBuilding { get; private set; }

    static UserDataMoudule Player => UserDataMoudule.Instance;

    /// <summary>Buys a building unless the player has it, and places it.</summary>
    /// <param name="controller">The main screen, to which the experience flies.</param>
    /// <param name="price_change">What a watched video takes off the price.</param>
    public void Build(
        DecorationBuildingPoint buildingPoint, DecorationBuilding building, UIWorldMainController? controller,
        BuildCallBack cb, int price_change)
    {
        if (!IsBuilding)
            Run(() => BuildChoice(buildingPoint, building, controller, cb, Math.Max(0, building.Config.Price - price_change)));
    }

    async Task BuildChoice(
        DecorationBuildingPoint point, DecorationBuilding building, UIWorldMainController? screen, BuildCallBack cb, int price)
    {
        Purchase purchase;
        string key;
        Action? arrived = null;
        IsBuilding = true;
        try
        {
            if (await Pay(building, price, cb) is not { } paid)
                return;

            // In the frame of the payment: whenever the game stops, the player has the coins or the building in its place.
            purchase = paid;
            var changed = point.StoreChoice(building.Id);
            if (purchase.IsFirstUnlock)
                point.Area.PromiseNotice();
            key = $"{ResumeEventType.Build}#{point.Id}#{building.Id}#{purchase.IsFirstUnlock}";
            Player.StorageCook.EventResumeData[key] = true;

            // The counters get what a new home level pays when it flies there, after the building has been placed.
            arrived = EffectManager.Instance.Expect(purchase.Rewards ?? []);
            UIRoot.Instance.AddTouchBlock();
            await OnScreen(screen, flown => cb(BuildResult.Success, purchase.ResourceId, flown));
            await point.Place(changed, purchase.IsUnlock);
            EndPreviewBuildingPoint();
            if (purchase.IsUnlock && screen is not null)
                await ShowExperience(screen, point, purchase);
        }
        finally
        {
            IsBuilding = false;
            arrived?.Invoke();
        }

        await Wait.Until(() => SceneFsm.IsAtHome);
        UIRoot.Instance.RemoveTouchBlock();
        if (purchase.IsUnlock)
            OnBuildFinishedStep(point, building, key, Player.StorageCook, purchase.IsFirstUnlock);
        else
            Player.StorageCook.EventResumeData.Remove(key);
    }

    /// <summary>Takes the price and gives the building. When that can't be, the caller is told and nothing comes back.</summary>
    async Task<Purchase?> Pay(DecorationBuilding building, int price, BuildCallBack cb)
    {
        var resource = building.Config.OpenResource;
        if (building.IsUnlock)
        {
            Report(HomeActionType.HomeBuildingChange, building);
            return default(Purchase);
        }
        if (!building.IsSold || Player.GetResourceAmount(resource) < price)
        {
            cb(BuildResult.CostNotEnough, resource, null);
            Report(HomeActionType.HomeBuildingBuy, building, "fail", "no_resource");
            if (resource == RESOURCE_BUILDING_COIN_ID)
                GameMain.App.WorldGuideBIMgr.SendBIOnce(GameEventType.GameEventFteFailBuildStart);
            return null;
        }
        if (resource == RESOURCE_FRIEND_COIN_ID && !await SpendFriendCoins(building, price))
        {
            cb(BuildResult.NetworkError, resource, null);
            Report(HomeActionType.HomeBuildingBuy, building, "fail", "network");
            return null;
        }

        var rewards = UnlockBuilding(building, out var experience, out var isFirstUnlock);
        if (resource != RESOURCE_FRIEND_COIN_ID)
            Player.CostResource(resource, price, ReasonOf(building), disEvent: true);
        Report(HomeActionType.HomeBuildingBuy, building, "success");
        return new Purchase(resource, rewards, experience, isFirstUnlock);
    }

    // The flow goes on within the answer, so the new balance and the building are saved together.
    async Task<bool> SpendFriendCoins(DecorationBuilding building, int price)
    {
        WaitingManager.Instance.OpenWindow(30, 1);
        PauseAll();
        DIZE.SendItemChangeEvent(Item.FriendCoin, price, (ulong)Player.FriendCoin, ReasonOf(building));
        var isSpent = false;
        await Called(answered => GameNetConnection.Instance.UseFriendCoin(price, success =>
        {
            isSpent = success;
            answered();
        }));
        WaitingManager.Instance.CloseWindow();
        ResumeAll();
        return isSpent;
    }

    /// <summary>Gives the player a building with its experience. What a new home level pays comes back.</summary>
    public List<Proceeds>? UnlockBuilding(DecorationBuilding building, out int homeExp, out bool isFirstUnlock)
    {
        (homeExp, isFirstUnlock) = (0, false);
        if (building.IsUnlock)
            return null;
        var point = building.BuildingPoint;
        isFirstUnlock = !point.HasBuilding;
        building.Unlock();
        homeExp = building.Config.HomeEXP + (isFirstUnlock ? point.Config.UnlockHomeEXP : 0);
        if (isFirstUnlock && point.Config.ReplaceDefaultAnimation != BuildingReplaceDefaultAnimation.PlayStory)
            point.Area.World.NpcBeHappy(point.Config.UnlockAnimIndex);
        return homeExp > 0 ? Player.AddHomeExp(homeExp, ReasonOf(building)) : null;
    }

    static async Task ShowExperience(UIWorldMainController screen, DecorationBuildingPoint point, Purchase purchase)
    {
        await Wait.RealSeconds(PauseBeforeExperience);
        if (!screen.Alive())
            return;
        await OnScreen(screen, shown =>
            screen.PlayAddExpAnimation(
                purchase.Experience, point.ConvertTipUIPosition(), Player.HomeExp, Player.HomeLevel, purchase.Rewards, shown));
        // The star rests on its counter for a moment, and a story hides the counters at once.
        await Wait.RealSeconds(PauseAfterExperience);
    }

    // ---- after the build

    /// <summary>
    /// Lets story, tasks, the area and offers answer a new building. True when a story has begun or a task is done.
    /// </summary>
    /// <param name="strEvent">The build's key in the save, which is removed at the very end: that may be minutes later.</param>
    public bool OnBuildFinishedStep(
        DecorationBuildingPoint buildingPoint, DecorationBuilding building, string strEvent, StorageCook storageCook,
        bool isFirstUnlock)
    {
        var story = GameMain.App.StoryMgr;
        var startsStory = story.OnBuildTrigger(buildingPoint.Id, building.Id);
        var completesTask = false;
        Run(async () =>
        {
            if (startsStory)
                await Called(released => story.OnStoryOccupyRelease += released);
            UIRoot.Instance.AddTouchBlock();
            await Called(next => completesTask = GameMain.App.MainTaskManager.OnDecorationBuildingPoint(buildingPoint, next));
            UIRoot.Instance.RemoveTouchBlock();
            buildingPoint.Area.RefreshState(null);
            buildingPoint.Area.World.WelcomeNpcs();
            await Wait.Until(static () => SceneFsm.IsAtHome && !Dues.Any);
            storageCook.EventResumeData.Remove(strEvent);
            OpenWhatFollows(buildingPoint, isFirstUnlock);
        });
        return startsStory || completesTask;
    }

    static void OpenWhatFollows(DecorationBuildingPoint point, bool isFirstUnlock)
    {
        GameMain.App.WorldMgr.RefreshBuildSign();
        if (point.Id == Config.Common.GlobalConfig.Day7BonusUnlockCondition)
            Day7BonusModel.Instance.OpenDay7BonusWithCheck(false, true);
        FirstPayModel.Instance.CheckFirstPayOpen();
        if (!isFirstUnlock)
            return;
        if (point.Config.UnlockMapId > 1 && Config.Worlds.GetWorldMapConfig(point.Config.UnlockMapId) is { } restaurant)
            UIManager.Instance.OpenWindow<NewRestaurantController>()?.SetData(restaurant, null);
        SalePackModel.Instance.OnUnlockBuildingPoint(point.Id);
    }

    /// <summary>Finishes what the last run has left undone. True when that starts a story or completes a task.</summary>
    public bool CheckResumeEvent()
    {
        var keys = Player.StorageCook.EventResumeData;
        var isBusy = false;
        foreach (var key in keys.Keys.ToList())
            switch (key.Split('#'))
            {
                case [nameof(ResumeEventType.Build), .. var build]:
                    isBusy |= ResumeBuild(key, build);
                    break;
                case [nameof(ResumeEventType.LevelResult), .. var level]:
                    if (!int.TryParse(level.FirstOrDefault(), out var levelId))
                        break;
                    // The key is written when a level begins: one that was never won has no story to tell.
                    var isWon = levelId <= Player.GetMaxPassedLevelId(LevelIds.MapOf(levelId));
                    isBusy |= isWon && GameMain.App.StoryMgr.OnResumeLevelResult(levelId);
                    if (isBusy || !isWon)
                        keys.Remove(key);
                    break;
                default:
                    keys.Remove(key);
                    break;
            }
        return isBusy;
    }

    bool ResumeBuild(string key, string[] parts) =>
        FindBuildingPoint(DecorationBuildingPoint.IdOf(parts.ElementAtOrDefault(0))) is { } point &&
        FindBuilding(DecorationBuildingPoint.IdOf(parts.ElementAtOrDefault(1))) is { } building &&
        OnBuildFinishedStep(
            point, building, key, Player.StorageCook, !bool.TryParse(parts.ElementAtOrDefault(2), out var isFirst) || isFirst);

    // ---- the edges of the flow

    /// <summary>Starts something that calls back; the flow goes on within that call.</summary>
    static Signal Called(Action<Action> start)
    {
        var called = new Signal();
        start(called.Finish);
        return called;
    }

    /// <summary>Waits for something that the main screen plays, but not beyond the screen's end.</summary>
    static Wait.Moment OnScreen(UIWorldMainController? screen, Action<Action> play)
    {
        var played = Called(play);
        return Wait.Until(() => played.IsDone || screen is { IsAlive: false });
    }

    static DIZE.ItemChangeReasonArgs ReasonOf(DecorationBuilding building) =>
        new(ItemChangeReason.Build) { data1 = building.Id.ToString() };

    static void Report(HomeActionType action, DecorationBuilding building, string? data1 = null, string? data2 = null) =>
        DIZE.SendHomeEvent(action, building.BuildingPoint.Area.Id, building.BuildingPoint.Id, building.Id, 0, data1, data2);
}

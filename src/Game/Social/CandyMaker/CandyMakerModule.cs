namespace Dwellory;

/// <summary>The candy maker makes one batch at a time; its clock starts again when the batch is collected. It needs no server.</summary>
public sealed class CandyMakerModule : ModuleBase
{
    const int FlyingCandies = 4;

    static readonly NoNeed jarIsFull = new("&key.UI_candy_no_room");

    DecorationBuildingPoint? candy, candyUpgrade;

    public static CandyMakerModule Instance => GameMain.App.ModuleMgr.FindModule<CandyMakerModule>();

    static UserDataMoudule Player => UserDataMoudule.Instance;

    /// <summary>Candies that wait in the maker.</summary>
    public int CurrentCandyMakerNum { get => Player.StorageCook.CandyMakerNum; set => Player.StorageCook.CandyMakerNum = value; }

    public int Level => Player.CandyMakerLevel;
    public int MaxLevel => Config.Decoration.GetCandyList().Count;

    /// <summary>The player has as many candies as the level allows.</summary>
    public bool IsFull => Room <= 0;

    /// <summary>How many more candies the player may collect.</summary>
    public int Room => GetCurrentLevelLimit() - Player.Candy;

    /// <summary>Why nobody should pay for a batch now: what doesn't fit into the jar is lost.</summary>
    public NoNeed? NoNeedOfBatch => Room < GetCurrentLevelProduce() ? jarIsFull : null;

    public bool EnableShow => Player.GetMaxUnlockLevelId() > Config.Common.GlobalConfig.HourlyBonusUnlockCondition;

    public void BindCandy(DecorationBuildingPoint point) => candy = point;

    public void BindCandyUpgrade(DecorationBuildingPoint point) => candyUpgrade = point;

    /// <summary>The row at a position, 0 for level 1; outside the table, the nearest one.</summary>
    public DecorationBuildingLevelConfig GetBuildingLevelConfig(int index) =>
        Config.Decoration.GetCandyList()[Math.Clamp(index, 0, MaxLevel - 1)];

    public int GetCurrentLevelProduce() => GetBuildingLevelConfig(Level - 1).RefillAmount;

    public int GetCurrentLevelLimit() => GetBuildingLevelConfig(Level - 1).Limit;

    /// <summary>Begins with a full machine.</summary>
    public void GenerateJob()
    {
        CurrentCandyMakerNum = GetCurrentLevelProduce();
        JobModule.Instance.UpdateJob(JobType.Candy, 0);
    }

    /// <summary>Credits a batch that was finished while the game was closed.</summary>
    public void CheckGenerateJob()
    {
        if (CurrentCandyMakerNum == 0)
            AddCandy();
    }

    /// <summary>The batch is done, and stays so if the clock has only been ahead.</summary>
    public void AddCandy()
    {
        CurrentCandyMakerNum += GetCurrentLevelProduce();
        JobModule.Instance.UpdateJob(JobType.Candy, 0);
        EventDispatcher.Instance.DispatchEvent(new CandyTreeNoticeEvent());
        if (EnableShow)
            EventDispatcher.Instance.DispatchEvent(new StoryCommonTriggerEvent(StoryTriggerType.CANDYMAKER_CANGET));
    }

    /// <summary>Starts the next batch.</summary>
    public void UpdateJob() => JobModule.Instance.UpdateJob(JobType.Candy, (ulong)Config.Common.GlobalConfig.CandyRunSeconds * 1000);

    /// <summary>A tap on the maker: collects the batch, or says what stands in the way.</summary>
    public void CheckCollect()
    {
        // What the guide has promised comes into a full jar, too.
        var isGuided = GameMain.App.WorldGuideMgr.IsRunning && CurrentCandyMakerNum > 0;
        if (!isGuided && (CurrentCandyMakerNum < 1 || IsFull))
            UIManager.Instance.OpenWindow<UICandyMakerBuyController>()?.UpdateContent(full: CurrentCandyMakerNum > 0);
        else if (!isGuided && CurrentCandyMakerNum > Room)
            UIManager.Instance.OpenWindow<UICandyMakerGetWarningController>();
        else
        {
            Collect(-1);
            GameMain.App.WorldGuideBIMgr.SendBIOnce(GameEventType.GameEventFteTapClaimCandy);
        }
    }

    /// <param name="num">How many the player gets; below 1 for the whole batch. The rest of the batch is lost.</param>
    public void Collect(int num)
    {
        var reason = new DIZE.ItemChangeReasonArgs(ItemChangeReason.HourlyBonus) { data1 = $"{ConstDefine.RESOURCE_CANDY_ID}" };
        Player.AddResource(ConstDefine.RESOURCE_CANDY_ID, num < 1 ? CurrentCandyMakerNum : num, reason, disEvent: false);
        CurrentCandyMakerNum = 0;
        UpdateJob();
        EventDispatcher.Instance.DispatchEvent(new CandyTreeNoticeEvent());

        if (UIManager.Instance.GetUIWindow<UIWorldMainController>() is not { } screen || candy?.CurrentBuilding is not { } maker)
            return;
        candy.CandyNotice?.Hide();
        screen.AotoPlayFlyAddRewardAnimation(ConstDefine.RESOURCE_CANDY_ID, FlyingCandies, maker.CollectTipUIPosition(), () =>
        {
            candy.CandyNotice?.Show();
            EventDispatcher.Instance.DispatchEvent(new StoryCommonTriggerEvent(StoryTriggerType.CANDYMAKER_GETTED));
        });
    }

    /// <summary>Fills the maker at once. A bought batch takes the place of a waiting one.</summary>
    public void InstantBuy()
    {
        GenerateJob();
        EventDispatcher.Instance.DispatchEvent(new CandyTreeNoticeEvent());
    }

    /// <summary>Raises the level, for which the caller has paid, and adds a new batch to what waits in the maker.</summary>
    public void Upgrade()
    {
        var waiting = CurrentCandyMakerNum;
        Player.CandyMakerLevel++;
        InstantBuy();
        CurrentCandyMakerNum += waiting;
        RefreshShow();
        candyUpgrade?.RefreshBuildSign(false);
        candy?.RefreshBuildSign(true);
        candy?.PlayCandyMakerUpgradeAnimation(() =>
        {
            candy.RefreshBuildSign(false);
            UIFriendTreeLevelUpController.Announce(GetBuildingLevelConfig(Level - 1));
        });
    }

    public void RefreshShow()
    {
        candy?.RefreshShow();
        candyUpgrade?.RefreshShow();
    }
}

/// <summary>The batch in the candy maker has changed.</summary>
public sealed class CandyTreeNoticeEvent() : BaseEvent("UPDATE_CANDY_NOTICE");

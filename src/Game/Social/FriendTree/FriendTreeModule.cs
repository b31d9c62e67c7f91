namespace Dwellory;

/// <summary>
/// The friend tree, whose friend coins the player knows as apples. The server grows them and keeps the level; the game asks it
/// to unlock, collect and upgrade, and shows what its bag says.
/// </summary>
public sealed class FriendTreeModule : ModuleBase
{
    /// <summary>The tree wakes when this point opens.</summary>
    const int GatePoint = 3100560;

    /// <summary>The story that wakes it.</summary>
    const int WakingStory = 10111201;

    Dictionary<int, DecorationBuildingLevelConfig> levels = [];
    bool isCollecting;

    public static FriendTreeModule Instance => GameMain.App.ModuleMgr.FindModule<FriendTreeModule>();

    static UserDataMoudule Player => UserDataMoudule.Instance;

    public DecorationBuildingPoint? FriendTree { get; private set; }
    public DecorationBuildingPoint? FriendTreeUpgrade { get; private set; }

    /// <summary>The tree has woken here and the server does not know yet. Not saved: <see cref="CheckUnlock"/> makes up for it.</summary>
    public bool CacheSendUnlock { get; private set; }

    public int MaxLevel { get; private set; }
    public int Level => Player.FriendTreeLevel;

    /// <summary>Fertilizer has no more use.</summary>
    public bool IsFullyGrown => MaxLevel > 0 && Level >= MaxLevel;

    [NotUsed] public int Limit => GetBuildingLevelConfig(Level).Limit;

    /// <summary>The friend coins that hang on the tree.</summary>
    public int FriendTreeCoinsNum
    {
        get => Player.StorageCook.FriendTreeCoins;
        set
        {
            if (value > 0 && value > FriendTreeCoinsNum && IsUnlock())
                TellStories(StoryTriggerType.FRIENDTREE_COLLDOWN);
            Player.StorageCook.FriendTreeCoins = value;
        }
    }

    /// <summary>The level of the tree on the screen, which may be another player's.</summary>
    public int FriendTreeDisplayLevel => SceneFsm.mInstance.GetCurrSceneType() switch
    {
        SceneType.Visit => VisitFriendMoudule.Instance.m_VisitFriendTreeLv,
        SceneType.Steal => StealModule.Instance.m_StealFriendTreeLv,
        _ => Level,
    };

    public override void OnEnable() => CacheSendUnlock = isCollecting = false;

    public void BindFriendTree(DecorationBuildingPoint point) => FriendTree = point;

    public void BindFriendTreeUpgrade(DecorationBuildingPoint point) => FriendTreeUpgrade = point;

    /// <summary>It has woken here, whether or not the server knows.</summary>
    public bool IsAwake => IsUnlock() || CacheSendUnlock;

    public bool IsUnlock() => Player.GetResourceAmount(ConstDefine.RESOURCE_TAG_FRIENDTREE_UNLOCK) > 0;

    // ---- levels

    /// <summary>The row of a level; for one that the table lacks, the nearest row.</summary>
    public DecorationBuildingLevelConfig GetBuildingLevelConfig(int level) =>
        levels.Values.MinBy(row => Math.Abs((long)row.Level - level)) ?? new();

    public void InitServerConfig(IEnumerable<SGetInit.Types.ServerConfig.Types.FriendTokenLevel> rows) =>
        SetLevels(rows.Select(static row => new DecorationBuildingLevelConfig
        {
            Level = (int)row.Level,
            ProduceId = (int)row.ProduceId,
            Limit = (int)row.Limit,
            RefillTime = (int)row.RefillTime,
            RefillAmount = (int)row.RefillAmount,
            PriceId = (int)row.PriceId,
            Price = (int)row.Price,
        }));

    /// <summary>Goes by the game's own table while there is no server.</summary>
    public void InitFakeConfig() => SetLevels(Config.Decoration.FriendTreeLevelList);

    void SetLevels(IEnumerable<DecorationBuildingLevelConfig> rows)
    {
        levels = [];
        foreach (var row in rows)
            levels[row.Level] = row;
        MaxLevel = Math.Max(MaxLevel, levels.Keys.DefaultIfEmpty().Max());
    }

    /// <summary>Asks the server for the next level. Its claim spends the fertilizer.</summary>
    public void Upgrade(Action<bool>? cb)
    {
        // An upgrade whose answer was lost is finished first: the bag may show its level already.
        var open = OpenClaims.Of<TreeUpgradeClaim>().FirstOrDefault();
        if (open is null && Level >= MaxLevel)
        {
            cb?.Invoke(false);
            return;
        }
        GameNetConnection.Instance.UpgradeFreeTree(open ?? new(Level + 1, GetBuildingLevelConfig(Level).Price), success =>
        {
            if (success)
                ShowUpgrade();
            cb?.Invoke(success);
        });
    }

    void ShowUpgrade()
    {
        FriendTree?.RefreshBuildSign(true);
        FriendTreeUpgrade?.RefreshShow();
        FriendTree?.PlayFriendTreeUpgradeAnimatin(() =>
        {
            FriendTree.RefreshBuildSign(false);
            UIFriendTreeLevelUpController.Announce(GetBuildingLevelConfig(Level));
        });
    }

    // ---- unlocking and collecting

    /// <summary>
    /// Wakes the tree, and tells the server at once, if its story has not done so. It sleeps on while that may still come, and
    /// keeps its apples while a guide is to point at them.
    /// </summary>
    public void CheckUnlock()
    {
        var stories = GameMain.App.StoryMgr;
        var isStoryToCome = (Player.StorageCook.EventResumeData.Count > 0 || stories.HasDue) && !stories.IsStoryFinished(WakingStory);
        if (IsUnlock() || isStoryToCome || GameMain.App.DecorationMgr.FindBuildingPoint(GatePoint) is not { IsUnlocked: true })
            return;
        Unlock();
        if (!GameMain.App.WorldGuideMgr.HasDue)
            Collect(fly: false);
    }

    /// <summary>A story wakes the tree. The server hears of it with the player's first tap.</summary>
    public void GuideUnlock() => Unlock();

    public void Unlock()
    {
        if (IsUnlock())
            return;
        FriendTreeCoinsNum = Config.Common.GlobalConfig.InitialFriendTreeCoin;
        FriendTree?.RefreshShow();
        FriendTree?.RefreshFriendTree(1);
        CacheSendUnlock = true;
    }

    /// <summary>A tap on the tree or its bubble.</summary>
    public void Collect(bool fly)
    {
        if (!CacheSendUnlock)
        {
            RealCollect();
            return;
        }
        Pick(GameNetConnection.Instance.UnlockFriendTree, () =>
        {
            CacheSendUnlock = false;
            Player.SetResourceAmount(ConstDefine.RESOURCE_TAG_FRIENDTREE_UNLOCK, 1, dispathEvent: true);
            FriendTreeUpgrade?.RefreshShow();
            RefreshFriendTreeCoins();
            if (fly)
                FlyCoins(Config.Common.GlobalConfig.InitialFriendTreeCoin);
            else
                TellStories(StoryTriggerType.FRIENDTREE_GETTED);
        });
    }

    public void RealCollect()
    {
        var hanging = FriendTreeCoinsNum;
        if (hanging > 0)
            Pick(GameNetConnection.Instance.CollectFriendCoins, () => OnCollectFinished(hanging, 0));
        else
            Questions.Tell(new NoticeUIData
            {
                DescString = LocalizationManager.Instance.GetLocalizedString("&key.UI_friendlytree_claim_cd"),
                OKCallback = Level < MaxLevel ? static () => UIManager.Instance.OpenWindow<UIFriendTreeController>() : null,
            });
    }

    /// <summary>As many apples fly as have left the tree's picture.</summary>
    public void OnCollectFinished(int preFriendTreeCoinsNum, int friendTreeCoinsNum)
    {
        FlyCoins(ApplesShown(preFriendTreeCoinsNum) - ApplesShown(friendTreeCoinsNum));
        RefreshFriendTreeCoins();

        int ApplesShown(int coins) => FriendTree?.CalculateDisplayApple(CalculatePercent(coins)) ?? 0;
    }

    /// <summary>One request at a time: the second half of a double click asks nothing.</summary>
    void Pick(Action<Action<bool>> request, Action picked)
    {
        if (isCollecting)
            return;
        isCollecting = true;
        request(success =>
        {
            isCollecting = false;
            if (success)
                picked();
            else
                NoticeController.TellNoNetwork();
        });
    }

    void FlyCoins(int count)
    {
        if (UIManager.Instance.GetUIWindow<UIWorldMainController>() is not { } screen
            || FriendTree is not { CurrentBuilding: { } tree } point)
            return;
        point.FriendTreeNotice?.Hide();
        screen.PlayAddFriendCoinAnimation(count, tree.CollectTipUIPosition(), Landed, point.FriendTreeIconList);

        void Landed()
        {
            point.FriendTreeNotice?.Show();
            TellStories(StoryTriggerType.FRIENDTREE_GETTED);
        }
    }

    static void TellStories(int trigger) => EventDispatcher.Instance.DispatchEvent(new StoryCommonTriggerEvent(trigger));

    // ---- the picture

    /// <summary>How full the player's tree is with so many coins, from 0 to 1.</summary>
    public float CalculatePercent(float coins) => Fill(coins, Level);

    /// <summary>Hangs the apples into the tree that the scene shows. The player's own sleeps with a full crown.</summary>
    public void RefreshFriendTreeCoins()
    {
        if (FriendTree is null)
            return;
        var (visit, steal) = (VisitFriendMoudule.Instance, StealModule.Instance);
        float? fill = SceneFsm.mInstance.GetCurrSceneType() switch
        {
            SceneType.World => IsUnlock() ? CalculatePercent(FriendTreeCoinsNum) : 1,
            SceneType.Visit => visit.m_VisitFriendTreeUnlock ? Fill(visit.m_VisitFriendTreeAppleAmount, visit.m_VisitFriendTreeLv) : 0,
            SceneType.Steal => Fill(steal.m_StealFriendTreeAppleAmount, steal.m_StealFriendTreeLv),
            _ => null,
        };
        if (fill is not null)
            FriendTree.RefreshFriendTree(fill.Value);
    }

    float Fill(float coins, int level) => GetBuildingLevelConfig(level).Limit is > 0 and var limit ? Math.Min(coins / limit, 1) : 0;
}

/// <summary>Something about the friend tree has changed.</summary>
public sealed class FriendTreeNoticeEvent() : BaseEvent("UPDATE_FRIEND_TREE_NOTICE");

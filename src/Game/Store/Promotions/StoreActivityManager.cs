namespace Dwellory;

/// <summary>The server's promotions on the store's own packs: buy some and get one free, or get the next one cheaper.</summary>
public sealed class StoreActivityManager : Manager<StoreActivityManager>
{
    public const string SECOND_DISCOUNT = "SECOND_DISCOUNT", BUY_GET_FREE = "BUY_GET_FREE";

    /// <summary>Accepted and stored, but never offered.</summary>
    public const string HANDSEL_MULTIPLES = "HANDSEL_MULTIPLES", BUY_GET_SPIN = "BUY_GET_SPIN";

    public const int StoreActivityState_Doing = 1, StoreActivityState_WaitGetReward = 2, StoreActivityState_Complete = 3;
    public const int StoreActivityOpenType_UnlockBuildingPoint = 1;

    const float LongestWait = 30;

    static readonly Dictionary<string, JobType> jobs = new()
    {
        [HANDSEL_MULTIPLES] = JobType.StoreActivity_HANDSEL_MULTIPLES,
        [SECOND_DISCOUNT] = JobType.StoreActivity_SECOND_DISCOUNT,
        [BUY_GET_FREE] = JobType.StoreActivity_BUY_GET_FREE,
        [BUY_GET_SPIN] = JobType.StoreActivity_BUY_GET_SPIN,
    };

    readonly List<StorageStoreActivityConfig> live = [];

    // From the cheaper partner's shop row to the row that it stands in for.
    readonly Dictionary<int, int> baseOfPartner = [];

    bool isClaiming;

    static StorageStoreActivity Saved => StorageManager.Instance.GetStorage<StorageCook>().StoreActivity;

    /// <summary>How far the player has come in a promotion.</summary>
    /// <param name="State">None before the first purchase.</param>
    public sealed record Progress(StorageStoreActivityConfig Config, StorageStoreActivityState? State)
    {
        public int PurchaseCount => State?.PurchaseCount ?? 0;

        /// <summary>The free pack or the cheaper partner waits.</summary>
        public bool IsEarned => State?.State == StoreActivityState_WaitGetReward;
    }

    public override void InitImmediately() => this.Listen<JobCompleteEvent>(done =>
    {
        if (jobs.ContainsValue(done.Job.JobType))
            TellChange();
    });

    public void Clean()
    {
        live.Clear();
        baseOfPartner.Clear();
    }

    public static JobType FindJobType(string type) => jobs.GetValueOrDefault(type);

    public static string TypeOf(JobType jobType) => jobs.FirstOrDefault(pair => pair.Value == jobType).Key ?? "";

    /// <summary>The id of the type's first promotion; without one, the type itself.</summary>
    public string FindActivityID(string type) =>
        Saved.SaleConfigDict.Values.FirstOrDefault(sale => sale.SaleType == type)?.SaleId ?? type;

    public string FindActivityID(JobType jobType) => FindActivityID(TypeOf(jobType));

    /// <summary>Promotions rest while first pay is on offer.</summary>
    public bool IsRunning(JobType jobType) =>
        !FirstPayModel.Instance.IsRunning && JobModule.Instance.GetJob(jobType)?.IsRuning() == true;

    [NotUsed] public bool IsOpening(JobType jobType) => IsRunning(jobType);

    /// <summary>Fetches the promotions. Without an answer those of the last time go on.</summary>
    public void RequestActivityFromServer() => IServerClient.Current.Send<CGetShopConfig, SGetShopConfig>(
        new CGetShopConfig
        {
            Platform = Platform.Google,
            Version = ulong.TryParse($"{AssetConfigController.Instance.VersionCode}", out var version) ? version : 0,
        },
        reply =>
        {
            Saved.SaleConfigDict.Clear();
            foreach (var sale in reply.ShopSaleConfigs)
                Saved.SaleConfigDict[sale.ShopSaleInsId] = ToRecord(sale);
            RefreshAllActivity();
        },
        (error, message, _) =>
        {
            DebugUtil.LogError("StoreActivityManager.RequestActivityFromServer failed: [{0}], [{1}]", error, message);
            RefreshAllActivity();
        });

    static StorageStoreActivityConfig ToRecord(ShopSaleConfig sale) => new()
    {
        SaleId = sale.ShopSaleInsId,
        ProductId = (int)sale.ShopItemId,
        SaleType = sale.ShopSaleType,
        SaleData1 = sale.ShopSaleData1,
        SaleData2 = sale.ShopSaleData2,
        SaleData3 = sale.ShopSaleData3,
        StartTime = sale.StartTime,
        EndTime = sale.EndTime,
        ManualEnd = sale.ManualEnd,
        DisplayStyle = sale.DisplayStyle,
        OpenType = sale.OpenType,
        OpenParam = sale.OpenParam,
        Config = sale.Config,
    };

    /// <summary>Decides which promotions are live, and lets each type's job run until the last of them ends.</summary>
    public void RefreshAllActivity()
    {
        Clean();
        var now = IServerClient.Current.GetServerTime();
        foreach (var sale in Saved.SaleConfigDict.Values.Where(static sale => !IsComplete(sale)))
        {
            if (sale.SaleType == SECOND_DISCOUNT)
                baseOfPartner[sale.SaleData3] = sale.ProductId;
            if (sale.SaleType is SECOND_DISCOUNT or BUY_GET_FREE && now >= sale.StartTime && IsUnlocked(sale))
                live.Add(sale);
        }
        foreach (var (type, job) in jobs)
        {
            var end = live.Where(sale => sale.SaleType == type).Select(static sale => sale.EndTime).Append(now).Max();
            JobModule.Instance.UpdateJob(job, end - now);
        }
        TellChange();
    }

    /// <summary>A condition that can't be read keeps nobody out.</summary>
    static bool IsUnlocked(StorageStoreActivityConfig sale)
    {
        var parameters = sale.OpenParam.Split(',');
        foreach (var (i, text) in sale.OpenType.Split(',').Index())
        {
            if (!int.TryParse(text, out var type) || type != StoreActivityOpenType_UnlockBuildingPoint)
                continue;
            if (!int.TryParse(parameters.ElementAtOrDefault(i), out var id)
                || GameMain.App.DecorationMgr.FindBuildingPoint(id) is not { } point)
                DebugUtil.LogError("RefreshActivity error: OpenParam names no building point: " + sale.OpenParam);
            else if (!point.HasAndUnlockedBuilding)
                return false;
        }
        return true;
    }

    /// <summary>The running promotion of a type in which a pack takes part; null when there is none.</summary>
    public Progress? CheckStoreActivityItem(ShopConfig shopConfig, string type) =>
        live.Find(sale => sale.ProductId == shopConfig.Id && sale.SaleType == type && !IsComplete(sale)) is { } found
        && IsRunning(FindJobType(type))
            ? new(found, StateOf(found))
            : null;

    /// <summary>The running promotions for which a purchase of a pack would count now.</summary>
    public List<Promotion> PromotionsOn(ShopConfig pack) =>
    [
        .. live.Where(sale => sale.ProductId == pack.Id && !IsComplete(sale) && IsRunning(FindJobType(sale.SaleType)))
            .Select(static sale => new Promotion(
                sale.SaleId, sale.SaleType, sale.SaleType == SECOND_DISCOUNT ? sale.SaleData1 - 1 : sale.SaleData1)),
    ];

    /// <summary>Counts a pack that was bought.</summary>
    /// <param name="promotions">Those that ran when the purchase began; null if that is not known.</param>
    public void OnGetProduct(ShopConfig shopConfig, List<Promotion>? promotions = null)
    {
        if (baseOfPartner.TryGetValue(shopConfig.Id, out var baseId))
        {
            live.FindAll(sale => sale.ProductId == baseId).ForEach(CompleteIfEarned);
            CheckStoreActivityFinished(SECOND_DISCOUNT);
        }
        else
            (promotions ?? PromotionsOn(shopConfig)).ForEach(promotion => Count(promotion, shopConfig));
        TellChange();
    }

    static void CompleteIfEarned(StorageStoreActivityConfig sale)
    {
        if (StateOf(sale) is { State: StoreActivityState_WaitGetReward } state)
            state.State = StoreActivityState_Complete;
    }

    static void Count(Promotion promotion, ShopConfig pack)
    {
        if (!Saved.SaleStateDict.TryGetValue(promotion.Id, out var state))
            Saved.SaleStateDict[promotion.Id] = state = new() { ProductId = pack.Id, State = StoreActivityState_Doing };
        state.PurchaseCount++;
        if (state.State != StoreActivityState_Doing || state.PurchaseCount < promotion.Purchases)
            return;
        state.State = StoreActivityState_WaitGetReward;
        if (promotion.Type == BUY_GET_FREE)
            Dues.Add(new FreePackDue(promotion.Id, pack.Product_Id));
    }

    /// <summary>Hands out the free pack that was earned. After an error it can be claimed again.</summary>
    public void ClaimActivityBonus(ShopConfig shopConfig, string type)
    {
        if (isClaiming || CheckStoreActivityItem(shopConfig, type) is not { IsEarned: true } progress)
            return;
        Claim(new PayBonusClaim(progress.Config.SaleId, shopConfig.Product_Id, type), isPaid =>
        {
            if (!isPaid)
                NoticeController.Tell("&key.UI_cannot_connect_to_google_play");
        });
    }

    /// <summary>Whether the free pack of a promotion still waits to be taken.</summary>
    internal static bool IsWaiting(string saleId) =>
        Saved.SaleStateDict.GetValueOrDefault(saleId) is { State: StoreActivityState_WaitGetReward };

    /// <summary>Claims a free pack and shows it.</summary>
    /// <param name="ended">Hears whether it was paid, when the player has seen it.</param>
    /// <param name="words">The key of a notice that tells why it comes.</param>
    internal void Claim(PayBonusClaim claim, Action<bool> ended, string? words = null)
    {
        if (StoreUIModel.FindRow(claim.ProductId) is not { } pack)
            ended(false);
        else if (pack.ProductType == (int)ProductType.Diamonds)
        {
            Grant(claim);
            Show();
        }
        else
        {
            isClaiming = true;
            WaitingManager.Instance.OpenWindow(LongestWait, 0);
            GameNetConnection.Instance.ClaimPayBonus(claim, isPaid =>
            {
                isClaiming = false;
                WaitingManager.Instance.CloseWindow();
                if (isPaid)
                    Show();
                else
                    ended(false);
            });
        }

        void Show()
        {
            if (words is null)
                ShowPack();
            else
                NoticeController.Tell(words, ShowPack);
        }

        void ShowPack() => CommonGetRewardController.Open([PackOf(pack)], () => ended(true));
    }

    internal void Grant(PayBonusClaim claim)
    {
        if (Saved.SaleStateDict.TryGetValue(claim.SaleId, out var state))
            state.State = StoreActivityState_Complete;
        TellChange();
        if (StoreUIModel.FindRow(claim.ProductId) is { } pack)
            UserDataMoudule.Instance.Grant([PackOf(pack)], new(ItemChangeReason.Iap) { data1 = claim.ProductId });
        CheckStoreActivityFinished(claim.SaleType);
    }

    static Proceeds PackOf(ShopConfig pack) => new(
        pack.ProductType == (int)ProductType.Diamonds ? ConstDefine.RESOURCE_GEM_ID : ConstDefine.RESOURCE_SPIN_ENERGY_ID, pack.Amount);

    /// <summary>Ends a type's job early when every stored promotion is complete.</summary>
    public void CheckStoreActivityFinished(string type)
    {
        if (!Saved.SaleConfigDict.Values.All(IsComplete))
            return;
        JobModule.Instance.UpdateJob(FindJobType(type), 0);
        TellChange();
    }

    /// <summary>
    /// Opens a running promotion's window, once in 24 hours. While the free pack's cools down, the discount's waits too.
    /// </summary>
    public bool OpenStoreActivityWithCheck()
    {
        var job = Array.Find([JobType.StoreActivity_BUY_GET_FREE, JobType.StoreActivity_SECOND_DISCOUNT], IsRunning);
        return job != default && StorePromotionWindow.PopUp(job, coolDown: job + (int)JobType.StoreActivityPopCD_Extra);
    }

    /// <summary>Reports what the player did with a promotion's button.</summary>
    public void SendBI(JobType jobType, OpsEventAction action) => DIZE.SendEvent(new OpsEvent
    {
        EventId = FindActivityID(jobType),
        EventType = OpsEventType.StoreSale,
        EventAction = action,
        Data1 = "lobby",
        Data2 = TypeOf(jobType),
    });

    static StorageStoreActivityState? StateOf(StorageStoreActivityConfig sale) => Saved.SaleStateDict.GetValueOrDefault(sale.SaleId);

    static bool IsComplete(StorageStoreActivityConfig sale) => StateOf(sale)?.State == StoreActivityState_Complete;

    static void TellChange() => EventDispatcher.Instance.DispatchEvent(new StoreActivityRefreshEvent());
}

/// <summary>The free pack of a promotion.</summary>
public sealed record PayBonusClaim(string SaleId, string ProductId, string SaleType) : Claim
{
    public override void Settle(Google.Protobuf.ByteString reply) => StoreActivityManager.Instance.Grant(this);
}

/// <summary>A free pack that the player has earned and not taken in the store. The promotion may be over.</summary>
public sealed record FreePackDue(string SaleId, string ProductId) : Due
{
    PayBonusClaim Claim => new(SaleId, ProductId, StoreActivityManager.BUY_GET_FREE);

    // Without an answer it is asked for again at the next homecoming; a refusal is final.
    public override bool IsTold() => !OpenClaims.Of<PayBonusClaim>().Contains(Claim);

    public override async Task Tell()
    {
        if (StoreActivityManager.IsWaiting(SaleId))
            await Wait.Answer<bool>(answer => StoreActivityManager.Instance.Claim(Claim, answer, "&key.UI_offer_free_pack"));
    }
}

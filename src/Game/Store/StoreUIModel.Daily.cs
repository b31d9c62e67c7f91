namespace Dwellory;

/// <summary>The two lists that are drawn anew each day: the daily deal for diamonds, and the daily sale for money.</summary>
public sealed partial class StoreUIModel
{
    public const int DealOpen = 0, DealTaken = 1;

    const int MostDeals = 4;

    // Positions in the table of groups, counted from 1.
    static readonly int[] dealPositions = [1, 2, 5, 3, 4];

    public static StorageStore Daily => Save.StoreData;

    public override void InitImmediately() => this.Listen<JobCompleteEvent>(OnJobComplete);

    public void OnJobComplete(JobCompleteEvent e)
    {
        if (e.Job.JobType == JobType.DailySale)
            GenerateDailySale();
        else if (e.Job.JobType == JobType.DailySalePurchase)
            GenerateDailyPurchaseSale();
    }

    /// <summary>Draws the lists anew whose time is over.</summary>
    public void CheckGenerateDailySale()
    {
        if (IsOver(JobType.DailySale) || Daily.DailySaleData.Count == 0)
            GenerateDailySale();
        if (IsOver(JobType.DailySalePurchase) || Daily.DailySalePurchaseData.Count == 0)
            GenerateDailyPurchaseSale();

        static bool IsOver(JobType type) => JobModule.Instance.GetJob(type)?.IsRuning() != true;
    }

    public void GenerateDailySale()
    {
        RestartUntilRefresh(JobType.DailySale);
        var slots = Daily.DailySaleData;
        slots.Clear();
        foreach (var position in dealPositions.TakeWhile(_ => slots.Count < MostDeals))
        {
            if (Config.Common.ShopDailySaleGroupConfigs.ElementAtOrDefault(position - 1) is not { } group
                || group.BindActivityType != 0 && !ActivityModel.Instance.IsRunning((EActivityType)group.BindActivityType)
                || RandomDailySaleConfig(Config.Common.ShopDailySaleConfigs, group.GroupType) is not { } row)
                continue;
            // An activity's item takes the place of the one before it.
            if (group.BindActivityType != 0 && slots.Count > 0)
                slots.RemoveAt(slots.Count - 1);
            slots.Add(new StorageDailySale { Id = row.Id });
        }
        EventDispatcher.Instance.DispatchEvent(new DailySaleRefreshEvent());
    }

    public void GenerateDailyPurchaseSale()
    {
        RestartUntilRefresh(JobType.DailySalePurchase);
        Daily.DailySalePurchaseData.Clear();
        foreach (var group in Config.Common.ShopDailyBundleGroupConfigs)
            if (RandomDailySaleConfig(Config.Common.ShopDailyBundleConfigs, group.GroupType) is { } row)
                Daily.DailySalePurchaseData.Add(new StorageDailySale { Id = row.Id });
        Daily.DailySalePurchaseCount = 0;
    }

    static void RestartUntilRefresh(JobType type)
    {
        var now = (long)IServerClient.Current.GetServerTime();
        JobModule.Instance.UpdateJob(type, (ulong)(ShopDay.NextRefresh(Config.Common.GlobalConfig, now) - now));
    }

    public ShopDailySaleConfig? RandomDailySaleConfig(List<ShopDailySaleConfig> configList, int groupType) =>
        Draw(configList.FindAll(row => row.GroupType == groupType && NoNeedOf(row) is null), static row => row.ItemWeight);

    /// <summary>Why nobody should pay for a deal; it may have been drawn before that was so.</summary>
    public static NoNeed? NoNeedOf(ShopDailySaleConfig row) => Proceeds.Parse(row.Content).Select(UserDataMoudule.NoNeedOf).FirstOrDefault();

    /// <summary>A row as this player can buy it: of pieces only those that are missing, for their share of the price.</summary>
    public static ShopDailySaleConfig DealOf(ShopDailySaleConfig row) =>
        Proceeds.Parse(row.Content) is [var goods] && UserDataMoudule.UsableOf(goods) is > 0 and var usable && usable < goods.m_Amount
            ? new()
            {
                Id = row.Id, GroupType = row.GroupType, ItemWeight = row.ItemWeight, Name = row.Name,
                Price = (int)Math.Ceiling((double)row.Price * usable / goods.m_Amount), Content = $"{goods.m_ResourceId},{usable}",
            }
            : row;

    /// <summary>Draws a group, and then one of its rows.</summary>
    public ShopDailySaleConfig? RandomDailySaleConfig(List<ShopDailySaleConfig> configList,
        List<ShopDailySaleGroupConfig> groupConfigList) =>
        Draw(groupConfigList, static group => group.GroupWeight) is { } drawn
            ? RandomDailySaleConfig(configList, drawn.GroupType) : null;

    static T? Draw<T>(List<T> rows, Func<T, int> weightOf) where T : class
    {
        var rest = Stage.Random.NextDouble() * rows.Sum(weightOf);
        return rows.Find(row => (rest -= weightOf(row)) <= 0);
    }

    /// <summary>The slots of a list with their rows. A slot whose row has left the table is passed over.</summary>
    public static List<(ShopDailySaleConfig Row, StorageDailySale Slot)> WithRows(
        IEnumerable<StorageDailySale> slots, List<ShopDailySaleConfig> rows) =>
        [.. slots.Join(rows, static slot => slot.Id, static row => row.Id, static (slot, row) => (DealOf(row), slot))];

    [NotUsed] public void RefreshDailyDealRedPoint() => RedPointCenter.Instance.Refresh("dailyDeal");

    /// <summary>Whether one of today's deals holds some of this.</summary>
    public static bool SellsToday(int resourceId) => WithRows(Daily.DailySaleData, Config.Common.ShopDailySaleConfigs)
        .Exists(deal => deal.Slot.State == DealOpen && Proceeds.Parse(deal.Row.Content).Any(goods => goods.m_ResourceId == resourceId));

    /// <summary>A free deal waits for somebody who cooks already.</summary>
    public bool HasFreeDeal =>
        GameMain.App.DecorationMgr.FindBuildingPoint(Config.Common.GlobalConfig.CookingUnlockCondition) is { HasAndUnlockedBuilding: true }
        && WithRows(Daily.DailySaleData, Config.Common.ShopDailySaleConfigs)
            .Exists(static deal => deal is { Row.Price: 0, Slot.State: DealOpen });
}

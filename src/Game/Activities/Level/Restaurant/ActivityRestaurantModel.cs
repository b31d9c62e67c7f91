namespace Dwellory;

/// <summary>An extra restaurant without an end and without upgrades, whose won levels pay the beach party's currency.</summary>
public sealed class ActivityRestaurantModel : ActivityEntityBaseModel<ActivityRestaurantModel>
{
    public const int BEACH_PARTY_ACTIVITY_MAX_SECTION = 4;

    protected override OpsEventType ReportedAs => OpsEventType.ExternalRestaurant;

    static StorageCook Save => UserDataMoudule.Instance.StorageCook;

    protected override void ReadConfiguration(string configJson)
    {
        ReadConfigs(LiveConfig.ActivityRestaurant, configJson);
        GetStorageActivityData();
    }

    /// <summary>It stays open through its reward period, but no level begins then.</summary>
    public override bool IsActivityOpened() =>
        (base.IsActivityOpened() || base.IsActivityInReward())
        && GetActiveConfig() is { } row && ActivityModel.Instance.CheckOpenType(row.OpenType, row.OpenTypeParam, "ActivityRestaurant");

    /// <summary>The time until no more level begins; after that, a word for it.</summary>
    public string TimeLeftText => GetActivityLeftTime() > 0
        ? GetActivityLeftTimeString()
        : LocalizationManager.Instance.GetLocalizedString("&key.UI_summerkitchen_closed");

    /// <summary>This run's record. A new run begins at the first level, with a fresh difficulty and no currency.</summary>
    public StorageActivityRestaurant GetStorageActivityData()
    {
        if (ActivityId == "" || GetActiveConfig() is null)
            return new();
        if (!Save.ActivityRestaurant.ContainsKey(StorageKey))
            ResetTimelineParm();
        var (last, record) = (Save.ActivityRestaurant.Keys.LastOrDefault(""), RecordIn(Save.ActivityRestaurant));
        HoldCurrencyOf(record, last);
        return record;
    }

    public ActivityRestaurantConfig? GetActiveConfig() => LiveConfig.ActivityRestaurant.GetActivityRestaurantConfig();

    public int GetMapId() => GetActiveConfig()?.MapId ?? 0;
    public int GetCurrencyId() => GetActiveConfig()?.CurrencyId ?? 0;

    /// <summary>Second chances of a level for which a video may pay.</summary>
    public int GetVideoLimit() => GetActiveConfig()?.VideoLimit ?? 0;

    /// <summary>The level to play next.</summary>
    public int GetLevelId() => Math.Max(GetStorageActivityData().MaxLevel + 1, LevelIds.Of(GetMapId(), 1));

    public int GetRewardCurrencyNum() =>
        (int)((GetActiveConfig()?.CurrencyNum ?? 0) * BuffModel.Instance.CalculateResourceBuffFactor(GetCurrencyId()));

    public int GetTotalCurrencyNum() => UserDataMoudule.Instance.GetResourceAmount(GetCurrencyId());
    public void SaveCurrencyNum(int amount) => UserDataMoudule.Instance.SetResourceAmount(GetCurrencyId(), amount, true);

    /// <summary>Takes the currency away, without an event.</summary>
    [NotUsed]
    public void ResetCurrencyNum()
    {
        if (GetCurrencyId() > 0)
            UserDataMoudule.Instance.SetResourceAmount(GetCurrencyId(), 0, false);
    }

    /// <summary>
    /// Changes the currency for this run's. A run that was only met by a wrong clock must not cost the true one its own.
    /// </summary>
    /// <param name="last">The run whose currency an older save holds.</param>
    void HoldCurrencyOf(StorageActivityRestaurant record, string last)
    {
        if (Save.ActivityRestaurantRun == StorageKey)
            return;
        var held = Save.ActivityRestaurantRun == "" ? last : Save.ActivityRestaurantRun;
        Save.ActivityRestaurantRun = StorageKey;
        if (GetCurrencyId() == 0)
            return;
        if (Save.ActivityRestaurant.TryGetValue(held, out var before))
            before.Currency = GetTotalCurrencyNum();
        UserDataMoudule.Instance.SetResourceAmount(GetCurrencyId(), record.Currency, false);
    }

    public void ResetTimelineParm()
    {
        Save.Timeline.LevelDatas[GetMapId()] = new();
        Save.Timeline.States[GetMapId()] = new();
    }

    public bool ShouldRewardCurrency() =>
        GetCurrencyId() >= 1 && BeachPartyActivityModel.Instance.GetSectionId() <= BEACH_PARTY_ACTIVITY_MAX_SECTION;

    public void PassLevel(int levelId)
    {
        var record = GetStorageActivityData();
        record.MaxLevel = Math.Max(record.MaxLevel, levelId);
        if (!ShouldRewardCurrency())
            return;
        var (current, reward) = (GetTotalCurrencyNum(), GetRewardCurrencyNum());
        DIZE.SendItemChangeEvent(Item.EventToken, reward, (ulong)current, new(ItemChangeReason.PassExternalLevel)
        {
            data2 = $"{BeachPartyActivityModel.Instance.SectionId}",
            itemSubType = "beach",
        });
        SaveCurrencyNum(current + reward);
        BeachPartyActivityModel.Instance.NoteReachedBuildings();
    }

    /// <summary>Invites once a day, as long as there is something to cook for.</summary>
    public bool TryPopNotice()
    {
        if (!IsActivityOpened() || GetActivityLeftTime() == 0 || BeachPartyActivityModel.Instance.IsGotAllBuilding()
            || !PopsToday(GetStorageActivityData()))
            return false;
        UIManager.Instance.OpenWindow<UIActivityRestaurantNoticeController>();
        SendBI(OpsEventAction.PopMain, $"{GetLevelId()}", "lobby", isAuto: true);
        return true;
    }

    /// <summary>The upgrade level of each place of the kitchen in a level.</summary>
    public Dictionary<int, int> GetAreaLevelDict(int levelId) => Equipment(levelId, static item => item.AreaIds);

    /// <summary>The upgrade level of each food in a level.</summary>
    public Dictionary<int, int> GetFoodLevelDict(int levelId) => Equipment(levelId, static item => item.FoodIds);

    /// <summary>Opens the start window of the next level.</summary>
    public void OpenStartUI() => GameMain.App.WorldMgr.OpenActivityStartUIWithLevelId(GetLevelId(), GetFoodLevelDict(GetLevelId()));

    /// <summary>Levels beyond those of the tables keep the last kitchen.</summary>
    static Dictionary<int, int> Equipment(int levelId, Func<UpgradeConfig, List<int>> things) =>
        Config.Maps.MapConfigDict.GetValueOrDefault(LevelIds.MapOf(levelId)) is { ActivityUpgradeConfigs: [.., var last] rows } map
            ? KitchenLevels.Of(map, things, (rows.Find(row => row.activityLevelId == levelId) ?? last).GetCookLv)
            : [];
}

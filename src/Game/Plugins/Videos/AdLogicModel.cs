namespace Quenlo;

/// <summary>The player's group, and for each place the videos of the day and the time of the last one.</summary>
public sealed partial class AdLogicModel : Manager<AdLogicModel>
{
    Dictionary<int, AdRewardConfig> m_AdRewardConfigByUserGroup = [];

    /// <summary>One of <see cref="PlayerPurchaseType"/>.</summary>
    public int m_PlayerUserGroup { get; private set; }

    static StorageCook? Save => StorageManager.Instance.GetStorage<StorageCook>();

    public override void InitImmediately() => SetAdConfig();

    /// <summary>The row of a place for the player's group; without one the place has no videos.</summary>
    public AdRewardConfig? GetAdRewardConfig(int pos) =>
        m_AdRewardConfigByUserGroup.GetValueOrDefault(m_PlayerUserGroup * 1000 + pos + 1);

    public string GetStringKeyViaEnum(RewardedVideoPositionEnum pos) => ((int)pos).ToString();

    // ---- the group

    public void RegroupAdConfig() =>
        m_AdRewardConfigByUserGroup = Config.Ads.RewardConfig.DistinctBy(static row => row.id).ToDictionary(static row => row.id);

    /// <summary>Whoever has paid is in group 1. Others follow the forecast, only upwards, and not in their first days.</summary>
    public void InitUserGroup()
    {
        if (StorageManager.Instance.GetStorage<StorageCommon>() is not { } account)
            return;
        if (account.RevenueUSDCents != 0)
            account.AdsPredictUserGroup = (int)PlayerPurchaseType.PAID;
        else if (account.AdsPredictUserGroup != 0 || !IsProtected(account))
            account.AdsPredictUserGroup = Math.Max(account.AdsPredictUserGroup, (int)PlayerPropertiesManager.Instance.PlayerPurchaseType);
        m_PlayerUserGroup = account.AdsPredictUserGroup;
        DebugUtil.Log("---PlayerPurchaseType final is {0}------------------------------------------", m_PlayerUserGroup);
    }

    public void SetDebugUserGroup(int group)
    {
        m_PlayerUserGroup = group;
        DebugUtil.Log("Debug Set AdUserGroup " + group);
    }

    static bool IsProtected(StorageCommon account) =>
        account.InstalledAt.Since(Time.UtcMilliseconds) <= Config.Ads.RegistrationProtectDay * TimeSpan.MillisecondsPerDay
        || Config.Ads.CountryConfig.Exists(country => country.code.Equals(account.Country, StringComparison.OrdinalIgnoreCase));

    // ---- the day's count

    /// <summary>Counts anew after midnight (UTC).</summary>
    public void TryToSetAdResetTime()
    {
        if (Save is not { } save || save.AdCountDay.IsToday(Time.UtcMilliseconds))
            return;
        // An older save knows only when its day of counting ends.
        var isCounted = !save.AdCountDay.HasBegun && save.AdResetTime - Utils.TotalSeconds() is >= 0 and <= TimeSpan.SecondsPerDay;
        save.AdCountDay = Countdown.OfDay(Time.UtcMilliseconds);
        if (isCounted)
            return;
        foreach (var place in save.AdVideoWatchCount.Keys.ToList())
            save.AdVideoWatchCount[place] = 0;
        save.AdSettingWatchCount = 0;
    }

    public int GetRewardedVideoWatchCount(RewardedVideoPositionEnum pos)
    {
        TryToSetAdResetTime();
        return Save?.AdVideoWatchCount.GetValueOrDefault(GetStringKeyViaEnum(pos)) ?? 0;
    }

    /// <summary>Places that share their count have the largest of their limits.</summary>
    public int GetRewardedVideoWatchCap(RewardedVideoPositionEnum pos) =>
        CountedWith(pos).Max(place => GetAdRewardConfig(place)?.limitPerDay ?? 0);

    public bool IsRewardedVideoMeetCap(RewardedVideoPositionEnum pos) =>
        GetRewardedVideoWatchCount(pos) >= GetRewardedVideoWatchCap(pos);

    public void AddRewardedVideoWatchCount(RewardedVideoPositionEnum pos)
    {
        foreach (var place in CountedWith(pos).Cast<RewardedVideoPositionEnum>())
            Save?.AdVideoWatchCount[GetStringKeyViaEnum(place)] = GetRewardedVideoWatchCount(place) + 1;
        RecalculateRewardedVideoCD(pos);
    }

    [NotUsed]
    public void AddInterstitialWatchCount(InterstitialEnumeration pos)
    {
        TryToSetAdResetTime();
        Save?.AdSettingWatchCount += 1;
    }

    IEnumerable<int> CountedWith(RewardedVideoPositionEnum pos) => [(int)pos, .. GetAdRewardConfig((int)pos)?.limitPerDayCoeffect ?? []];

    // ---- the cool-down

    public bool IsRewardedVideoInCD(RewardedVideoPositionEnum pos) =>
        Save is { } save && save.AdVideoWatchTime.TryGetValue(GetStringKeyViaEnum(pos), out var watched)
        && watched.Since(Time.UtcMilliseconds) < GetRewardedVideoCDinMilliseconds(pos);

    /// <summary>The next video at a place needs no waiting.</summary>
    public void ResetRewardedVideoCD(RewardedVideoPositionEnum pos)
    {
        if (Save is { } save && save.AdVideoWatchTime.ContainsKey(GetStringKeyViaEnum(pos)))
            save.AdVideoWatchTime[GetStringKeyViaEnum(pos)] = default;
    }

    /// <summary>Starts the cool-down without counting a video.</summary>
    public void RecalculateRewardedVideoCD(RewardedVideoPositionEnum pos) =>
        Save?.AdVideoWatchTime[GetStringKeyViaEnum(pos)] =
            new(Time.UtcMilliseconds, GetRewardedVideoCDinMilliseconds(pos));

    public long GetRewardedVideoCDinSeconds(RewardedVideoPositionEnum pos) => GetAdRewardConfig((int)pos)?.showInterval ?? 0;
    public long GetRewardedVideoCDinMilliseconds(RewardedVideoPositionEnum pos) => GetRewardedVideoCDinSeconds(pos) * 1000;
}

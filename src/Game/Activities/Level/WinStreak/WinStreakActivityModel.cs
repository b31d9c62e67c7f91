namespace Dwellory;

/// <summary>So many ordinary levels won in a row, and each next one begins with free boosts until one is lost or left.</summary>
public sealed class WinStreakActivityModel : ActivityEntityBaseModel<WinStreakActivityModel>
{
    bool? hasArt;

    public int MAX_LEVEL_MARK { get; private set; }

    /// <summary>The streak while a level runs. The save holds 0 meanwhile: who closes the game has lost it.</summary>
    public uint CurrentWinCount { get; private set; }

    /// <summary>The boosts of a streak that is long enough.</summary>
    public IReadOnlyList<int> Buffs => Row?.BuffReward ?? [];

    protected override OpsEventType ReportedAs => OpsEventType.WinStreak;

    static WinStreakConfig? Row => LiveConfig.WinStreak.GetWinStreakConfig();
    static StorageDictionary<string, StorageCookWinStreakActivity> Records => UserDataMoudule.Instance.StorageCook.WinStreakActivity;

    bool IsReached => IsActivityOpened() && GetWinLevelContinuousAmount() >= MAX_LEVEL_MARK;

    protected override void ReadConfiguration(string configJson)
    {
        hasArt = null;
        // It becomes part of paths.
        if (!SubActivityType.All(char.IsAsciiLetterOrDigit))
            throw new InvalidDataException("Its sub-type is no plain name.");
        ReadConfigs(LiveConfig.WinStreak, configJson);
        MAX_LEVEL_MARK = Row?.MinWinLevelAmout ?? MAX_LEVEL_MARK;
    }

    public override bool IsActivityOpened() => base.IsActivityOpened() && (hasArt ??= FindArt()) && IsMeetActivityOpenCondition();

    /// <summary>Who has once taken part in a run stays in it.</summary>
    public bool IsMeetActivityOpenCondition() =>
        Row is { } row
        && (Records.ContainsKey(StorageKey) || ActivityModel.Instance.CheckOpenType(row.OpenType, row.OpenTypeParam, "WinStreak"));

    public StorageCookWinStreakActivity GetStorageActivityData() => RecordIn(Records);

    /// <summary>The folder of the activity's windows: a sub-type has art of its own.</summary>
    public string GetResFolder() => "WinStreak" + SubActivityType;

    public uint GetWinLevelContinuousAmount() =>
        CurrentWinCount != 0 ? CurrentWinCount : GetStorageActivityData().WinLevelContinuousAmount;
    public void SetWinLevelContinuousAmount(uint count) => GetStorageActivityData().WinLevelContinuousAmount = count;
    [NotUsed] public void IncreaseWinLevelContinuousAmount() => GetStorageActivityData().WinLevelContinuousAmount++;

    /// <summary>Puts the streak aside for as long as a level runs.</summary>
    public void SaveCurrentWinCount()
    {
        if (!IsActivityOpened())
            return;
        CurrentWinCount = GetWinLevelContinuousAmount();
        SetWinLevelContinuousAmount(0);
    }

    /// <summary>The level is won: the streak is back, and longer by one.</summary>
    public void RecoveryWinCount()
    {
        if (!IsActivityOpened())
            return;
        SetWinLevelContinuousAmount(CurrentWinCount + 1);
        CurrentWinCount = 0;
    }

    /// <summary>The level is lost or left, and the streak with it.</summary>
    public void ResetSaveWinCount() => CurrentWinCount = 0;

    public bool IsHaveBuff(int boostType) => IsReached && Buffs.Contains(boostType);

    /// <summary>All boosts that the streak gives now for a kind of level.</summary>
    public List<int> GetActivedBuffs(EActivityType activityType) => activityType == EActivityType.NONE && IsReached ? [.. Buffs] : [];

    /// <summary>How far the streak is on its way to the boosts, from 0 to 1.</summary>
    public float GetActivedPercent() =>
        !IsActivityOpened() ? 0 : IsReached ? 1 : (float)GetWinLevelContinuousAmount() / MAX_LEVEL_MARK;

    public int GetLevelCountLimitWithReward() => IsActivityOpened() ? MAX_LEVEL_MARK : 0;

    /// <summary>The wins that are missing, seen from within a level.</summary>
    public int GetLevelCountRequire() => MAX_LEVEL_MARK - (int)CurrentWinCount;

    public bool CheckActivityNoticePop()
    {
        if (!IsActivityOpened() || !PopsToday(GetStorageActivityData()))
            return false;
        OpenNotice(isAuto: true);
        return true;
    }

    public void OpenNotice(bool isAuto)
    {
        UIManager.Instance.OpenWindow(GetResFolder() + "/WinStreakNotice");
        SendBI(OpsEventAction.PopEventPromotion, "lobby", isAuto: isAuto);
    }

    /// <summary>Asked once in a run, when its files are here: a sub-type may name a folder that they don't bring.</summary>
    bool FindArt()
    {
        if (SubActivityType == ""
            || ResourcesManager.Instance.LoadResource<Template>($"UI/{GetResFolder()}/WinStreakNotice") is not null)
            return true;
        Log.Error($"The activity '{ActivityId}' stays closed: there are no windows in '{GetResFolder()}'.");
        return false;
    }
}

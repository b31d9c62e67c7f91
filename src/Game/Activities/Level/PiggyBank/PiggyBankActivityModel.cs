namespace Dwellory;

/// <summary>
/// Won levels drop diamonds into a bank, which one purchase opens. A bank has a period, after which it begins anew; a bought
/// one makes way for the next of the player's list. An empty id means the current bank.
/// </summary>
public sealed partial class PiggyBankActivityModel : ActivityEntityBaseModel<PiggyBankActivityModel>
{
    /// <summary>The main window has been open since the game started.</summary>
    public bool WasShown { get; set; }

    [NotUsed] public bool IsAutoOpenWindow { get => WasShown; set => WasShown = value; }

    /// <summary>The full bank has shown itself since the game started.</summary>
    public bool WasShownFull { get; set; }

    [NotUsed] public bool IsAutoOpenFullWindow { get => WasShownFull; set => WasShownFull = value; }

    public PiggyBankMainUIController? InsWindowUi => UIManager.Instance.GetUIWindow<PiggyBankMainUIController>();
    public PiggyBankWarningController? InsWarningUi => UIManager.Instance.GetUIWindow<PiggyBankWarningController>();

    /// <summary>The current bank's row; one in which nothing fits when there is no bank.</summary>
    public PiggyBankActivityConfig Bank => GetConfig() ?? new() { RandomDropDiamond = [0, 0] };

    /// <summary>The diamonds in the current bank.</summary>
    public int Held => GetOneData().DiamondData;

    protected override OpsEventType ReportedAs => OpsEventType.PiggyBank;

    static PiggyBankActivityConfigManager Banks => LiveConfig.PiggyBank;
    static StorageDictionary<string, StorageCookPiggyBankActivity> Records => UserDataMoudule.Instance.StorageCook.ActivityPiggyBank;

    protected override void ReadConfiguration(string configJson)
    {
        ReadConfigs(Banks, configJson);
        if (Banks.GetAllPiggyBankActivityConfigs().Exists(static bank => bank.RandomDropDiamond is not [var low, var high]
            || low > high))
            throw new InvalidDataException("A bank's drop is no range.");
    }

    public override bool IsActivityOpened() =>
        base.IsActivityOpened() && GetPiggyBankActivityConfigs() is [var first, ..]
        && UserDataMoudule.Instance.GetMaxPassedLevelId() >= first.UnlockLevel && !GetStorageActivityData().IsFinishAll;

    /// <summary>After the end only a bank that can be bought is left.</summary>
    public override bool IsActivityInReward() =>
        base.IsActivityInReward() && Records.GetValueOrDefault(StorageKey) is { IsFinishAll: false } && GetRewardDiamondNumber() > 0;

    public bool IsShown() => IsActivityOpened() || IsActivityInReward();

    [NotUsed] public string GetResFolder() => "UIPiggyBank";
    public long GetTimeStamp() => (long)Now;

    // ---- which bank

    public List<PiggyBankActivityConfig> GetPiggyBankActivityConfigs() => Banks.GetPiggyBankActivityConfigs();
    public PiggyBankActivityConfig? GetConfig(string? id = null) => Banks.GetConfig(id ?? "");

    public StorageCookPiggyBankActivity GetStorageActivityData()
    {
        InitStorageActivityData();
        var run = RecordIn(Records);
        Periods.Follow(StorageKey, run, PeriodOf(run));
        return run;
    }

    /// <summary>The time of the current bank. The last one can be bought until the rewards' time is over.</summary>
    Countdown PeriodOf(StorageCookPiggyBankActivity run)
    {
        var period = run.IsFinishAll ? default : run.AllPiggyBankData.GetValueOrDefault(run.NowDataId)?.Period ?? default;
        return period.Start + period.Length < (long)EndTime ? period : period with { Length = (long)RewardEndTime - period.Start };
    }

    public void InitStorageActivityData()
    {
        if (ActivityId == "" || Records.ContainsKey(StorageKey))
            return;
        Records[StorageKey] = new();
        CheckAllOpenState();
        SelectNextConfigId();
    }

    public void ForceResetStorageActivityData()
    {
        if (Records.Remove(StorageKey))
            InitStorageActivityData();
    }

    public void DEBUG_ClearStorageActivityData() => Records.Clear();

    /// <summary>Which banks may open is decided once for a run.</summary>
    public void CheckAllOpenState()
    {
        foreach (var id in Banks.GetPiggyBankActivityConfigIDs())
            if (GetConfig(id) is { } bank && ActivityModel.Instance.CheckOpenType(bank.OpenType, bank.OpenTypeParam, "PiggyBank" + id))
                GetStorageActivityData().OpenState[id] = true;
    }

    [NotUsed] public bool CheckIfCanOpen(string id) => GetStorageActivityData().OpenState.GetValueOrDefault(id);

    public void SelectNextConfigId() => MoveOn(GetStorageActivityData(), Banks.GetPiggyBankActivityConfigIDs());

    public string GetNowConfigId()
    {
        if (GetStorageActivityData() is { NowDataId: "", IsFinishAll: false })
            ForceResetStorageActivityData();
        return GetStorageActivityData().NowDataId;
    }

    static void MoveOn(StorageCookPiggyBankActivity run, List<string> ids)
    {
        var next = ids.Skip(ids.IndexOf(run.NowDataId) + 1).FirstOrDefault(id => run.OpenState.GetValueOrDefault(id));
        (run.NowDataId, run.IsFinishAll) = (next ?? run.NowDataId, run.IsFinishAll || next is null);
    }

    // ---- filling

    /// <summary>A bank's state. Its first period begins when it is first asked for in its run.</summary>
    public StorageCookPiggyBankOneData GetOneData(string? id = null)
    {
        if (Now < StartTime || GetConfig(id) is not { } bank)
            return new();
        var states = GetStorageActivityData().AllPiggyBankData;
        if (!states.TryGetValue(bank.Id, out var state))
            BeginPeriod(states[bank.Id] = state = new(), bank);
        else if (IsRunning && state.Period.HasBegun && !HasBegun(state.Period))
        {
            CheckAllOpenState();
            BeginPeriod(state, bank);
        }
        return state;
    }

    /// <summary>Milliseconds left of the current period; 0 or less when it is over.</summary>
    public long PeriodLeft => GetOneData() is { Period.HasBegun: true } state
        ? state.Period.Left(GetTimeStamp())
        : GetOneData().EndTimestamp - GetTimeStamp();

    [NotUsed] public long GetOneDataEndTime() => PeriodLeft;
    [NotUsed] public string GetPiggyBankLeftTimeString() => CountdownText.Of(PeriodLeft);

    /// <summary>What the bank pays: nothing below its minimum.</summary>
    public int GetRewardDiamondNumber(string? id = null) =>
        GetOneData(id).DiamondData is var held && held >= GetConfig(id)?.RewardDown ? held : 0;

    /// <summary>Feeds the bank for a won level and returns what fitted in. The level that unlocks it drops nothing.</summary>
    public int DropForLevel(int levelId)
    {
        if (!IsActivityOpened() || levelId <= GetPiggyBankActivityConfigs()[0].UnlockLevel || Held >= Bank.RewardUp)
            return 0;
        var added = AddRandomDiamondData(0);
        ReportChange(added, Held - added, new(ItemChangeReason.PassLevel) { data1 = $"{levelId}", data2 = Bank.Id });
        return added;
    }

    /// <param name="addNum">0 draws the amount.</param>
    public int AddRandomDiamondData(int addNum)
    {
        var drop = addNum > 0 ? addNum : Stage.Random.Next(Bank.RandomDropDiamond[0], Bank.RandomDropDiamond[1]);
        var added = Math.Clamp(Bank.RewardUp - Held, 0, drop);
        GetOneData().DiamondData += added;
        return added;
    }

    /// <summary>The most that the free diamonds of a new bank may bring it to.</summary>
    public int FreeDiamondCap => Bank.RewardUp + Bank.RandomDropDiamond[1];

    /// <summary>Gives the current bank its free diamonds, once.</summary>
    public void AddFreeDiamonds()
    {
        if (GetOneData() is not { OldManOpenState: false } state)
            return;
        (state.DiamondData, state.OldManOpenState) = (Math.Min(Held + Bank.RewardBegin, FreeDiamondCap), true);
        ReportChange(Bank.RewardBegin, Held - Bank.RewardBegin, new(ItemChangeReason.PiggyGet) { data1 = Bank.Id });
    }

    // ---- ends

    /// <summary>Ends the current bank's period and begins the next.</summary>
    public void RefreshNowPiggyBank()
    {
        var state = GetOneData();
        ReportChange(Bank.RewardBegin - Held, Held, new(ItemChangeReason.PiggyReset) { data1 = Bank.Id, data2 = ActivityId });
        if (GetStorageActivityData() is { IsFinishAll: false } run)
            Periods.End(StorageKey, run, PeriodOf(run));
        if (Bank.IsTimeoutClear)
            state.LastDiamondData = state.DiamondData = Bank.RewardBegin;
        BeginPeriod(state, Bank);
    }

    /// <summary>A period ends with the run at the latest.</summary>
    void BeginPeriod(StorageCookPiggyBankOneData state, PiggyBankActivityConfig bank)
    {
        state.Period = new(GetTimeStamp(), Math.Min(bank.LiveTime * 1000L, (long)EndTime - GetTimeStamp()));
        state.EndTimestamp = state.Period.Start + state.Period.Length;
    }

    /// <summary>Says good-bye when the run is over.</summary>
    public void CheckActivityEndTimeOut()
    {
        if (IsActivityOpened())
            return;
        // The next run may be announced already, and is not the one to end.
        if (Now >= StartTime && GetStorageActivityData() is { IsFinishAll: false } run)
        {
            Periods.End(StorageKey, run, PeriodOf(run));
            run.IsFinishAll = true;
        }
        PiggyBankLeadController.Say(PiggyBankLeadController.PiggyBankLeadType.EndActivity);
    }

    // ---- opening by itself

    /// <summary>It is full and has not shown itself so.</summary>
    bool IsNewlyFull => !WasShownFull && IsShown() && Held >= Bank.RewardUp;

    bool IsNew => IsActivityOpened() && !WasShown;

    [NotUsed] public bool GetIsFull() => IsNewlyFull;
    [NotUsed] public bool GetAutoOpenState() => IsNew;

    /// <summary>
    /// Once after each start of the game, and once more when the bank is full. The very first time a talk comes first.
    /// </summary>
    public bool TryPopNotice()
    {
        var isFull = IsNewlyFull;
        if (!isFull && !IsNew)
            return false;
        WasShownFull |= isFull;
        if (isFull || GetStorageActivityData().IsOpenFirstOldMan)
            PiggyBankMainUIController.Open(isAuto: true);
        else
        {
            GetStorageActivityData().IsOpenFirstOldMan = true;
            PiggyBankLeadController.Say(PiggyBankLeadController.PiggyBankLeadType.FirstOpen);
        }
        return true;
    }

    /// <summary>Reports with the current bank and what it holds.</summary>
    public void SendBankBI(OpsEventAction action, bool isAuto = false) => SendBI(action, Bank.Id, $"{Held}", isAuto);

    static void ReportChange(int change, int before, DIZE.ItemChangeReasonArgs why) =>
        DIZE.SendItemChangeEvent(Item.PiggyBankDiamond, change, (ulong)Math.Max(0, before), why);
}

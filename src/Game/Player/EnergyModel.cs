namespace Dwellory;

/// <summary>
/// The energy that cooking costs. It refills by the player's own clock, also while the game is closed, and costs nothing
/// while unlimited energy lasts.
/// </summary>
public sealed class EnergyModel : Manager<EnergyModel>
{
    static readonly NoNeed isFree = new("&key.UI_energy_free"), isFull = new("&key.UI_energy_full_and_no_need_buy_text");

    /// <summary>Whether energy was unlimited in the last frame.</summary>
    public bool IsEnergyUnlimitedState { get; private set; }

    /// <summary>From where the store is opened when diamonds are short.</summary>
    public static StoreUIModel.BIIAPExtra StorePlace => new()
    {
        placement = MonetizationIAPEventPlacement.PlacementBuyEnergy,
        data1 = Player.GetMaxUnlockLevelId().ToString(),
    };

    static GlobalConfig Rules => Config.Common.GlobalConfig;
    static UserDataMoudule Player => UserDataMoudule.Instance;
    static StorageCook Save => Player.StorageCook;
    static long Now => Time.UtcMilliseconds;
    static long RefillPeriod => Rules.EnergyRefillTime * 1000L;

    /// <summary>The energy that is there; none before the player's data is.</summary>
    public int EnergyNumber()
    {
        if (UserDataMoudule.IsReady)
            return Player.GetResourceAmount(ConstDefine.RESOURCE_ENERGY_ID);
        DebugUtil.LogError("### EnergyModel::UserDataMoudulePtr == null ###");
        return 0;
    }

    public int MaxEnergy() => Rules.MaxUserEnergy;

    /// <summary>How much a refill brings.</summary>
    public int Missing => MaxEnergy() - EnergyNumber();

    public bool IsEnergyFull() => EnergyNumber() >= MaxEnergy();
    public bool IsEnergyEmpty() => EnergyNumber() <= 0 && !IsEnergyUnlimited();
    public bool IsEnergyUnlimited() => UnlimitedLeft > 0;

    /// <summary>Why more energy would change nothing now; null when it would help.</summary>
    public NoNeed? NoNeed => IsEnergyUnlimited() ? isFree : IsEnergyFull() ? isFull : null;

    /// <summary>Milliseconds of unlimited energy that are left.</summary>
    public int EnergyUnlimitedLeftTime() => (int)Math.Min(UnlimitedLeft, int.MaxValue);

    /// <summary>Milliseconds until the next refill.</summary>
    public long LeftAutoAddEnergyTime() => Math.Max(0, RefillPeriod - Save.LastAddEnergyTime.Since(Now));

    /// <summary>Milliseconds until refills alone have filled the energy.</summary>
    public long MilisecondsBeforeEnergyFull() =>
        IsEnergyFull() ? 0 : LeftAutoAddEnergyTime() + RefillPeriod * (Missing - 1);

    public bool IsTimeToAutoAddEnergy() => RefillPeriod > 0 && Save.LastAddEnergyTime.Start >= 0 && LeftAutoAddEnergyTime() == 0;

    /// <summary>Sets the energy. It may lie above the most that refills reach.</summary>
    public bool SetEnergy(int number)
    {
        if (number < 0)
            return false;
        var wasFull = IsEnergyFull();
        Player.SetResourceAmount(ConstDefine.RESOURCE_ENERGY_ID, number, dispathEvent: true);
        if (wasFull)
            Save.LastAddEnergyTime = Save.LastAddEnergyTime.Again(Now);
        return true;
    }

    [NotUsed]
    public void SetEnergyFull()
    {
        if (!IsEnergyFull())
            SetEnergy(MaxEnergy());
    }

    public bool AddEnergy(int number, DIZE.ItemChangeReasonArgs args)
    {
        if (number < 1)
            return false;
        var before = EnergyNumber();
        DIZE.SendItemChangeEvent(Item.Energy, number, (ulong)before, args);
        SetEnergy((int)Math.Min((long)before + number, int.MaxValue));
        return true;
    }

    /// <summary>Takes energy; false, and nothing is taken, when there is too little.</summary>
    public bool CostEnergy(int number, DIZE.ItemChangeReasonArgs args)
    {
        if (number < 1)
            return false;
        if (IsEnergyUnlimited())
            return true;
        var before = EnergyNumber();
        if (before < number)
            return false;
        DIZE.SendItemChangeEvent(Item.Energy, -number, (ulong)before, args);
        SetEnergy(before - number);
        return true;
    }

    /// <summary>Fills the energy for diamonds.</summary>
    public bool BuyEnergyWithDiamond()
    {
        var price = Rules.EnergyGemPrice;
        if (NoNeed is not null || Player.Gem < price)
            return false;

        var reason = new DIZE.ItemChangeReasonArgs(ItemChangeReason.BuyEnergy);
        if (price > 0 && !Player.CostDiamond(price, StorePlace, reason))
            return false;
        return AddEnergy(Missing, reason);
    }

    /// <summary>Prolongs the time of unlimited energy, or begins it now.</summary>
    public void SetEnergyUnlimitedTime(long milliseconds, DIZE.ItemChangeReasonArgs args)
    {
        var left = UnlimitedLeft;
        DIZE.SendItemChangeEvent(Item.EnergyInfinite, milliseconds, (ulong)left, args);
        EndUnlimited((Now + left + milliseconds) / 1000);
    }

    /// <summary>For the developers: unlimited energy ends after so long, whatever it was before.</summary>
    public void SetEnergyUnlimitedTimeDirectly(long milliseconds)
    {
        if (milliseconds >= 0)
            EndUnlimited((Now + milliseconds) / 1000);
    }

    /// <summary>Remembers when the running refill began.</summary>
    [NotUsed] public void StorageAutoAddEnergyTime(long timeStamp) => Save.LastAddEnergyTime = new(timeStamp);

    /// <summary>Grants all refills that are due.</summary>
    public void AutoAddEnergy()
    {
        if (RefillPeriod <= 0)
            return;
        var refills = Save.LastAddEnergyTime.Since(Now) / RefillPeriod;
        if (refills < 1)
            return;

        var granted = refills * Rules.EnergyRefillAmount;
        var missing = Missing;
        var fills = granted >= missing;
        Save.LastAddEnergyTime = fills ? Save.LastAddEnergyTime.Again(Now) : Save.LastAddEnergyTime.After(refills * RefillPeriod);
        AddEnergy((int)(fills ? missing : granted), new DIZE.ItemChangeReasonArgs(ItemChangeReason.TimeEnergy));
    }

    protected override void OnUpdate(float seconds)
    {
        if (!UserDataMoudule.IsReady)
            return;
        if (!IsEnergyFull() && IsTimeToAutoAddEnergy())
            AutoAddEnergy();
        Save.UnlimitEnergyTime = Save.UnlimitEnergyTime.Follow(Now, Time.Uptime);
        IsEnergyUnlimitedState = IsEnergyUnlimited();
    }

    static long UnlimitedLeft => Save.UnlimitEnergyTime.HasBegun
        ? Save.UnlimitEnergyTime.Left(Now)
        : Math.Max(0, Save.UnlimitEnergyEndUTCTimeInSeconds * 1000 - Now);

    static void EndUnlimited(long second)
    {
        Save.UnlimitEnergyTime = new(Now, second * 1000 - Now) { Uptime = Time.Uptime };
        Save.UnlimitEnergyEndUTCTimeInSeconds = second;
    }
}

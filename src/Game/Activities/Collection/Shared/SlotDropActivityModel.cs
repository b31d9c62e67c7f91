namespace Dwellory;

/// <summary>An activity whose currency lies on the wheel and whose buildings stand in one area.</summary>
public abstract class SlotDropActivityModel<T, TRow> : CollectionActivityModel<T>
    where T : SlotDropActivityModel<T, TRow>, new()
    where TRow : SlotDropConfig
{
    const int FirstArea = 100;

    /// <summary>Until the currency has flown from the wheel to its counter.</summary>
    const float FlightSeconds = 3.2f;

    protected TRow? m_CurrConfig;

    protected SlotDrops Drops { get; private set; } = new();

    /// <summary>For how many more milliseconds drops count twice.</summary>
    public long DoubleDropLeft => IsActivityInReward() ? 0 : Drops.DoubleDropLeft((long)Now - (long)StartTime);

    public override bool IsActivityOpened() => base.IsActivityOpened() && AdmitsPlayer();
    public override bool IsActivityInReward() => base.IsActivityInReward() && AdmitsPlayer();

    public TRow? GetActivityConfig() => m_CurrConfig;
    public int GetAreaId() => m_CurrConfig is { AreaID: not 0 and var area } ? area : FirstArea;
    public string GetPreviewFocusBuildingPointId() => m_CurrConfig?.PreviewFocusBuildingPointId ?? "";

    public bool IsDoubleDrop() => DoubleDropLeft > 0;
    public string GetDoubleDropLeftTime() => CountdownText.Of(DoubleDropLeft);
    [NotUsed] public float GetBetFactor() => Drops.FactorOf(SpinModule.Instance.SpinBet);

    /// <summary>What lies on a slot for a spin that begins now.</summary>
    public EventDrop? DropOn(int slotIdx) =>
        IsActivityOpened() && OnSlot(slotIdx) is { } range ? new(ActivityType, Purse, range) : null;

    /// <summary>Pays what lies on a slot, and lets it fly to its counter.</summary>
    [NotUsed]
    public void RewardPlayer(Node flyTarget, int slotIdx)
    {
        if (DropOn(slotIdx) is { } drop)
            ShowDrop(flyTarget, drop.Book(ItemChangeReason.Spin));
    }

    /// <summary>Lets what a spin has brought fly to its counter. It is booked already.</summary>
    public void ShowDrop(Node flyTarget, int amount)
    {
        InTheAir += amount;
        Fly(flyTarget, amount);
        Tween.Later(FlightSeconds, ignoreTimeScale: true, action: () =>
        {
            InTheAir -= amount;
            EventDispatcher.Instance.DispatchEvent(Landed());
        });
    }

    /// <summary>What still flies to the counters, and isn't counted there yet.</summary>
    public int InTheAir { get; private set; }

    /// <summary>The name of the purse that takes the currency.</summary>
    protected virtual string Purse => StorageKey;

    protected abstract void Fly(Node target, int amount);

    /// <summary>The event that tells of a landing.</summary>
    protected abstract BaseEvent Landed();

    /// <summary>Reads the lists of a row that are the activity's own.</summary>
    protected abstract void ParseConfigData(TRow row);

    protected virtual bool AdmitsPlayer() =>
        m_CurrConfig is { } row && ActivityModel.Instance.CheckOpenType(row.OpenType, row.OpenTypeParam, typeof(T).Name);

    /// <summary>Takes the first row of the activity's table. Until all its lists are read there is none.</summary>
    protected void ReadRow(ServerConfig<TRow> table, string configJson, Func<TRow?> firstRow)
    {
        m_CurrConfig = null;
        ReadConfigs(table, configJson);
        var row = firstRow() ?? throw new InvalidDataException("It has no row.");
        Drops = new(row.SpinSlot, row.BetFactor, row.DoubleDropTime);
        ParseConfigData(row);
        m_CurrConfig = row;
    }

    [NotUsed] protected int RollDrop(int slotIdx) => OnSlot(slotIdx)?.Roll() ?? 0;

    DropRange? OnSlot(int slotIdx) => Drops.On(slotIdx, SpinModule.Instance.SpinBet, IsDoubleDrop());
}

namespace Dwellory;

/// <summary>
/// An activity of which each run offers one section of buildings. The next run goes on to the next section once the player
/// has a building of this one; after the last section the activity stays closed.
/// </summary>
public abstract class SectionedActivityModel<T, TRow, TRecord> : ActivityEntityBaseModel<T>, IActivity, ISectionedActivity
    where T : SectionedActivityModel<T, TRow, TRecord>, new()
    where TRow : class, ISectionRow
    where TRecord : ISectionRecord
{
    public const int AllSectionsDone = 999;

    /// <summary>The section that was worked out last.</summary>
    public int SectionId { get; private set; } = -1;

    /// <summary>That section's row; null after the last one.</summary>
    public TRow? CurrConfig { get; private set; }

    protected abstract List<TRow> Sections { get; }

    /// <summary>The record as it lies in the save, bound to this run or not.</summary>
    protected abstract TRecord Record { get; }

    public bool HasNothingLeft => Sections.Count > 0 && GetSectionId() == AllSectionsDone;

    public override bool IsActivityOpened() => base.IsActivityOpened() && IsSectionOpen();
    public override bool IsActivityInReward() => base.IsActivityInReward() && IsSectionOpen();

    public int GetSectionId() => SectionId = Record.SectionData.TryGetValue(StorageKey, out var bound) ? bound : NextSection();

    /// <summary>Works out the section and takes its row. A model calls it when it has read its configuration.</summary>
    public void GetActivityConfig() => CurrConfig = RowOf(GetSectionId());

    /// <summary>The record. Its first use in a run fixes that run's section.</summary>
    public TRecord GetActivityStorageData()
    {
        if (ActivityId == "")
            return Record;
        OnRun(Record);
        if (!Record.SectionData.ContainsKey(StorageKey))
        {
            GetActivityConfig();
            Record.SectionData[StorageKey] = SectionId;
        }
        return Record;
    }

    public void SaveLastPopTime() => GetActivityStorageData().LastPopTime = Countdown.OfDay(Time.UtcMilliseconds);

    /// <summary>
    /// Counts a building's section as played in a run. One that comes late is counted so under its own run, before it is unlocked:
    /// it doesn't bind the next.
    /// </summary>
    public void CountForRun(string run, int buildingId)
    {
        if (GameMain.App.DecorationMgr.FindBuilding(buildingId)?.Config is { } building && !Record.FinishedSectionData.ContainsKey(run))
            Record.FinishedSectionData[run] = building.OpenActivityLimit;
    }

    public void OnBuildingUnlocked(DecorationBuildingConfig building)
    {
        // The run is bound first: its section must not move on under the player's feet.
        if (IsActivityOpened() && GetSectionId() == building.OpenActivityLimit)
        {
            GetActivityStorageData();
            CountForRun(StorageKey, building.BuildingId);
        }
        else if (!Record.FinishedSectionData.Values.Contains(building.OpenActivityLimit))
            CountForRun(Time.UtcNow.ToString("O"), building.BuildingId);
        if (!Record.GotBuildingList.Contains(building.BuildingId))
            Record.GotBuildingList.Add(building.BuildingId);
        GetActivityConfig();
    }

    /// <summary>Brings what this run has of its own into the record, if that holds another run's.</summary>
    protected virtual void OnRun(TRecord record) { }

    int NextSection() => Record.FinishedSectionData.Values.Append(0).Max() is > 0 and var played
        ? RowOf(played) is { NextSectionId: > 0 and var next } ? next : AllSectionsDone
        : 1;

    TRow? RowOf(int section) => Sections.Find(row => row.SectionId == section);

    bool IsSectionOpen()
    {
        if (CurrConfig is null)
            GetActivityConfig();
        return CurrConfig is { } row && ActivityModel.Instance.CheckOpenType(row.OpenType, row.OpenTypeParam, typeof(T).Name);
    }
}

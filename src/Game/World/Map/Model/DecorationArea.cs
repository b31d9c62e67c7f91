namespace Dwellory;

public enum DecorationAreaState { Lock, Unlock, Complete }

/// <summary>An area of the home map. It is complete when certain points are built, and then opens the next one.</summary>
public sealed partial class DecorationArea(DecorationAreaConfig config, DecorationWorld world)
{
    /// <summary>It is finished in the first minutes, while the story speaks: without a notice.</summary>
    const int FirstArea = 100;

    readonly OrderedDictionary<int, DecorationBuildingPoint> points = [];

    public int Id => Config.AreaId;
    public DecorationAreaConfig Config { get; } = config;
    public DecorationWorld World { get; } = world;

    /// <summary>The player's own record, whichever home is shown.</summary>
    public StorageCookWorldArea Storage { get; private set; } = new();

    public IReadOnlyDictionary<int, DecorationBuildingPoint> BuildingPointDict => points;

    public DecorationAreaState State { get => (DecorationAreaState)Storage.State; private set => Storage.State = (int)value; }

    public bool IsUnlock => State > DecorationAreaState.Lock;

    /// <summary>It is open in the home that is shown.</summary>
    public bool IsDisplayUnlock => DisplayStorage.State > (int)DecorationAreaState.Lock;

    StorageCookWorldArea DisplayStorage { get => field ?? Storage; set; }

    internal DecorationArea? NextArea => World.AreaDict.GetValueOrDefault(Config.NextAreaId);

    bool IsAllBuilt => Config.CompleteConditionList.Count > 0 && Config.CompleteConditionList.All(id =>
    {
        if (points.TryGetValue(id, out var point))
            return point.HasBuilding;
        DebugUtil.LogError("Area[{0}] not found BuildingPoint[{1}] in CompleteConditionList", Id, id);
        return true;
    });

    public void BindStorage(StorageCookWorldArea storage)
    {
        Storage = DisplayStorage = storage;
        foreach (var point in points.Values)
            point.BindStorage(UserDataMoudule.RequireStorageCookBuildPoint(storage, point.Id)!);
    }

    internal void Add(DecorationBuildingPoint point) => points[point.Id] = point;

    /// <summary>For the frame of a build: the player shall hear that it was the area's last.</summary>
    internal void PromiseNotice()
    {
        if (Id != FirstArea && State == DecorationAreaState.Unlock && IsAllBuilt)
            Dues.Add(new AreaFinishedDue(Id));
    }

    /// <summary>Completes the area if its points are built, and opens the next one.</summary>
    public void RefreshState(Action? completeCallBack)
    {
        if (State == DecorationAreaState.Lock && Config.IsDefaultUnlock > 0)
            State = DecorationAreaState.Unlock;
        if (State == DecorationAreaState.Unlock && IsAllBuilt)
            State = DecorationAreaState.Complete;
        if (State == DecorationAreaState.Complete)
            NextArea?.Unlock();
        RefreshMask(false);
        completeCallBack?.Invoke();
    }

    /// <summary>Opens a locked area.</summary>
    public void Unlock()
    {
        if (State != DecorationAreaState.Lock)
            return;
        State = DecorationAreaState.Unlock;
        RefreshMask(false);
        DIZE.SendHomeEvent(HomeActionType.HomeAreaUnlock, Id, 0, 0, 0);
    }
}

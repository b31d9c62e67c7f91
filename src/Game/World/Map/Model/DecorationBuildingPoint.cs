using static Dwellory.Tables.ConstDefine;

namespace Dwellory;

/// <summary>A place of the home map on which one building stands. Its rules read the player's own records only.</summary>
public sealed partial class DecorationBuildingPoint(DecorationBuildingPointConfig config, DecorationArea area)
{
    /// <summary>In place of dependent points: this one follows another.</summary>
    const string Driven = "-1";

    readonly OrderedDictionary<int, DecorationBuilding> buildings = [];

    public int Id => Config.Id;
    public DecorationBuildingPointConfig Config { get; } = config;
    public DecorationArea Area { get; } = area;

    /// <summary>The player's own record, whichever home is shown.</summary>
    public StorageCookBuildPoint Storage { get; private set; } = new();

    /// <summary>The default building first, then the choices, each with its higher levels.</summary>
    public IReadOnlyDictionary<int, DecorationBuilding> BuildingDict => buildings;

    /// <summary>What stands here before anything is chosen.</summary>
    public DecorationBuilding? DefaultBuilding => FindBuilding(Config.DefaultBuilding);

    public bool IsCandy => Id == BUILDING_POINT_CANDY;
    public bool IsCandyUpgrade => Id == BUILDING_POINT_CANDY_UPGRADE;
    public bool IsFriendTree => Id == BUILDING_POINT_FRIEND_TREE;
    public bool IsFriendTreeUpgrade => Id == BUILDING_POINT_FRIEND_TREE_UPGRADE;

    /// <summary>Each level of what stands here is a building of its own.</summary>
    public bool IsUpgrade => IsCandy || IsCandyUpgrade || IsFriendTree;

    public bool DependsOnAnother => Config.DependBuildingPointList is [Driven];
    [NotUsed] public bool IsDependByOtherBuildingPoint => DependsOnAnother;

    /// <summary>The point counts as built: the player owns more than its default building.</summary>
    public bool HasBuilding => Choices.Any(building => building.IsUnlock);

    /// <summary>All points that it waits for are built.</summary>
    public bool IsUnlocked => Config.OpenValueList.All(entry =>
    {
        var before = Map.FindBuildingPoint(IdOf(entry));
        if (before is null)
            DebugUtil.LogError("buildingPoint not exist in area: " + entry);
        return before is { HasBuilding: true };
    });

    public bool DependBuildingPointUnlock =>
        Config.DependBuildingPointList.All(entry => entry == Driven || Map.FindBuildingPoint(IdOf(entry)) is { HasBuilding: true });

    public bool HasAndUnlockedBuilding => HasBuilding && IsUnlocked;
    public bool IsNeedSelectButton => Config.ReplaceableBuildingList.Count > 0;

    /// <summary>The player holds a fragment or token for one of its buildings.</summary>
    public bool IsBuildingHasOpenResource => buildings.Values.Any(building => building.IsBeingCollected);

    /// <summary>A gift that the player has not won yet keeps the point closed.</summary>
    public bool IsBuildingHideBuild => buildings.Values.Any(building => building.ClosesPoint);

    /// <summary>It offers nothing but buildings of events that don't run.</summary>
    public bool NoneActivityReplaceBuilding => !Choices.Any(building => building.IsOnOffer);

    /// <summary>The player may open its choice of buildings now.</summary>
    public bool EnableDecorate =>
        IsNeedSelectButton && (IsUnlocked || IsBuildingHasOpenResource || HasBuilding) &&
        !IsBuildingHideBuild && DependBuildingPointUnlock && !NoneActivityReplaceBuilding;

    public bool HasCanBuildingWithBuildingResource =>
        buildings.Values.Any(building => !building.IsUnlock && building.CanBuildingWithBuildingResource());

    [NotUsed] public bool HasNewBuilding => buildings.Values.Any(building => building.IsNewBuilding);
    [NotUsed] public bool IsAllBuildingUnlocked => Choices.All(building => building.IsUnlock);

    /// <summary>One of its buildings is owned or can be paid.</summary>
    [NotUsed] public bool HasUnlockedBuilding => buildings.Values.Any(building => building.IsUnlock || building.IsAffordable);

    IEnumerable<DecorationBuilding> Choices => buildings.Values.Where(building => building.Id != Config.DefaultBuilding);

    DecorationManager Map => Area.World.Map;

    /// <summary>The points of this area whose choice follows this one's.</summary>
    IEnumerable<DecorationBuildingPoint> Dependents =>
        Config.DependBuildingPointList.Select(entry => Area.BuildingPointDict.GetValueOrDefault(IdOf(entry)))
            .OfType<DecorationBuildingPoint>();

    public DecorationBuilding? FindBuilding(int buildingId) => buildings.GetValueOrDefault(buildingId);

    /// <summary>
    /// With what the first affordable building is paid: 1 fragments, 2 friend coins, 3 building coins; 0 when there is none.
    /// </summary>
    [NotUsed]
    public int GetCanBuildingLevel() => buildings.Values
        .Where(building => building.IsAffordable)
        .Select(building => building switch
        {
            { CostsFragments: true } => 1,
            { Config.OpenResource: RESOURCE_FRIEND_COIN_ID } => 2,
            { Config.OpenResource: RESOURCE_BUILDING_COIN_ID } => 3,
            _ => 0,
        })
        .FirstOrDefault(level => level > 0);

    public void BindStorage(StorageCookBuildPoint storage)
    {
        Storage = displayStorage = storage;
        foreach (var building in buildings.Values)
            building.BindStorage(UserDataMoudule.RequireStorageCookBuild(storage, building.Id)!);
    }

    /// <summary>False for an id that the point has already.</summary>
    internal bool TryAdd(DecorationBuilding building) => buildings.TryAdd(building.Id, building);

    /// <summary>Writes a choice into all records that it changes, and returns this point with those that followed it.</summary>
    internal List<DecorationBuildingPoint> StoreChoice(int buildingId)
    {
        List<DecorationBuildingPoint> changed = [];
        foreach (var (point, building) in WithDependents(AtShownLevel(buildingId)))
        {
            UserDataMoudule.Instance.SetResourceAmount(RESOURCE_TAG_LAST_BUILD_BUILDING_POINT, point.Id, true);
            point.Storage.BuildingId = building.Id;
            UserDataMoudule.Instance.BuildingInBagList.Remove(building.Id);
            changed.Add(point);
        }
        UserDataMoudule.Instance.BuildingInBagList.Remove(buildingId);
        return changed;
    }

    /// <summary>The last two digits of a tree's id are its level, whichever look was chosen. Other ids stay as they are.</summary>
    internal int AtShownLevel(int buildingId) =>
        IsFriendTree && FindBuilding(buildingId / 100 * 100 + Tree.FriendTreeDisplayLevel) is { } grown ? grown.Id : buildingId;

    /// <summary>
    /// A building of this point, then what goes with it on the dependent points: their lists of choices run in parallel.
    /// </summary>
    List<(DecorationBuildingPoint Point, DecorationBuilding Building)> WithDependents(int buildingId)
    {
        List<(DecorationBuildingPoint Point, DecorationBuilding Building)> found = [];
        Add(this, buildingId);
        return found;

        void Add(DecorationBuildingPoint point, int id)
        {
            if (point.FindBuilding(id) is not { } building || found.Exists(known => known.Point == point))
                return;
            found.Add((point, building));
            var position = point.Config.ReplaceableBuildingList.IndexOf(id.ToString());
            if (position >= 0 && point.DependBuildingPointUnlock)
                foreach (var dependent in point.Dependents)
                    Add(dependent, IdOf(dependent.Config.ReplaceableBuildingList.ElementAtOrDefault(position)));
        }
    }

    /// <summary>An entry of a row's list; 0, which names nothing, for one that is no number.</summary>
    internal static int IdOf(string? entry) => int.TryParse(entry, out var id) ? id : 0;
}

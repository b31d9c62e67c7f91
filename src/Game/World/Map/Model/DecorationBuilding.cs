using static Dwellory.Tables.ConstDefine;

namespace Dwellory;

/// <summary>The bits of a building's record.</summary>
public static class BuildingTag
{
    public const int None = 0;

    /// <summary>The player owns the building.</summary>
    public const int Unlock = 1;

    /// <summary>The camera has been there once to recommend it.</summary>
    public const int Focus = 2;

    public static bool Match(int value, int tag) => (value & tag) != 0;
}

/// <summary>One of the buildings that can stand on a point of the home map.</summary>
public sealed partial class DecorationBuilding(DecorationBuildingConfig config, DecorationBuildingPoint buildingPoint)
{
    const int OwnedFromStart = 0, Sold = 1, Gift = 3, SecondGift = 4;

    public int Id => Config.BuildingId;
    public DecorationBuildingConfig Config { get; } = config;
    public DecorationBuildingPoint BuildingPoint { get; } = buildingPoint;

    /// <summary>The player's own record, whichever home is shown.</summary>
    public StorageCookBuild Storage { get; private set; } = new();

    public StorageCookBuild? DisplayStorage { get; private set; }

    /// <summary>The player owns it.</summary>
    public bool IsUnlock => Config.OpenType == OwnedFromStart || BuildingTag.Match(Storage.Tag, BuildingTag.Unlock);

    public bool IsAlreadyFocus => BuildingTag.Match(Storage.Tag, BuildingTag.Focus);

    /// <summary>It has a price.</summary>
    public bool IsSold => Config.OpenType == Sold;

    /// <summary>Its art comes with a live event.</summary>
    public bool IsActivityBuilding =>
        Config.OpenActivityType is >= 1 and not (int)EActivityType.DAY_7_BONUS && !BuildingPoint.IsUpgrade;

    /// <summary>It was won or bought and waits in the bag.</summary>
    public bool IsNewBuilding => UserDataMoudule.Instance.BuildingInBagList.Contains(Id);

    internal bool IsAffordable => IsSold && UserDataMoudule.Instance.GetResourceAmount(Config.OpenResource) >= Config.Price;

    internal bool CostsFragments =>
        Dwellory.Config.Common.GetResourceConfig(Config.OpenResource)?.Type == (int)RewardType.BuildFragment;

    /// <summary>The player has begun to collect the fragments or tokens that it costs.</summary>
    internal bool IsBeingCollected =>
        IsSold && Config.OpenResource is not (RESOURCE_BUILDING_COIN_ID or RESOURCE_FRIEND_COIN_ID) &&
        UserDataMoudule.Instance.GetResourceAmount(Config.OpenResource) >= 1;

    internal bool ClosesPoint =>
        !IsUnlock &&
            (Config.OpenType is Gift or SecondGift || Config.OpenActivityType == (int)EActivityType.OPS_EVENT_TYPE_BEACH_PARTY);

    /// <summary>
    /// False for the building of an event that is over or yet to come, unless it is owned or its fragments are complete.
    /// </summary>
    internal bool IsOnOffer => IsUnlock || Config.OpenActivityType < 1 || IsActivityRunning || CanBuildingWithBuildingResource();

    bool IsActivityRunning =>
        (EActivityType)Config.OpenActivityType is var type && ActivityModel.Instance.IsRunning(type) &&
        (Config.OpenActivityLimit == 0 || Config.OpenActivityLimit == ActivityModel.Instance.GetSectionIdx(type));

    public void BindStorage(StorageCookBuild storage) => Storage = storage;
    public void BindDisplayStorage(StorageCookBuild storage) => DisplayStorage = storage;

    /// <summary>The player has all of its fragments.</summary>
    public bool CanBuildingWithBuildingResource(UserDataMoudule? userData = null) =>
        IsSold && (userData ?? UserDataMoudule.Instance).GetResourceAmount(Config.OpenResource) >= Config.Price && CostsFragments;

    /// <summary>Makes it the player's, with the restaurant that its point may open.</summary>
    public void Unlock()
    {
        Storage.Tag |= BuildingTag.Unlock;
        ActivityModel.Instance.OnBuildingUnlocked(Config);
        EventDispatcher.Instance.DispatchEvent(new UnlockBuildingEvent(Id));
        if (BuildingPoint.Config.UnlockMapId > 0)
            UserDataMoudule.Instance.UnlockFirstLevel(BuildingPoint.Config.UnlockMapId);
    }

    public void SetAlreadyFocus() => Storage.Tag |= BuildingTag.Focus;
}

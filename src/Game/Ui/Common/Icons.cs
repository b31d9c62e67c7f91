using System.Globalization;

namespace Dwellory;

/// <summary>Which picture stands for a resource, a boost or a building.</summary>
public static class Icons
{
    const string CommonIcons = "CommonIconsAtlas";
    const string BuildingIcons = "BuildingIconAtlas_";
    const int FirstArea = 100;

    static readonly Dictionary<BoostTypeEnum, string> boostIcons = new()
    {
        [BoostTypeEnum.E_SupperCook] = "Common_Icon_Resource_1",
        [BoostTypeEnum.E_DoubleProfit] = "Common_Icon_Resource_2",
        [BoostTypeEnum.E_InstantCook] = "Common_Icon_Resource_3",
        [BoostTypeEnum.E_AutoServe] = "Common_Icon_Resource_9",
    };

    public static Sprite? OfResource(int resourceId) =>
        Config.Common.GetResourceConfig(resourceId) is not { } resource ? null
        : resource.Kind == RewardType.BuildFragment && !IsAreaLoaded(AreaIn(resource.AtlasName)) ? UnknownBuilding()
        : Find(resource.AtlasName, resource.IconName);

    /// <summary>The icon of a building. While the art of its area isn't there, it is a surprise.</summary>
    public static Sprite? OfBuilding(string? iconName)
    {
        if (string.IsNullOrEmpty(iconName))
            return null;
        var area = AreaIn(iconName);
        return IsAreaLoaded(area) ? Find(BuildingIcons + area, iconName) : UnknownBuilding();
    }

    public static Sprite? OfCoin(int worldId) => Find(CommonIcons, Config.Worlds.GetWorldConfig(worldId)?.LevelTopCoinImage);
    public static Sprite? OfComboCoin(int worldId) => Find(CommonIcons, Config.Worlds.GetWorldConfig(worldId)?.ComboCoinIconImage);
    public static Sprite? OfBoost(BoostTypeEnum boost) => Find(CommonIcons, boostIcons.GetValueOrDefault(boost));

    /// <summary>The mark of what brings a fragment.</summary>
    public static Sprite? CornerOf(int fragmentId) =>
        Config.Common.GetFragementConfig(fragmentId) is { } fragment
            ? Find(CommonIcons, "CommonWorld_BuildTypeIcon_Visit_" + fragment.Type)
            : null;

    /// <summary>The board under a building's sign, by what the building costs.</summary>
    public static Sprite? BoardOf(DecorationBuildingConfig building) => Find("CommonWorldAtlas", building switch
    {
        { OpenType: 1, OpenResource: ConstDefine.RESOURCE_FRIEND_COIN_ID } => "CommonWorld_BuildBox_TypeFriend",
        { OpenType: 1, OpenResource: not ConstDefine.RESOURCE_BUILDING_COIN_ID } => "CommonWorld_BuildBox_TypeVisit",
        _ => "CommonWorld_BuildBox_TypeCommon",
    });

    // "icon0_unlock" is a closed sign; area art comes with the area.
    static Sprite? UnknownBuilding() => Find(BuildingIcons + FirstArea, "icon0_unlock");

    static bool IsAreaLoaded(int area) => GameMain.App?.DecorationMgr?.FindArea(area)?.ResourceLoaded == true;

    static int AreaIn(string name) =>
        name.Split('_') is [_, var area, ..] && int.TryParse(area, NumberStyles.None, null, out var id) ? id : FirstArea;

    static Sprite? Find(string atlas, string? name) =>
        string.IsNullOrEmpty(name) ? null : ResourcesManager.Instance.GetSpriteVariant(atlas, name);
}

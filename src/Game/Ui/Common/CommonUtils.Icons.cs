namespace Dwellory;

/// <summary>Icons that many windows place.</summary>
public static partial class CommonUtils
{
    static readonly Dictionary<SpinRewardType, string> spinIcons = new()
    {
        [SpinRewardType.Coins] = "Common_Currency_HomeCoin",
        [SpinRewardType.Diamond] = "Common_Currency_Diamond",
        [SpinRewardType.SpinEnergy] = "Common_Currency_Energy",
        [SpinRewardType.Visit] = "Common_Currency_Friendship",
        [SpinRewardType.Steal] = "Common_Currency_Life",
        [SpinRewardType.Shield] = "Common_Icon_Shield_Enabeld_1",
    };

    public static Sprite? GetRewardSpin(SpinRewardType reward) =>
        spinIcons.TryGetValue(reward, out var icon) ? ResourcesManager.Instance.GetSpriteVariant("CommonIconsAtlas", icon) : null;

    public static Sprite? LoadBuildingIconSprite(string? iconName) => ClientHelper.LoadBuildingIconSprite(iconName);

    public static string GetRewardSpriteAtlasname(ResourceConfig resource) => resource.AtlasName;

    /// <summary>Makes the icon of a resource. On a parent it takes the place of the parent's own picture.</summary>
    public static CommonItemController? GetCommonItemUi(int itemId, Node? parent)
    {
        if (ResourcesManager.Instance.LoadResource<Template>("UI/UICommon/CommonItem")?.Create(parent) is not { } node)
            return null;
        if (parent?.Get<Image>() is { } image)
            image.Enabled = false;
        var item = node.GetOrAdd<CommonItemController>();
        item.SetData(itemId);
        return item;
    }
}

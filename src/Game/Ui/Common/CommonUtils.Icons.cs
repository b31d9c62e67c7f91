/*
 * Turns reward types, icon names and ids into sprites and item views. Spin rewards go through a
 * private table into the common atlas, while the other lookups pass straight on to Icons, the
 * resource row or CommonItemController.
 */
namespace Dwellory;

[NotUsed]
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

    /// <summary>
    /// A reward type missing from the table gives null rather than an exception.
    /// </summary>
    public static Sprite? GetRewardSpin(SpinRewardType reward) =>
        spinIcons.TryGetValue(reward, out var icon) ? ResourcesManager.Instance.GetSpriteVariant("CommonIconsAtlas", icon) : null;

    public static Sprite? LoadBuildingIconSprite(string? iconName) => Icons.OfBuilding(iconName);

    public static string GetRewardSpriteAtlasname(ResourceConfig resource) => resource.AtlasName;

    public static CommonItemController? GetCommonItemUi(int itemId, Node? parent) => CommonItemController.Create(itemId, parent);
}

namespace Dwellory;

/// <summary>
/// The icon of a resource. A fragment of a building has a frame of its own, with the mark of the event that opens the building.
/// </summary>
public sealed class CommonItemController : Component
{
    public int ItemId { get; private set; }

    /// <summary>Makes the icon of a resource. On a parent it takes the place of the parent's own picture.</summary>
    public static CommonItemController? Create(int itemId, Node? parent)
    {
        if (ResourcesManager.Instance.LoadResource<Template>("UI/UICommon/CommonItem")?.Create(parent) is not { } node)
            return null;
        if (parent?.Get<Image>() is { } image)
            image.Enabled = false;
        var item = node.GetOrAdd<CommonItemController>();
        item.SetData(itemId);
        return item;
    }

    public void SetData(int itemId)
    {
        ItemId = itemId;
        ResetUi();
    }

    public void ResetUi()
    {
        var isFragment = Config.Common.GetResourceConfig(ItemId)?.Kind == RewardType.BuildFragment;
        var fragment = this.Part("FragmentItem");
        var normal = this.Part<Image>("RewardItem");
        fragment.Active = isFragment;
        normal.Node.Active = !isFragment;
        (isFragment ? this.Part<Image>("FragmentItem/IconImage") : normal).Sprite = Icons.OfResource(ItemId);
        if (isFragment && OpeningActivity() is > 0 and var activity)
            this.Part<Image>("FragmentItem/CoinTypeGroup/TypeImage").Sprite = ResourcesManager.Instance.GetSpriteVariant(
                "CommonIconsAtlas", "CommonWorld_BuildTypeIcon_Activity_" + activity);
    }

    int OpeningActivity() =>
        Config.Common.GetFragementConfig(ItemId) is { } fragment
            ? Config.Decoration.GetBuildingConfig(fragment.Building)?.OpenActivityType ?? 0
            : 0;
}

namespace Dwellory;

/// <summary>
/// The icon of a resource. A fragment of a building has a frame of its own, with the mark of the event that opens the building.
/// </summary>
public sealed class CommonItemController : Component
{
    public int ItemId { get; private set; }

    public void SetData(int itemId) => ItemId = itemId;

    protected override void OnStarted() => ResetUi();

    public void ResetUi()
    {
        var isFragment = Config.Common.GetResourceConfig(ItemId)?.Kind == RewardType.BuildFragment;
        var fragment = this.Part("FragmentItem");
        var normal = this.Part<Image>("RewardItem");
        fragment.Active = isFragment;
        normal.Node.Active = !isFragment;
        GameMain.App.ClientHelper.SetRewardItemIcon(isFragment ? this.Part<Image>("FragmentItem/IconImage") : normal, ItemId);
        if (isFragment && OpeningActivity() is > 0 and var activity)
            this.Part<Image>("FragmentItem/CoinTypeGroup/TypeImage").Sprite = ResourcesManager.Instance.GetSpriteVariant(
                "CommonIconsAtlas", "CommonWorld_BuildTypeIcon_Activity_" + activity);
    }

    int OpeningActivity() =>
        Config.Common.GetFragementConfig(ItemId) is { } fragment
            ? Config.Decoration.GetBuildingConfig(fragment.Building)?.OpenActivityType ?? 0
            : 0;
}

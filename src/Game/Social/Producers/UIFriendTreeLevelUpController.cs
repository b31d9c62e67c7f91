namespace Dwellory;

/// <summary>Says what the friend tree or the candy maker does at its new level.</summary>
public sealed class UIFriendTreeLevelUpController : UIWindow
{
    public const string Path = "UIFriendTree/UIFriendTreeLevelUp";

    const string Board = "UIFriendTreeLevelUp/Background/";

    /// <summary>Opens the window for a level, as soon as the player sees the home.</summary>
    public static void Announce(DecorationBuildingLevelConfig level) => UIRoot.Instance.Run(async () =>
    {
        await Wait.Until(static () => UIRoot.Instance.IsHomeClear);
        if (UIManager.Instance.OpenWindow<UIFriendTreeLevelUpController>() is not { } window)
            return;
        window.SetData(level.RefillAmount, level.Limit);
        window.Part<Image>(Board + "Product").Sprite = Icons.OfResource(level.ProduceId);
        AudioManager.PlaySound(DecorationSound.HOME_LEVEL_UP);
    });

    protected override void PrivateAwake() => this.Bind(Board + "CloseButton", () => CloseWindowWithinUIMgr(false));

    public void SetData(int produceCount, int limitCount)
    {
        this.Part<LocalizeTextLabel>(Board + "MiddleGroup/QuantityGroup/QuantityText").SetText(produceCount);
        this.Part<LocalizeTextLabel>(Board + "MiddleGroup/CapacityGroup/CapacityText").SetText(limitCount);
    }
}

namespace Dwellory;

/// <summary>A thing of the kitchen that can't get any better, and what it is worth.</summary>
public sealed class CookingUpgradeFullLevelController : UIWindow
{
    const string Window = "CookingUpgradeFullLevel/";

    Node panel = null!;

    public int MapId { get; private set; }
    public int ItemId { get; private set; }

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        panel = this.Part("CookingUpgradeFullLevel");
        this.Part<Button>(Window + "Title/close").OnClick(this, OnCloseClick);
        this.Part<Button>(Window + "Confirm/Button").OnClick(this, OnCloseClick);
    }

    protected override void OnOpenWindow(object[] objs) => CommonUtils.TweenOpen(panel);

    public void InitWindow(int mapId, int itemId)
    {
        (MapId, ItemId) = (mapId, itemId);
        if (UpgradeSigns.FindMap(mapId)?.GetUpgradeConfig(itemId, UpgradeShopModel.Instance.GetUpgradeShopItemLevel(mapId, itemId)) is not { } row)
            return;
        this.Part<LocalizeTextLabel>(Window + "Title/Title_text").SetText(LocalizationManager.Instance.GetLocalizedString(row.Name));
        this.Part<Image>(Window + "Item").Sprite = UpgradeSigns.PictureOf(mapId, itemId, row.Level);
        var (price, time, slots) = UpgradeSigns.FiguresOf(mapId, row, row.Level);
        UpgradeSigns.Show(this.Part(Window + "MidImage2/UI/Coin"), "Text", price);
        UpgradeSigns.Show(this.Part(Window + "MidImage2/UI/Time"), "Text", time);
        UpgradeSigns.Show(this.Part(Window + "MidImage2/UI/Trench"), "Text", slots);
    }

    void OnCloseClick() => CommonUtils.TweenClose(panel, () => CloseWindowWithinUIMgr(true));
}

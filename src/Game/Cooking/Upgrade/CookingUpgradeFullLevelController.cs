/*
 * Shows the name, picture and figures of a kitchen item at its present level, filled by
 * InitWindow, with closing as the only thing to do.
 */
namespace Dwellory;

/// <summary>A thing of the kitchen that can't get any better, and what it is worth.</summary>
public sealed class CookingUpgradeFullLevelController : UIWindow
{
    public const string Path = "UICooking/CookingUpgradeFullLevel";

    const string Window = "CookingUpgradeFullLevel/";

    public int MapId { get; private set; }
    public int ItemId { get; private set; }

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        this.Bind(Window + "Title/close", Close);
        this.Bind(Window + "Confirm/Button", Close);
    }

    public void InitWindow(int mapId, int itemId)
    {
        (MapId, ItemId) = (mapId, itemId);
        // The row is looked up by the item's current level. If the map or the row is missing, the
        // texts and pictures stay as they were, though MapId and ItemId are already set.
        if (UpgradeSigns.FindMap(mapId)?.GetUpgradeConfig(
            itemId, UpgradeShopModel.Instance.GetUpgradeShopItemLevel(mapId, itemId)) is not { } row)
            return;
        this.Part<LocalizeTextLabel>(Window + "Title/Title_text").SetText(LocalizationManager.Instance.GetLocalizedString(row.Name));
        this.Part<Image>(Window + "Item").Sprite = UpgradeSigns.PictureOf(mapId, itemId, row.Level);
        // One set of figures is enough here, as there is no next level to compare with.
        var (price, time, slots) = UpgradeSigns.FiguresOf(mapId, row, row.Level);
        UpgradeSigns.Show(this.Part(Window + "MidImage2/UI/Coin"), "Text", price);
        UpgradeSigns.Show(this.Part(Window + "MidImage2/UI/Time"), "Text", time);
        UpgradeSigns.Show(this.Part(Window + "MidImage2/UI/Trench"), "Text", slots);
    }
}

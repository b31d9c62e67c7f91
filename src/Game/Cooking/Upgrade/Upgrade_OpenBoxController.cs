/*
 * Plays the opening of a box and shows the item that was in it. Opening the window restarts the
 * box animation; SetData must follow, as it loads the picture, registers the callback for the
 * closing and starts the wait. Until that wait is over CanClose stays false and a press does
 * nothing; afterwards a press closes the window.
 */
namespace Dwellory;

/// <summary>A new thing for the kitchen comes out of its box.</summary>
[NotUsed]
public sealed class Upgrade_OpenBoxController : UIWindow
{
    public const string Path = "UICooking/Upgrade_OpenBox";

    const float SecondsUntilSeen = 2.6f;

    Node? ItemImage;
    bool CanClose;

    public int MapId { get; private set; }
    public int ItemId { get; private set; }

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        Node.GetOrAdd<TouchArea>().OnPress(this, OnPointerDown);
    }

    protected override void OnOpenWindow(object[] objs) => this.Part<Figure>("Box").Restart(loop: false);

    protected override void OnCloseWindow(bool destroy)
    {
        // SetData creates a new picture each time, so the old one has to go with the window or it
        // would still be there at the next opening.
        ItemImage?.Destroy();
        ItemImage = null;
    }

    public void SetData(int mapId, int itemId, Action? callback)
    {
        (MapId, ItemId, CanClose) = (mapId, itemId, false);
        WhenClosed(callback);
        ItemImage = ResourcesManager.Instance.LoadResource<Template>($"Maps/Map{mapId}/map{mapId}_Upgrade_Box")?.Create(
            this.Part("CookerImage"));
        var level = UpgradeShopModel.Instance.GetUpgradeShopItemLevel(mapId, itemId);
        if (Config.Maps.MapConfigDict.GetValueOrDefault(mapId)?.GetUpgradeConfig(itemId, level) is { } row)
            ItemImage?.Find(row.UpgradeUnlockImage == "" ? row.Image : row.UpgradeUnlockImage)?.Active = true;
        Run(async () =>
        {
            await Wait.Seconds(SecondsUntilSeen);
            CanClose = true;
        });
    }

    void OnPointerDown()
    {
        if (!CanClose)
            return;
        // Cleared before Close, so that a second press can't close the window again.
        CanClose = false;
        Close();
    }
}

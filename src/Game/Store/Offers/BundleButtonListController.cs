namespace Dwellory;

/// <summary>The buttons of packs and promotions at the right edge of the main screen, and the signs on its store button.</summary>
public sealed class BundleButtonListController : EntryColumn
{
    const string Signs = "StoreButton/ActivitiesPoint/FirstShopRecharge/";

    /// <summary>From the store button down to the cook button.</summary>
    const float Room = 336;

    static readonly JobType[] promotions = [JobType.StoreActivity_BUY_GET_FREE, JobType.StoreActivity_SECOND_DISCOUNT];

    protected override IReadOnlyList<Entry> Entries { get; } =
    [
        Entry.Of<StarterPackButtonController>(
            static () => StarterPackModel.Instance.CheckIfCanOpen(isAuto: false), StarterPackButtonController.Template),
        Entry.Of<FirstPayEntryController>(static () => FirstPayModel.Instance.IsRunning, FirstPayEntryController.Template, goes: true),
        Entry.Of<UIFriendTreeSpecialGiftEntry>(
            static () => SalePackModel.Instance.IsRunning(SalePackModel.ActivityType.FriendTreeSpecialGift),
            UIFriendTreeSpecialGiftEntry.Template, goes: true),
        .. promotions.Select(StoreActivityEntryController.EntryOf),
    ];

    [NotUsed] public void RefreshStoreActivity(string storeActivityType, string resPath) => ReloadFromData();

    protected override void OnCreated()
    {
        base.OnCreated();
        this.Follow(() =>
        {
            var rightGroup = Node.Parent?.Parent;
            rightGroup?.Find(Signs + "FirstShopRechargeStoreFlag")?.Active = FirstPayModel.Instance.IsRunning;
            rightGroup?.Find(Signs + "SroreSaleDiscountFlag")?.Active = StoreDailySaleModel.Instance.IsActivityOpened();
        });
    }

    protected override void OnReloading()
    {
        foreach (var job in promotions.Where(StoreActivityManager.Instance.IsRunning))
        {
            StoreActivityManager.Instance.SendBI(job, OpsEventAction.PopMain);
            StoreActivityManager.Instance.SendBI(job, OpsEventAction.ShowIcon);
        }
    }

    // Mail and sale stand in the same group, and come without a word to this column.
    protected override void OnUpdate(float seconds) => SetBundleLayoutVertical();

    /// <summary>Shrinks the tiles of the right edge when there are more than have room.</summary>
    public void SetBundleLayoutVertical()
    {
        var group = Node.Parent!;
        var scale = Room / Math.Max(Room, group.WithRect().Height);
        if (group.Scale.X != scale)
            group.SetScale(scale);
    }
}

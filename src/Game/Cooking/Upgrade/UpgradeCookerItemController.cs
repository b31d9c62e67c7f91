/*
 * Displays one item of the kitchen shop as a box or a picture with a sign, and answers taps on it.
 * OnCreated binds the parts, InitWindow sets the ids, and OnStarted draws for the first time;
 * later an UpgradeShopItemStateChangedEvent with the same ids draws it again. UpdateWindow gets
 * the state from UpgradeShopModel and passes it to Show. An item seen unlocked for the first time
 * plays its unpacking, which ends in Box_disappear and one more redraw.
 */
using ItemState = Dwellory.UpgradeShopModel.ItemState;

namespace Dwellory;

/// <summary>One thing in the kitchen shop.</summary>
public sealed class UpgradeCookerItemController : Component
{
    const float SecondsBeforeUnlock = 1.1f;

    Image CookerImage = null!;
    Node CookerBox = null!, LockedState = null!, UpState = null!, StarState = null!, RecommendTransform = null!;
    Animator? ItemAnimator;

    public int MapId { get; private set; }
    public int ItemId { get; private set; }

    static UserDataMoudule Player => UserDataMoudule.Instance;
    static UpgradeShopModel Model => UpgradeShopModel.Instance;
    static bool IsDebugging => DebugMoudule.Instance.IsOnUpgradeDebug;

    public void InitWindow(int mapId, int itemId) => (MapId, ItemId) = (mapId, itemId);

    protected override void OnCreated()
    {
        CookerImage = this.Part<Image>("CookerImage");
        CookerBox = this.Part("Cookerbox");
        RecommendTransform = this.Part("Recommend");
        (LockedState, UpState, StarState) = (this.Part("State/LockState"), this.Part("State/UpState"), this.Part("State/StarState"));
        Node.Get<Button>()?.OnClick(this, OnItemClick);
        ItemAnimator = Node.Get<Animator>();
        // The animation itself reports when the box is gone. Box_disappear then dispatches the
        // change event, which comes back through OnStateChanged and replaces the bare look of the
        // unpacking with the real state.
        ItemAnimator?.OnEvent(this, "Box_disappear", Box_disappear);
        this.Listen<UpgradeShopItemStateChangedEvent>(OnStateChanged);
    }

    /// <summary>
    /// Drawing needs the ids, which InitWindow sets only after Add has returned the component, so
    /// OnCreated would be too early for it.
    /// </summary>
    protected override void OnStarted() => UpdateWindow();

    void OnStateChanged(UpgradeShopItemStateChangedEvent change)
    {
        // The event reaches the displays of other items too, so both ids have to match before this
        // one redraws.
        if (change.MapId == MapId && change.ItemId == ItemId)
            UpdateWindow();
    }

    public void UpdateWindow()
    {
        var state = Model.GetItemState(MapId, ItemId);
        if (state == ItemState.ErrorState)
        {
            DebugUtil.LogError("Map {0} Item {1} state error {2} !", MapId, ItemId, state);
            DebugUtil.LogError("Map id {0} config not found !", MapId);
            return;
        }
        Show(state);
        if (UpgradeSigns.PictureOf(MapId, ItemId, Model.GetUpgradeShopItemLevel(MapId, ItemId)) is { } picture)
        {
            // The sprite has to be set first, since SetNativeSize takes its measure from it.
            CookerImage.Sprite = picture;
            CookerImage.SetNativeSize();
        }
        // The flag is stored at once, not when the animation ends. Box_disappear leads back into
        // this method, and without the flag the unpacking would start over each time. Show(null)
        // puts the box back until Unpack runs.
        if (state != ItemState.Locked && !Player.IsUpgradeItemPlayedUnlockAnimation(MapId, ItemId))
        {
            Show(null);
            Run(() => PlayUnlockAnimation(Unpack));
            Player.SetUpgradeItemPlayedUnlockAnimation(MapId, ItemId, true);
        }
        // The guide receives the arrow's node and the same handler that a tap calls. In debug mode
        // it isn't triggered, because a tap opens the debug window there.
        if (state == ItemState.EnableToUpgrade && !IsDebugging)
            GameMain.App.WorldGuideMgr.TriggerWorldGuide(
                WorldGuideStartActionType.UPGRADE_COOKER_ITEM, MapId.ToString(), ItemId.ToString(), UpState, OnItemClick);
    }

    /// <summary>What can be improved has an arrow, what can't get better a star, and the rest of the packed ones a lock.</summary>
    /// <param name="state">None for a thing that is about to come out of its box.</param>
    void Show(ItemState? state)
    {
        // Null and Locked both show the box, but only Locked adds the lock. UnableToUpgrade
        // matches none of the signs and shows the bare picture.
        CookerBox.Active = state is null or ItemState.Locked;
        CookerImage.Node.Active = !CookerBox.Active;
        LockedState.Active = state == ItemState.Locked;
        UpState.Active = state == ItemState.EnableToUpgrade;
        StarState.Active = state == ItemState.FullLevel;
        RecommendTransform.Active = false;
    }

    void Unpack()
    {
        // Show(null) has hidden the picture; it must be visible again before the animation plays,
        // so that it is there when the box goes.
        CookerImage.Node.Active = true;
        ItemAnimator?.Play("CookerUnlock");
        // Parcels that open together sound once: the same clip several times over would distort.
        Quenlo.DelayAction.Throttle(nameof(Unpack), 200, static () => AudioManager.PlaySound("sfx_upgrade_unlock"));
    }

    static async Task PlayUnlockAnimation(Action playAction)
    {
        await Wait.Seconds(SecondsBeforeUnlock);
        playAction();
    }

    /// <summary>The motion says that the box has gone.</summary>
    public void Box_disappear() => EventDispatcher.Instance.DispatchEvent(new UpgradeShopItemStateChangedEvent(MapId, ItemId));

    /// <summary>
    /// Debug mode comes before the state, so there a locked item opens the debug window as well.
    /// ErrorState needs no case in the switch, because an unknown map has already returned above.
    /// </summary>
    public void OnItemClick()
    {
        if (UpgradeSigns.FindMap(MapId) is not { } map)
            return;
        GameMain.App.WorldGuideBIMgr.SendUpgradeClickItemBI(MapId, ItemId);
        if (IsDebugging)
        {
            UIManager.Instance.OpenWindow<MapCookerUpgradeDebugController>()?.SetUpgradeItemData(MapId, ItemId);
            return;
        }
        switch (Model.GetItemState(MapId, ItemId))
        {
            case ItemState.Locked:
                AudioManager.PlaySound("sfx_upgrade_locked");
                TellWhenItOpens(map);
                break;
            case ItemState.UnableToUpgrade:
                OpenUpgrade(null);
                break;
            case ItemState.EnableToUpgrade:
                // The window gets the animation as a callback for the level-up. An item that can't
                // be improved yet passes null instead, as there is nothing to celebrate.
                OpenUpgrade(() => ItemAnimator?.Play("Upgrade"));
                break;
            case ItemState.FullLevel:
                UIManager.Instance.OpenWindow<CookingUpgradeFullLevelController>()?.InitWindow(MapId, ItemId);
                break;
        }
    }

    void TellWhenItOpens(MapConfigSet map)
    {
        var notice = UIManager.Instance.OpenWindow<CookingUpgradeUnlockNoticeController>();
        // A locked item has level -1, so its next step is the row of level 0, and the
        // UnlockLevelId of that row names the restaurant level that opens it.
        if (map.GetUpgradeConfig(ItemId, 0) is { } row && map.GetCopyConfig(row.UnlockLevelId) is { } level)
            notice?.InitWindow(level.GetLevelName(), LocalizationManager.Instance.GetLocalizedString(row.Name));
    }

    void OpenUpgrade(Action? levelUpCallback) =>
        UIManager.Instance.OpenWindow<CookingUpgradeUIController>()?.InitWindow(MapId, ItemId, levelUpCallback);
}

/*
 * Previews the next level of a kitchen item, then either upgrades it or leaves the shop so that
 * the required level can be played. InitWindow stores the item, ShowWay chooses the buttons by the
 * item's state, and ShowStep sets present and next figures side by side. OnUpgradeClick asks the
 * model for the step, and only its success leads to Celebrate, which reports it and tells the
 * caller and the listeners.
 */
using ItemState = Dwellory.UpgradeShopModel.ItemState;

namespace Dwellory;

/// <summary>Shows what the next step makes of a thing in the kitchen. The step is taken here, or its level is played first.</summary>
public sealed class CookingUpgradeUIController : UIWindow
{
    public const string Path = "UICooking/CookingUpgradeUI";

    const string Window = "CookingUpgradeUI/";

    // The first lesson of the shop leads from one thing to another, which has to show itself again until then.
    const int ShopLesson = 1010806, LessonMap = 1, LessonItem = 6;

    Node UpgradeButtonTransform = null!, GoToTargetLevelGroup = null!, LevelUpDesTransform = null!;

    public int MapId { get; private set; }
    public int ItemId { get; private set; }

    /// <summary>Runs after the step was taken.</summary>
    public Action? LevelUpCallback { get; private set; }

    static UpgradeShopModel Model => UpgradeShopModel.Instance;

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        UpgradeButtonTransform = this.Part(Window + "BottomGroup/UpgradeGroup");
        GoToTargetLevelGroup = this.Part(Window + "BottomGroup/GoToTargetLevelGroup");
        LevelUpDesTransform = this.Part(Window + "MidImage2");
        this.Bind(Window + "BottomGroup/UpgradeGroup/UpgradeButton", OnUpgradeClick);
        this.AllowGuide(OnUpgradeClick);
        this.Bind(Window + "BottomGroup/GoToTargetLevelGroup/GoToTargetLevelButton", OnGotoPlayClick);
        this.Bind(Window + "Title/CloseButton", Close);
    }

    public void InitWindow(int mapId, int itemId, Action? levelUpCallback)
    {
        (MapId, ItemId) = (mapId, itemId);
        // Without a config for the map nothing is drawn.
        if (UpgradeSigns.FindMap(mapId) is not { } map)
            return;
        LevelUpCallback = levelUpCallback;
        ShowWay(map);
        var level = Model.GetUpgradeShopItemLevel(mapId, itemId);
        // Without a row for the present level the buttons are set, but names, pictures and figures
        // stay untouched.
        if (map.GetUpgradeConfig(itemId, level) is { } row)
            ShowStep(row);
    }

    void ShowWay(MapConfigSet map)
    {
        var state = Model.GetItemState(MapId, ItemId);
        // Only these two states choose between the button groups; in any other, both stay as they
        // are.
        if (state is not (ItemState.EnableToUpgrade or ItemState.UnableToUpgrade))
            return;
        var mustWait = state == ItemState.UnableToUpgrade;
        UpgradeButtonTransform.Active = !mustWait;
        // The description names the level to be played first, so it shows only together with the
        // button that leads there.
        GoToTargetLevelGroup.Active = LevelUpDesTransform.Active = mustWait;
        if (!mustWait)
            return;
        if (map.GetCopyConfig(Model.GetLevelIdOfUnlockOrLevelUp(MapId, ItemId)) is { } gate)
            this.Part<LocalizeTextLabel>(Window + "MidImage2/DescriptionText").SetText(
                LocalizationManager.Instance.GetLocalizedStringWithFormats("&key.UI_upgrade_unlock_notice1", gate.GetLevelName()));
        this.Part<LocalizeTextLabel>(Window + "BottomGroup/GoToTargetLevelGroup/Label")
            .SetText(LocalizationManager.Instance.GetLocalizedString("&key.UI_button_playnow"));
    }

    void ShowStep(UpgradeConfig row)
    {
        this.Part<LocalizeTextLabel>(Window + "Title/Title_text").SetText(LocalizationManager.Instance.GetLocalizedString(row.Name));
        this.Part<Image>(Window + "Pictures/Now").Sprite = UpgradeSigns.PictureOf(MapId, ItemId, row.Level);
        this.Part<Image>(Window + "Pictures/Next").Sprite = UpgradeSigns.PictureOf(MapId, ItemId, row.Level + 1);
        // Both sets come from the row of the present level, and only the level passed along
        // differs: at level 2 the figures are those for 2 and 3.
        var (now, next) = (UpgradeSigns.FiguresOf(MapId, row, row.Level), UpgradeSigns.FiguresOf(MapId, row, row.Level + 1));
        ShowFigure("CoinGroup", now.Price, next.Price);
        ShowFigure("Time", now.Time, next.Time);
        ShowFigure("Trench", now.Slots, next.Slots);
    }

    /// <summary>
    /// For 10 and 12 the arrow and the second number show; for 10 and 10 only the first does. Two
    /// nulls are equal as well, so a figure missing from both levels gets no arrow.
    /// </summary>
    void ShowFigure(string name, int? now, int? next)
    {
        var place = this.Part(Window + "UILayout/" + name);
        UpgradeSigns.Show(place, "Text1", now);
        place.Part<LocalizeTextLabel>("Text2").SetText(next?.ToString());
        // What stays as it is promises nothing.
        place.Part("Arrow").Active = place.Part("Text2").Active = next != now;
    }

    void OnUpgradeClick()
    {
        WaitingManager.Instance.OpenWindow(1, 2);
        AudioManager.PlaySound("sfx_upgrade_confirm");
        // The window closes before the step is tried, so it goes even when LevelUpItem returns
        // false. In that case no callback or event follows.
        Close();
        if (Model.LevelUpItem(MapId, ItemId, disEvent: false))
            Celebrate();
    }

    void Celebrate()
    {
        GameMain.App.WorldGuideBIMgr.SendUpgradeLevelUpBI(MapId, ItemId);
        // Read after LevelUpItem has succeeded, so the level sent is the one just reached.
        DIZE.SendGameEvent(GameEventType.GameEventUpgradeKitchen, ItemId.ToString(), MapId.ToString(),
            Model.GetUpgradeShopItemLevel(MapId, ItemId).ToString());
        // The caller's callback runs before TellChange, so its work is done when the change is
        // announced.
        LevelUpCallback?.Invoke();
        Model.TellChange(MapId, ItemId);
        // Sent whichever item was upgraded: until the lesson is finished, the event names map 1
        // and item 6, not MapId and ItemId.
        if (!GameMain.App.WorldGuideMgr.IsFinishedGuide(ShopLesson))
            EventDispatcher.Instance.DispatchEvent(new UpgradeShopItemStateChangedEvent(LessonMap, LessonItem));
        AudioManager.PlaySound("sfx_upgrade");
    }

    void OnGotoPlayClick()
    {
        // Taps stop first, so that a second one can't start leaving again. Close is handed over
        // for Leave to call, not run here.
        StopTakingTaps();
        SceneFsmUpgradeShop.Leave(MapId, Close);
    }
}

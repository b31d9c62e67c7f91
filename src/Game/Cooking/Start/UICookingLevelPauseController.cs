using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

namespace Dwellory;

/// <summary>The level waits. Helpers can join it, candies can be left to themselves, and there is a way out.</summary>
public sealed partial class UICookingLevelPauseController : UIWindow
{
    const string Window = "UICookingLevelPause/";

    static readonly string[] storeEvents = ["REFRESH_BOOST_STORE", "REFRESH_PURCHASE_STORE"];

    LocalizeTextLabel TitleText = null!;
    Node mAniNode = null!;
    bool isListening, isLeaving;

    public LevelCollection LevelCollection { get; private set; } = null!;

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.ReverseChange;
        mAniNode = this.Part("UICookingLevelPause");
        TitleText = this.Part<LocalizeTextLabel>(Window + "Title/Title");
        this.Part<Button>(Window + "Button/ContinueButton").OnClick(this, OnClickContinue);
        this.Part<Button>(Window + "Button/ExitButton").OnClick(this, OnClickExit);
        this.Part<Button>(Window + "Title/Button").OnClick(this, OnClickClose);
        foreach (var helper in helpers)
        {
            helper.Slot = this.Part(Window + "Boost/" + helper.Name);
            this.Part<Button>(Window + "Boost/" + helper.Name).OnClick(this, () => OnClickBoost(helper));
        }
        FindCandySwitch();
    }

    protected override void OnOpenWindow(object[] objs)
    {
        isLeaving = false;
        CommonUtils.TweenOpen(mAniNode);
        Listen(true);
    }

    protected override void OnCloseWindow(bool destroy) => Listen(false);

    /// <summary>A window that lay above this one has gone.</summary>
    protected override void OnReloadWindow()
    {
        lockForExit = isLeaving = false;
        RefreshToggle();
        CommonUtils.TweenOpen(mAniNode);
    }

    public void Init(LevelCollection levelCollection, bool isRefresh)
    {
        LevelCollection = levelCollection;
        TitleText.SetText(TitleOf(levelCollection));
        RefreshToggle();
        GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GamePause);
        OnRefreshBoostStoreEvent(null);
        foreach (var helper in helpers)
            helper.Slot.Part("Recommend").Active = helper.Slot.Part("Free").Active = false;
    }

    /// <summary>"Level 1-5"; an event's kitchen has numbers only.</summary>
    internal static string TitleOf(LevelCollection level) =>
        CommonUtils.GetLevelTitle(level.IsActivityRestaurant ? level.CopyConfig.GetShortLevelName() : level.CopyConfig.GetLevelName());

    void Listen(bool isOn)
    {
        if (isListening == isOn)
            return;
        isListening = isOn;
        foreach (var type in storeEvents)
            if (isOn)
                EventDispatcher.Instance.AddEventListener(type, OnRefreshBoostStoreEvent);
            else
                EventDispatcher.Instance.RemoveEventListener(type, OnRefreshBoostStoreEvent);
    }

    /// <summary>Pays the chosen helpers and sets them to work.</summary>
    void OnClickContinue()
    {
        if (isLeaving)
            return;
        var hasJoined = false;
        foreach (var helper in helpers)
        {
            var reason = new DIZE.ItemChangeReasonArgs(ItemChangeReason.PauseLevel) { data1 = LevelCollection.LevelId.ToString() };
            if (IsWorking(helper) || !helper.IsChosen || !StoreUIModel.Instance.UseBoost((int)helper.Type, 1, reason, disEvent: true))
                continue;
            helper.Start(LevelCollection);
            hasJoined = true;
        }
        if (hasJoined)
            LevelCollection.GameUICtr.RefreshBoostIconVisible();
        OnClickClose();
    }

    void OnClickClose()
    {
        if (isLeaving)
            return;
        isLeaving = true;
        AutoSmallFoodToggleOn.ClearChanged();
        GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GameResume);
        CommonUtils.TweenClose(mAniNode, () => CloseWindowWithinUIMgr(false));
    }

    void OnClickExit()
    {
        if (isLeaving)
            return;
        lockForExit = true;
        AudioManager.PlaySound("sfx_button_s");
        if (!LevelCollection.GameUICtr.TryWaringBeforeFailing(null, OpenExit))
            OpenExit();
    }

    void OpenExit() => UIManager.Instance.OpenWindow<UICookingExitController>(CookGameUIPath.Exit)?.Init(LevelCollection);
}

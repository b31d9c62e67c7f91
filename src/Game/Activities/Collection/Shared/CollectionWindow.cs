namespace Dwellory;

/// <summary>A window of a collection activity, from which a way leads to the wheel.</summary>
public abstract class CollectionWindow : ActivityWindow
{
    protected const string Timer = "Root/Background/MainGroup/TimerGroup";
    protected const string CloseButton = "Root/Background/TopGroup/CloseButton";

    /// <summary>How far the player has come, for the report of going to the wheel; null where that is not reported.</summary>
    protected virtual int? Step => null;

    protected static DecorationManager Map => GameMain.App.DecorationMgr;

    /// <summary>Binds what all windows with the part "CollectionStage" have.</summary>
    protected void BindStage(string? spinButton = "Root/SpinButton")
    {
        BindTimer(Timer);
        BindClose(CloseButton);
        if (spinButton is not null)
            this.Bind(spinButton, OnBtnGoSpin);
    }

    protected virtual void OnBtnGoSpin()
    {
        Close();
        if (UIManager.Instance.GetUIWindow<UIWorldMainController>() is not { } home)
            return;
        if (Step is { } step)
            Report(OpsEventAction.Play, $"{step}");
        home.OpenSpin();
    }

    /// <summary>Whether the art of an activity's buildings is there. When not, its download is offered.</summary>
    internal static bool HasArt(EActivityType type, int areaId)
    {
        var isLoaded = Map.IsActivityResourceLoaded(type);
        if (!isLoaded)
            ActivityArt.Ask(areaId);
        return isLoaded;
    }
}

/// <summary>The way back while the map previews an activity's buildings. It leads to the activity's main window.</summary>
public abstract class CollectionPreviewWindow(string mainWindow) : ActivityWindow
{
    /// <summary>Flies to a building's point and lets it stand there.</summary>
    public void Show(DecorationBuilding building) => Preview(building, this);

    /// <summary>Previews a building for as long as the window that asks is still open when the camera has arrived.</summary>
    internal static void Preview(DecorationBuilding building, UIWindow window, float lift = 0)
    {
        DIZE.SendHomeEvent(HomeActionType.HomeEnter, "event");
        var map = GameMain.App.DecorationMgr;
        map.PauseTouch();
        map.CurrentWorld?.FocusBuildingPoint(building.BuildingPoint, () =>
        {
            if (window.TakesTaps)
                map.EnterPreviewSingleBuilding(building.BuildingPoint.Id, building.Id);
        }, lift);
    }

    protected override void PrivateAwake()
    {
        (CurrentUIType.IsLockMapMove, CurrentUIType.UIForms_ShowMode) = (false, UIFormShowMode.HideOther);
        this.Bind("GoBackButton", OnBtnReturn);
    }

    protected override void OnCloseWindow(bool destroy)
    {
        GameMain.App.DecorationMgr.ExitPreviewActivityState();
        GameMain.App.DecorationMgr.ExitPreviewSingleBuilding();
    }

    void OnBtnReturn()
    {
        Close();
        if (Activity.IsActivityOpened())
            UIManager.Instance.OpenWindow(mainWindow);
    }
}

/// <summary>After the end: diamonds for what is left of an activity.</summary>
public abstract class LeftoverWindow : CollectionWindow
{
    protected abstract (int Left, int Diamonds) Offer { get; }

    protected override bool IsDue => Activity.IsActivityInReward();

    protected abstract void Exchange();

    protected override void PrivateAwake()
    {
        BindClose(CloseButton);
        this.Bind("Root/ConfirmButton", OnBtnClaim);
        this.Follow(() =>
        {
            this.Part<LocalizeTextLabel>("Root/RewardContent/IconImage/Text").SetText(Offer.Left);
            this.Part<LocalizeTextLabel>("Root/RewardContent/RewardItem/Text").SetText(Offer.Diamonds);
        });
    }

    void OnBtnClaim()
    {
        Exchange();
        AudioManager.PlaySound("sfx_add_diamond");
        Close();
    }
}

/// <summary>A prize that fills the screen. Its button and a tap anywhere do the same.</summary>
static class TapAnywhere
{
    public static void BindAnywhere(this Component owner, Action handler)
    {
        owner.Bind("Anywhere", handler);
        owner.Bind("GoOnButton", handler);
    }

    /// <param name="term">What the button says; null while a tap does nothing.</param>
    public static void OfferTap(this Component owner, string? term)
    {
        owner.Part("GoOnButton").Active = term is not null;
        if (term is not null)
            owner.Part<LocalizeTextLabel>("GoOnButton/Text").SetTerm(term);
    }
}

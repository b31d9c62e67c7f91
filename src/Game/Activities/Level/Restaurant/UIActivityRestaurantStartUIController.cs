/*
 * Adapts the common start window to the activity restaurant, and adds a tag with the level's pay.
 * PrivateAwake binds what lasts as long as the window, while Init rebuilds the tag and OnRecycle
 * clears it together with the sales. Both ways to play pass RefusesAfterEnd before the base class
 * begins the level. The help button closes this window and opens the notice, which is told to lead
 * back.
 */
using EntryMode = Dwellory.LevelRushActivityModel.MainUIEntryMode;

namespace Dwellory;

/// <summary>
/// The start of a level of the activity restaurant: no kitchen shop and no win streak, but the time left and its sales.
/// </summary>
public sealed class UIActivityRestaurantStartUIController : CookingLevelStartUIController
{
    public new const string Path = "UIActivityRestaurant/UIActivityRestaurantStartUI";

    const string Information = "ActivityTopGroup/UIActivityRestaurantInformationGroup/";

    // A tester opens the window on any day.
    readonly bool endsWithKitchen = Model.IsActivityOpened();

    /// <summary>
    /// Set in PrivateAwake, which must have run before OnRecycle clears it.
    /// </summary>
    EntryColumn sales = null!;

    static ActivityRestaurantModel Model => ActivityRestaurantModel.Instance;
    static BeachPartyActivityModel Party => BeachPartyActivityModel.Instance;

    protected override string LevelName => LevelSigns.TitleOf(m_CookLevel.m_LevelCfg.GetShortLevelName());

    /// <summary>
    /// A window opened while the restaurant was closed stays due, since endsWithKitchen is then
    /// false. One opened in the run is due only as long as the restaurant is.
    /// </summary>
    protected override bool IsDue => !endsWithKitchen || Model.IsActivityOpened();

    Node Tags => this.Part(Panel + "ActivityPanelTagsGroup");

    protected override void PrivateAwake()
    {
        base.PrivateAwake();
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.HideOther;
        m_IsActivityRestaurantStart = true;
        sales = this.Part<RestaurantActivityButtonListController>("LeftGroup/ActivityGroup");
        this.Bind(Information + "NoticeButton", OnBtnHelp);
        this.Follow(() => this.Part<LocalizeTextLabel>(Information + "TimerGroup/Root/TimerText").SetText(Model.TimeLeftText));
        // Shells bring nothing once the party is over or has no more huts.
        this.Follow(() => Tags.Active = Party.IsActivityOpened() && !Party.IsEveryHutEarned);
    }

    protected override void OnRecycle()
    {
        sales.Clear();
        Tags.DestroyChildren();
    }

    protected override void Init()
    {
        base.Init();
        // Emptied here too, so that a repeated Init doesn't put a second tag beside the first.
        Tags.DestroyChildren();
        if (Model.ShouldRewardCurrency())
            LevelBadge.Create<UIActivityRestaurantMultipleTagController>(
                "UI/UIActivityRestaurant/UIActivityRestaurantMultipleTag", Tags);
        Model.SendBI(OpsEventAction.PopLevelEntry, $"{LevelId}");
    }

    protected override void CheckCookingActivity()
    {
        ActivityGroup.DestroyChildren();
        UIPropRushFloatingObjectController.AddTo(ActivityGroup, EntryMode.ActivityStartUI, LevelId);
        CheckLevelRushActivity();
    }

    protected override void CheckLevelRushActivity() =>
        LevelRushFloatingObjectController.AddTo(ActivityGroup, EntryMode.ActivityStartUI, LevelId);

    protected override void OnBtnPlay()
    {
        // While the window is busy, a further press is neither checked nor reported, and goes
        // straight to the base class.
        if (!IsBusy && RefusesAfterEnd())
            return;
        if (!IsBusy)
            Model.SendBI(OpsEventAction.Play, $"{LevelId}");
        base.OnBtnPlay();
    }

    // Nobody watches a video for a level that then doesn't begin.
    protected override void OnBtnPlayWithAd()
    {
        if (!RefusesAfterEnd())
            base.OnBtnPlayWithAd();
    }

    /// <summary>
    /// Returns true when the level must not begin, after telling the player so; the callers then
    /// stop.
    /// </summary>
    bool RefusesAfterEnd()
    {
        // Both tests are needed: the model stays open through its reward period, when no time is
        // left and no level may begin.
        if (Model.IsActivityOpened() && Model.GetActivityLeftTime() > 0)
            return false;
        var texts = LocalizationManager.Instance;
        Questions.Tell(new NoticeUIData
        {
            DescString = texts.GetLocalizedString("&key.UI_externalrestaurant_end_txt"),
            OKButtonText = texts.GetLocalizedString("&key.UI_button_yes"),
            CancelButtonText = texts.GetLocalizedString("&key.UI_button_no"),
            OKCallback = OnBtnClose,
        });
        return true;
    }

    void OnBtnHelp()
    {
        Close();
        // The flag may be set after opening because the notice reads it only when it is closed.
        UIManager.Instance.OpenWindow<UIActivityRestaurantNoticeController>()?.IsFromStartUI = true;
    }
}

/// <summary>What the level will pay, and by how much a buff multiplies it.</summary>
public sealed class UIActivityRestaurantMultipleTagController : Component
{
    /// <summary>"x2"; empty without a buff.</summary>
    public static string FactorText(int currencyId) =>
        BuffModel.Instance.CalculateResourceBuffFactor(currencyId) is > 1 and var factor ? $"x{(int)factor}" : "";

    protected override void OnCreated() => this.Follow(Show);

    void Show()
    {
        var model = ActivityRestaurantModel.Instance;
        this.Part<Image>("Root/IconImage").Sprite = Icons.OfResource(model.GetCurrencyId());
        // This is the amount before the buff, and the factor stands beside it: 10 with a factor of
        // 2 reads "+10" and "x2", and the model pays 20.
        this.Part<LocalizeTextLabel>("Root/AmountText").SetText($"+{model.GetActiveConfig()?.CurrencyNum}");
        this.Part<LocalizeTextLabel>("Root/MulitpleText").SetText(FactorText(model.GetCurrencyId()));
    }
}

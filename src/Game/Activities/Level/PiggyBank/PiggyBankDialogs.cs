/*
 * Shows the small windows around the bank's main window: the pig's talks, the rules, the last
 * offer for a bank whose period is over, the burst after a purchase and the drop of a won level.
 * They hold little state and read or change the bank through PiggyBankActivityModel. A tap on a
 * talk leads on to the main window and its free diamonds. Declining the last offer either ends the
 * run or begins a new period, and the burst closes both the offer and the main window.
 */
namespace Dwellory;

/// <summary>The pig says a sentence. A tap anywhere goes on.</summary>
public sealed class PiggyBankLeadController : UIWindow
{
    public const string Path = "UIPiggyBank/PiggyBankLead";

    public enum PiggyBankLeadType { FirstOpen, NewPiggyBank, EndWarning, EndActivity }

    public PiggyBankLeadType PageType { get; set; }

    static PiggyBankActivityModel Model => PiggyBankActivityModel.Instance;

    public static void Say(PiggyBankLeadType page) => UIManager.Instance.OpenWindow<PiggyBankLeadController>()?.SetData(page);

    public void SetData(PiggyBankLeadType pageType)
    {
        PageType = pageType;
        ReloadFromData();
    }

    public void ReloadFromData()
    {
        // FirstOpen and NewPiggyBank share the last text. They differ in what is reported and in
        // what the tap leads to.
        this.Part<LocalizeTextLabel>("Root/Bubble/DescText").SetText(LocalizationManager.Instance.GetLocalizedString(PageType switch
        {
            PiggyBankLeadType.EndWarning => "&key.UI_piggybank_finishtalk2",
            PiggyBankLeadType.EndActivity => "&key.UI_piggybank_finishtalk1",
            _ => "&key.UI_piggybank_talk1",
        }));
        if (PageType == PiggyBankLeadType.NewPiggyBank)
            Model.SendBI(OpsEventAction.PopEventPromotion, Model.Bank.Id);
    }

    protected override void PrivateAwake()
    {
        this.Bind("Root/Anywhere", OnClickDialogButton);
        this.Bind("Root/NextButton", OnClickDialogButton);
    }

    void OnClickDialogButton()
    {
        // First, for the main window may have a talk of its own.
        Close();
        // The main window is not open yet on this path, so it is opened here and then given the
        // free diamonds.
        if (PageType == PiggyBankLeadType.FirstOpen)
            PiggyBankMainUIController.Open(isAuto: true)?.GiveFreeDiamond();
        else if (PageType == PiggyBankLeadType.NewPiggyBank)
        {
            Model.InsWindowUi?.GiveFreeDiamond();
            // Set after the gift, because AddFreeDiamonds gives nothing once the mark stands. It
            // is still needed here: GiveFreeDiamond leaves a bank with a RewardBegin of 0
            // untouched, and without the mark the main window would start this talk at every
            // reload.
            Model.GetOneData().OldManOpenState = true;
        }
    }
}

/// <summary>The rules in three pictures.</summary>
public sealed class PiggyBankHelpController : LevelActivityWindow
{
    public const string Path = "UIPiggyBank/PiggyBankHelp";

    protected override IActivity Activity => PiggyBankActivityModel.Instance;

    // A full bank outlasts its event.
    protected override bool IsDue => PiggyBankActivityModel.Instance.IsShown();

    protected override void PrivateAwake()
    {
        base.PrivateAwake();
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.HideOther;
        BindClose("Root/Anywhere");
        Report(OpsEventAction.PopHelp);
    }
}

/// <summary>The last chance to buy a bank whose period is over.</summary>
public sealed class PiggyBankWarningController : UIWindow
{
    public const string Path = "UIPiggyBank/PiggyBankWarning";

    const string Main = "Root/MainGroup/";

    /// <summary>
    /// Counts the taps on cancel, so that the pig's last warning comes at the first one only.
    /// </summary>
    int ClickCloseTimes;

    static PiggyBankActivityModel Model => PiggyBankActivityModel.Instance;

    public void ReloadFromData()
    {
        // IsTimeoutClear decides whether declining costs the player the diamonds, and the text has
        // to say which.
        this.Part<LocalizeTextLabel>(Main + "DescText").SetText(LocalizationManager.Instance.GetLocalizedString(
            Model.Bank.IsTimeoutClear ? "&key.UI_piggybank_finalchance" : "&key.UI_piggybank_finalchance1"));
        this.Part<LocalizeTextLabel>(Main + "BuyButton/Text").SetText(Model.GetCurrentPrice());
        this.Part<LocalizeTextLabel>(Main + "TextureGroup/Pig/HasDiamondText").SetText(Model.Held);
    }

    [NotUsed] public void CloseWindowUI() => Close();

    protected override void PrivateAwake()
    {
        isPlayDefaultCloseAudio = false;
        this.Bind(Main + "BuyButton", OnBtnBuy);
        this.Bind(Main + "CancelButton", OnBtnClose);
        Model.SendBankBI(OpsEventAction.QuitPopup);
        ReloadFromData();
    }

    /// <summary>
    /// The main window makes the purchase, with its network check and report data. This window
    /// stays open meanwhile; PiggyBankRewardController closes it when the bank bursts.
    /// </summary>
    static void OnBtnBuy()
    {
        Model.SendBankBI(OpsEventAction.QuitNo);
        Model.InsWindowUi?.OnBtnBuy();
    }

    void OnBtnClose()
    {
        Model.SendBankBI(OpsEventAction.QuitYes);
        // With the event over, the first tap only brings the talk and leaves the offer standing;
        // the second goes on below. While the event runs, the first tap already passes.
        if (++ClickCloseTimes == 1 && !Model.IsActivityOpened())
        {
            PiggyBankLeadController.Say(PiggyBankLeadController.PiggyBankLeadType.EndWarning);
            return;
        }
        Close();
        Model.InsWindowUi?.Close();
        if (!Model.IsActivityOpened())
        {
            // Marks the run as finished and says good-bye. The return keeps a new period from
            // beginning in a run that has ended.
            Model.CheckActivityEndTimeOut();
            return;
        }
        // Read before the refresh, which may set the bank back to RewardBegin. With a minimum of
        // 100, 120 held and a RewardBegin of 0, a later reading would take the lost bank for a
        // worthless one.
        var wasWorthBuying = Model.Held >= Model.Bank.RewardDown;
        Model.RefreshNowPiggyBank();
        if (Model.Bank.IsTimeoutClear)
            PiggyBankMainUIController.TellGivenUp(wasWorthBuying, null);
    }
}

/// <summary>The bank bursts. Its diamonds are the player's already.</summary>
public sealed class PiggyBankRewardController : UIWindow
{
    public const string Path = "UIPiggyBank/PiggyBankReward";

    /// <summary>
    /// The sum of the purchased lines, kept from Init for the flight of the gems when the window
    /// closes.
    /// </summary>
    public int GemNum { get; private set; }

    public void Init(int diamonds)
    {
        GemNum = diamonds;
        this.Part<LocalizeTextLabel>("Root/Prize/NumText").SetText("+" + Utils.FormatNumber(diamonds));
        AudioManager.PlaySound("sfx_piggybank_smash");
    }

    /// <summary>
    /// Both windows still show the bank that was bought, so they go before the player can act on it
    /// again.
    /// </summary>
    protected override void PrivateAwake()
    {
        this.Bind("Root/RewardButton", OnBtnClose);
        PiggyBankActivityModel.Instance.InsWarningUi?.Close();
        PiggyBankActivityModel.Instance.InsWindowUi?.Close();
    }

    void OnBtnClose()
    {
        Close();
        StoreUIModel.Instance.CheckVerifyUnfulfilledPayments();
        RewardView.Fly(new(ConstDefine.RESOURCE_GEM_ID, GemNum), default);
    }
}

/// <summary>The diamonds of a won level fall into the bank.</summary>
public sealed class PiggyBankRewardAniController : LevelDropWindow
{
    public const string Path = "UIPiggyBank/PiggyBankRewardAni";

    Func<Task>? NextCheckIEnumerator;

    public void Init(LevelCollection lc) => this.Part<LocalizeTextLabel>("Piggy/NumText").SetText($"+{lc.PiggyBankDrop}");

    /// <summary>
    /// Without arguments, or with a first one of another type, this becomes null and nothing
    /// follows the window.
    /// </summary>
    protected override void OnOpenWindow(object[] objs) => NextCheckIEnumerator = objs.FirstOrDefault() as Func<Task>;

    protected override void OnRecycle()
    {
        // The next step runs on the root, as this window is being put away at that moment.
        if (NextCheckIEnumerator is { } next)
            UIRoot.Instance.Run(next);
    }
}

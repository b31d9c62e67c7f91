/*
 * Shows the current bank with its bar and price, sells it, and decides what becomes of it when the
 * player leaves. Opening runs through ReloadFromData to ShowHeld, which draws a given amount; the
 * count-up of the free diamonds uses the same method. The amounts live in PiggyBankActivityModel,
 * and the window only displays them. While the period lasts, closing just closes; afterwards it
 * leads to the last offer, to a notice of the loss, or straight to Leave.
 */
namespace Dwellory;

/// <summary>The pig, what it holds, and the price of opening it.</summary>
public sealed class PiggyBankMainUIController : LevelActivityWindow
{
    public const string Path = "UIPiggyBank/PiggyBankMainUI";

    /// <summary>Where the bar stands when the bank can be bought.</summary>
    const float BuyMark = 0.6f;

    protected override IActivity Activity => Model;
    /// <summary>
    /// The time of the bank's own period, which may be over while the event still runs.
    /// </summary>
    protected override long TimeLeft => Model.PeriodLeft;

    // A bank whose period is over can still be bought, until the next run is named.
    protected override bool IsDue => IsSameRun;

    static PiggyBankActivityModel Model => PiggyBankActivityModel.Instance;

    public static PiggyBankMainUIController? Open(bool isAuto)
    {
        var window = UIManager.Instance.OpenWindow<PiggyBankMainUIController>();
        window?.SetData(isAuto);
        return window;
    }

    /// <summary>
    /// Two straight pieces meet at BuyMark, so the minimum stands at the same place for each bank.
    /// With a minimum of 100 and a full bank of 200, 50 gives 0.3, 100 gives 0.6, 150 gives 0.8 and
    /// 200 gives 1. Holding 10 is 0.05 of the full bank and is lifted to LeastBar; an empty bank
    /// stays at 0. The Math.Max calls prevent a division by zero.
    /// </summary>
    public static float BarValue(int held, int rewardDown, int rewardUp) =>
        held >= 1 && (float)held / Math.Max(1, rewardUp) < 0.07 ? PiggyBankButtonController.LeastBar
        : held > rewardDown ? BuyMark + (1 - BuyMark) * (held - rewardDown) / Math.Max(1, rewardUp - rewardDown)
        : BuyMark * held / Math.Max(1, rewardDown);

    /// <summary>Tells that a bank has lost its diamonds.</summary>
    public static void TellGivenUp(bool wasWorthBuying, Action? ok) => Questions.Tell(new NoticeUIData
    {
        DescString = Text(wasWorthBuying ? "&key.UI_piggybank_dump" : "&key.UI_piggybank_dump1"),
        OKButtonText = Text("&key.UI_piggybank_regret"),
        HasCloseButton = ok is null,
        OKCallback = ok,
    });

    public void SetData(bool isAoto) => Model.SendBankBI(OpsEventAction.PopMain, isAoto);

    public void ReloadFromData()
    {
        Write(Main + "BuyButton/Text", Model.GetCurrentPrice());
        Write(Main + "CanNotBuyButton/Text", Model.GetCurrentPrice());
        Write(Main + "Progress/Down/RewardDownText", Model.Bank.RewardDown);
        Write(Main + "Progress/Up/RewardUpText", Model.Bank.RewardUp);
        ShowHeld(Model.Held);
        // The talk leads to the free diamonds. It is left out once they have been dealt with, when
        // the period is over, or when the bank already holds as much as they may bring it to.
        if (!Model.GetOneData().OldManOpenState && TimeLeft > 0 && Model.Held < Model.FreeDiamondCap)
            PiggyBankLeadController.Say(PiggyBankLeadController.PiggyBankLeadType.NewPiggyBank);
    }

    public void RefreshProgressBar(int hasProgress, int rewardDown, int needNum) =>
        this.Part<Slider>(Main + "Progress/ProgressBar").Value = BarValue(hasProgress, rewardDown, needNum);

    public void GiveFreeDiamond()
    {
        // A bank without free diamonds is not marked here; the talk's own tap does that.
        if (Model.Bank.RewardBegin > 0)
            StartAnim();
    }

    public void StartAnim()
    {
        // Taken first, because AddFreeDiamonds changes the model at once. From 0 with a
        // RewardBegin of 50, the model holds 50 immediately and only the display counts up, so
        // closing early loses nothing. A second call adds nothing and starts no count.
        var before = Model.Held;
        Model.AddFreeDiamonds();
        if (Model.Held != before)
            Tween.Number(before, Model.Held, PiggyBankButtonController.CountSeconds, Count, Node).With(Ease.Linear);

        void Count(float value)
        {
            if (IsAlive)
                ShowHeld((int)value);
        }
    }

    /// <summary>
    /// Also called by the warning window. Model.Purchase fixes the goods from what the bank holds
    /// at this moment.
    /// </summary>
    public void OnBtnBuy()
    {
        Model.SendBankBI(OpsEventAction.Play);
        if (DeviceHelper.GetNetworkStatus() == DeviceHelper.NetworkStatus.NoNetwork)
            NoticeController.Tell("&key.UI_store_common_offlineerr_text");
        else
            Model.Purchase(Model.Bank.ShopItemId, new()
            {
                placement = MonetizationIAPEventPlacement.PlacementPiggyBank,
                data1 = Model.GetCurrentPrice(),
                data2 = Model.ActivityId,
            });
    }

    protected override void PrivateAwake()
    {
        base.PrivateAwake();
        // Keeps TryPopNotice from opening the window again in this session, except once for a full
        // bank.
        Model.WasShown = true;
        this.Bind(Main + "BuyButton", OnBtnBuy);
        this.Bind(Main + "CanNotBuyButton", OnBtnCanNotBuy);
        this.Bind(Main + "HelpButton", static () => UIManager.Instance.OpenWindow<PiggyBankHelpController>());
        this.Bind(Scene + "PiggyButton", OnPiggyBankButton);
    }

    protected override void OnOpenWindow(object[] objs)
    {
        // A player who opens the window from the button has met the bank, so the FirstOpen talk is
        // not due any more.
        Model.GetStorageActivityData().IsOpenFirstOldMan = true;
        ReloadFromData();
    }

    protected override void Dismiss()
    {
        Close();
        TellOver();
    }

    /// <summary>A bank whose period is over is not left without a word.</summary>
    protected override void OnBtnClose()
    {
        if (TimeLeft > 0)
            Close();
        else if (Model.Held >= Model.Bank.RewardDown)
            UIManager.Instance.OpenWindow<PiggyBankWarningController>();
        else if (Model.Bank.IsTimeoutClear)
            TellGivenUp(wasWorthBuying: false, Leave);
        else
            Leave();
    }

    void Leave()
    {
        // Does nothing while the event is open. Otherwise it comes before the refresh, which does
        // not end the period a second time once the run is marked as finished.
        Model.CheckActivityEndTimeOut();
        Close();
        Model.RefreshNowPiggyBank();
    }

    /// <summary>
    /// Takes the amount as a parameter because the count-up passes values that the model never
    /// holds. The buy button therefore appears when the count reaches the minimum, which itself is
    /// enough to buy.
    /// </summary>
    void ShowHeld(int held)
    {
        var (canBuy, isFull) = (held >= Model.Bank.RewardDown, held >= Model.Bank.RewardUp);
        RefreshProgressBar(held, Model.Bank.RewardDown, Model.Bank.RewardUp);
        Write(Scene + "PiggyButton/Pig/HasDiamondText", held);
        Write(Main + "Full/FullHasDiamondText", held);
        (this.Part(Main + "BuyButton").Active, this.Part(Main + "CanNotBuyButton").Active) = (canBuy, !canBuy);
        this.Part(Main + "Progress").Active = !isFull;
        this.Part(Main + "Full").Active = this.Part(Scene + "FullState").Active = isFull;
        var (pig, state) = (this.Part<Animator>(Scene + "PiggyButton"), isFull ? "Disabled" : "Normal");
        // Played only on a change, since each step of the count-up comes through here and would
        // restart the animation.
        if (pig.Current != state)
            _ = pig.Play(state);
    }

    void OnPiggyBankButton()
    {
        AudioManager.PlaySound("sfx_piggybank_shake");
        _ = this.Part<Animator>(Scene + "PiggyButton/Pig").Play("shake");
    }

    void OnBtnCanNotBuy()
    {
        Model.SendBankBI(OpsEventAction.Play);
        // The period is over and the bank can't be filled further, so the tap is treated like
        // closing.
        if (TimeLeft <= 0)
        {
            OnBtnClose();
            return;
        }
        // Names the diamonds still missing, 70 for a minimum of 100 with 30 held, and offers the
        // next level as the way to get them.
        Questions.Tell(new NoticeUIData
        {
            DescString = Text("&key.UI_piggybank_empty", $"{Model.Bank.RewardDown - Model.Held}"),
            OKButtonText = Text("&key.UI_piggybank_empty_find"),
            OKCallback = () =>
            {
                Close();
                GameMain.App.WorldMgr.OpenNextStartUI();
            },
        });
    }
}

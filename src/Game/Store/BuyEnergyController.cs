/*
 * Shows a pop-up that offers energy through friends, a rewarded video or diamonds, and counts down
 * to the next free one. PrivateAwake looks up the parts, binds the buttons and hands RefreshButton
 * to Follow; OnUpdate moves the countdown and the filling picture. The video and diamond paths
 * both end in EnergyModel, while the friend buttons lead to other windows.
 */
namespace Dwellory;

/// <summary>The ways to more energy for cooking: friends, a video, diamonds, or a little rest.</summary>
public sealed class BuyEnergyController : UIWindow
{
    public const string Path = "UIBuyEnergy/BuyEnergy";

    const string Board = "BuyEnergy/UI/";
    const RewardedVideoPositionEnum VideoPlace = RewardedVideoPositionEnum.E_AskForEnergy;

    /// <summary>
    /// Static, so the windows of this class share one video object, and its state doesn't go with a
    /// closed window.
    /// </summary>
    static readonly RewardedVideo video = new(VideoPlace);

    CountdownText timer = null!;

    public LocalizeTextLabel TextAutoAddEnergyLeftTIme { get; private set; } = null!;
    public Image ImageEnergy { get; private set; } = null!;
    public Button ButtonAsk { get; private set; } = null!;
    public Button ButtonGive { get; private set; } = null!;
    public Button ButtonVideoButton { get; private set; } = null!;
    public Button ButtonBuyWithDiamond { get; private set; } = null!;
    public Button ButtonClose { get; private set; } = null!;
    public LocalizeTextLabel TextDiamondPrice { get; private set; } = null!;

    static EnergyModel Energy => EnergyModel.Instance;

    /// <summary>
    /// A NoNeed that isn't null rules the video out even when one is ready. The diamond button's
    /// binding is given the same value.
    /// </summary>
    static bool HasVideo => Energy.NoNeed is null && video.IsReady;

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        TextAutoAddEnergyLeftTIme = this.Part<LocalizeTextLabel>(Board + "coin/Text2");
        timer = new(TextAutoAddEnergyLeftTIme);
        ImageEnergy = this.Part<Image>(Board + "coin/Image/Image2");
        TextDiamondPrice = this.Part<LocalizeTextLabel>(Board + "btn3Button/btn3Button/Text2");
        ButtonAsk = this.Bind(Board + "MidImage2/Btn2Button", () => OpenFriends(InviteTab.Ask));
        ButtonGive = this.Bind(Board + "MidImage2/Btn1Button", () => OpenFriends(InviteTab.Send));
        ButtonVideoButton = this.Bind(Board + "MidImage2/VideoButton", OnButtonVideoButtonClick);
        ButtonBuyWithDiamond = this.Bind(Board + "btn3Button/btn3Button", OnButtonBuyWithDiamondClick, static () => Energy.NoNeed);
        ButtonClose = this.Bind(Board + "Title/close", Close);
        this.Follow(RefreshButton);
    }

    protected override void OnOpenWindow(object[] objs)
    {
        TextDiamondPrice.SetText(Config.Common.GlobalConfig.EnergyGemPrice);
        ReportVideo();
    }

    static void ReportVideo()
    {
        // IsOffered is asked first, even when HasVideo turns out false; the showing is reported
        // only when both hold.
        if (video.IsOffered() && HasVideo)
            video.TellShown();
    }

    /// <summary>A video takes the place of the button for presents, when there is one. Friends need a network that connects them.</summary>
    public void RefreshButton()
    {
        var (hasVideo, hasFriends) = (HasVideo, SDK.GetInstance().loginService is not null);
        ButtonVideoButton.Node.Active = hasVideo;
        ButtonGive.Node.Active = hasFriends && !hasVideo;
        ButtonAsk.Node.Active = hasFriends;
        // The frame around these buttons goes when neither friends nor a video can be offered, so
        // that no empty box remains.
        this.Part(Board + "MidImage2").Active = hasFriends || hasVideo;
        this.Part<LocalizeTextLabel>(Board + "btn3Button/btn3Button/Text1").SetText(
            LocalizationManager.Instance.GetLocalizedStringWithFormat("&key.UI_energy_refill", $"{Energy.Missing}"));
    }

    protected override void OnUpdate(float seconds)
    {
        var left = Energy.LeftAutoAddEnergyTime();
        TextAutoAddEnergyLeftTIme.Node.Active = !Energy.IsEnergyFull();
        timer.Show(left);
        // The refill time is in seconds and the time left in milliseconds, hence the factor, whose
        // float type also keeps the division from being cut to whole numbers. With a refill time
        // of 1800 and 450000 left, the picture is filled to 1 - 450000 / 1800000 = 0.75. Full
        // energy shows 1 whatever the time left.
        ImageEnergy.FillAmount = Energy.IsEnergyFull() ? 1 : 1 - left / (Config.Common.GlobalConfig.EnergyRefillTime * 1000f);
    }

    static void OpenFriends(InviteTab tab)
    {
        // Without a bound Facebook account the login window opens instead, and neither the tab nor
        // the event below is reached.
        if (!AccountManager.Instance.HasBindFacebook())
        {
            UIManager.Instance.OpenWindow<FBLoginFirstController>();
            return;
        }
        UIManager.Instance.OpenWindow<InviteBackgroundController>()?.SelectTab(tab);
        DIZE.SendGameEvent(GameEventType.GameEventSocialPop, "lobby");
    }

    void OnButtonVideoButtonClick() => video.Play(OnVideoEnd);

    void OnVideoEnd(bool isEarned)
    {
        // The energy is granted before the check that the window is alive, so a player whose
        // window went away during the video still gets it. Only what follows that check needs the
        // window.
        if (isEarned)
        {
            Energy.AddEnergy(1, new DIZE.ItemChangeReasonArgs(ItemChangeReason.Ads) { data1 = VideoPlace.ToString() });
            video.TellEarned(Item.Energy, 1);
        }
        if (!this.Alive())
            return;
        // The window is still open, so a next video that is ready counts as shown again.
        ReportVideo();
        if (GameStaticMemberManager.Instance.IsRetryUINow)
            Close();
    }

    void OnButtonBuyWithDiamondClick()
    {
        // The window closes only after a successful purchase. Otherwise the store opens for
        // diamonds, and this window isn't closed here.
        if (Energy.BuyEnergyWithDiamond())
            Close();
        else
            StoreUIController.OpenForDiamonds(EnergyModel.StorePlace);
    }
}

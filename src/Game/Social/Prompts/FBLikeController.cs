/*
 * Trades a visit to the game's social page for unlimited energy, in two windows. The like button
 * records the answer, grants the energy and opens the page; after a short wait the first window
 * closes and the reward window shows what was granted. Both share the length in
 * RewardNWInfinityEnergyController.Seconds.
 */
namespace Dwellory;

/// <summary>Asks the player to like the game's page, for an hour of unlimited energy.</summary>
public sealed class FBLikeController : UIWindow
{
    public const string Path = "UICommon/FBLike";

    const float AwaySeconds = 2;

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        this.Bind("FBLoginFirst/LaterButton", OnButtonLaterButtonClick);
        this.Bind("FBLoginFirst/FirstButton", OnButtonFirstButtonClick);
    }

    protected override void OnOpenWindow(object[] objs) => DIZE.SendGameEvent(GameEventType.GameEventLikeUsPop);

    void OnButtonLaterButtonClick()
    {
        // Stores today as the day of the answer, so ShouldPopUpFBLikeUs refuses until the day is
        // over.
        FBModel.Instance.RecordLikeUsPopToday();
        DIZE.SendGameEvent(GameEventType.GameEventLikeUsLater);
        Close();
        AdLogicManager.Instance.TryShowInterstitial(InterstitialEnumeration.E_PopupClose);
    }

    void OnButtonFirstButtonClick()
    {
        // Taps are stopped first, because the window stays open for the wait below and a second
        // tap would run the grant again.
        StopTakingTaps();
        FBModel.Instance.RecordLikeUsPopToday();
        FBModel.Instance.LikeUs();
        // The model is given milliseconds: 3600 * 1000 = 3,600,000. The records and the energy
        // come before the page opens, so they don't depend on the player's return.
        EnergyModel.Instance.SetEnergyUnlimitedTime(RewardNWInfinityEnergyController.Seconds * 1000L, new(ItemChangeReason.LikeUs));
        DIZE.SendGameEvent(GameEventType.GameEventLikeUsLike);
        AdLogicManager.Instance.SkipsNextInterstitial = true;
        var settings = ConfigurationController.Instance;
        if (TorvikNativeBridge.IsFacebookInstalled())
            TorvikNativeBridge.OpenFacebookAndroid(settings.LikePageURL, settings.SocialPageId);
        else
            Machine.OpenPage(settings.LikePageURL);
        // Runs on while the page is open, and swaps the windows after AwaySeconds.
        Run(PopSendUnlimitEnegry);
    }

    async Task PopSendUnlimitEnegry()
    {
        WaitingManager.Instance.OpenWindow(AwaySeconds, 0);
        await Wait.Seconds(AwaySeconds);
        Close();
        UIManager.Instance.OpenWindow<RewardNWInfinityEnergyController>();
    }
}

/// <summary>Shows the hour of unlimited energy that a like has brought. It is the player's already.</summary>
public sealed class RewardNWInfinityEnergyController : UIWindow
{
    public const string Path = "UICommon/RewardNWInfinityEnergy";
    public const int Seconds = 3600;

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        this.Bind("RewardNWInfinityEnergy/Button", OnBtnOk);
        this.Bind("RewardNWInfinityEnergy/close", OnBtnOk);
    }

    void OnBtnOk()
    {
        // Only the picture flies here, from where the icon is, so its place is read before the
        // window closes.
        RewardView.Fly(
            new(ConstDefine.RESOURCE_INFINITY_ENERGY_ID, Seconds), this.Part("RewardNWInfinityEnergy/Icon").WorldPosition);
        CloseWindowWithinUIMgr(false);
    }
}

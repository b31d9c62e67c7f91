/*
 * Asks for a rating and passes each answer to RateUsModel, which decides from it whether to ask
 * again. The rating and support buttons give a final answer; the close button only puts the
 * question off for the day and lets the next check run.
 */
namespace Dwellory;

/// <summary>Asks how the player likes the game: the way to the rating, and the way to support.</summary>
public sealed class RateUsController : UIWindow
{
    public const string Path = "UICommon/RateUs";

    const string Page = "rate_us";

    /// <summary>
    /// Can come as the first argument of opening; RateUsModel.PopUpRateUs sets it after opening
    /// instead.
    /// </summary>
    public Func<Task>? NextCheckIEnumerator { get; set; }

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        this.Bind("RateUs/LaterButton", OnButtonLaterButtonClick);
        this.Bind("RateUs/FirstButton", OnButtonFirstButtonClick);
        this.Bind("RateUs/close", OnButtonCloseClick);
    }

    protected override void OnOpenWindow(object[] objs)
    {
        // A missing argument, or one of another type, gives null, and then nothing follows the
        // close.
        NextCheckIEnumerator = objs.FirstOrDefault() as Func<Task>;
        DIZE.SendGameEvent(GameEventType.GameEventRateUsPop);
    }

    void OnButtonCloseClick()
    {
        RateUsModel.Instance.RecordAnswer(isFinal: false);
        Close();
        AdLogicManager.Instance.TryShowInterstitial(InterstitialEnumeration.E_PopupClose);
        // Runs on UIRoot, because this window has been closed by now.
        if (NextCheckIEnumerator is { } next)
            UIRoot.Instance.Run(next);
        DIZE.SendGameEvent(GameEventType.GameEventRateUsClose);
    }

    void OnButtonFirstButtonClick()
    {
        RateUsModel.Instance.RecordAnswer(isFinal: true);
        AdLogicManager.Instance.SkipsNextInterstitial = true;
        Machine.OpenPage(ConfigurationController.Instance.RatePageURL);
        CloseWindowWithinUIMgr(false);
        DIZE.SendGameEvent(GameEventType.GameEventRateUs5);
    }

    void OnButtonLaterButtonClick()
    {
        // Final as well: whoever goes to support is not asked for a rating again.
        RateUsModel.Instance.RecordAnswer(isFinal: true);
        DIZE.SendGameEvent(GameEventType.GameEventContactUs, Page);
        UIManager.Instance.OpenWindow<ContactUsController>()?.SetData(Page);
        Close();
        DIZE.SendGameEvent(GameEventType.GameEventRateUs4);
    }
}

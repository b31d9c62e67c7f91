/*
 * Decides which boost could still save the level, shows the ways to get it, and carries out the
 * one the player picks. The caller opens the window and then calls Init, which stores the level
 * and BoostType before anything is drawn. Using a boost, from stock or just bought, closes the
 * window; an earned video dispatches C_UseVideoBoost and closes it too. Closing it, or a video
 * without reward, leads through the warning of TryWaringBeforeFailing either back to a fresh offer
 * or on to GiveUp and the failure screen.
 */
namespace Dwellory;

/// <summary>Offers to go on with a level that is nearly lost: with a boost in stock, with diamonds, or with a video.</summary>
public sealed partial class UICookingMoreguestController : UIWindow
{
    public const string Path = CookGameUIPath.Moreguest;

    const string Pay = "Moreguest/MinUI/BuyAndOk/";
    const string Watch = "Moreguest/MinUI/WatchVideo";
    const float AutoPlaySeconds = 2;

    static readonly string[] icons = ["resurgence", "time", "pepole"];

    LevelCollection level = null!;

    /// <summary>What the offer is.</summary>
    public BoostTypeEnum BoostType { get; private set; }

    /// <summary>
    /// Built anew on each access from BoostType, so its position is right only after Init has
    /// chosen the offer.
    /// </summary>
    RewardedVideo Video => new(BoostType == BoostTypeEnum.E_Resurgence
        ? RewardedVideoPositionEnum.E_ExtraChanceInGame
        : RewardedVideoPositionEnum.E_GameBoost);

    int Price => GameHelper.Instance.GetBoostPriceInGame(level, (int)BoostType);
    int Stock => GameHelper.Instance.GetBoostCount((int)BoostType);

    protected override void PrivateAwake()
    {
        this.Bind("Moreguest/Title/close", OnClickClose);
        this.Bind(Pay + "ButtonOK", OnClickOk);
        this.Bind(Pay + "ButtonBuy", OnClickBuy);
        this.Bind(Watch + "/VideoButton", OnClickVideo);
        this.Follow(ShowPrice);
        InitFailBundleNode();
    }

    protected override void OnOpenWindow(object[] objs)
    {
        // In automatic play the offer declines itself after two seconds. OnClickClose reads the
        // level, so Init must have run by then.
        if (GameMain.App.WorldMgr.AutoLevel)
            Run(async () =>
            {
                await Wait.Seconds(AutoPlaySeconds);
                OnClickClose();
            });
    }

    public void Init(LevelCollection levelCollection)
    {
        level = levelCollection;
        BoostType = OfferFor(level);
        ShowOffer();
        ShowVideo();
        CheckShowFailBundle();
    }

    /// <summary>What could still save a level.</summary>
    static BoostTypeEnum OfferFor(LevelCollection level) =>
        level.LevelResult.TriggeredFailedType != GameFailedTypeEnum.E_None ? BoostTypeEnum.E_Resurgence
        : level.CopyConfig.TimeOut < 1 ? BoostTypeEnum.E_AddCustomer
        : BoostTypeEnum.E_AddTime;

    void ShowOffer()
    {
        // A second chance has no quantity, hence 0; the other two fill theirs into the tips. The
        // video text shows the same amount divided by VideoShare, as a video gives less than the
        // boost.
        var (icon, title, tips, amount) = BoostType switch
        {
            BoostTypeEnum.E_Resurgence => ("resurgence", "secondchance_title", "secondchance_tips", 0),
            BoostTypeEnum.E_AddCustomer => ("pepole", "customer_title", "customer_tips", GameCommonConst.C_AddCustomerCountOnce),
            _ => ("time", "time_title", "time_tips", GameHelper.Instance.GetAddedSeconds(level)),
        };
        foreach (var name in icons)
            this.Part(Pay + "Boost/" + name).Active = this.Part(Watch + "/Boost/" + name).Active = name == icon;
        Write("Moreguest/Title/Title", LevelSigns.CauseOf(level)
            ?? LocalizationManager.Instance.GetLocalizedString("&key.Game_more_" + title));
        Write(Pay + "Text", LocalizationManager.Instance.GetLocalizedStringWithFormat("&key.Game_more_" + tips, amount.ToString()));
        Write(Watch + "/Text", LocalizationManager.Instance.GetLocalizedStringWithFormat(
            "&key.Game_more_" + tips, (amount / GameCommonConst.VideoShare).ToString()));
    }

    void ShowVideo()
    {
        // A video is worth offering only if its smaller share can still reach the goal. A second
        // chance has no share to measure and passes.
        var isEnough = BoostType switch
        {
            BoostTypeEnum.E_AddCustomer => level.CustomerMgr.CanReachGoalWith(GameCommonConst.C_AddCustomerCountOnce / GameCommonConst.VideoShare),
            BoostTypeEnum.E_AddTime => level.LevelResult.CanReachGoalIn(GameHelper.Instance.GetAddedSeconds(level) / GameCommonConst.VideoShare),
            _ => true,
        };
        // In an activity restaurant the count of second chances must not exceed the limit. The
        // comparison includes the limit: with a limit of 2, counts 0 to 2 pass and 3 hides the
        // video.
        var isOffered = Video.IsOffered() && isEnough
            && (!level.IsActivityRestaurant
                || GameStaticMemberManager.Instance.SecondChanceBoostTime <= ActivityRestaurantModel.Instance.GetVideoLimit());
        this.Part(Watch).Active = isOffered;
        if (isOffered)
            Video.TellShown();
    }

    void ShowPrice()
    {
        Write(Pay + "YouHave_Number/Number", Stock.ToString());
        // Exactly one of the two buttons shows: at a stock of 1 or more the boost can be used, at
        // 0 it has to be bought.
        this.Part(Pay + "ButtonOK").Active = this.Part(Pay + "YouHave_Number").Active = Stock >= 1;
        this.Part(Pay + "ButtonBuy").Active = Stock < 1;
        Write(Pay + "ButtonBuy/Label", Price.ToString());
    }

    void OnClickOk()
    {
        AudioManager.PlaySound("sfx_button_s");
        // If the boost cannot be used, the window stays open and the other ways remain.
        if (GameHelper.Instance.UseBoost((int)BoostType))
            CloseWindowWithinUIMgr(false);
        else
            AudioManager.PlaySound("sfx_button_s");
    }

    void OnClickBuy()
    {
        // A tap in the very frame in which a purchase has come in must not pay for what is there.
        if (Stock < 1 && !LevelPurchase.Buy(level, BoostType, Price, MonetizationIAPEventPlacement.PlacementLevelFail))
            return;
        GameHelper.Instance.UseBoost((int)BoostType);
        CloseWindowWithinUIMgr(false);
    }

    void OnClickVideo()
    {
        // The block goes up before the video starts and has two ways down: here if Play returns
        // false, otherwise in OnVideoEnd. A new exit must lift it as well.
        UIRoot.Instance.AddTouchBlock(this);
        this.Part(Watch).Active = false;
        AudioManager.PlaySound("sfx_button_s");
        // Without a video nobody calls back: the other ways stay open.
        if (!Video.Play(OnVideoEnd))
            UIRoot.Instance.RemoveTouchBlock();
    }

    void OnVideoEnd(bool isEarned)
    {
        UIRoot.Instance.RemoveTouchBlock();
        // A video without reward counts as declining, with the same warning as the close button.
        if (!isEarned)
        {
            OnClickClose();
            return;
        }
        Video.TellEarned(BoostType);
        GameEventDispatcher.Instance.Dispatch(GameEventConst.C_UseVideoBoost, BoostType);
        CloseWindowWithinUIMgr(false);
    }

    void OnClickClose()
    {
        AudioManager.PlaySound("sfx_button_s");
        CloseWindowWithinUIMgr(false);
        // True means the warning has taken over and calls OfferAgain or GiveUp itself; going on
        // here as well would fail the level behind the open question.
        if (!level.GameUICtr.TryWaringBeforeFailing(OfferAgain, GiveUp))
            GiveUp();
    }

    void OfferAgain() => UIManager.Instance.OpenWindow<UICookingMoreguestController>()?.Init(level);

    void GiveUp()
    {
        // Ends a running guide before the new event is raised. The failure screen opens from
        // EndAction, not from here.
        GameGuideManager.Instance.OnGuideEnded();
        GameGuideManager.Instance.OnGameEvent(new GuideGameEvent(GGEventTypeEnum.PopLevelFailedUI, 0)
        {
            EndAction = () => GameEndHelper.ShowGameFailUI(level),
        });
    }

    void Write(string path, string text) => this.Part<LocalizeTextLabel>(path).SetText(text);
}

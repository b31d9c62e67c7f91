/*
 * Fills a window with one boost pack from its config and buys that pack on a tap. SetData has to
 * follow the opening, as it supplies the boost, the purchase details and the callback that the
 * buttons use later. Until it finds a boost, buying and help do nothing.
 */
namespace Dwellory;

/// <summary>Sells a pack of a boost for diamonds, before a level or while it waits.</summary>
public sealed class UICookingNoticeGetPropsController : UIWindow
{
    public const string Path = CookGameUIPath.NoticeGetProps;

    const string Item = "NoticeGetProps/RechargeShowGroup/PropsItem/";

    Node help = null!;
    BoostConfig? boost;
    StoreUIModel.BIIAPExtra extra = new();
    Action? bought;

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.Normal;
        help = this.Part(Item + "InformationButton");
        this.Bind(Item + "GetButton", OnClickBuy);
        this.Bind("NoticeGetProps/TopGroup/CloseButton", Close);
        this.Bind(Item + "InformationButton", OnClickHelp);
    }

    /// <param name="callBack">Called after the purchase.</param>
    public void SetData(int boostID, StoreUIModel.BIIAPExtra bi, Action? callBack)
    {
        (extra, boost, bought) = (bi, StoreUIModel.Instance.GetBoostConfig(boostID), callBack);
        // For an id without a config the labels keep their former content, and the null field
        // stops both button handlers.
        if (boost is null)
            return;
        this.Part<LocalizeTextLabel>(Item + "GetButton/Label").SetText(boost.CostDiamond);
        this.Part<LocalizeTextLabel>(Item + "PropGroup/CountText").SetText(RewardView.AmountText(boost.BuyCount));
        this.Part<LocalizeTextLabel>("NoticeGetProps/TopGroup/Title").SetText(LocalizationManager.Instance.GetLocalizedString(boost.Name));
        this.Part<Image>(Item + "PropGroup/PropIconImage").Sprite = Icons.OfBoost((BoostTypeEnum)boost.Id);
    }

    void OnClickBuy()
    {
        // A failed purchase leaves the window open and the callback uncalled, so the player can
        // try again or close.
        if (boost is null || !StoreUIModel.Instance.BuyBoost(boost.Id, extra, disEvent: true))
            return;
        // Close comes first, so the callback runs after this window was told to go. The close
        // button never calls it.
        Close();
        bought?.Invoke();
    }

    void OnClickHelp()
    {
        // The help button itself is passed along as the node for the tip.
        if (boost is not null)
            UIManager.Instance.OpenWindow<TipTextBubbleController>()?
                .ShowTipMsg(LocalizationManager.Instance.GetLocalizedString(boost.Desc), help, 0, 0);
    }
}

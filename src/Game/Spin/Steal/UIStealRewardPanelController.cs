/*
 * Shows how a steal ended and, once confirmed, reports it and leads the player back to the wheel.
 * The panel reads StealModule when it opens and has Describe fill its sheet; the picture for
 * friends goes through the same method, so both tell a result alike. ExitWorld clears the amounts,
 * so it comes last.
 */
namespace Dwellory;

/// <summary>The end of a steal: what the cat has brought, and from whom.</summary>
public sealed class UIStealRewardPanelController : UIWindow
{
    public const string Path = "UISteal/UIStealRewardPanel";

    const string Sheet = "BottomGroup/CenterBackground";

    static StealModule Module => StealModule.Instance;

    protected override void PrivateAwake()
    {
        this.Bind(Sheet + "/ButtonGroup/ConfirmButton", OnBtnClaim);
        this.Bind(Sheet + "/ButtonGroup/ShareButton",
            static () => ShareModel.Instance.StealShare(
                Module.m_TotalStealCount, Module.m_StealPlayerInfo.FacebookName, Module.m_IsDefended));
    }

    protected override void OnOpenWindow(object[] objs)
    {
        var bet = SpinModule.Instance.TripBet;
        // At bet 1 the target is named; a higher bet may hit several players, so the text gives
        // the bet instead.
        var from = bet == 1
            ? PlayerNames.Shorten(Module.m_StealPlayerInfo.FacebookName)
            : LocalizationManager.Instance.GetLocalizedStringWithFormat("&key.UI_steal_stealed_3", $"{bet}");
        UIStealShareController.Describe(this.Part(Sheet), RewardView.AmountText(Module.m_TotalStealCount), from, Module.m_IsDefended);
    }

    void OnBtnClaim()
    {
        var kind = Module.m_IsDefended ? SpinActivityTargetItemFromType.StealBlocked : SpinActivityTargetItemFromType.Steal;
        // StealClaim.Settle books the drops for this outcome, so the event goes out marked as
        // booked.
        EventDispatcher.Instance.DispatchEvent(new SpinActvityGetTargetItem(kind, ItemChangeReason.Steal, Module.Outcome) { IsBooked = true });
        Close();
        GameMain.App.StealMgr.ExitWorld(backToWorld: true);
    }
}

/// <summary>The picture of a steal that is shown to friends.</summary>
public sealed class UIStealShareController : Component
{
    public const string Template = "UI/UISteal/UIStealShare";

    public void SetData(string amount, string name, bool isDefended) => Describe(this.Part("StealImage"), amount, name, isDefended);

    /// <summary>Fills what the card and the reward panel have in common.</summary>
    internal static void Describe(Node sheet, string amount, string from, bool isDefended)
    {
        // The amount is text, with or without a leading x: "x0" and "0" both count as empty, "x10"
        // doesn't.
        var isEmpty = amount.TrimStart('x') == "0";
        sheet.Part<Label>("DescriptionGroup/DescriptionGroup1/RewardCell/RewardText").Text = amount;
        sheet.Part<Label>("DescriptionGroup/DescriptionGroup1/SubjectText").Key =
            isDefended ? "&key.UI_steal_stealed_blocked" : isEmpty ? "&key.UI_steal_stealed_nothing" : "&key.UI_steal_stealed_1";
        sheet.Part<Label>("DescriptionGroup/DescriptionGroup2/TargetPlayerNameText").SetName(from);
        // The pose follows the amount alone: a blocked steal that still brought coins from bet
        // players looks proud.
        sheet.Part<Figure>("Pim").Play(isEmpty ? "sulk" : "proud");
    }
}

namespace Dwellory;

/// <summary>Hands an invitation over for a window, and tells the player how it goes on once they are back in the game.</summary>
public sealed class InvitationReturn
{
    bool isAway;

    public InvitationReturn(Component owner)
    {
        NeighboursNetwork.Instance.AskForNeighbours();
        Stage.Paused += OnPaused;
        owner.WhenGone(() => Stage.Paused -= OnPaused);
    }

    /// <summary>Nobody is promised anything for an invitation that nobody would take up.</summary>
    public static NoNeed? NoNeed => NeighboursNetwork.Instance.NoNeedOfInvitation;

    public static string Promise => NoNeed is { } why
        ? LocalizationManager.Instance.GetLocalizedString(why.Text)
        : LocalizationManager.Instance.GetLocalizedStringWithFormat(
            "&key.UI_social_invite_reward_msg", $"{Config.Common.GlobalConfig.InviteRewardSpinEnergy}");

    public static string HowTo => LocalizationManager.Instance.GetLocalizedString("&key.UI_social_invite_howto_msg");

    public void HandOver(Action invite)
    {
        AdLogicManager.Instance.SkipsNextInterstitial = isAway = true;
        invite();
    }

    /// <summary>A player who is not connected is offered that first.</summary>
    public void InviteByMessenger()
    {
        if (AccountManager.Instance.HasBindFacebook())
            HandOver(ShareModel.Instance.MessagerInvite);
        else
            FBLoginFirstController.Open("invite");
        DIZE.SendGameEvent(GameEventType.GameEventSocialInviteFacebook);
    }

    void OnPaused(bool isPaused)
    {
        if (isPaused || !isAway)
            return;
        isAway = false;
        Questions.Tell(new NoticeUIData { DescString = HowTo, HasCloseButton = false });
    }
}

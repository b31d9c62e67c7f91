/*
 * Opens the windows that deal with friends, mail and news. Several depend on things that arrive
 * only while the game runs, so their steps play on until a condition holds and open the window
 * after that. The mailbox and the invitation need a connected player and call Connect first.
 */
using Dwellory.Tools;

namespace Game.Tests.Samples;

/// <summary>The windows of friends, mail, news and support.</summary>
static class SocialSamples
{
    public static readonly WindowSample[] All =
    [
        new(FBMailBoxController.Path, static () =>
        {
            Connect();
            UIManager.Instance.OpenWindow<FBMailBoxController>();
        }),
        new(InviteBackgroundController.Path, static () =>
        {
            Connect();
            UIManager.Instance.OpenWindow<InviteBackgroundController>();
        }),
        new(MailController.Path, static () =>
        {
            // The welcome mail is opened by its name, so there must be mail before the window is
            // asked for it.
            GameRun.PlayUntil(static () => MailModel.Instance.Mails.Count > 0);
            MailController.Open("welcome");
        }, Day: 1),
        new(CouponController.Path, static () => LinkSource.Instance.Open("dwellory://open?route=coupon&couponId=FIREFLY")),
        new(NewEventController.Path, static () =>
        {
            // Waits for the picture, which isn't there from the start; the window would otherwise
            // open without it.
            GameRun.PlayUntil(static () => GameMain.App.AnnouncementMgr.GetAnnouncementBgImage() is not null);
            UIManager.Instance.OpenWindow<NewEventController>();
        }, Day: 5),
        UIHomeNewsListController.Path,
        FBLoginFirstController.Path,
        FBLikeController.Path,
        RewardNWInfinityEnergyController.Path,
        RateUsController.Path,
        ContactUsController.Path,
    ];

    /// <summary>Connects the player with the neighbours, without the sheet.</summary>
    public static void Connect()
    {
        AccountManager.Instance.BindFacebookWithServer(NeighboursNetwork.Instance.SignIn(), null);
        // Binding doesn't finish within the call above, so the game runs until the account says
        // that it is bound.
        GameRun.PlayUntil(AccountManager.Instance.HasBindFacebook, "The player is not connected");
        GameRun.Play(90); // until the save is written
    }
}

/*
 * Plays the exchange of gifts between friends through the game's windows and checks it against
 * FBModel, the energy held and the badges. A test connects the player, lets Fetch pull friends and
 * gifts from the local server, then taps or claims and compares counts before and after.
 * Server.Skip moves time on under the running game, while ComeBack and Restart begin a new
 * arrival, which shows what has been kept. The model, the server and its fault hook are shared
 * state, so baselines such as EnergyHeld are read shortly before the step they measure.
 */
using Dwellory.Tools;
using Game.Tests.Samples;

namespace Game.Tests.Social;

public sealed class GiftTests : SocialGame
{
    /// <summary>
    /// Read through Instance at each use, so the helpers don't hold on to a model from before a
    /// restart.
    /// </summary>
    static FBModel Model => FBModel.Instance;
    static int EnergyHeld => EnergyModel.Instance.EnergyNumber();

    /// <summary>
    /// Returns the ids as a new list, so a caller can go on using them after claims have taken
    /// entries out of FBGifts.
    /// </summary>
    static List<string> Waiting(GiftStatus status) =>
        [.. Model.FBGifts.Values.Where(held => held.Gift.GiftStatus == status).Select(held => held.Gift.GiftId)];

    /// <summary>
    /// Waits until the model's cooldown allows a request, then lets the game run 0.3 seconds so
    /// that the answer can arrive before the caller looks at the lists.
    /// </summary>
    static void Fetch()
    {
        PlayUntil(Model.IsRequestCooldownGood);
        Model.RequestFacebookFriendsList();
        PlaySeconds(0.3f);
    }

    /// <summary>
    /// The count is checked first because All holds for an empty list, and a window without heads
    /// would pass as loaded.
    /// </summary>
    static bool HasHeads() => UIRoot.Instance.mRoot.GetAllInTree<FriendHeadController>(hidden: false) is { Count: > 0 } heads
        && heads.All(static head => head.Part<Image>("Image").Sprite?.Name == "");

    [Fact]
    public void Open_lists_fill_when_the_player_connects_elsewhere_and_when_a_day_begins()
    {
        Windows.OpenWindow<InviteBackgroundController>()!.SelectTab(InviteTab.Send);
        PlaySeconds(1);
        SocialSamples.Connect();
        PlaySeconds(1);
        Assert.NotNull(Aim.At("InviteItem/Button"));

        CloseAll();
        Windows.OpenWindow<FBMailBoxController>();
        Model.ClaimGifts(Waiting(GiftStatus.Sent));
        PlaySeconds(12);
        Assert.Empty(Waiting(GiftStatus.Sent));
        // The mailbox stays open and the test doesn't call Fetch here: the new day's gifts have to
        // reach the open list by themselves.
        Server.Skip(TimeSpan.FromDays(1));
        PlaySeconds(2);
        Assert.NotEmpty(Waiting(GiftStatus.Sent));
        Assert.NotNull(Aim.At("FBMailBoxItem/Button"));
    }

    [Fact]
    public void A_player_connects_takes_gifts_asks_and_is_answered_up_to_the_daily_limit()
    {
        OpenFromMenu("MailButton");
        Shoot("MailboxUnbound");
        Tap("FBMailBox/FBButton");
        Tap("FirstButton");
        ShootLoaded("MailboxGifts", HasHeads);
        Tap("FBMailBox/SystemButton");
        Assert.Null(Aim.At("FBMailBoxItem/Button"));
        Tap("FBMailBox/FriendButton");
        // Baseline after the sign-in: only the gifts of status Sent may raise the energy, by one
        // each; the single Asked entry is a friend's request and must not.
        var (energy, gifts) = (EnergyHeld, Waiting(GiftStatus.Sent).Count);
        Assert.InRange(gifts, 2, 3);
        Assert.Single(Waiting(GiftStatus.Asked));
        while (Model.FBGifts.Count > 0)
        {
            // The label is read before the tap, since the tap takes the row away. A gift must say
            // Collect and raise the energy, a request must say Help and leave it.
            var (before, says) = (EnergyHeld, UIRoot.Instance.mRoot.FindDeep("FBMailBoxItem")!.Part<Label>("Button/BurronText_Green").Text);
            Tap("FBMailBoxItem/Button");
            PlaySeconds(0.2f);
            Assert.Equal(EnergyHeld > before ? "Collect" : "Help", says);
        }
        Shoot("MailboxEmpty");
        Assert.True(Windows.GetOpenWindow<FBMailBoxController>()!.Part("FBMailBox/MidImage").ActiveInTree); // which says so
        Assert.Equal(energy + gifts, EnergyHeld);

        CloseAll();
        var list = Windows.OpenWindow<InviteBackgroundController>()!.Node;
        var friends = Model.FBFriendsSendingTo.Count;
        Tap("InviteItem/Button");
        PlaySeconds(0.3f);
        Assert.Equal(friends - 1, list.GetAllInTree<InviteSendItem>(hidden: false).Count);
        Tap("DiamondButton");
        ShootLoaded("InviteAsk", HasHeads);
        Tap("SendallButton");
        Shoot("InviteAsked");
        Assert.Empty(list.GetAllInTree<InviteAskItem>(hidden: false));
        Fetch();
        // One of 8 friends got a gift by the single tap, so 7 can still be sent to; all were asked
        // in one go, so 0 are left to ask, and the loop above has emptied the mailbox.
        Assert.Equal((7, 0, 0), (Model.FBFriendsSendingTo.Count, Model.FBFriendsAskingFor.Count, Model.FBGifts.Count));

        Server.Skip(TimeSpan.FromMinutes(10));
        Fetch();
        var answers = Waiting(GiftStatus.Sent);
        Assert.Equal(8, answers.Count);
        // One below the daily limit, so of the two claims below the first is granted and the
        // second is refused with a notice.
        Cook.LastAcceptEnergyCount = Config.Common.GlobalConfig.FBFriendEnergyDailyClaimLimitation - 1;
        // Marks the requests as read, so that the friend badge depends on the gifts alone and can
        // drop to 0 once the limit is reached.
        Waiting(GiftStatus.Asked).ForEach(static ask => MailModel.Instance.SetIsReadStateById(ask, true));
        Play(5);
        Assert.Equal(1, RedPointCenter.Instance.Get("menu.mailbox.friend"));
        Model.ClaimGifts([answers[0]]);
        Model.ClaimGifts([answers[1]]);
        PlaySeconds(0.3f);
        Assert.Equal(0, RedPointCenter.Instance.Get("menu.mailbox.friend"));
        Assert.True(Shows<NoticeController>());
        Assert.Equal(energy + gifts + 1, EnergyHeld);

        ComeBack(TimeSpan.FromDays(1));
        OpenFromMenu("MailButton");
        Assert.Equal((8, 8), (Model.FBFriendsSendingTo.Count, Model.FBFriendsAskingFor.Count));
        (energy, answers) = (EnergyHeld, Waiting(GiftStatus.Sent));
        Model.ClaimGifts(answers);
        // The same ids are claimed again before the game has run on; the sum below must still
        // count each gift once.
        Model.ClaimGifts(answers);
        PlaySeconds(0.3f);
        Assert.InRange(answers.Count, 9, 10);
        Assert.Equal(energy + answers.Count, EnergyHeld);
    }

    [Fact]
    public void One_tap_sends_all_friends_a_gift_and_the_list_leads_to_the_invitations_and_back()
    {
        SocialSamples.Connect();
        Fetch();
        var list = Windows.OpenWindow<InviteBackgroundController>()!;
        Tap("SendallButton");
        Tap("LayoutButton/InviteButton");
        Assert.Equal(InviteTab.Invite, list.SelectTabType);
        Tap("StorButton");
        Assert.Equal(InviteTab.Send, list.SelectTabType);
        Fetch();
        Assert.Equal((0, 8), (Model.FBFriendsSendingTo.Count, Model.FBFriendsAskingFor.Count));
    }

    /// <summary>
    /// With ReplyLost the server has granted the gift though the game heard nothing, so after the
    /// return the energy is up by 1 and the gift is gone. With RequestLost the server never saw the
    /// claim: the energy is unchanged and the gift still waits.
    /// </summary>
    [Theory]
    [InlineData(WireFault.ReplyLost, 1)]
    [InlineData(WireFault.RequestLost, 0)]
    public void A_claim_that_was_cut_off_counts_as_the_server_saw_it(WireFault fault, int granted)
    {
        SocialSamples.Connect();
        Fetch();
        Model.ClaimGifts([Waiting(GiftStatus.Sent)[1]]); // counts for itself alone
        PlaySeconds(1.5f);
        var (energy, gift) = (EnergyHeld, Waiting(GiftStatus.Sent)[0]);
        Server.Fault = request => request == nameof(CClaimGifts) ? fault : WireFault.None;
        Model.ClaimGifts([gift]);
        PlaySeconds(1.5f);

        ComeBack();
        Fetch();
        Fetch();

        Assert.Equal((energy + granted, granted == 0), (EnergyHeld, Model.FBGifts.ContainsKey(gift)));
    }

    [Fact]
    public void Lapsed_access_is_renewed_an_error_empties_the_friends_and_a_lapsed_token_asks_to_sign_in_again()
    {
        var network = NeighboursNetwork.Instance;
        SocialSamples.Connect();
        CloseAll();
        network.IsDataAccessExpired = true;
        Fetch();
        Assert.Equal((8, 1), (Model.FBFriends.Count, RedPointCenter.Instance.Get("menu.mailbox.friend")));

        network.ErrorAnswer = new("{}", "down");
        Fetch();
        Assert.Equal((0, 0), (Model.FBFriends.Count, RedPointCenter.Instance.Get("menu.mailbox.friend")));
        Assert.Empty(Model.FBFriendsSendingTo.Keys.Concat(Model.FBFriendsAskingFor.Keys));

        (network.ErrorAnswer, network.IsTokenLapsed) = (null, true);
        Fetch();
        Shoot("SignInAgain");
        Assert.EndsWith("sign in again.", Windows.GetOpenWindow<NoticeController>()!.DescText.GetText());
        Tap("notice/ButtonObject/RetryButton");
        // Who says no plays all the same, and is asked at each login until they say yes.
        foreach (var answer in (string[])["Buttons/CancelButton", "Buttons/ConnectButton"])
        {
            // The click is part of the condition, so it is repeated until the sheet is there.
            PlayUntil(static () =>
            {
                GameRun.Click("PlayButton");
                return Sheet.Shown is not null;
            });
            Tap(answer);
            PlayUntilHome();
            Restart();
        }
        PlayUntilHome();
        Fetch();
        Assert.Equal(8, Model.FBFriends.Count);
    }

    [Fact]
    public void An_invitation_brings_a_ninth_friend_and_a_letter_with_spin_energy()
    {
        Windows.OpenWindow<InviteBackgroundController>();
        Shoot("InviteTab");
        Tap("InviteButton2");
        Shoot("ShareSheet");
        Assert.EndsWith(
            $"/landing_page/invite?locale=en&invite_code={Common.PlayerId}", ((ShareSheet)Sheet.Shown!).Content.Link);
        Tap("Buttons/CloseButton");
        Tap("notice/ButtonObject/RetryButton");
        // Nothing is promised for a second one on the same day.
        PlaySeconds(1);
        Shoot("InviteTomorrow");
        Assert.Null(Aim.At("InviteButton2"));
        // How it goes on is told once for each invitation, not at each return to the game.
        Stage.TellPaused(false);
        PlaySeconds(0.3f);
        Assert.False(Shows<NoticeController>());
        SocialSamples.Connect();
        ComeBack(TimeSpan.FromMinutes(11));
        Fetch();

        Assert.Equal(9, Model.FBFriends.Count);
        var letter = Assert.Single(MailModel.Instance.Mails.Values);
        Assert.Equal(
            ("Femi has moved in", 50u), (MailModel.Instance.GetSystemMailTitle(letter), letter.Mail.Rewards[0].RewardValue));
    }

    [Fact]
    public void The_friends_list_fills_as_the_player_connects_beside_it()
    {
        var list = Windows.OpenWindow<InviteBackgroundController>()!;
        list.SelectTab(InviteTab.Send);
        PlaySeconds(1);
        // Empty before connecting, so the 8 rows below can only come from the connection, without
        // the tab being selected again.
        Assert.Empty(list.Node.GetAllInTree<InviteSendItem>(hidden: false));
        SocialSamples.Connect();
        PlaySeconds(1);
        Assert.Equal(8, list.Node.GetAllInTree<InviteSendItem>(hidden: false).Count);
    }

    [Fact]
    public void A_connected_player_can_send_the_cat_to_a_friend()
    {
        SocialSamples.Connect();
        WheelRun.Open();
        WheelRun.Travel(SpinType.Steal);
        Tap("FriendGroup/FriendButton");
        Shoot("StealFriends");
        Tap("StealButton");
        PlayUntil(static () => !Shows<UIStealFriendsListController>());
    }
}

/*
 * Follows letters and coupon links from their arrival to their reward and checks that each pays
 * once, whatever happens on the way. Tests compare the player's gems with a baseline while they
 * double tap, come back later or let Server.Fault lose one kind of request or its reply. The fault
 * function is asked by request name, so other requests go through. It stays in force until it is
 * replaced, so it is cleared before an arrival that has to succeed.
 */
using Dwellory.Tools;

namespace Game.Tests.Social;

/// <summary>Letters and coupons: each is granted once.</summary>
public sealed class MailTests : SocialGame
{
    const string Firefly = "dwellory://open?route=coupon&couponId=FIREFLY";

    [Fact]
    public void A_letter_leads_to_its_coupon_and_double_taps_grant_each_once()
    {
        ComeBack(TimeSpan.FromDays(3));
        CloseAll();
        var gems = Player.Gem;
        Shoot("MailButton");
        Tap("FunctionGroup/MailButton/ButtonBg");
        ShootLoaded("Letter", static () => UIRoot.Instance.mRoot.FindDeep("ActivityImage")!.Active);
        // The labels 50 and 20 are the rewards: the claim below adds 50 to resource 401 and 20
        // gems.
        Assert.Equal("50, 20, A letter from the valley, Expires in 11d 23h, Collect, For you", Says());
        TapLink();
        Shoot("CouponOverLetter");
        DoubleTap("Coupon/Button");
        Assert.Equal(gems + 20, Player.Gem);
        TapLink();
        Assert.False(Shows<CouponController>());
        Tap("ButtonObject/RetryButton"); // the player has had it

        var spinEnergy = Player.GetResourceAmount(401);
        DoubleTap("Scroll View/Button");
        // The gems are up by 40: 20 from the coupon and 20 from the letter, although the letter's
        // button was tapped twice.
        Assert.Equal((gems + 40, spinEnergy + 50, false), (Player.Gem, Player.GetResourceAmount(401), Shows<MailController>()));

        OpenFromMenu("MailButton");
        Tap("SystemButton");
        Shoot("MailboxLetters");
        Tap("FBMailBoxItem2/Button");
        Shoot("LetterWithoutReward");
        Assert.Equal("Your neighbours say hi, Expires in 13d 23h, OK, For you", Says());
        Tap("Scroll View/Button");
        PlaySeconds(0.5f);
        // Claiming the first letter and confirming the second have removed both; leaving a letter
        // by its close button only marks it read, as the next test shows.
        Assert.Empty(MailModel.Instance.Mails);
        Assert.False(Shows<MailController>());
        Assert.Equal(0, RedPointCenter.Instance.Get("systemMail"));

        // All but the letter itself.
        static string Says() => string.Join(", ", Windows.GetOpenWindow<MailController>()!.Node.GetAllInTree<Label>(hidden: false)
            .Where(static label => label.Node.Get<LinkImageText>() is null).Select(static label => label.Text));
    }

    [Fact]
    public void A_letter_that_comes_while_the_player_is_at_home_is_announced_until_it_is_read()
    {
        CloseAll();
        Server.Skip(TimeSpan.FromDays(1));
        PlayUntil(static () => Aim.At("FunctionGroup/MailButton/ButtonBg") is not null);

        // The day's letters come by themselves, those of an hour with the next look into the mailbox.
        NeighboursNetwork.Instance.HandOverInvitation();
        // Waits out the cooldown of the last request, so that opening the mailbox below can ask
        // for letters again.
        PlayUntil(MailModel.Instance.IsRequestCooldownGood);
        Server.Skip(TimeSpan.FromMinutes(11));
        OpenFromMenu("MailButton");
        Tap("SystemButton");
        PlaySeconds(0.5f);
        Assert.Equal(2, MailModel.Instance.Mails.Count);
        // The badge is 1 for two unread letters as well as for one, so it may go out only after
        // the last. Rows are tapped from the second to the first.
        for (var unread = 2; unread > 0; unread--)
        {
            Assert.Equal(1, RedPointCenter.Instance.Get("systemMail"));
            Tap(UIRoot.Instance.mRoot.GetAllInTree<FBMailBoxSystemItemController>(hidden: false)[unread - 1].Part("Button"));
            Tap("Mail/Floor/close");
            PlaySeconds(0.5f);
        }
        Assert.Equal((2, 0), (MailModel.Instance.Mails.Count, RedPointCenter.Instance.Get("systemMail")));
    }

    [Fact]
    public void A_coupon_whose_time_is_over_says_so()
    {
        ComeBack(TimeSpan.FromDays(31));
        CloseAll();
        LinkSource.HandOver(Firefly); // it was opened outside of the game
        PlaySeconds(2);
        Shoot("CouponExpired");
        Assert.Equal(
            LocalizationManager.Instance.GetLocalizedString("&key.UI_coupon_expired"),
            Windows.GetOpenWindow<NoticeController>()?.DescText.GetText());
    }

    [Theory]
    [InlineData(WireFault.None)]
    [InlineData(WireFault.RequestLost)]
    [InlineData(WireFault.ReplyLost)]
    public void A_coupon_outlives_a_lost_answer_and_a_restart(WireFault fault)
    {
        PlaySeconds(1.5f);
        ComeBack(); // the first task box pays at this arrival
        PlaySeconds(1);
        // Read after the arrival above, so that the task box's pay is not taken for the coupon's.
        var gems = Player.Gem;
        Server.Fault = request => request == nameof(CClaimCoupon) ? fault : WireFault.None;
        LinkSource.Instance.Open(Firefly);
        PlaySeconds(1.5f);
        Server.Fault = static _ => WireFault.None;

        // Whether the claim went through, got lost or lost its reply, the coupon window must be
        // back after the return and its button must work; the second return and the second link
        // must then add nothing.
        ComeBack();
        Tap("Coupon/Button");
        PlaySeconds(1.5f);
        ComeBack();
        LinkSource.Instance.Open(Firefly);
        PlaySeconds(1);

        Assert.Equal((gems + 20, false), (Player.Gem, Shows<CouponController>()));
        Assert.False(Stage.Store.Has(DeepLinkPlugin.QueryKey));
    }

    [Fact]
    public void A_letter_whose_answer_got_lost_is_granted_at_the_next_arrival()
    {
        ComeBack(TimeSpan.FromDays(1));
        CloseAll();
        var gems = Player.Gem;
        Server.Fault = static request => request == nameof(CClaimMail) ? WireFault.ReplyLost : WireFault.None;
        Tap("FunctionGroup/MailButton/ButtonBg");
        Tap("Scroll View/Button");
        PlaySeconds(1.5f);
        Assert.Equal((gems, false), (Player.Gem, MailModel.Instance.GetIsReadStateById("welcome")));
        Assert.Equal(
            LocalizationManager.Instance.GetLocalizedString("&key.UI_no_internet_tips"),
            Windows.GetOpenWindow<NoticeController>()?.DescText.GetText());
        Server.Fault = static _ => WireFault.None;

        // The second round checks that a further arrival doesn't pay again: still 20 above the
        // baseline.
        for (var arrivals = 0; arrivals < 2; arrivals++)
        {
            ComeBack();
            PlaySeconds(1.5f);
            Assert.Equal((gems + 20, true), (Player.Gem, MailModel.Instance.GetIsReadStateById("welcome")));
        }
    }

    [Fact]
    public void A_letter_that_has_expired_before_its_claim_arrives_says_so_and_is_not_asked_for_again()
    {
        ComeBack(TimeSpan.FromDays(1));
        CloseAll();
        Server.Fault = static request => request == nameof(CClaimMail) ? WireFault.RequestLost : WireFault.None;
        Tap("FunctionGroup/MailButton/ButtonBg");
        Tap("Scroll View/Button");
        PlaySeconds(1.5f);
        Server.Fault = static _ => WireFault.None;
        // The unanswered claim is kept in the player's storage under the letter's id; the arrival
        // after the letter's expiry must drop it.
        Assert.Equal(["welcome"], Player.StorageCook.MailClaims.Keys);
        ComeBack(TimeSpan.FromDays(15));
        PlaySeconds(1.5f);
        CloseAll();
        var gems = Player.Gem;
        Assert.Empty(Player.StorageCook.MailClaims);

        MailModel.Instance.ClaimMail("welcome", null);
        PlaySeconds(1);
        Assert.Equal(
            LocalizationManager.Instance.GetLocalizedString("&key.UI_mail_expired"),
            Windows.GetOpenWindow<NoticeController>()?.DescText.GetText());
        Assert.Equal(gems, Player.Gem);
    }

    [Fact]
    public void A_letter_that_expires_unread_takes_its_badge_and_its_row_along()
    {
        ComeBack(TimeSpan.FromDays(1));
        OpenFromMenu("MailButton");
        Tap("SystemButton");
        PlaySeconds(0.5f);
        Assert.Equal((1, 1), Shown());
        // No new letters come in its place.
        Server.Fault = static request => request == nameof(CListMail) ? WireFault.RequestLost : WireFault.None;
        Server.Skip(TimeSpan.FromDays(14));
        PlaySeconds(1.5f);
        // The mailbox is still open, so 0 rows means that the row went away and not that there is
        // no list to count.
        Assert.Equal((0, 0), Shown());

        static (int Badge, int Rows) Shown() => (
            RedPointCenter.Instance.Get("systemMail"), UIRoot.Instance.mRoot.GetAllInTree<FBMailBoxSystemItemController>(hidden: false).Count);
    }

    [Fact]
    public void Texts_of_the_server_hold_links_and_no_other_marks()
    {
        (string Text, string Shown)[] cases =
        [
            ("http://a.b/c, http://a.b/cd and http://a.b/c.", "[http://a.b/c], [http://a.b/cd] and [http://a.b/c]."),
            ("See http://127.0.0.1:45/x?y=1", "See [http://127.0.0.1:45/x?y=1]"),
            (Firefly, $"[{Firefly}]"),
            ("<a href=https://a.b>here</a>", "[here]"),
            ("<sprite=A#B><color=#FF0000>ftp://a.b", "‹sprite=A#B›‹color=#FF0000›ftp://a.b"),
        ];
        // Folds each link's markup into square brackets. Punctuation after an address stays
        // outside, a shorter address isn't marked inside a longer one, an anchor shows its text,
        // and angle brackets of other tags become look-alike characters.
        Assert.All(cases, static row => Assert.Equal(
            row.Shown, System.Text.RegularExpressions.Regex.Replace(
                LinkImageText.ToMarkup(row.Text), "<a .*?><color.*?>(.*?)</color></a>", "[$1]")));

        foreach (var link in new[] { "file:///etc/passwd", "javascript:alert(1)", "dwellory://open", "https://a.b/" })
            LinkSource.Instance.Open(link);
        Assert.Equal(["https://a.b/"], Pages);

        // Times are in milliseconds and round down: 59,999 is under a minute and gives 00:00.
        // Exactly 24 hours still shows as hours; 25 hours give 1d 1h.
        Assert.Equal(["Expires in 00:00", "Expires in 24:00", "Expires in 1d 1h"],
            new long[] { 59_999, 86_400_000, 90_000_000 }.Select(MailController.TimeLeftText));
        // A negative age, from news dated ahead of the clock, counts as just now; 60 minutes is
        // the first 1h, and 1,500 minutes give 1d.
        Assert.Equal(["just now", "just now", "1h ago", "1d ago"],
            new[] { -90, 59, 60, 25 * 60 }.Select(static minutes => UIHomeNewsListItemController.AgeText(minutes * 60_000.0)));
    }
}

/*
 * Checks the prompts that come up at home, the news, the support chat and the sharing, each by its
 * window and by the state left behind. Pops runs a single step of the world manager's popup list
 * and tells whether it showed something, so a test can ask today, skip a day and ask again. Win
 * sets the player's level and the flag of a last success before prompts that wait for a level.
 * Opened pages, badges and the content of the share sheet serve as evidence in the end.
 */
using Dwellory.Tools;
using Game.Tests.Samples;

namespace Game.Tests.Social;

/// <summary>Prompts, announcements, home news, support and sharing.</summary>
public sealed class NewsTests : SocialGame
{
    /// <summary>
    /// Closes the other windows first, then runs the one step with this name; Single throws if the
    /// name is missing or occurs twice. Result waits for the step, so the answer is there on
    /// return.
    /// </summary>
    static bool Pops(string step)
    {
        CloseAll();
        return GameMain.App.WorldMgr.PopupSteps.Single(row => row.Name == step).Run().Result;
    }

    static void Win(int level)
    {
        Player.PassLevel(1, LevelIds.Of(1, level));
        GameMain.App.WorldMgr.IsLastLevelSuccess = true;
    }

    /// <summary>
    /// The text goes in as one event to the field that the tap has focused, so a second call adds
    /// to what is there.
    /// </summary>
    static void Write(string field, string text)
    {
        Tap(field);
        Pointer.Push(new InputEvent(InputKind.Text, Text: text));
        Play(2);
    }

    [Fact]
    public void Like_us_and_rate_us_ask_once_a_day_until_they_are_answered()
    {
        Win(30);
        Assert.False(Pops("CheckFacebookLike"));
        SocialSamples.Connect();
        // Each prompt is put off, must stay silent that day, comes back the next day, is accepted,
        // and must then stay silent on the day after. The double tap on yes may open its page only
        // once, as the list of pages below shows.
        foreach (var (step, later, yes) in new[] { ("CheckFacebookLike", "LaterButton", "FirstButton"),
            ("CheckRateLikeBind", "RateUs/close", "FirstButton") })
        {
            Assert.True(Pops(step));
            Tap(later);
            Assert.False(Pops(step));
            Server.Skip(TimeSpan.FromDays(1));
            Assert.True(Pops(step));
            DoubleTap(yes);
            if (step == "CheckFacebookLike")
            {
                DoubleTap("RewardNWInfinityEnergy/Button");
                // 3,600,000 ms is one hour, less up to 10 seconds that have run off; the double
                // tap must not make it two.
                Assert.InRange(EnergyModel.Instance.EnergyUnlimitedLeftTime(), 3_590_000, 3_600_000);
            }
            Server.Skip(TimeSpan.FromDays(1));
            Assert.False(Pops(step));
        }
        Assert.Equal(["like", "rate"], Pages.Select(static page => page.Split('/')[^1]));

        // Who would rather write a letter has answered, too.
        StorageManager.Instance.GetStorage<StorageCook>().RateUsData.Finished = false;
        Assert.True(Pops("CheckRateLikeBind"));
        // LaterButton counts as an answer here, whereas RateUs/close above only puts the prompt
        // off for a day.
        Tap("RateUs/LaterButton");
        CloseAll();
        Server.Skip(TimeSpan.FromDays(1));
        Assert.False(Pops("CheckRateLikeBind"));
    }

    [Fact]
    public void The_offer_to_connect_is_due_from_its_level_once_a_day_until_the_player_connects()
    {
        var model = FBModel.Instance;
        Assert.False(model.IsShouldPopFBLoginFirst());
        Win(32);
        CloseAll();
        Assert.True(model.IsShouldPopFBLoginFirst() && model.IsFirstBindPop);
        model.PopFBLoginFirst();
        Tap("FBLoginFirst/LaterButton");
        Assert.False(model.IsShouldPopFBLoginFirst() || model.IsFirstBindPop);

        Server.Skip(TimeSpan.FromDays(1));
        Assert.Equal((true, false), (model.IsShouldPopFBLoginFirst(), model.IsFirstBindPop));
        model.PopFBLoginFirst();
        Server.Fault = static request => request == nameof(CBindFacebook) ? WireFault.RequestLost : WireFault.None;
        Tap("FBLoginFirst/FirstButton");
        Shoot("ConnectFailed");
        Tap("notice/ButtonObject/RetryButton");
        Server.Fault = static _ => WireFault.None;
        Tap("FBLoginFirst/FirstButton");
        PlayUntil(static () => !Shows<FBLoginFirstController>());
        Server.Skip(TimeSpan.FromDays(1));
        Assert.False(model.IsShouldPopFBLoginFirst());
    }

    [Fact]
    public void An_announcement_waits_for_its_level_and_pauses_after_it_was_seen()
    {
        ComeBack(TimeSpan.FromDays(5));
        // Waits for the background image first, so that the refusal below is due to the level and
        // not to an announcement still loading.
        PlayUntil(static () => GameMain.App.AnnouncementMgr.GetAnnouncementBgImage() is not null);
        Assert.False(Pops("CheckServerAnnouncement"));
        Win(25);
        Assert.True(Pops("CheckServerAnnouncement"));
        Assert.False(Pops("CheckServerAnnouncement"));

        // With 200 as install time the upper end of a range is included: [100,200] fits, [100,199]
        // doesn't. That end may be the largest ulong, which a long can't hold, and a range with
        // only one end doesn't fit.
        Common.InstalledAt = new(200);
        (string Condition, bool Fits)[] cases =
        [
            ("""{"createdTimeRange":[100,200],"isPaid":false,"isFacebook":false,"platform":3}""", true),
            ("""{"createdTimeRange":[100,18446744073709551615]}""", true),
            ("""{"createdTimeRange":[100,199]}""", false),
            ("""{"createdTimeRange":[100]}""", false),
            ("""{"isPaid":true}""", false),
            ("""{"maxNativeVersion":{"3":"5"}}""", true),
            ("""{"maxNativeVersion":{"3":"4"}}""", false),
            ("""{"maxNativeVersion":{"2":"1"}}""", true),
            ("[]", false),
            ("{", false),
        ];
        // For platform 3, on which the game counts itself here, a maximum version of 5 fits and 4
        // doesn't; an entry for platform 2 alone sets no limit. Text that isn't a JSON object
        // gives false instead of an exception.
        Assert.All(cases, static row => Assert.Equal(row.Fits, AnnouncementManager.Fits(row.Condition)));

        // Who has all nests isn't told of a hunt.
        Assert.True(AnnouncementManager.Fits("""{"event":"OPS_EVENT_TYPE_EASTER"}"""));
        EasterChallengeModel.Instance.GetLockedBuildingCells().ForEach(static nest => HomeMap.Map.FindBuilding(nest.m_BuildingId)!.Unlock());
        Assert.False(AnnouncementManager.Fits("""{"event":"OPS_EVENT_TYPE_EASTER"}"""));
    }

    [Fact]
    public void Home_news_greets_a_player_who_was_away_and_clears_its_badge()
    {
        WheelRun.Open();
        ComeBack(TimeSpan.FromHours(13));
        // Pops runs only if the news isn't on screen already, as it would close it first. Either
        // way the second run must find nothing to show.
        Assert.True(Shows<UIHomeNewsListController>() || Pops("CheckHomeNews"));
        Assert.False(Pops("CheckHomeNews"));
        OpenFromMenu("HomeNewsButton");
        Shoot("HomeNews");
        Assert.Equal(3, UIRoot.Instance.mRoot.GetAllInTree<UIHomeNewsListItemController>(hidden: false).Count);
        Assert.Equal(0, RedPointCenter.Instance.Get("menu.homenews"));
    }

    [Fact]
    public void Support_answers_a_first_message_with_a_link()
    {
        OpenFromMenu("ContactButton");
        Tap("UpgradeButton");
        Tap("notice/ButtonObject/RetryButton");
        Write("Email/InputField", "ada@hill");
        Write("Button/InputField",
            "Pim ate my <color=#FF0000>apples</color>🍎, and then he looked at me as if I had done it. What now?");
        Shoot("ContactUsWriting");
        var message = InputField.Focused!;
        // Taps 24 units in from the left and below the top edge, which must put the caret before
        // the first character; y grows upwards, hence Top minus 24.
        Pointer.Tap(message.Node.LocalToScreen(new(message.Node.WithRect().Area.X + 24, message.Node.WithRect().Area.Top - 24)));
        Play(2);
        Assert.Equal(0, message.Caret);
        Tap("UpgradeButton");
        Tap("notice/ButtonObject/RetryButton");
        Write("Email/InputField", ".org");
        DoubleTap("UpgradeButton");
        // The address is complete only with the part added last, and the double tap has sent one
        // message: with the answer that makes 2 in the list below.
        Assert.Equal(("ada@hill.org", 1), (Common.Email, RedPointCenter.Instance.Get("menu.contact_us")));

        CloseAll();
        Tap("MenuButton/ButtonBg");
        Shoot("Settings");
        Tap("ContactButton");
        Shoot("ContactUsReply");
        TapLink();
        Assert.EndsWith("/landing_page/support", Assert.Single(Pages));
        Assert.Equal((2, 0), (ContactUsModel.Instance.MessageList!.Messages.Count, RedPointCenter.Instance.Get("menu.contact_us")));
    }

    [Fact]
    public void Nobody_has_to_give_support_an_address()
    {
        OpenFromMenu("ContactButton");
        Write("Button/InputField", "Thank you!");
        Tap("UpgradeButton");
        PlaySeconds(1);
        Assert.Equal(1, RedPointCenter.Instance.Get("menu.contact_us"));
    }

    [Fact]
    public void The_share_buttons_of_area_steal_and_visit_open_the_sheet_and_their_windows_go_on()
    {
        WheelRun.Open();
        WheelRun.Travel(SpinType.Steal);
        WheelRun.PlayUntil(Shows<UIStealRewardPanelController>);
        ShareFrom("steal_share");
        WheelRun.PlayUntil(static () => WheelRun.IsIdle);

        SocialSamples.Connect();
        WheelRun.Travel(SpinType.Visit);
        WheelRun.PlayUntil(Shows<UIVisitFriendSettlementPanelController>);
        ShareFrom("visit_share");
        WheelRun.PlayUntil(static () => WheelRun.IsIdle);
        Tap("ReturnButton");

        // Set by the window's callback, which must still run after the sheet was opened over it
        // and closed.
        var isClosed = false;
        Windows.OpenWindow<NoticeOldAreaFinishedController>()!.SetData(HomeMap.Map.FindArea(101)!.Config, () => isClosed = true);
        ShareFrom("arena_finished_share");
        Tap("ComfirmButton");
        Assert.True(isClosed);

        static void ShareFrom(string page)
        {
            // The page name also names the screenshot and must be the last part of the link's
            // path. Single proves that the double tap opened one sheet.
            DoubleTap("ButtonGroup/ShareButton");
            var sheet = Assert.Single(UIRoot.Instance.mRoot.GetAllInTree<ShareSheet>());
            ShootLoaded(page, () => sheet.Part<Image>("Sheet/Post/Frame/Picture").Sprite?.Name == "");
            Assert.Equal("/landing_page/" + page, new Uri(sheet.Content.Link).AbsolutePath);
            Tap("Buttons/CloseButton");
        }
    }

    [Fact]
    public void Each_share_reaches_a_sheet_with_a_page_and_a_picture_that_the_server_has()
    {
        var share = ShareModel.Instance;
        (Action Share, string Page, string Query)[] shares =
        [
            (() => share.ArenaFinishedShare(100, "Front Yard"), "arena_finished_share", "locale name imgUrl"),
            (() => share.StealShare(12, "Mei", isDefended: false), "steal_share", "locale name imgUrl title msg"),
            (() => share.VisitShare("Zoë & <b>", [new(501, 200)]), "visit_share", "locale name imgUrl playerName"),
            (() => share.ShareAchievement("Ten <b> lanterns"), "achivements", "locale name"),
            (() => share.ShareRestaurant(2), "share", "locale map"),
            (share.MessagerInvite, "invite", "locale invite_code"),
        ];
        // Before the player connects, the picture is a local file; after connecting, the loop
        // below fetches it by its address.
        Assert.True(File.Exists(Open(shares[0].Share).Picture));
        Shoot("ShareArea");
        NeighboursNetwork.Instance.IsInstalled = true;
        Assert.Equal("", Open(shares[3].Share).Picture);

        SocialSamples.Connect();
        foreach (var (action, page, query) in shares)
        {
            var shared = Open(action);
            var link = new Uri(shared.Link);
            Assert.Equal(("/landing_page/" + page, query),
                (link.AbsolutePath, string.Join(' ', Utils.ParseQueryString(link.Query).AllKeys)));
            Assert.NotNull(WebPicture.Decode(Get(shared.Picture)));
            Assert.DoesNotContain("<b>", System.Text.Encoding.UTF8.GetString(Get(shared.Link)));
        }

        var huge = Stage.Root.AddChild("Huge");
        huge.WithRect().Size = new(2100, 2100);
        Assert.Null(WebPicture.Decode(Snapshot.Of(huge).ToPng()));

        // Task.Run takes the request off the calling thread's context, so that waiting on Result
        // can't block its continuation.
        static byte[] Get(string address) => Task.Run(() => ResourceServer.Client.GetByteArrayAsync(address)).Result;

        // Closes the last sheet first, or PlayUntil could end at once and give back the content of
        // the share before.
        static Shared Open(Action action)
        {
            Sheet.Shown?.Close();
            action();
            PlayUntil(static () => Sheet.Shown is not null);
            return ((ShareSheet)Sheet.Shown!).Content;
        }
    }
}

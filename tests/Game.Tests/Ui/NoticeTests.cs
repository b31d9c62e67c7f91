/*
 * Checks the notice window with its buttons and answers, the text banner, the bubble, the toast
 * for visitors, and how taps reach the windows below them. The tests open the real windows, tap or
 * click their nodes, play frames and then read the labels and models. Ask is the shared way to a
 * question: it counts OK answers in a field, unless the question brings its own callback.
 */
using System.Numerics;

namespace Game.Tests.Ui;

public sealed class NoticeTests : ShownGame
{
    int answers;

    /// <summary>
    /// Plays 0.4 seconds before it returns, so that the window can be used at once. A callback that
    /// the question already has is kept, and its answers are then not counted.
    /// </summary>
    NoticeController Ask(NoticeUIData question)
    {
        question.OKCallback ??= () => answers++;
        Questions.Tell(question);
        PlaySeconds(0.4f);
        return Windows.GetUIWindow<NoticeController>()!;
    }

    [Fact]
    public void A_double_tap_on_OK_answers_once()
    {
        var ok = Ask(new NoticeUIData { DescString = "Spend it all?" }).OKButton.Node;
        Tap(ok);
        // Three frames later the window is still on its way out, so the second tap meets a closing
        // question and must not count.
        Play(3);
        Tap(ok);
        PlaySeconds(0.5f);
        Assert.Equal(1, answers);
        Assert.Null(Windows.GetUIWindow<NoticeController>());
    }

    /// <summary>
    /// The answer opens the next question in the same window while the first is closing, and that
    /// closing must not take the new one along. The counter stays 0, because the first question has
    /// its own callback and the second is closed without OK. The lock of the back key must hold for
    /// the second question and end with it.
    /// </summary>
    [Fact]
    public void A_question_asked_by_an_answer_stays()
    {
        Ask(new NoticeUIData { OKCallback = () => Ask(new NoticeUIData { DescString = "Really?", IsLockSystemBack = true }) }).OKButton.Click();
        PlaySeconds(1);
        Assert.Equal("Really?", Windows.GetUIWindow<NoticeController>()!.DescText.GetText());
        Assert.Equal(0, answers);
        Assert.True(NoticeController.IsLockSystemBack);
        Windows.GetUIWindow<NoticeController>()!.CloseButton.Click();
        PlaySeconds(0.5f);
        Assert.False(NoticeController.IsLockSystemBack);
    }

    [Fact]
    public void OK_may_leave_the_window_open_and_answer_each_time()
    {
        // An empty text is a text of its own and must not be replaced by a default, whereas the
        // cancel button, left unset, gets its usual word.
        var notice = Ask(new NoticeUIData { IsOkNotClose = true, HasCloseButton = false, OKButtonText = "" });
        for (var i = 0; i < 3; i++)
            notice.OKButton.Click();
        Assert.Equal(3, answers);
        Assert.True(notice.IsWindowOpened);
        Assert.False(notice.CloseButton.Node.Active);
        Assert.Equal("", notice.OKButtonText.GetText());
        Assert.Equal("Cancel", notice.CancelButtonText.GetText());
    }

    [Fact]
    public void Each_question_has_its_own_buttons_whatever_the_one_before_had()
    {
        // The last row repeats the first after one without an OK button: what the question before
        // has hidden must come back, and what it has shown must go.
        foreach (var (close, cancel, ok) in ((bool, bool, bool)[])[(false, true, true), (true, false, true), (true, true, false), (false, true, true)])
        {
            var notice = Ask(new NoticeUIData { HasCloseButton = close, HasCancelButton = cancel, HasOkButton = ok });
            Assert.Equal((close, cancel, ok), (notice.CloseButton.Node.Active, notice.CancelButton.Node.Active, notice.OKButton.Node.Active));
            notice.Close();
            // Lets the closing end before the next question opens.
            PlaySeconds(1);
        }
    }

    /// <summary>
    /// The texts are told in one moment, without a frame in between. "One" shows at once and the
    /// others wait: a repeated "Two" moves to the end of the line, and of four that wait the oldest
    /// is dropped, which leaves the newest three.
    /// </summary>
    [Theory]
    [InlineData("One Two Three Two", "One Three Two")]
    [InlineData("One Two Three Four Five", "One Three Four Five")]
    public void The_banner_says_each_text_once_and_of_many_the_newest(string told, string shown)
    {
        foreach (var text in told.Split(' '))
            TipTextNoticeController.Show(text, 0.2f);
        var line = UIRoot.Instance.mGuideRoot.GetInTree<TipTextNoticeController>()!.Part<Label>("DescriptionText");
        List<string> said = [];
        // Notes a text when it differs from the last one noted, starting before the first frame.
        // An empty label between two texts would be noted as well and fail the test.
        for (var frame = 0; frame < 600; frame++, Play(1))
            if (said.LastOrDefault() != line.Text)
                said.Add(line.Text);
        Assert.Equal(shown.Split(' '), said);
    }

    [Fact]
    public void Nothing_behind_a_question_can_be_tapped()
    {
        Windows.OpenWindow("UICommon/CommonSet");
        var music = Windows.GetUIWindow<CommonSetController>()!.Node.Find("CommonSet/ButtonObject/ButtonMusic")!;
        Ask(new NoticeUIData());
        // The same tap turns the music off in the tests below, where nothing lies above the
        // button. Here the question must catch it.
        Tap(music);
        Play(2);
        Assert.False(CommonSetModel.Instance.MusicClose);
    }

    [Fact]
    public void A_window_that_still_fades_can_be_opened_and_used_again()
    {
        Windows.OpenWindow("UICommon/CommonSet");
        PlaySeconds(0.4f);
        Windows.CloseWindow("UICommon/CommonSet", destroy: false);
        Play(2);
        // Two frames into the closing this stops the fade for good, so the next opening has to
        // make the window visible and usable by itself.
        Tween.KillAll(); // as at the end of a level
        Windows.OpenWindow("UICommon/CommonSet");
        PlaySeconds(0.4f);
        Tap(Windows.GetUIWindow<CommonSetController>()!.Node.Find("CommonSet/ButtonObject/ButtonMusic")!);
        Play(2);
        Assert.True(CommonSetModel.Instance.MusicClose);
    }

    [Fact]
    public void A_bubble_goes_with_the_next_tap_elsewhere_which_still_counts()
    {
        Windows.OpenWindow("UICommon/CommonSet");
        PlaySeconds(0.4f);
        var music = Windows.GetUIWindow<CommonSetController>()!.Node.Find("CommonSet/ButtonObject/ButtonMusic")!;
        var bubble = Windows.OpenWindow<TipTextBubbleController>()!;
        bubble.ShowTipMsg("It plays all day.", Windows.GetUIWindow<CommonSetController>()!.Node.Find("CommonSet/MailButton")!, 0, 0);
        PlaySeconds(0.4f);

        // A tap on the bubble itself leaves it open. The tap on the music button then has to do
        // two things: close the bubble and still reach the button.
        Tap(bubble.Node.Find("Input/Image")!);
        PlaySeconds(0.4f);
        Assert.True(bubble.IsWindowOpened);
        Tap(music);
        Play(2);
        Assert.True(CommonSetModel.Instance.MusicClose);
        Assert.False(bubble.IsWindowOpened);
    }

    [Fact]
    public void A_bubble_stays_on_the_screen()
    {
        var corner = UIRoot.Instance.mRoot.AddChild("Corner");
        corner.WithRect();
        corner.Move(630, 350);
        var bubble = Windows.OpenWindow<TipTextBubbleController>()!;
        bubble.ShowTipMsg("A rather long text that would never fit beside a button in the corner.", corner, 0, 0);
        PlaySeconds(0.5f);
        var seen = bubble.Node.Find("Input/Image")!;
        var area = seen.WithRect().Area;
        // Two opposite corners are enough: if both lie on the screen, the upright rectangle
        // between them does too.
        foreach (var point in (Vector2[])[new(area.X, area.Y), new(area.Right, area.Top)])
            Assert.True(new Area(0, 0, Screen.Width, Screen.Height).Contains(seen.LocalToScreen(point)));
    }

    [Theory]
    [InlineData(true, 12, "Paws on the fence", "sent a cat. It left with 12 <sprite=CommonIconsAtlas#Common_Currency_Friendship>")]
    [InlineData(true, 0, "Paws on the fence", "sent a cat. It met your shield.")]
    [InlineData(false, 12, "A visitor", "looked in and left you 12 <sprite=CommonIconsAtlas#Common_Currency_Friendship>")]
    [InlineData(false, 0, "A visitor", "looked in and says hello.")]
    public void A_thief_or_a_visitor_is_announced_for_three_seconds(bool isThief, uint apples, string headline, string detail)
    {
        // The name carries a markup tag. It must appear as plain text, with its angle brackets
        // exchanged for similar signs, and not colour the label.
        var ida = new PlayerInfo { FacebookName = "<color=#FF0000>Ida", IsRobot = true, RobotAvatarId = 3 };
        var toast = Windows.OpenWindow<CommonNoticeController>()!;
        // News without content must do no harm, and its time must not count for the next: the
        // toast is still open 2 + 2.9 seconds after the first.
        toast.PopNoticeTip(null);
        PlaySeconds(2); // the next news takes the place of the one before
        toast.PopNoticeTip(isThief
            ? new PSteal { StealedFriendTokens = apples, StealerInfo = new() { PlayerInfo = ida } }
            : new PVisited { AddFriendToken = apples, VisitorInfo = new() { PlayerInfo = ida } });
        Assert.Equal(headline, toast.Node.Get<Label>("BGGroup/DescriptionGroup/DescriptionText")!.Text);
        Assert.Equal(detail, toast.Node.Get<Label>("BGGroup/RewardText")!.Text);
        Assert.Equal("‹color=#FF0000›Ida", toast.Node.Get<Label>("BGGroup/DescriptionGroup/PlayerNameText")!.Text);
        // The three seconds must pass even while the game's time stands still: open after 2.9
        // seconds, closed after 3.1.
        Time.Scale = 0;
        PlaySeconds(2.9f);
        Assert.True(toast.IsWindowOpened);
        PlaySeconds(0.2f);
        Assert.False(toast.IsWindowOpened);
    }
}

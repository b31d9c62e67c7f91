/*
 * Checks when a question may show, which one comes first, what answers it and what dismisses it:
 * behind curtains, in a running kitchen, under other windows, with the back key and when its owner
 * closes. Tell and Ask queue a question and write its answer into the shared list, while Shown
 * tells which one can be answered at the moment. The tests then play time or tap, and compare the
 * list with the question on top.
 */
namespace Game.Tests.Ui;

public sealed class QuestionTests : ShownGame
{
    readonly List<string> heard = [];

    /// <summary>The question that can be answered now.</summary>
    static string? Shown => Windows.GetOpenWindow<NoticeController>()?.Data!.DescString;

    void Tell(string text) =>
        Questions.Tell(new NoticeUIData { DescString = text, OKCallback = () => heard.Add(text) });

    /// <summary>
    /// Notes the text together with the result, such as "Three? OK" or "Window? Dismissed", so the
    /// list also shows in which order the questions ended.
    /// </summary>
    async Task Ask(string text, Component? owner) => heard.Add($"{text} {await Questions.Ask(new() { DescString = text }, owner)}");

    static void TapOK() => Tap("ButtonObject/RetryButton");

    [Fact]
    public void Each_question_is_asked_once_and_none_takes_the_place_of_another()
    {
        Tell("One?");
        Tell("Two?");
        Flow.Run(() => Ask("Three?", null));
        // Ten equal notices must become one: four taps then answer three questions and one notice.
        // The notice has no callback here, so it leaves nothing in the list.
        for (var files = 0; files < 10; files++)
            NoticeController.Tell("&key.UI_storagefull_notice_text", hasCloseButton: true);
        for (var questions = 0; questions < 4; questions++)
            TapOK();
        PlaySeconds(1);
        Assert.Equal(["One?", "Two?", "Three? OK"], heard);
        Assert.Null(Shown);
    }

    [Fact]
    public void A_double_click_does_not_answer_what_the_answer_asks_be_it_the_same_again()
    {
        var failed = new NoticeUIData { DescString = "Try again?", NoTweenClose = true };
        // The callback tells the very same object again, so a check for equal questions must not
        // swallow it, although the first is just being answered.
        failed.OKCallback = () =>
        {
            heard.Add("tried");
            Questions.Tell(failed);
        };
        Questions.Tell(failed);
        PlaySeconds(1);
        // The place is taken once, so the second tap hits the same spot whatever lies there by
        // then. Six frames later that is the repeated question, which must not take it as its
        // answer.
        var place = Aim.At("ButtonObject/RetryButton")!.Value;
        Pointer.Tap(place);
        Play(6);
        Pointer.Tap(place);
        PlaySeconds(1);
        Assert.Equal(("Try again?", 1), (Shown, heard.Count));
    }

    [Fact]
    public void A_full_disk_that_has_room_again_before_the_curtains_open_is_not_told()
    {
        UIRoot.Instance.ShowCookingLoading(new CurtainsLoadingParm { m_NextSceneType = SceneType.World, m_IsNextSceneResPreloaded = true }, null, null);
        // Both files run out of room and both finish while the curtains are still closed, so the
        // waiting notice has lost its reason before it could show.
        foreach (var (file, stage) in new[] { ("map", "DiskFullException"), ("song", "DiskFullException"), ("map", "finish"), ("song", "finish") })
            EventManager.Instance.Trigger<DownloadFileEvent>().Data(file, stage, 0).Trigger();
        PlayUntil(static () => UIRoot.Instance.IsFree);
        PlaySeconds(1);
        Assert.Null(Shown);
    }

    /// <summary>
    /// After 2 seconds behind the curtains the news is still worth telling, after 11 it is stale
    /// and dropped. The limit lies somewhere in between, and the test doesn't fix it.
    /// </summary>
    [Theory, InlineData(2, true), InlineData(11, false)]
    public void That_a_tap_found_no_connection_is_told_soon_or_not_at_all(float seconds, bool isTold)
    {
        var curtains = new CurtainsLoadingParm { m_NextSceneType = SceneType.World };
        UIRoot.Instance.ShowCookingLoading(curtains, null, null);
        NoticeController.TellNoNetwork();
        PlaySeconds(seconds);
        Assert.Null(Shown);
        // Until now the next scene counted as not loaded, which kept the curtains closed for as
        // long as the test needed.
        curtains.m_IsNextSceneResPreloaded = true;
        PlayUntil(static () => UIRoot.Instance.IsFree);
        PlaySeconds(1);
        Assert.Equal(isTold, Shown is not null);
    }

    [Fact]
    public void A_full_disk_behind_the_curtains_lets_them_ask_first()
    {
        var full = LocalizationManager.Instance.GetLocalizedString("&key.UI_storagefull_notice_text");
        UIRoot.Instance.ShowCookingLoading(new CurtainsLoadingParm { m_NextSceneType = SceneType.World }, null, null);
        EventManager.Instance.Trigger<DownloadFileEvent>().Data("map", "DiskFullException", 0).Trigger();
        Play(5);
        Assert.Null(Shown);
        // The error comes later than the full disk, yet it shows first: it belongs to the
        // curtains, which can't open until it is answered, while the other notice waits for them
        // to open.
        EventDispatcher.Instance.DispatchEvent(new DownloadErrorEvent());
        Play(2);
        Assert.Equal(LocalizationManager.Instance.GetLocalizedString("&key.UI_download_resources_error"), Shown);

        Tap("ButtonObject/MapButton");
        PlayUntil(() => Shown == full);
        Assert.False(UIRoot.Instance.IsShowingCookingLoading());
    }

    [Fact]
    public void Notices_and_late_purchases_wait_for_the_running_kitchen_and_may_lie_over_one_that_stands_still()
    {
        Dwellory.Tools.GameRun.Enter(LevelIds.First);
        PlaySeconds(6);
        Pointer.Tap(Screen.Center);
        PlaySeconds(1);
        Tell("News");
        // The purchase is accepted at once, and just the window with its reward has to wait.
        Assert.True(StoreUIModel.Instance.GetProduct(Config.Common.GetShopConfig(Config.Common.SpecialOfferConfigs[0].ShopItemId)!, ""));
        PlaySeconds(2);
        Assert.Equal((null, null), (Shown, Windows.GetOpenWindow<CommonGetRewardController>()));
        Tap("PauseButton");
        PlaySeconds(1);
        Assert.Equal("News", Shown);
        // In the paused kitchen both are open together, as neither waits for the other to close.
        Assert.NotNull(Windows.GetOpenWindow<CommonGetRewardController>());
    }

    [Fact]
    public void A_full_screen_window_that_hides_a_question_hides_no_other_and_gives_it_back()
    {
        Tell("News");
        // Loaded ahead, so that its show mode can be changed before it opens and hides the others.
        Windows.PreloadWindow(CommonNoticeController.Path, false);
        Windows.GetUIWindow<CommonNoticeController>()!.CurrentUIType.UIForms_ShowMode = UIFormShowMode.HideOther;
        Windows.OpenWindow<CommonNoticeController>();
        Assert.Null(Shown);
        // The hidden question still waits for its answer, but it must not keep the question about
        // leaving from showing.
        Press(Key.Escape);
        Play(1);
        Assert.Equal("Leave the hill for today?", Shown);
        Tap("ButtonObject/MapButton");
        PlaySeconds(1);
        Assert.Equal("News", Shown);
    }

    [Fact]
    public void The_back_key_ends_the_writing_before_it_asks_to_leave()
    {
        Windows.OpenWindow<UiRenameController>()!.Part<InputField>("UiRename/MiddleGroup/InputField").Focus();
        // The first press takes the focus from the field and asks nothing; the second finds no
        // field in use and asks to leave.
        foreach (var question in (string?[])[null, "Leave the hill for today?"])
        {
            Press(Key.Escape);
            PlaySeconds(1);
            Assert.Equal((null, question), (InputField.Focused, Shown));
        }
        // Neither typing nor Enter may now give the focus back to the field or close the window
        // that lies below.
        Pointer.Push(new InputEvent(InputKind.Text, Text: "No"));
        Press(Key.Enter);
        Play(2);
        Assert.Equal((null, true), (InputField.Focused, Windows.GetOpenWindow<UiRenameController>() is not null));
    }

    [Fact]
    public void The_back_key_declines_a_sheet_and_nothing_below_hears_it()
    {
        // Pairs a way to open a sheet with what its callback reports when declined. The share
        // sheet reports nothing, so its answer is empty.
        var product = new StoreProduct("diamonds_1", EProductType.CONSUMABLE);
        (Action Open, string Answer)[] sheets =
        [
            (() => PurchaseSheet.Ask(product, () => heard.Add("bought"), () => heard.Add("not bought")), "not bought"),
            (() => SignInSheet.Ask(SignInSheet.With.Computer, isAllowed => heard.Add($"allowed: {isAllowed}")), "allowed: False"),
            (() => BreakSheet.Open(isRewarded: false, 0, report => heard.Add($"{report}")), "Hidden"),
            (static () => ShareSheet.Show(new Shared("Hill", "Look!", "", "")), ""),
        ];
        foreach (var (open, answer) in sheets)
        {
            heard.Clear();
            open();
            Press(Key.Escape);
            Play(1);
            // No question may show either: if the key press went on to what lies below, the
            // question about leaving would appear.
            Assert.Equal((null, null, answer), (Sheet.Shown, Shown, string.Concat(heard)));
            PlaySeconds(1);
        }
    }

    [Fact]
    public void A_question_ends_with_its_owner_or_else_with_the_scene_in_which_it_showed()
    {
        var owner = Windows.OpenWindow<CommonSetController>()!;
        Flow.Run(() => Ask("Window?", owner));
        Flow.Run(() => Ask("Its next?", owner));
        Flow.Run(() => Ask("Scene?", null));
        Flow.Run(() => Ask("Game?", UIRoot.Instance));
        Assert.Equal("Window?", Shown);
        // Closing the owner dismisses the question that shows and the one that still waits. The
        // waiting one goes first, which is why "Its next?" leads the list at the end.
        owner.Close();
        PlaySeconds(1);
        Assert.Equal("Scene?", Shown);
        // Clearing the windows stands for the end of a scene. It dismisses "Scene?", which has no
        // owner, while "Game?" belongs to the root and comes back even after the second clearing.
        Windows.ClearAllWindows();
        PlaySeconds(1);
        Assert.Equal("Game?", Shown);
        Windows.ClearAllWindows();
        PlaySeconds(1);
        TapOK();
        PlaySeconds(1);
        Assert.Equal(["Its next? Dismissed", "Window? Dismissed", "Scene? Dismissed", "Game? OK"], heard);

        // A window can own a question in two ways: by being named as the owner, or by running the
        // code that asks without naming one. Its closing must end the question in both cases.
        foreach (var isAsking in new[] { false, true })
        {
            owner = Windows.OpenWindow<CommonSetController>()!;
            if (isAsking)
                owner.Run(() => Ask("Last?", null));
            else
                Flow.Run(() => Ask("Last?", owner));
            Assert.Equal("Last?", Shown);
            owner.Close();
            PlaySeconds(1);
            Assert.Null(Shown);
        }
    }
}

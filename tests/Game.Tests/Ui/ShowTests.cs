/*
 * Leads the running game through a fixed chain of windows, bubbles and effects and saves a picture
 * after each step. Shoot plays 0.7 seconds before it saves, so an opening has moved on by then.
 * The pictures are for the eye; the one assertion checks that nothing but the main UI is left
 * after the first group is closed. The order counts: the bubbles are placed at a button of the
 * settings window, so that window stays open until the last of them has its picture.
 */
namespace Game.Tests.Ui;

public sealed class ShowTests : ShownGame
{
    /// <summary>Opens the common windows one after the other over the running game and leaves their pictures in artifacts/windows.</summary>
    [Fact]
    public void Settings_question_rewards_and_tips_follow_each_other()
    {
        var client = GameMain.App.ClientHelper;
        Shoot("game");

        Windows.OpenWindow("UICommon/CommonSet");
        Shoot("settings");
        var mail = Windows.GetUIWindow<CommonSetController>()!.Node.Find("CommonSet/MailButton")!;
        Windows.OpenWindow<TipTextBubbleController>("UICommon/TipTextBubble")!.ShowTipMsg("Three letters wait for you.", mail, 0, 0);
        Shoot("tip");
        // This bubble takes a position instead of a node, so the button's centre is turned into
        // screen coordinates first.
        var at = mail.LocalToScreen(mail.WithRect().Area.Center);
        Windows.OpenWindow<TipRewardBubbleController>("UICommon/TipRewardBubble")!.SetData(at.X, at.Y - 10, "101,50#501,1500#302,1800");
        Shoot("reward-tip");
        Windows.OpenWindow<GiftTipRewardController>("UIEasterChallenge/GiftTipReward")!.ShowRewards(new Dictionary<int, int> { [101] = 20, [21100001] = 1 }, mail, 0, 0);
        Shoot("gift-tip");
        // The settings window comes last, after the bubbles that were placed at its button.
        foreach (var tip in (string[])["UICommon/TipTextBubble", "UICommon/TipRewardBubble", "UIEasterChallenge/GiftTipReward", "UICommon/CommonSet"])
            Windows.CloseWindow(tip, destroy: false);
        // Half a second of play lets the closing run out before the manager is asked what is still
        // there.
        PlaySeconds(0.5f);
        Assert.False(Windows.IsExistWindowExceptMainUI());

        CommonUtils.OpenCommonConfirmWindow(new NoticeUIData { DescString = "300 coins short. Shall we ask the wheel?", HasCancelButton = true });
        Shoot("question");
        Windows.CloseWindow("UICommon/Notice", destroy: true);
        client.PopupGetRewardWindow([new(501, 1500), new(101, 20), new(302, 1800), new(21100001, 1)], null);
        Shoot("rewards");
        Windows.CloseWindow("UICommon/CommonGetReward", destroy: false);
        Windows.OpenWindow<Notice4Controller>("UICommon/Notice4")!.SetData(null, 5, "It's all yours.", null, 0, false, false);
        Shoot("video-reward");
        Windows.CloseWindow("UICommon/Notice4", destroy: true);
        Windows.OpenWindow<CommonNoticeController>("UICommon/CommonNotice")!.PopNoticeTip(new PVisited { AddFriendToken = 4, VisitorInfo = new() { PlayerInfo = new() { FacebookName = "Ida", IsRobot = true, RobotAvatarId = 3 } } });
        Shoot("toast");
        EffectManager.Instance.SpinEffectBuildCoin(3, 30000);
        Shoot("coins");
        // The coins get five seconds to run their course before the waiting cover is shown.
        PlaySeconds(5);
        client.ShowMiniLoading(5, 0);
        Shoot("waiting");
    }
}

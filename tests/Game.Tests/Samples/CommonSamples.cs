/*
 * Lists the shared windows, from the settings and notices to the bubbles, with made-up content for
 * those that need some. A bare path becomes a sample without steps of its own, while the others
 * open their window through Open and fill it in the same expression.
 */
namespace Game.Tests.Samples;

/// <summary>Windows that all parts of the game use.</summary>
static class CommonSamples
{
    public static readonly WindowSample[] All =
    [
        "UICommon/CommonSet",
        "UICommon/DeleteStory",
        new("UIBuyEnergy/BuyEnergy", static () =>
        {
            // One energy is spent first, so the window opens for a player who has just used some.
            EnergyModel.Instance.CostEnergy(1, default);
            Open<BuyEnergyController>();
        }),
        new("UICommon/Notice", static () => Questions.Tell(new NoticeUIData { DescString = "300 coins short. Shall we ask the wheel?", HasCancelButton = true })),
        new("UICommon/Notice4", static () => Open<Notice4Controller>().SetData(null, 5, "All yours!", null, 0, false, false)),
        new("UICommon/CommonGetReward", static () => CommonGetRewardController.Open([new(501, 1500), new(101, 20), new(302, 1800), new(21100001, 1)])),
        new("UICommon/CommonNotice", static () => Open<CommonNoticeController>().PopNoticeTip(
            new PVisited { AddFriendToken = 4, VisitorInfo = new() { PlayerInfo = new() { FacebookName = "Ida", IsRobot = true, RobotAvatarId = 3 } } })),
        new("UICommon/UIWaiting", static () => WaitingManager.Instance.OpenWindow(5, 0)),
        new("UICommon/TipTextBubble", static () => Open<TipTextBubbleController>().ShowTipMsg("It comes back by itself.", Counter, 0, 0)),
        new("UICommon/TipRewardBubble", static () => Open<TipRewardBubbleController>().SetData(640, 400, "101,50#501,1500#302,1800")),
        new("UIEasterChallenge/GiftTipReward", static () => Open<GiftTipRewardController>()
            .ShowRewards(new Dictionary<int, int> { [101] = 20, [21100001] = 1 }, Counter, 0, 0)),
    ];

    /// <summary>
    /// Looked up anew at each use, because every sample runs in its own game. The main window must
    /// be open and hold a node of this name, for the bubbles are placed by it.
    /// </summary>
    static Node Counter => UIManager.Instance.GetUIWindow<UIWorldMainController>()!.Node.FindDeep("LifeNum")!;

    /// <summary>
    /// Hands back the window so that a sample can fill it at once; a window that didn't open fails
    /// at that next call.
    /// </summary>
    static T Open<T>() where T : UIWindow => UIManager.Instance.OpenWindow<T>()!;
}

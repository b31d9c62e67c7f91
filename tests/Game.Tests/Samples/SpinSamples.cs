/*
 * Opens the wheel and the windows of the trips that it starts. Travel goes to another home, Finish
 * stays there until the closing window is open, and Choose taps one of the two lists on a steal.
 */
using Dwellory.Tools;

namespace Game.Tests.Samples;

/// <summary>The wheel, and the homes to which it leads.</summary>
static class SpinSamples
{
    public static readonly WindowSample[] All =
    [
        new(UISpinController.Path, static () => WheelRun.Open()),
        UISpinNoticeGetEnergyBuyVideoController.Path,
        NoticeSpinSwitchToCookingController.Path,
        new(UIVisitFriendController.Path, static () => Travel(SpinType.Visit)),
        new(UIVisitFriendSettlementPanelController.Path, static () => Finish<UIVisitFriendSettlementPanelController>(SpinType.Visit)),
        new(UIStealController.Path, static () => Travel(SpinType.Steal, bet: 5)),
        new(UIStealRewardPanelController.Path, static () => Finish<UIStealRewardPanelController>(SpinType.Steal)),
        new(UIStealFriendsListController.Path, static () => Choose("FriendButton")),
        new(UIStealRevengeListController.Path, static () =>
        {
            // The history and the defence are asked for before the trip, so that the revenge list
            // has somebody to show when it is tapped.
            foreach (var call in (DebugType[])[DebugType.AddStealHistory, DebugType.TestPushSelfDefense, DebugType.AddStealHistory])
                GameNetConnection.Instance.RequestDebug(call, 1);
            Choose("RevengeButton");
        }),
    ];

    static void Travel(SpinType trip, int bet = 1)
    {
        // Set for each trip, also when it is 1, and before the wheel opens, so that the spin is
        // made with this bet.
        SpinModule.Instance.SpinBet = bet;
        WheelRun.Open(homeLevel: 20);
        WheelRun.Travel(trip);
    }

    static void Finish<T>(SpinType trip) where T : UIWindow
    {
        Travel(trip);
        WheelRun.PlayUntil(static () => UIManager.Instance.GetOpenWindow<T>() is not null);
    }

    static void Choose(string list)
    {
        Travel(SpinType.Steal);
        GameRun.Tap(list);
    }
}

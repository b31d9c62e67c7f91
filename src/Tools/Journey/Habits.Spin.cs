/*
 * Plays the wheel and the visits and steals that it leads to. Act picks a row of SpinRows by the
 * topmost window, and each call makes at most one move, so a round of the wheel is spread over
 * many turns. Where WheelRun knows the next tap, the rows follow it, and curiosity only comes in
 * before that.
 */
namespace Dwellory.Tools;

// The wheel, visits and steals. Who has won what the next building costs goes and builds it.
sealed partial class Habits
{
    static Rows SpinRows => new()
    {
        [typeof(UISpinController)] = static (player, window) => player.Spin(window),
        [typeof(UISpinNoticeGetEnergyBuyVideoController)] = static (player, window) =>
            player.IsCurious && Finger.Tap("MainGroup/ConfirmButton") || Leave(window),
        [typeof(UIVisitFriendController)] = static (_, _) => Finger.Tap(WheelRun.NextTap()),
        [typeof(UIVisitFriendSettlementPanelController)] = static (player, window) => player.Share(window) || GoOn(window),
        [typeof(UIStealController)] = static (player, _) => player.LookForOtherTarget() || Finger.Tap(WheelRun.NextTap()),
        [typeof(UIStealRevengeListController)] = static (_, window) => Finger.Tap("ItemBackground/RevengeButton") || Leave(window),
        [typeof(UIStealFriendsListController)] = static (_, window) => Finger.Tap("ItemBackground/StealButton") || Leave(window),
        [typeof(UIStealRewardPanelController)] = static (player, window) => player.Share(window) || GoOn(window),
    };

    /// <summary>
    /// The order matters: wait for a running wheel, obey the guide, go and build, and only then try
    /// extras or spin.
    /// </summary>
    bool Spin(Node window)
    {
        var wheel = SpinModule.Instance;
        // False means wait, so no tap falls into a spin under way.
        if (wheel.m_IsAutoSpinState || UISpinController.Shown!.IsSpinning)
            return false;
        // Under guidance only the spin itself or the way out is open; bets, auto-spin and building
        // are passed over.
        if (wheel.IsGuided)
            return wheel.CanSpin() && Finger.Tap(WheelRun.SpinButton) || Leave(window);
        if (NextPoint is not null && Leave(window) || TapEntry(window, IsCurious ? 2 * Day : null))
            return true;
        // Bet and auto-spin have separate clocks. With both due, one turn taps the bet; on a later
        // turn the bet is no longer due, and the button is held for 0.7 seconds.
        if (IsCurious && wheel.CanSpin()
            && (IsDue("bet", 4 * Hour) && Finger.Tap("BetButton")
                || IsDue("auto-spin", 8 * Hour) && Finger.Hold(WheelRun.SpinButton, 0.7f)))
            return true;
        // Now and then one tries a dry wheel all the same.
        if (wheel.CanSpin() || IsDue("dry wheel", 6 * Hour))
            return Finger.Tap(WheelRun.SpinButton);
        // A smaller bet may still be paid.
        return wheel.SpinBet > 1 && Player.SpinEnergy >= wheel.SpinEnergyCost ? Finger.Tap("BetButton") : Leave(window);
    }

    bool LookForOtherTarget() =>
        TapsOutOfCuriosity("RevengeGroup/RevengeButton", Day) || TapsOutOfCuriosity("FriendGroup/FriendButton", Day);
}

namespace Dwellory.Tools;

// The wheel, visits and steals.
sealed partial class Habits
{
    static Rows SpinRows => new()
    {
        [typeof(UISpinController)] = static (player, window) => player.Spin(window),
        [typeof(UIVisitFriendController)] = static (_, _) => Finger.Tap(WheelRun.NextTap()),
        [typeof(UIStealController)] = static (_, _) => Finger.Tap(WheelRun.NextTap()),
    };

    bool Spin(Node window)
    {
        var wheel = SpinModule.Instance;
        if (wheel.m_IsAutoSpinState && !wheel.CanSpin() || UISpinController.Shown!.IsSpinning)
            return false;
        if (wheel.IsOfflineMode)
            return wheel.CanSpin() && Finger.Tap("SpinGroup/SpinButton") || Leave(window);
        // Now and then one tries a dry wheel all the same.
        if (wheel.CanSpin() || IsDue("dry wheel", 6 * Hour))
            return Finger.Tap("SpinGroup/SpinButton");
        // A smaller bet may still be paid.
        return wheel.SpinBet > 1 && Player.SpinEnergy >= wheel.SpinEnergyCost ? Finger.Tap("BetButton") : Leave(window);
    }
}

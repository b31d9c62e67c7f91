/*
 * Fixes spin results, reveals dig points and replays the flight of spin energy by setting fields
 * on the game's singletons, where the values stay after the command.
 */
namespace Dwellory;

static class SpinCommands
{
    internal const int FlownEnergy = 40;

    /// <summary>The number is a <see cref="TorvikSDK.Network.API.Protocol.SpinType"/>.</summary>
    public static Comand SetResult => new("Fix the spin result\n(0 to 5, -1 off)", Needs.First, Closes: true,
        input => SpinModule.Instance.m_DebugSpinType = input.X);

    public static Comand ShowDigPoints => new("Show all dig points", Needs.Nothing, Closes: true,
        _ => VisitFriendMoudule.Instance.IsShowAllDigPoint = true);

    public static Comand FlyEnergy => new("Fly spin energy", Needs.World, Closes: true, _ =>
    {
        // Without an open main world window the reward field is left as it was.
        if (UIManager.Instance.GetOpenWindow<UIWorldMainController>() is not { } screen)
            return;
        GameStaticMemberManager.Instance.LastLevelSpinReward = FlownEnergy;
        screen.FlyLastLevelSpineEnergy();
    });
}

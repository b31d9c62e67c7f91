/*
 * Sends debug requests over the game connection instead of changing the save directly. Most
 * commands come from Wish, which sends either a fixed value or the first input. AddShields and
 * ClearFriendCoins are built by hand because they need another default or another request.
 */
namespace Dwellory;

/// <summary>Cheats for what the server holds. Only a server that was started for it grants them.</summary>
static class ServerCommands
{
    public static Comand AddFriendCoins => Wish("Add friend coins\n(amount)", DebugType.AddFriendToken);
    public static Comand AddSpinEnergy => Wish("Add spin energy\n(amount)", DebugType.AddSpinEnergy);
    public static Comand AddTreeCoins => Wish("Add tree coins\n(amount)", DebugType.AddFriendTreeCount);
    public static Comand SetTreeLevel => Wish("Set the friend tree\n(level)", DebugType.ChangeTreeLevel);
    /// <summary>
    /// The 0 is a value and not null, so Wish asks for no input and sends 0 whatever is typed.
    /// </summary>
    public static Comand ClearTaskClaims => Wish("Clear daily task claims on the server", DebugType.ClearTaskClaimed, 0);
    public static Comand AddVisitor => Wish("Let somebody visit", DebugType.TestPushSelfVisit, 1);
    public static Comand TestPush => Wish("Test a push message", DebugType.TestPush, 0);

    public static Comand AddShields => new("Add shields\n(amount, or 1)", Needs.Nothing, Closes: false,
        input => GameNetConnection.Instance.RequestDebug(DebugType.AddDefenseTimes, input.XOr(1)));

    /// <summary>
    /// Spends the whole balance that the client knows, through the usual request for using coins.
    /// The empty callback ignores the answer.
    /// </summary>
    public static Comand ClearFriendCoins => new("Clear friend coins", Needs.Nothing, Closes: true,
        _ => GameNetConnection.Instance.UseFriendCoin(UserDataMoudule.Instance.FriendCoin, static _ => { }));

    /// <param name="value">None takes the first input.</param>
    static Comand Wish(string title, DebugType wish, int? value = null) => new(title, value is null ? Needs.First : Needs.Nothing,
        Closes: true, input => GameNetConnection.Instance.RequestDebug(wish, value ?? input.X));
}

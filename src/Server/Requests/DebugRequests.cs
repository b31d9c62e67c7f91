/*
 * Lets testers change a player at will, through two requests that both call Check before anything
 * else. Grant writes its wish straight into the player's state, or has Callers send a neighbour
 * by, and the bag in the reply is read after that. Most wishes take the value as a difference,
 * some as a level, and others ignore it.
 */
using Dwellory.Tables;
using Google.Protobuf;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>What testers may wish for. A server for players refuses it.</summary>
sealed class DebugRequests(bool isAllowed, WheelRequests wheel, Callers callers, Economy economy, TimeProvider clock)
{
    public void AddTo(Dispatcher dispatcher)
    {
        dispatcher.Answer<CDwelloryDebug, SDwelloryDebug>((player, request) =>
        {
            Check();
            Grant(player, request.DebugType, request.DebugValue);
            return new SDwelloryDebug { Bag = player.State.Purse.ToBag() };
        });
        dispatcher.Answer<CSpinDebug, SSpinDebug>((player, request) =>
        {
            Check();
            // The bytes of the wheel's reply are read again as the debug message, which works only
            // while both number their fields alike.
            return SSpinDebug.Parser.ParseFrom(wheel.Spin(player, request.MultipleCount, request.SpinType).ToByteArray());
        });
    }

    void Check()
    {
        // To the client this looks the same as a request that does not exist.
        if (!isAllowed)
            throw new RequestRefused(ErrorCode.ApiNotExistsError, "not for players");
    }

    /// <summary>A negative value takes away.</summary>
    void Grant(Player player, DebugType wish, int value)
    {
        var (state, purse, now) = (player.State, player.State.Purse, clock.Now());
        // Adding in long keeps the sum from wrapping below zero: 3 held and a value of -5 make -2,
        // which becomes 0.
        uint Change(uint held, long most = int.MaxValue) => (uint)Math.Clamp((long)held + value, 0, most);
        switch (wish)
        {
            case DebugType.AddSpinEnergy:
                purse.SpinEnergy = Change(purse.SpinEnergy);
                break;
            case DebugType.AddFriendToken:
                purse.FriendCoins = Change(purse.FriendCoins);
                break;
            case DebugType.AddFriendTreeCount:
                purse.TreeCoins = Change(purse.TreeCoins);
                break;
            case DebugType.ChangeTreeLevel:
                // Here the value is the new level itself, not a difference.
                purse.TreeLevel = (uint)Math.Clamp(value, 1, economy.TopTreeLevel);
                break;
            case DebugType.AddDefenseTimes:
                purse.Shields = Change(purse.Shields, ConstDefine.MAX_SHIELD_NUM);
                break;
            case DebugType.ClearTaskClaimed:
                // Tasks and bonuses are counted apart, so both lists must go.
                state.DailyTasksPaid.Clear();
                state.DailyBonusesPaid.Clear();
                break;
            case DebugType.ClearAdBonus:
                state.VideosPaid.Clear();
                break;
            case DebugType.AddStealTimes:
                // Takes the place of any raid under way, whatever the value.
                state.Raid = new Raid(Bet: 1);
                break;
            case DebugType.AddVisitTimes:
                state.VisitBet = 1;
                break;
            case DebugType.AddVisitHistory or DebugType.TestPushSelfVisit or DebugType.TestPush:
                callers.ComeBy(player, CallKind.Visit, now);
                break;
            case DebugType.AddStealHistory or DebugType.TestPushSelfSteal:
                callers.ComeBy(player, CallKind.Theft, now);
                break;
            case DebugType.TestPushSelfDefense:
                callers.ComeBy(player, CallKind.Defence, now);
                break;
        }
    }
}

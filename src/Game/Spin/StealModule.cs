namespace Dwellory;

/// <summary>What the server has said of the present raid, of raids on us, and of friends.</summary>
public sealed class StealModule : ModuleBase
{
    public SGetStealLayout? Target { get; private set; }
    public SSteal? Result { get; private set; }
    public IReadOnlyList<SStealHistory.Types.StealHistory>? m_StealMeHistoryList { get; private set; }
    public IReadOnlyList<PlayerInfo>? m_FriendList { get; private set; }

    public void OnResponseStealMapData(SGetStealLayout reply) => Target = reply;
    public void OnResponseStealMeData(SStealHistory reply) => m_StealMeHistoryList = reply.StealHistory;
    public void OnResponseFriendData(SGetFriends reply) => m_FriendList = reply.PlayerInfoList;

    public void OnResponseStealResultData(SSteal reply)
    {
        Result = reply;
        var total = reply.StolenCount + reply.BetPlayers.Sum(player => player.StolenCount);
        EventDispatcher.Instance.DispatchEvent(new StealEvent(isError: false, reply.IsDefensed, (int)total));
    }
}

/// <summary>A raid is over, or could not be made.</summary>
public sealed class StealEvent(bool isError, bool isDefended, int friendCoin) : BaseEvent("STEAL_BACK")
{
    public bool IsError { get; } = isError;
    public bool IsDefended { get; } = isDefended;
    public int ComfortFriendCoin { get; } = friendCoin;
}

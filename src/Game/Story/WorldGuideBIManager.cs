using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

namespace Dwellory;

public sealed class WorldGuideBIManager
{
    /// <summary>Reports a step of the guides the first time that it happens.</summary>
    public void SendBIOnce(GameEventType gameEvent, string? data1 = null, string? data2 = null, string? data3 = null) =>
        UserDataMoudule.Instance.SendGuideBIOnce(gameEvent, data1, data2, data3);

    public void SendUpgradeClickItemBI(int mapId, int itemId) => SendBIOnce(GameEventType.GameEventFteTapFood2, itemId.ToString(), mapId.ToString());
    public void SendUpgradeLevelUpBI(int mapId, int itemId) => SendBIOnce(GameEventType.GameEventFteCompleteUpgrade2, itemId.ToString(), mapId.ToString());
}

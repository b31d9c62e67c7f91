using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

namespace Dwellory;

public sealed class WorldGuideBIManager
{
    /// <summary>Reports a step of the guides the first time that it happens.</summary>
    public void SendBIOnce(GameEventType gameEvent, string? data1 = null, string? data2 = null, string? data3 = null) { }
}

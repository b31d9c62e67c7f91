using Google.Protobuf;

namespace TorvikSDK;

/// <summary>Collects what the makers want to know of the game and sends it now and then.</summary>
public sealed class BIManager : Manager<BIManager>
{
    public void SendEvent(IMessage message) { }
}

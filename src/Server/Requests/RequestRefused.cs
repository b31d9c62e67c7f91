using Google.Protobuf;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>Ends a request with an error for the client. The player stays as they were before it.</summary>
sealed class RequestRefused(ErrorCode error, string reason, IMessage? reply = null) : Exception(reason)
{
    public ErrorCode Error => error;

    /// <summary>What the client needs to go on, such as the save it conflicts with.</summary>
    public IMessage? Reply => reply;
}

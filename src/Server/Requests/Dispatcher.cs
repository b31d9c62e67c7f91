using Google.Protobuf;
using TorvikSDK.Network.API;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>Which method answers which request.</summary>
sealed class Dispatcher(PassingTime time)
{
    static readonly IReadOnlyDictionary<string, APIEntry> Routes = APIConfig.Load("");

    readonly Dictionary<string, Func<IMessage, IMessage>> forAnybody = [];
    readonly Dictionary<string, Func<Player, IMessage, IMessage>> forPlayers = [];

    /// <summary>Answers a request that needs no login.</summary>
    public void Answer<TRequest, TReply>(Func<TRequest, TReply> method)
        where TRequest : IMessage where TReply : IMessage =>
        forAnybody.Add(typeof(TRequest).Name, request => method((TRequest)request));

    /// <summary>Answers a player's request. The method may change the player as it likes: all of it counts, or nothing.</summary>
    public void Answer<TRequest, TReply>(Func<Player, TRequest, TReply> method)
        where TRequest : IMessage where TReply : IMessage =>
        forPlayers.Add(typeof(TRequest).Name, (player, request) => method(player, (TRequest)request));

    /// <summary>Answers a request of the player whom <paramref name="login"/> finds; it is only asked where a login is needed.</summary>
    public IMessage Handle(string requestClass, byte[] message, Func<Player?> login)
    {
        if (!Routes.TryGetValue(requestClass, out var route))
            throw new RequestRefused(ErrorCode.ApiNotExistsError, "no such request");
        var player = route.ignoreAuth ? null : login() ?? throw new RequestRefused(ErrorCode.TokenExpireError, "token expired");
        var request = Parse(requestClass, message);

        if (player is null)
            return forAnybody.TryGetValue(requestClass, out var answer) ? answer(request) : NothingToSay(requestClass);
        if (!forPlayers.TryGetValue(requestClass, out var method))
            return NothingToSay(requestClass);
        return time.Change(player, () => Receipts.Once(player.State, request, () => method(player, request)));
    }

    static IMessage Parse(string requestClass, byte[] message)
    {
        try
        {
            return MessageTypes.Find(requestClass)!.ParseFrom(message);
        }
        catch (InvalidProtocolBufferException)
        {
            throw new RequestRefused(ErrorCode.ParameterError, "unreadable request");
        }
    }

    // The game asks for some things that this server has none of, such as invited players: the empty list is the answer.
    static IMessage NothingToSay(string requestClass) => MessageTypes.Find(MessageTypes.ReplyOf(requestClass))!.ParseFrom([]);
}

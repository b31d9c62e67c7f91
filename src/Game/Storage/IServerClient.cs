using Google.Protobuf;

namespace TorvikSDK.Network.API;

/// <summary>What the player's data asks of the connection to the game server.</summary>
public interface IServerClient
{
    /// <summary>The connection of this run; without one the game is played offline.</summary>
    static IServerClient Current
    {
        get => Surroundings.Current.GameServer;
        set => Surroundings.Current.GameServer = value;
    }

    bool HasNetwork { get; }
    bool HasLogin { get; }

    /// <summary>Milliseconds since 1970 by the server's clock.</summary>
    ulong GetServerTime();

    /// <summary>The same, but it never stands still: since the server last told it, it goes by a clock that nobody can set.</summary>
    long GetSteadyTime() => (long)GetServerTime();

    /// <summary>Sends a request. One of the callbacks follows on the main thread; an error may come with a reply.</summary>
    void Send<TRequest, TResponse>(TRequest request, Action<TResponse> onResponse, Action<ErrorCode, string, TResponse?> onError)
        where TRequest : IMessage where TResponse : class, IMessage;

    /// <summary>Tells the developers what happened; the texts are its details.</summary>
    void SendCommonGameEvent(BiEventCommon.Types.CommonGameEventType type, params string[] texts);

    sealed class Offline : IServerClient
    {
        public bool HasNetwork => false;
        public bool HasLogin => false;
        public ulong GetServerTime() => (ulong)Time.UtcMilliseconds;

        public void Send<TRequest, TResponse>(TRequest request, Action<TResponse> onResponse, Action<ErrorCode, string, TResponse?> onError)
            where TRequest : IMessage where TResponse : class, IMessage =>
            Stage.Post(() => onError(ErrorCode.NetworkError, "no network", null));

        public void SendCommonGameEvent(BiEventCommon.Types.CommonGameEventType type, params string[] texts) { }
    }
}

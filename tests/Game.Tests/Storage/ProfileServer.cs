using Google.Protobuf;

namespace Game.Tests.Storage;

/// <summary>The server as the save knows it: it holds one profile and answers in the next frame.</summary>
sealed class ProfileServer : IServerClient
{
    public Profile? Profile;
    public int Uploads;
    public readonly List<string> Reports = [];

    /// <summary>Runs in the moment in which a request arrives.</summary>
    public Action<IMessage>? Arrived;

    /// <summary>The requests still arrive, but their answers get lost.</summary>
    public bool LosesAnswers;

    public bool LosesRequests;

    /// <summary>The most requests that have waited for their answers together.</summary>
    public int MostAtOnce;

    int waiting;

    /// <summary>Answers any request that has to do with no profile.</summary>
    public Func<IMessage, ErrorCode> Other = _ => ErrorCode.Success;

    public bool HasNetwork { get; set; } = true;
    public bool HasLogin { get; set; } = true;
    public ulong GetServerTime() => (ulong)Time.UtcMilliseconds;

    public void SendCommonGameEvent(BiEventCommon.Types.CommonGameEventType type, params string[] texts) => Reports.Add(type.ToString());

    public void Send<TRequest, TResponse>(TRequest request, Action<TResponse> onResponse, Action<ErrorCode, string, TResponse?> onError)
        where TRequest : IMessage where TResponse : class, IMessage
    {
        Arrived?.Invoke(request);
        MostAtOnce = Math.Max(MostAtOnce, ++waiting);
        var (error, reply) = LosesRequests ? (ErrorCode.NetworkError, null) : Answer(request);
        if (LosesAnswers)
            error = ErrorCode.NetworkError;
        Stage.Post(() =>
        {
            waiting--;
            if (error == ErrorCode.Success)
                onResponse((TResponse)(reply ?? Activator.CreateInstance<TResponse>()));
            else
                onError(error, "refused", reply as TResponse);
        });
    }

    (ErrorCode, IMessage?) Answer(IMessage request)
    {
        switch (request)
        {
            case CCreateProfile create:
                Profile = create.Profile.Clone();
                return (ErrorCode.Success, null);
            case CGetProfile or CUpdateProfile when Profile is null:
                return (ErrorCode.ProfileNotExistsError, null);
            case CGetProfile get:
                return get.OldVersion == Profile.Version
                    ? (ErrorCode.Success, null)
                    : (ErrorCode.ProfileVersionConflictionError, new SGetProfile { Profile = Profile });
            case CUpdateProfile update when update.OldVersion != Profile.Version:
                return (ErrorCode.ProfileVersionConflictionError, new SUpdateProfile { Profile = Profile });
            case CUpdateProfile update:
                Uploads++;
                Profile = update.Profile.Clone();
                return (ErrorCode.Success, new SUpdateProfile { Profile = new Profile { Version = Profile.Version } });
            default:
                return (Other(request), null);
        }
    }
}

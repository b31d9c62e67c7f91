using Google.Protobuf;

namespace Dwellory;

/// <summary>
/// Holds a list of the server's, and asks for it at most once in so many seconds. It asks by itself when a new day brings
/// other things, and when the player has connected.
/// </summary>
public abstract class ListModel<T>(float requestCooldown) : Manager<T> where T : ListModel<T>, new()
{
    public float RequestCooldown => requestCooldown;
    public float CooldownTick { get; private set; }

    (long Day, string Player)? known;

    protected static StorageCook Save => StorageManager.Instance.GetStorage<StorageCook>();

    public bool IsRequestCooldownGood() => CooldownTick <= 0;

    public void EnterCooldown() => CooldownTick = RequestCooldown;

    protected override void OnUpdate(float seconds)
    {
        if (CooldownTick > 0)
            CooldownTick -= seconds;
        var now = (Time.UtcMilliseconds / TimeSpan.MillisecondsPerDay, AccountManager.Instance.GetFacebookId());
        known ??= now;
        if (now == known || !IsRequestCooldownGood())
            return;
        known = now;
        RequestList();
    }

    protected abstract void RequestList();

    protected static void Raise(BaseEvent news) => EventDispatcher.Instance.DispatchEvent(news);

    /// <summary>A failure is only logged: the lists stay as they are.</summary>
    protected static void Request<TReply>(IMessage request, Action<TReply> onReply, Action<ErrorCode>? onError = null) =>
        APIManager.Instance.Send(request, reply => onReply((TReply)reply), (code, message, _) =>
        {
            DebugUtil.LogError("{0} failed: {1} {2}", request.Descriptor.Name, code, message);
            onError?.Invoke(code);
        });
}

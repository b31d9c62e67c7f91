/*
 * Wraps each event message in a BiEventQZR with a snapshot of the player and hands it to
 * BIManager. The typed Send methods build a message and pass it to SendEvent, which wraps it at
 * once if the save is ready and otherwise puts it in a static queue. OnUpdate empties that queue.
 * The snapshot reads the save, so Wrap must not run before StorageManager is ready.
 */
using Google.Protobuf;

namespace Quenlo;

/// <summary>
/// Tells the developers what happens in the game, together with what the player owns at that moment. Until the save is read
/// the events wait; then one goes out each frame.
/// </summary>
public sealed class DIZE : Manager<DIZE>
{
    /// <summary>
    /// Static, because the static SendEvent fills it without needing an instance.
    /// </summary>
    static readonly Queue<IMessage> messages = new();

    public static void SendGameEvent(
        GameEventType type, string? data1 = null, string? data2 = null, string? data3 = null, string? status = null,
        ulong duration = 0, bool isAuto = false)
    {
        // Protobuf string properties throw on null, so missing texts become empty ones here and in
        // the other messages.
        SendEvent(new GameEvent
        {
            GameEventType = type,
            IsAuto = isAuto,
            Data1 = data1 ?? "",
            Data2 = data2 ?? "",
            Data3 = data3 ?? "",
            Status = status ?? "",
        });
        // Goes out immediately, even while the message above waits for the save; only the type and
        // data1 are passed, and without firebase nothing happens.
        SDK.GetInstance().firebase?.TrackEvent(type.ToString(), 0, data1 ?? "");
    }

    /// <summary>
    /// For actions tied to no place or task: all four ids are sent as 0.
    /// </summary>
    public static void SendHomeEvent(HomeActionType action, string? data1 = null, string? data2 = null) =>
        SendHomeEvent(action, 0, 0, 0, 0, data1, data2);

    /// <summary>
    /// The ids are cast to uint, so callers should pass 0 or more.
    /// </summary>
    public static void SendHomeEvent(
        HomeActionType action, int areaId, int buildingPointId, int buildingId, int taskId, string? data1 = null, string? data2 = null) =>
        SendEvent(new Home
        {
            HomeAction = action,
            AreaId = (uint)areaId,
            BuildingPointId = (uint)buildingPointId,
            BuildingId = (uint)buildingId,
            TaskId = (uint)taskId,
            Data1 = data1 ?? "",
            Data2 = data2 ?? "",
        });

    /// <param name="amount">How much came or, below 0, went.</param>
    /// <param name="current">What the player had before.</param>
    public static void SendItemChangeEvent(Item item, long amount, ulong current, ItemChangeReasonArgs args) =>
        SendEvent(new ItemChange
        {
            Item = item,
            Amount = amount,
            Current = current,
            Reason = args.reason,
            Bet = args.bet,
            Data1 = args.data1 ?? "",
            Data2 = args.data2 ?? "",
            Data3 = args.data3 ?? "",
            Data4 = args.data4 ?? "",
            ItemSubType = args.itemSubType ?? "",
            EventId = args.eventId ?? "",
            Buff = args.buff ?? "",
        });

    /// <summary>Sends one of the kinds that <see cref="BiEventQZR"/> can carry.</summary>
    public static void SendEvent(IMessage message)
    {
        // DescribePlayer needs the loaded save, so earlier messages have to wait.
        if (StorageManager.Instance.Inited)
            Wrap(message);
        else
            messages.Enqueue(message);
    }

    protected override void OnUpdate(float seconds)
    {
        // Takes at most one message per call: three waiting messages need three frames.
        if (messages.Count > 0 && StorageManager.Instance.Inited)
            Wrap(messages.Dequeue());
    }

    /// <summary>
    /// The static queue would outlive this manager, so messages still waiting are dropped here.
    /// </summary>
    protected override void OnDestroyed() => messages.Clear();

    static void Wrap(IMessage message)
    {
        // The snapshot is taken now, so a queued message carries the player's state from when it
        // leaves the queue.
        var wrapped = new BiEventQZR { Common = DescribePlayer() };
        // The message type's short name, such as Home, selects where in the wrapper it is stored.
        MessageTypes.Set(wrapped, message.Descriptor.Name, message);
        BIManager.Instance.SendEvent(wrapped);
    }

    static Common DescribePlayer()
    {
        var cook = StorageManager.Instance.GetStorage<StorageCook>();
        return new Common
        {
            Diamond = Amount(101),
            Energy = Amount(301),
            Spin = Amount(401),
            BuildingCoin = Amount(501),
            FriendCoin = Amount(601),
            CookingLevel = (uint)cook.CookingLevel,
            CandyLevel = (uint)cook.CandyMakerLevel,
            HomeLevel = (uint)cook.HomeLevel,
            TreeLevel = (uint)cook.FriendTreeLevel,
            SettingLanguage = StorageManager.Instance.GetStorage<StorageCommon>().Locale,
            Offline = !IServerClient.Current.HasNetwork,
        };

        // A resource that the save has no entry for counts as 0.
        ulong Amount(int resource) => (ulong)cook.UserResourceDic.GetValueOrDefault(resource);
    }

    /// <summary>Why a resource changed, with details that the reason calls for.</summary>
    public struct ItemChangeReasonArgs(ItemChangeReason reason)
    {
        /// <summary>
        /// The constructor sets only the reason; the other fields start as null or 0, and
        /// SendItemChangeEvent turns null texts into empty ones.
        /// </summary>
        public ItemChangeReason reason = reason;
        public string? data1, data2, data3, data4;
        public string? itemSubType;
        public uint bet;
        public string? eventId;
        public string? buff;
    }
}

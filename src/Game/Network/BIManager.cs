using Google.Protobuf;

namespace TorvikSDK;

/// <summary>
/// Collects what the developers want to know of the game and sends it now and then, many reports at a time. Reports survive the
/// program, but nothing waits for them: whoever can't be told in the end isn't.
/// </summary>
public sealed partial class BIManager : Manager<BIManager>
{
    const int BATCH_SIZE = 128, MAX_QUEUE_SIZE = 4096;
    const int SEND_MAX_RETRY = 5;
    const float LOCAL_BACKUP_INTERVAL = 2, EVENT_SENT_INTERVAL = 8; // seconds
    const string LOCAL_BI_LOG_KEY = "local_bi";

    readonly Queue<BiEvent> eventQueue = new();
    readonly Lock queueLock = new();
    bool eventQueueDirty;
    float localBackupTimer, eventSendTimer;

    /// <summary>Queues a report. Any thread may call this.</summary>
    public void SendEvent(IMessage message)
    {
        var report = new BiEvent { Common = DescribePlayer(), PayloadType = message.Descriptor.Name, Payload = message.ToByteString() };
        lock (queueLock)
        {
            while (eventQueue.Count >= MAX_QUEUE_SIZE)
            {
                DebugUtil.LogWarning("local bi queue full, removing old events");
                eventQueue.Dequeue();
            }
            eventQueue.Enqueue(report);
            eventQueueDirty = true;
        }
        Forward(message);
    }

    protected override void OnStarted()
    {
        ReadBackup();
        ReadSession();
        TickSession();
    }

    protected override void OnUpdate(float seconds)
    {
        RunSession(seconds);
        localBackupTimer += seconds;
        if (localBackupTimer > LOCAL_BACKUP_INTERVAL && eventQueueDirty)
        {
            localBackupTimer = 0;
            WriteBackup();
        }
        eventSendTimer += seconds;
        if (eventSendTimer > EVENT_SENT_INTERVAL && eventQueue.Count > 0 && APIManager.Instance.HasNetwork
            && StorageManager.Instance.Inited)
        {
            eventSendTimer = 0;
            var batch = TakeBatch();
            Run(() => Send(batch));
        }
    }

    CSendEvents TakeBatch()
    {
        var batch = new CSendEvents();
        lock (queueLock)
        {
            while (batch.BiEvents.Count < BATCH_SIZE && eventQueue.TryDequeue(out var report))
                batch.BiEvents.Add(report);
            eventQueueDirty = true;
        }
        // What was reported before the save was read lacks the player.
        foreach (var report in batch.BiEvents)
            report.Common ??= DescribePlayer();
        return batch;
    }

    /// <summary>Sends a batch, after each failure with twice the pause. Waiting for a network is no failure.</summary>
    static async Task Send(CSendEvents batch)
    {
        for (var retry = 0; retry <= SEND_MAX_RETRY; retry++)
        {
            if (retry > 0)
                await Wait.Seconds(1 << retry);
            while (!APIManager.Instance.HasNetwork)
                await Wait.Seconds(1 << Math.Max(retry, 1));

            batch.SentAt = (ulong)Time.UtcMilliseconds;
            if (await Wait.Answer<bool>(answer =>
                APIManager.Instance.Send<CSendEvents, SSendEvents>(batch, _ => answer(true), (_, _, _) => answer(false))))
                return;
        }
    }

    void WriteBackup()
    {
        CSendEvents backup;
        lock (queueLock)
        {
            eventQueueDirty = false;
            backup = new CSendEvents { BiEvents = { eventQueue } };
        }
        if (backup.BiEvents.Count == 0)
            Stage.Store.Delete(LOCAL_BI_LOG_KEY);
        else
            Stage.Store.Set(LOCAL_BI_LOG_KEY, backup.ToByteString().ToBase64());
    }

    void ReadBackup()
    {
        try
        {
            var backup = CSendEvents.Parser.ParseFrom(Convert.FromBase64String(Stage.Store.GetString(LOCAL_BI_LOG_KEY)));
            lock (queueLock)
                foreach (var report in backup.BiEvents)
                    eventQueue.Enqueue(report);
        }
        catch (Exception error) when (error is FormatException or InvalidProtocolBufferException)
        {
            DebugUtil.LogError("The reports of the last run are unreadable: {0}", error.Message);
        }
    }
}

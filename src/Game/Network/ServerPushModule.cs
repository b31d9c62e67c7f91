using Google.Protobuf;

namespace Dwellory;

/// <summary>Who has come by since the player last looked: notices that wait to be shown, and their number on a badge.</summary>
public sealed class ServerPushModule : ModuleBase
{
    readonly Queue<IMessage> m_StackNotices = new();
    int m_NewNoticeCount;

    [NotUsed] public bool HasNotice => m_StackNotices.Count > 0;

    static StorageCook Save => StorageManager.Instance.GetStorage<StorageCook>();

    public override void OnEnable() => m_NewNoticeCount = Save.HomeNewsCount;

    public override void OnDisable() => ClearAllNotice();

    public int GetNewNoticesCount() => m_NewNoticeCount;

    /// <summary>Takes the oldest notice; null when there is none.</summary>
    public IMessage? GetNotice() => m_StackNotices.TryDequeue(out var notice) ? notice : null;

    public void PushNotice(IMessage message)
    {
        m_StackNotices.Enqueue(message);
        Count(m_NewNoticeCount + 1);
        GameNetConnection.Instance.RequestHomeNewsBackground(); // the list may open by itself, and tells of this one, too
    }

    /// <summary>The player has read the news. What waits to be shown is still shown.</summary>
    public void ReadedAllNotices() => Count(0);

    /// <summary>Forgets the notices of this run; the save keeps their number.</summary>
    public void ClearAllNotice()
    {
        m_StackNotices.Clear();
        m_NewNoticeCount = 0;
    }

    [NotUsed] public void NotifyRedPointCenter() => RedPointCenter.Instance.Refresh("menu.homenews");

    void Count(int number) => Save.HomeNewsCount = m_NewNoticeCount = number;
}

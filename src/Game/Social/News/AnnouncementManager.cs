using System.Text.Json;

namespace Dwellory;

/// <summary>Fetches the server's announcements, keeps the one that fits this player, and knows when it may pop up.</summary>
public sealed class AnnouncementManager
{
    const string EXPIRE_TIME_KEY = "NEWEVENT_EXPIRE_TIME_V2";

    public Announcement? m_Announcement { get; set; }

    /// <summary>When its window closed last, in the server's milliseconds.</summary>
    public ulong m_LastPopWindowTime { get; set; }

    /// <summary>Asks the server, unless an announcement is held that was fetched a short time ago.</summary>
    public void PullAnnouncement()
    {
        if (m_Announcement is not null && LiveConfig.IsFresh(Stage.Store.GetString(EXPIRE_TIME_KEY)))
            return;
        Stage.Store.Set(EXPIRE_TIME_KEY, $"{Utils.TotalSeconds()}");
        APIManager.Instance.Send<CListAnnouncements, SListAnnouncements>(new(), Choose, static (error, message, _) =>
            DebugUtil.LogError("CListAnnouncements failed: {0} {1}", error, message));
    }

    public bool ShouldPopAnnouncement() => PromptRule.Allows("Announcement",
        m_Announcement is not { } held ? "none is held"
        : !UserDataMoudule.Instance.IsLevelUnlocked(Config.Common.GlobalConfig.AnouncementUnlockLevel) ? "its level is locked"
        : m_LastPopWindowTime + held.CdSeconds * 1000.0 > APIManager.Instance.GetServerTime() ? "it pauses"
        : !Fits(held.PlayerCondition) ? "it is for other players"
        : PictureBytes() is null ? "its picture is missing"
        : null);

    public string GetLocalizationMsg() =>
        m_Announcement?.LocaleMsgInfos.GetValueOrDefault(LocalizationManager.Instance.GetCurrentLocale())
        ?? m_Announcement?.LocaleMsgInfos.GetValueOrDefault("en") ?? m_Announcement?.MsgText ?? "";

    public Sprite? GetAnnouncementBgImage() => WebPicture.Decode(PictureBytes());

    /// <summary>Whether this player meets a condition. One that can't be read fits nobody.</summary>
    public static bool Fits(string condition)
    {
        if (condition == "")
            return true;
        var player = StorageManager.Instance.GetStorage<StorageCommon>();
        var platform = DeviceHelper.GetPlatform();
        try
        {
            using var members = JsonDocument.Parse(condition);
            return members.RootElement.EnumerateObject().All(member => (member.Name, member.Value) switch
            {
                ("createdTimeRange", var range) => range.GetArrayLength() >= 2
                    && range[0].GetUInt64() <= (ulong)player.InstalledAt.Start && (ulong)player.InstalledAt.Start <= range[1].GetUInt64(),
                ("isFacebook", var value) => value.GetBoolean() == AccountManager.Instance.HasBindFacebook(),
                ("isPaid", var value) => value.GetBoolean() == (player.RevenueUSDCents != 0),
                ("event", var type) => ActivityModel.ParseType(type.GetString() ?? "") is not { } known
                    || !ActivityModel.Instance.HasNothingLeft(known),
                ("platform", var value) => value.GetInt32() == platform,
                ("maxNativeVersion", var versions) => !versions.TryGetProperty($"{platform}", out var version)
                    || int.TryParse(version.ToString(), out var code) && code > TorvikNativeBridge.GetVersionCode(),
                _ => true,
            });
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or FormatException)
        {
            return false;
        }
    }

    /// <summary>The first that may pop; else the last, to be asked again later.</summary>
    void Choose(SListAnnouncements reply)
    {
        m_Announcement = null;
        foreach (var announcement in reply.Announcement)
        {
            m_Announcement = announcement;
            PictureBytes();
            if (ShouldPopAnnouncement())
                return;
        }
    }

    /// <summary>Starts the download when the picture is not there yet.</summary>
    byte[]? PictureBytes() => NetworkFileIOManager.Instance.GetFileBytesWithUrl(m_Announcement?.ImgUrl ?? "", null);
}

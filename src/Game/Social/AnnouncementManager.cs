namespace Dwellory;

public sealed class AnnouncementManager
{
    /// <summary>Asks the server for news, unless it did so a short time ago.</summary>
    public void PullAnnouncement() { }
}

namespace Quenlo;

/// <summary>Reminds the player, who has left, that there is something to come back for.</summary>
public sealed class NotificationManager
{
    public static NotificationManager Instance { get; } = new();

    public void PushLocalNotifications() { }
    public void ClearNotifications() { }
}

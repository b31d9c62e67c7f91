using System.ComponentModel;
using System.Diagnostics;

namespace Dwellory.Desktop;

/// <summary>Shows the game's reminders as messages of the desktop, while the game runs in the background.</summary>
sealed class DesktopNotifications : INotificationService, IDisposable
{
    /// <summary>No timer waits longer, and nobody leaves the game open for so long.</summary>
    static readonly TimeSpan LongestDelay = TimeSpan.FromDays(49);

    readonly Dictionary<int, Timer> planned = [];

    public void Schedule(int id, TimeSpan delay, string title, string message)
    {
        Cancel(id);
        if (delay < LongestDelay)
            planned[id] = new Timer(
                _ => Show(title, message), null, delay < TimeSpan.Zero ? TimeSpan.Zero : delay, Timeout.InfiniteTimeSpan);
    }

    public void Cancel(int id)
    {
        if (planned.Remove(id, out var timer))
            timer.Dispose();
    }

    public void Clear()
    {
        foreach (var id in planned.Keys)
            Cancel(id);
        // Other desktops take away by themselves what they show.
        if (OperatingSystem.IsWindows())
            TrayMessage.Clear();
    }

    public void Dispose() => Clear();

    static void Show(string title, string message)
    {
        if (OperatingSystem.IsWindows())
        {
            TrayMessage.Show(title, message);
            return;
        }
        try
        {
            using var _ = Process.Start(new ProcessStartInfo("notify-send", ["--app-name", "Dwellory", title, message]));
        }
        catch (Win32Exception)
        {
            // This desktop shows no messages.
        }
    }
}

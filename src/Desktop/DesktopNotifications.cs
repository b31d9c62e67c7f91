using System.ComponentModel;
using System.Diagnostics;
using Quenlo;

namespace Dwellory.Desktop;

/// <summary>Shows the game's reminders as messages of the desktop, while the game runs in the background.</summary>
sealed class DesktopNotifications : INotificationService, IDisposable
{
    readonly Dictionary<int, Timer> planned = [];

    public void Schedule(int id, TimeSpan delay, string title, string message)
    {
        if (planned.Remove(id, out var old))
            old.Dispose();
        planned[id] = new Timer(_ => Show(title, message), null, delay, Timeout.InfiniteTimeSpan);
    }

    /// <summary>The desktop takes its messages away by itself. What is still to come would come too late.</summary>
    public void ClearShown()
    {
        foreach (var timer in planned.Values)
            timer.Dispose();
        planned.Clear();
    }

    public void Dispose() => ClearShown();

    static void Show(string title, string message)
    {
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

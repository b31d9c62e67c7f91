namespace Quenlo;

/// <summary>Reminds a player who has left the game that there is something to come back for.</summary>
public sealed class NotificationManager
{
    const int EnergyReminder = 5;

    public static NotificationManager Instance { get; } = new();

    /// <summary>The computer's notifications; none in a run without a desktop.</summary>
    public INotificationService? Service
    {
        get => Surroundings.Current.Notifications;
        set => Surroundings.Current.Notifications = value;
    }

    /// <summary>Plans all reminders anew, counted from now.</summary>
    public void PushLocalNotifications()
    {
        var rows = Config.Common.NotificationConfigs;
        if (Service is null || rows.Count < EnergyReminder)
            return;
        Service.Clear();
        for (var id = 1; id < EnergyReminder; id++)
            if (rows.TryGetValue(id, out var row))
                Plan(row, row.TimeInSecond * 1000L);
        if (GameMain.App is not null && EnergyModel.Instance.MilisecondsBeforeEnergyFull() is > 0 and var delay
            && rows.TryGetValue(EnergyReminder, out var energy))
            Plan(energy, delay);
    }

    /// <summary>The player is back and needs no reminders.</summary>
    public void ClearNotifications() => Service?.Clear();

    void Plan(NotificationConfig row, long milliseconds) =>
        Service!.Schedule(row.Id, TimeSpan.FromMilliseconds(milliseconds), Text("&key.NAME"), Text(row.Text));

    static string Text(string key) => LocalizationManager.Instance.GetLocalizedString(key);
}

/// <summary>Shows short messages beside the game.</summary>
public interface INotificationService
{
    /// <summary>Plans a message; it takes the place of the one with the same id that is still to come.</summary>
    void Schedule(int id, TimeSpan delay, string title, string message);

    [NotUsed] void Cancel(int id);

    /// <summary>Takes all messages back, those on display and those that are still to come.</summary>
    void Clear();
}

namespace Quenlo;

/// <summary>When the game asks for a rating: after a won level, once a day, until the player has answered.</summary>
public sealed class RateUsModel
{
    public static RateUsModel Instance { get; } = new();

    static StorageCookRateUs Record => StorageManager.Instance.GetStorage<StorageCook>().RateUsData;

    public bool ShouldPopUpRateUs() => PromptRule.Allows("Rate us",
        PromptRule.ObstacleAfterWin(Config.Common.GlobalConfig.RateUsUnlockLevel)
        ?? (Record.Finished ? "answered for good"
            : Record.LastPopUpTime.IsToday(Time.UtcMilliseconds) ? "closed today"
            : null));

    /// <param name="nextCheck">Runs when the player only closes the window.</param>
    public bool PopUpRateUs(Func<Task>? nextCheck = null)
    {
        var window = UIManager.Instance.OpenWindow<RateUsController>();
        window?.NextCheckIEnumerator = nextCheck;
        return window is not null;
    }

    public void RecordAnswer(bool isFinal)
    {
        Record.Finished |= isFinal;
        Record.LastPopUpTime = Countdown.OfDay(Time.UtcMilliseconds);
    }
}

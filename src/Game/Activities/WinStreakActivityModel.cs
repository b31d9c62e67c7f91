namespace Dwellory;

/// <summary>Levels won in a row give helpers for the next ones. There is no such event yet.</summary>
public sealed class WinStreakActivityModel : Manager<WinStreakActivityModel>
{
    public string ActivityId => "";

    public bool IsActivityOpened() => false;

    /// <summary>Whether the streak gives a helper.</summary>
    public bool IsHaveBuff(int boostType) => false;

    /// <summary>All helpers that the streak gives for a kind of level.</summary>
    public List<int> GetActivedBuffs(EActivityType activityType) => [];

    /// <summary>How far the streak is on its way to the helpers, from 0 to 1.</summary>
    public float GetActivedPercent() => 0;

    /// <summary>How long a streak must be for the helpers.</summary>
    public int GetLevelCountLimitWithReward() => 0;

    public int GetWinLevelContinuousAmount() => 0;

    /// <summary>The folder of the event's windows.</summary>
    public string GetResFolder() => "WinStreak";

    /// <summary>Puts the streak aside for as long as a level runs.</summary>
    public void SaveCurrentWinCount() { }

    /// <summary>The level is won: the streak is back, and longer by one.</summary>
    public void RecoveryWinCount() { }

    /// <summary>The level is lost, and the streak with it.</summary>
    public void ResetSaveWinCount() { }
}

namespace Dwellory.Tables;

/// <summary>A level may have phases. Each begins with one of its customers and has a patience and a pace of its own.</summary>
public static class LevelPhases
{
    /// <summary>Customers that come almost at once when a phase begins.</summary>
    public const int RushSize = 4;

    const float RushStep = 0.02f;

    /// <summary>How many seconds the customer with a number waits.</summary>
    public static float GetDynamicPatient(this CopyConfig level, int index) =>
        index < 0 || level.PatientTime.Count == 0
            ? level.OverlappedDefaultPatience
            : level.PatientTime[Math.Min(PhaseOf(level, index), level.PatientTime.Count - 1)];

    /// <summary>By how much the wait before the customer with a number is longer or shorter than written.</summary>
    public static float GetCustomerGapTimeRatio(this CopyConfig level, int index)
    {
        if (index < 0 || level.CustomerGapTime.Count == 0)
            return 1;
        var phase = PhaseOf(level, index);
        if (phase > 0 && index - level.PromptLocation[phase - 1] is var sinceStart and < RushSize)
            return sinceStart * RushStep;
        return level.CustomerGapTime[Math.Min(phase, level.CustomerGapTime.Count - 1)];
    }

    static int PhaseOf(CopyConfig level, int index)
    {
        var later = level.PromptLocation.FindIndex(start => start > index);
        return later < 0 ? level.PromptLocation.Count : later;
    }
}

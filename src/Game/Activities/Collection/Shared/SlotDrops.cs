using static Dwellory.Tables.CollectionActivityLists;

namespace Dwellory;

/// <summary>While drops count twice, in seconds after the activity's start.</summary>
public sealed record ActivityDoubleDropTime(int m_StartTime, int m_EndTime);

/// <summary>An activity's currency on the slots of the wheel: where it lies, and how much a spin brings.</summary>
public sealed class SlotDrops
{
    readonly Dictionary<int, ActivitySpinSlot> m_SpinSlots = [];
    readonly Dictionary<int, float> m_BetFactorDict;
    readonly List<ActivityDoubleDropTime> m_DoubleDropTimes;

    public SlotDrops(string spinSlot = "", string betFactor = "", string doubleDropTime = "")
    {
        m_BetFactorDict = BetFactors(betFactor);
        m_DoubleDropTimes =
            Pairs(doubleDropTime).ConvertAll(static window => new ActivityDoubleDropTime(window.Item1, window.Item2));
        foreach (var (slot, min, max) in Ranges(spinSlot))
            if (!m_SpinSlots.TryAdd(slot, new(slot, min, max)))
                DebugUtil.LogError("The slot {0} is listed twice.", slot);
    }

    public bool LiesOn(int slot) => m_SpinSlots.ContainsKey(slot);

    /// <summary>What lies on a slot for a bet; null for a slot without any.</summary>
    public DropRange? On(int slot, int bet, bool isDouble) => m_SpinSlots.TryGetValue(slot, out var drop)
        ? new(drop.m_Min, drop.m_Max, FactorOf(bet) * (isDouble ? 2 : 1))
        : null;

    public float FactorOf(int bet)
    {
        if (m_BetFactorDict.TryGetValue(bet, out var factor))
            return factor;
        DebugUtil.LogError("### GetBetFactor Error: ###" + bet);
        return 1;
    }

    /// <summary>For how many more milliseconds drops count twice, so long after the activity's start; 0 when they don't.</summary>
    public long DoubleDropLeft(long elapsed) =>
        m_DoubleDropTimes.Find(window => window.m_StartTime * 1000L < elapsed && elapsed < window.m_EndTime * 1000L) is { } found
            ? found.m_EndTime * 1000L - elapsed
            : 0;
}

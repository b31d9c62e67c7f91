namespace Dwellory;

/// <summary>The launch screen's bar, from 0 to 100. It runs after its target, slower the nearer it is, and never back.</summary>
sealed class LaunchProgress
{
    const float SlowUntil = 75;

    public float Target { get; set; }
    public float Shown { get; private set; }
    public bool IsFull => Shown >= 100;

    /// <summary>One frame.</summary>
    public void Step()
    {
        if (Shown >= Target)
            return;
        var gap = Target - Shown;
        var least = Target > SlowUntil ? 1 : gap < 0.5f ? 0.02f : 0.1f;
        Shown = Math.Min(100, Shown + (Target >= 100 ? 2 : Math.Max(least, gap * 0.1f)));
    }
}

namespace Dwellory;

/// <summary>Won levels on the way to a target, as a bar shows them. Those beyond the target are not shown.</summary>
public readonly record struct LevelCount(float Progress, string Text)
{
    public static LevelCount Of(int won, int target) =>
        target <= 0 ? new(0, "0/0") : new((float)Math.Min(won, target) / target, $"{Math.Min(won, target)}/{target}");
}

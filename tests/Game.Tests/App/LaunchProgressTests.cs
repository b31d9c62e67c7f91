/*
 * Checks that the launch bar approaches its target, ignores a lower one and ends at exactly 100.
 */
namespace Game.Tests.App;

public sealed class LaunchProgressTests
{
    [Fact]
    public void The_bar_never_goes_back_and_fills_within_a_second()
    {
        var bar = new LaunchProgress { Target = 20 };
        for (var i = 0; i < 200; i++)
            bar.Step();
        Assert.InRange(bar.Shown, 20, 20.1f);

        bar.Target = 10;
        bar.Step();
        Assert.InRange(bar.Shown, 20, 20.1f);

        bar.Target = 100;
        // From 20 to 100 in 41 steps takes almost 2 a step on average.
        for (var i = 0; i < 41; i++)
            bar.Step();
        Assert.True(bar.IsFull);
        Assert.Equal(100, bar.Shown);
    }
}

/*
 * Checks debouncing and throttling in the time of the stage, which Play moves on in steps of 0.05
 * seconds, so that a second passes without real waiting.
 */
namespace Game.Tests.App;

public sealed class TimingTests
{
    readonly List<string> done = [];

    public TimingTests() => Stage.Reset();

    static void Play(double seconds)
    {
        // Stopping at 0.0001 instead of 0 keeps a rounding remainder from costing one more step:
        // 0.3 seconds are six steps.
        for (var left = seconds; left > 0.0001; left -= 0.05)
            Stage.Step(0.05f);
    }

    [Fact]
    public void A_burst_becomes_one_call_after_its_pause()
    {
        for (var i = 0; i < 3; i++)
        {
            // Each round needs its own variable, since the actions run later and would all see the
            // last value of i.
            var call = i.ToString();
            DelayAction.Debounce("download", 1000, () => done.Add("first rule " + call));
            DelayActionManager.Instance.DebounceInMainThread("ad", 1000, () => done.Add("last rule " + call));
            Play(0.3);
        }
        // The calls came at 0, 0.3 and 0.6 seconds. It is now 0.9, so no pause of 1 second is over
        // yet.
        Assert.Empty(done);
        Play(1);
        Assert.Equal(["first rule 0", "last rule 2"], done.Order());
    }

    [Fact]
    public void A_throttled_action_runs_at_once_and_then_not_for_a_while()
    {
        Tap("a");
        Tap("b");
        Play(1.1);
        Tap("c");
        // The tap "b" fell into the pause and is dropped, not put off, or it would have run within
        // the 1.1 seconds.
        Assert.Equal(["a", "c"], done);

        void Tap(string name) => DelayAction.Throttle("tap", 1000, () => done.Add(name));
    }
}

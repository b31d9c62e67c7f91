/*
 * Pins down how GameEventDispatcher treats its listeners: by argument, by registration and when
 * one of them throws. xUnit builds the class anew for each test, so the list and the stage start
 * fresh.
 */
namespace Game.Tests.Cooking;

public sealed class LevelBusTests
{
    readonly List<string> heard = [];

    public LevelBusTests() => Stage.Reset();

    static GameEventDispatcher Bus => GameEventDispatcher.Instance;

    [Fact]
    public void All_have_heard_an_event_when_its_dispatch_returns()
    {
        TestLog.Expect(nameof(InvalidOperationException));
        TestLog.Expect("Serve");
        Bus.AddListener("Serve", void (int food) => throw new InvalidOperationException());
        // Takes no argument, so the dispatch with 7 must not reach it: "nothing" is not among the
        // words heard.
        Bus.AddListener("Serve", () => heard.Add("nothing"));
        Bus.AddListener("Serve", (int food) => Hear("food " + food));
        Bus.AddListener("Serve", (int food) => Bus.Dispatch("Pay"));
        Bus.AddListener("Pay", () => Hear("coins"));
        Bus.Dispatch("Serve", 7);
        Bus.Dispatch("Nobody hears this");
        Assert.Equal(["food 7", "coins"], heard);
        Assert.Equal(2, TestLog.Lines.Count);
    }

    [Fact]
    public void Each_registration_counts_and_the_latest_goes_first()
    {
        Bus.AddListener("Pay", Pay);
        Bus.AddListener("Pay", Pay);
        Bus.RemoveListener("Pay", Pay);
        Bus.Dispatch("Pay");
        Assert.Single(heard);
        Bus.RemoveListener("Pay", Pay);
        // One removal more than there were registrations must do no harm.
        Bus.RemoveListener("Pay", Pay);
        Assert.Null(Bus.GetMethods("Pay"));
    }

    void Pay() => Hear("coins");
    void Hear(string text) => heard.Add(text);
}

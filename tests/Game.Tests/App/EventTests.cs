/*
 * Checks the two ways of passing messages. The EventDispatcher queues events until the next
 * Stage.Step, so those tests dispatch, step and then look at what was heard. SubjectAggregation
 * calls its subscribers at once, without a step. The constructor resets the stage, so that
 * listeners of earlier tests don't take part.
 */
namespace Game.Tests.App;

public sealed class EventTests
{
    readonly List<string> heard = [];

    public EventTests() => Stage.Reset();

    static EventDispatcher Bus => EventDispatcher.Instance;

    [Fact]
    public void Events_come_in_the_next_frame_with_those_they_raise_and_a_broken_listener_stops_nobody()
    {
        // A logged error fails a test unless it is announced first.
        TestLog.Expect("InvalidOperationException");
        Bus.AddEventListener("BREAK", _ => throw new InvalidOperationException());
        Bus.AddEventListener("BREAK", _ => Bus.DispatchEvent(new BaseEvent("LAST")));
        Bus.AddEventListener("BREAK", _ => heard.Add("break"));
        Bus.AddEventListener("NEXT", _ => heard.Add("next"));
        Bus.AddEventListener("LAST", _ => heard.Add("last"));

        Bus.DispatchEvent(new BaseEvent("BREAK"));
        Bus.DispatchEvent(new BaseEvent("NEXT"));
        Assert.Empty(heard);
        Stage.Step(0.1f);
        // LAST is raised while BREAK is being delivered, so it queues behind NEXT, yet still comes
        // within the same step.
        Assert.Equal(["break", "next", "last"], heard);
    }

    [Fact]
    public void Only_who_listens_at_both_ends_gets_an_event()
    {
        Bus.DispatchEvent(new BaseEvent("EARLY"));
        Bus.AddEventListener("EARLY", Hear);
        Stage.Step(0.1f);
        Assert.Empty(heard);

        // Hear is now registered twice and removed once. One registration is left, so the event is
        // heard a single time.
        Bus.AddEventListener("EARLY", Hear);
        Bus.RemoveEventListener("EARLY", Hear);
        Bus.DispatchEvent(new BaseEvent("EARLY"));
        Stage.Step(0.1f);
        Assert.Equal(["EARLY"], heard);

        Bus.DispatchEvent(new BaseEvent("EARLY"));
        // Removal between dispatch and delivery is enough to miss the event, so the list keeps its
        // one entry.
        Bus.RemoveEventListener("EARLY", Hear);
        Stage.Step(0.1f);
        Assert.Single(heard);

        void Hear(BaseEvent evt) => heard.Add(evt.type);
    }

    [Fact]
    public void Notices_reach_those_who_were_subscribed_when_they_were_made()
    {
        var events = new SubjectAggregation();
        IEventHandler<ConfirmWindowEvent> first = null!;
        // The variable exists before the subscription because the handler unsubscribes itself
        // through it. Doing so during the delivery of "a" must not make the second subscriber miss
        // it.
        first = events.Subscribe<ConfirmWindowEvent>(notice =>
        {
            heard.Add("first " + notice.message);
            events.Unsubscribe(first);
        });
        events.Subscribe<ConfirmWindowEvent>(notice => heard.Add("second " + notice.message));

        events.Trigger<ConfirmWindowEvent>().Data("a").Trigger();
        events.Trigger<ConfirmWindowEvent>().Data("b").Trigger();
        events.Trigger<LoginEvent>().Trigger();
        Assert.Equal(["first a", "second a", "second b"], heard);
    }
}

/*
 * Checks how flows, which are async methods run by the engine, follow the frames and the life of
 * the component that runs them. Actor notes in Said how far it came, and Frames moves the stage on
 * by steps of 0.1 seconds. Actor.Perform waits one frame and then for Scene, whose finally block
 * shows whether a flow that is cut short still cleans up.
 */
using Dwellory.Engine;

namespace Engine.Tests;

public sealed class FlowTests
{
    sealed class Actor : Component
    {
        public readonly List<string> Said = [];

        public async Task Perform()
        {
            Said.Add("begin");
            await Wait.Frame;
            await Scene();
            Said.Add($"end in frame {Time.Frame}");
        }

        async Task Scene()
        {
            try
            {
                await Wait.Seconds(0.25);
                Said.Add($"scene in frame {Time.Frame}");
            }
            finally
            {
                Said.Add("curtain");
            }
        }
    }

    readonly Actor actor;

    public FlowTests()
    {
        Stage.Reset(seed: 1);
        actor = Stage.Root.AddChild("Actor").Add<Actor>();
    }

    static void Frames(int count)
    {
        for (; count > 0; count--)
        {
            Stage.Step(0.1f);
            Stage.EndFrame();
        }
    }

    [Fact]
    public void A_flow_runs_at_once_to_its_first_wait_and_goes_on_in_the_frame_in_which_its_part_ends()
    {
        actor.Run(actor.Perform);
        Assert.Equal(["begin"], actor.Said);
        Frames(5);
        // The first wait ends in frame 1, at 0.1 seconds. Adding 0.25 gives 0.35, which is reached
        // in frame 4, and Perform goes on in that same frame.
        Assert.Equal(["begin", "scene in frame 4", "curtain", "end in frame 4"], actor.Said);
    }

    [Fact]
    public void A_flow_ends_with_its_component_and_takes_along_who_waits_for_it()
    {
        var flow = actor.Run(actor.Perform);
        var reached = false;
        var watcher = Flow.Run(async () => { await flow; reached = true; });
        Frames(2);
        // The flow is inside Scene's wait by now. Hiding the node ends it at once, so the finally
        // block has run before the next line.
        actor.Node.Active = false;
        Assert.Equal(["begin", "curtain"], actor.Said);
        Frames(5);
        // The watcher belongs to no component, but what it waits for can't finish any more, so it
        // ends without running the rest.
        Assert.True(watcher.IsEnded);
        Assert.False(reached);
    }

    [Fact]
    public void A_flow_that_ends_does_not_wait_for_those_it_waited_for()
    {
        var longer = Flow.Run(async () => await Wait.Seconds(9));
        actor.Run(async () =>
        {
            try
            {
                await longer;
            }
            finally
            {
                actor.Said.Add("left");
            }
        });
        actor.Node.Active = false;
        Assert.Equal(["left"], actor.Said);
        Assert.False(longer.IsDone);
        Frames(100);
        // Nine seconds are 90 frames, so it has finished by itself. IsDone means that it ran to
        // its end, IsEnded that it was cut short.
        Assert.True(longer is { IsDone: true, IsEnded: false });
    }

    [Fact]
    public void A_flow_that_hides_its_own_object_goes_on_to_its_next_wait_and_no_further()
    {
        actor.Run(async () =>
        {
            await Wait.Frame;
            actor.Node.Active = false;
            actor.Said.Add("still here");
            await Wait.Frame;
            actor.Said.Add("never");
        });
        Frames(3);
        Assert.Equal(["still here"], actor.Said);
    }

    [Fact]
    public void Work_from_other_threads_comes_back_in_a_frame_of_the_main_thread()
    {
        var thread = 0;
        actor.Run(async () =>
        {
            // The wait is handed to a pool thread, but the code after it must run inside a
            // Stage.Step of the test's thread.
            await Wait.For(Task.Run(() => Thread.Sleep(20)));
            thread = Environment.CurrentManagedThreadId;
        });
        while (thread == 0)
            Frames(1);
        Assert.Equal(Environment.CurrentManagedThreadId, thread);
    }

    [Fact]
    public void One_clock_goes_on_when_somebody_sets_the_other()
    {
        var set = TimeSpan.Zero;
        Stage.Reset(() => DateTime.UtcNow + set, uptime: Machine.Uptime);
        var between = Time.UtcMilliseconds - Time.Uptime;
        set = TimeSpan.FromHours(-2);
        // The wall clock was set back by two hours while uptime went on, so their distance shrinks
        // by 120 minutes, give or take half a minute.
        Assert.InRange((Time.UtcMilliseconds - Time.Uptime - between) / 60_000.0, -120.5, -119.5);
    }
}

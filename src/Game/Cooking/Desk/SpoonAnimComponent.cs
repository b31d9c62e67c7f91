/*
 * Shares the seconds until the last pot at work is done among the visits of a ladle, and moves it
 * through them. CookStartWorkEvent works out strokeTime anew when a pot starts; GoOn then picks a
 * pot, or Visit restarts the running visit from a given phase. Two countdowns in Tick drive this:
 * phaseLeft lets VisitPot step on to its next clip, while visitLeft calls GoOn for the next pot.
 * When no unserved pot is left, GoOn resets the ladle to idle.
 */
using System.Numerics;

namespace Dwellory;

/// <summary>What a ladle is doing.</summary>
public enum SpoonAnimState { Idel, Ready, Fly, Drop, Work, Lift }

/// <summary>
/// A ladle that stirs in each pot at work. Its visits are as long as they can be for all pots to get one before the last
/// of them is done.
/// </summary>
public sealed class SpoonAnimComponent : VisitingAnimComponent
{
    /// <summary>The best ladle is ready sooner.</summary>
    const float FastReady = 0.75f;

    float readyTime, dropTime, liftTime;
    /// <summary>
    /// visitLeft at zero or below means that no visit runs, so the next pot to start calls GoOn at
    /// once.
    /// </summary>
    float readyLeft, visitLeft, phaseLeft;
    float strokeTime; // of the flight to a pot, and of the work in it
    int visited = -1;
    Vector3 target;

    public SpoonAnimState spoonAnimState { get; private set; }

    bool IsResting => spoonAnimState is SpoonAnimState.Idel or SpoonAnimState.Ready;

    protected override Animator? FindAnimator(Node look) => look.Get<Animator>();

    protected override void OnInit()
    {
        base.OnInit();
        dropTime = LengthOf("move2");
        liftTime = LengthOf("move3");
        readyLeft = readyTime = LengthOf("ready") * (Level == GameCommonConst.C_MaxUpgradeLevel ? FastReady : 1);
    }

    float LengthOf(string state) => Animator is null ? 1 : Animator.Length(Name(state));

    string Name(string state) => ClipOf(state, "map");

    public override void CookStartWorkEvent()
    {
        if (IsTooFast || CountWork() is not ( > 0 and var count, var longest))
            return;
        var ready = IsResting ? readyLeft : 0;
        // Only a resting ladle still has ready time to spend, so that comes off before the rest is
        // shared. With 10.5 seconds for 2 pots, 0.5 of them for ready, and 0.5 each for drop and
        // lift, a stroke gets (10 / 2 - 1) / 2 = 2 seconds.
        strokeTime = ShareOut(longest - ready, count);
        var visit = ready + strokeTime + dropTime + strokeTime + liftTime;
        if (visitLeft <= 0)
            GoOn();
        else if (visitLeft > visit)
        {
            DebugUtil.Log($"The ladle's visit is {visitLeft - visit} seconds too long");
            visitLeft = visit;
            // VisitPot has no entry for the drop, so a ladle that is dropping goes straight to
            // work.
            Visit(spoonAnimState == SpoonAnimState.Drop ? SpoonAnimState.Work : spoonAnimState);
        }
        else if (count > 1)
        {
            DebugUtil.Log("The ladle shares its time out anew");
            // visitLeft stays as it is; the seconds after it are shared by the other count - 1
            // pots.
            strokeTime = ShareOut(longest - ready - visitLeft, count - 1);
        }
    }

    /// <summary>The time for one of the two long parts of a visit, when so many visits share some seconds.</summary>
    float ShareOut(float seconds, int visits) => MathF.Max(0, (seconds / visits - dropTime - liftTime) / 2);

    void GoOn()
    {
        var next = TakeNext();
        if (next < 0)
        {
            Reset();
            return;
        }
        // Must come before visited changes, since MakeSound speaks to the pot in visited.
        MakeSound(WorkSound.Stop);
        visited = next;
        target = Cooks[next].GetAnimNodePos();
        visitLeft = strokeTime + dropTime + strokeTime + liftTime;
        if (spoonAnimState == SpoonAnimState.Idel)
        {
            readyLeft = readyTime;
            visitLeft += readyTime;
            Visit(SpoonAnimState.Ready);
        }
        else
            Visit(SpoonAnimState.Fly);
    }

    void Visit(SpoonAnimState from)
    {
        DebugUtil.Log($"The ladle goes from {spoonAnimState} to {from}");
        EndFlows();
        MakeSound(WorkSound.Stop);
        Run(() => VisitPot(from));
    }

    async Task VisitPot(SpoonAnimState from)
    {
        if (from == SpoonAnimState.Ready)
        {
            if (spoonAnimState == SpoonAnimState.Idel)
                Play(Name("ready"));
            // readyLeft runs down in Tick, so a restart in this phase waits only for the rest.
            await Spend(SpoonAnimState.Ready, readyLeft);
        }
        if (from is SpoonAnimState.Ready or SpoonAnimState.Fly)
        {
            Play(Name("move"));
            await Wait.Frame;
            Fly(Node.MoveWorldTo(target, strokeTime));
            await Spend(SpoonAnimState.Fly, strokeTime);
            Play(Name("move2"));
            await Spend(SpoonAnimState.Drop, dropTime);
        }
        if (from == SpoonAnimState.Lift)
            return;
        Play(Name("work"));
        MakeSound(WorkSound.Start);
        await Spend(SpoonAnimState.Work, strokeTime);
        Play(Name("move3"));
        // The lift isn't awaited here: visitLeft covers liftTime, and Tick goes on when it runs
        // out.
        spoonAnimState = SpoonAnimState.Lift;
        MakeSound(WorkSound.Stop);
    }

    // Counted by Tick, so that the ladle stands still with the level.
    async Task Spend(SpoonAnimState state, float seconds)
    {
        spoonAnimState = state;
        phaseLeft = seconds;
        await Wait.Until(() => phaseLeft <= 0);
    }

    public override void Tick(float dt)
    {
        if (IsPause)
            return;
        phaseLeft -= dt;
        if (spoonAnimState != SpoonAnimState.Idel)
            readyLeft = MathF.Max(0, readyLeft - dt);
        // The first test keeps GoOn from being called again in each tick once visitLeft has run
        // out.
        if (visitLeft > 0 && (visitLeft -= dt) <= 0)
            GoOn();
    }

    protected override void Hold(bool hold)
    {
        if (hold == IsPause)
            return;
        base.Hold(hold);
        MakeSound(hold ? WorkSound.Pause : WorkSound.Resume);
    }

    public override void Reset()
    {
        EndFlows();
        (readyLeft, visitLeft, phaseLeft, visited) = (readyTime, 0, 0, -1);
        spoonAnimState = SpoonAnimState.Idel;
        base.Reset();
        if (IsInit)
            Play(Name("idle"));
        // visited is -1 by now, so MakeSound would reach nobody; each machine is told directly.
        foreach (var cook in Cooks)
            cook.SwitchWorkSound(WorkSound.Stop, fromAnimComponent: true);
    }

    void MakeSound(WorkSound sound)
    {
        if (visited >= 0 && visited < Cooks.Count)
            Cooks[visited].SwitchWorkSound(sound, fromAnimComponent: true);
    }
}

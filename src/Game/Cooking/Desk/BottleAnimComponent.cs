/*
 * Moves one bottle among machines and gives each an equal stay. A starting machine sets the length
 * of a stay, Tick counts the present one down, and GoOn flies to the next machine or resets when
 * TakeNext yields none. WorkAnimTime above zero marks the bottle as busy.
 */
namespace Dwellory;

/// <summary>A bottle that pours at each machine for an equal part of the time.</summary>
public class BottleAnimComponent : VisitingAnimComponent
{
    /// <summary>Seconds left at the present machine.</summary>
    public float WorkAnimTime { get; private set; }

    /// <summary>Seconds for each machine.</summary>
    public float CurrentGapAnimTime { get; private set; }

    public override void CookStartWorkEvent()
    {
        if (IsTooFast || CountWork() is not ( > 0 and var count, var longest))
            return;
        // A longest time of 6 and a count of 3 give stays of 2; a bottle with 5 left is cut to 2.
        CurrentGapAnimTime = longest / count;
        if (WorkAnimTime <= 0)
            GoOn();
        else
            WorkAnimTime = MathF.Min(WorkAnimTime, CurrentGapAnimTime);
    }

    public override void Tick(float dt)
    {
        if (IsPause || WorkAnimTime <= 0)
            return;
        // True only in the step that crosses HopTime, so the clip starts at most once a stay.
        if (WorkAnimTime > HopTime && WorkAnimTime - dt <= HopTime)
            PlayClip("move2");
        WorkAnimTime -= dt;
        if (WorkAnimTime <= 0)
            GoOn();
    }

    void GoOn()
    {
        if (TakeNext() is not (>= 0 and var index))
        {
            Reset();
            return;
        }
        OnVisit(Cooks[index]);
        Fly(Node.MoveWorldTo(Cooks[index].GetAnimNodePos(), HopTime));
        WorkAnimTime = CurrentGapAnimTime;
        PlayClip("move");
        Run(async () =>
        {
            await Wait.Seconds(HopTime);
            PlayClip("work");
        });
    }

    public override void Reset()
    {
        EndFlows();
        (WorkAnimTime, CurrentGapAnimTime) = (0, 0);
        base.Reset();
        if (IsInit)
            PlayClip("idle");
    }

    /// <summary>
    /// Runs before the "move" clip, so an override can first choose what else plays it.
    /// </summary>
    protected virtual void OnVisit(CookComponent cook) { }

    protected virtual void PlayClip(string state) => Play(ClipOf(state));
}

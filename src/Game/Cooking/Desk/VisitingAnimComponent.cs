using System.Numerics;

namespace Dwellory;

/// <summary>A utensil that goes to the machines at work one after another, first to the one that is done first.</summary>
public abstract class VisitingAnimComponent : AnimComponent
{
    /// <summary>Seconds for a quick way that nobody shall wait for.</summary>
    protected const float HopTime = 0.2f;

    // Places in Cooks of those that were served since they began to work.
    readonly HashSet<int> served = [];
    Tween? flight;

    protected bool IsPause { get; private set; }
    protected Vector3 DefaultPos { get; private set; }

    protected override void OnInit() => DefaultPos = Node.Position;

    public override void Pause() => Hold(true);
    public override void Resume() => Hold(false);

    protected virtual void Hold(bool hold)
    {
        IsPause = hold;
        if (hold)
            base.Pause();
        else
            base.Resume();
        flight?.IsPaused = hold;
    }

    public override void Reset()
    {
        served.Clear();
        if (IsInit)
            Fly(Node.MoveTo(DefaultPos.AsVector2(), HopTime));
    }

    protected void Fly(Tween way)
    {
        flight?.Kill();
        flight = way;
    }

    public override void CookEndWorkEvent()
    {
        if (!IsTooFast)
            served.RemoveWhere(index => Cooks[index].GetLeftWorkTime() <= 0);
    }

    /// <summary>How many machines are at work, and how long the last of them will be.</summary>
    protected (int Count, float Longest) CountWork()
    {
        var (count, longest) = (0, 0f);
        foreach (var cook in Cooks)
            if (cook.GetLeftWorkTime() is > 0 and var left)
                (count, longest) = (count + 1, MathF.Max(longest, left));
        return (count, longest);
    }

    /// <summary>Chooses the next machine and notes that it is served; -1 when there is none.</summary>
    protected int TakeNext()
    {
        var next = -1;
        for (var i = 0; i < Cooks.Count; i++)
            if (!served.Contains(i) && Cooks[i].GetLeftWorkTime() is > 0 and var left && (next < 0 || left < Cooks[next].GetLeftWorkTime()))
                next = i;
        if (next >= 0)
            served.Add(next);
        return next;
    }
}

namespace Dwellory;

/// <summary>A bottle whose cup moves along: what is poured rises in it.</summary>
public sealed class BottleAndCupAnimComponent : BottleAnimComponent
{
    /// <summary>The cup that is being filled.</summary>
    public Animator? CurrentCupAnimator { get; private set; }

    protected override void OnVisit(CookComponent visited)
    {
        foreach (var cook in Cooks)
            if (cook != visited)
                cook.GetCupAnimator()?.Play(ClipOf("water_idle"));
        CurrentCupAnimator = visited.GetCupAnimator();
    }

    protected override void PlayClip(string state)
    {
        base.PlayClip(state);
        CurrentCupAnimator?.Play(ClipOf("water_" + state));
    }
}

namespace Dwellory;

/// <summary>A utensil that stands still and shows whether any of its machines is at work.</summary>
public sealed class StaticAnimComponent : AnimComponent
{
    public override void CookStartWorkEvent() => Show();
    public override void CookEndWorkEvent() => Show();

    public override void Reset()
    {
        if (IsInit)
            Play(ClipOf("idle"));
    }

    void Show()
    {
        var clip = ClipOf(Cooks.Exists(cook => cook.GetLeftWorkTime() > 0) ? "work" : "idle");
        if (!IsTooFast && Animator?.Current != clip)
            Play(clip);
    }
}

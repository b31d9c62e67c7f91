namespace Dwellory;

/// <summary>A utensil that stands still and shows whether any of its machines is at work.</summary>
public sealed class StaticAnimComponent : AnimComponent
{
    public override void CookStartWorkEvent() => Show();
    public override void CookEndWorkEvent() => Show();

    public override void Reset()
    {
        if (IsInit)
            Animator?.Play(ClipOf("idle"));
    }

    void Show()
    {
        if (!IsTooFast)
            Animator?.Play(ClipOf(Cooks.Exists(cook => cook.GetLeftWorkTime() > 0) ? "work" : "idle"));
    }
}

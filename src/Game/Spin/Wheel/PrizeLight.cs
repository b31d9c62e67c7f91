namespace Dwellory;

/// <summary>The dusk and the rays behind a prize. They go out when the next spin starts, so that the wheel is seen to run.</summary>
sealed class PrizeLight : Component
{
    const float FadeSeconds = 0.06f;

    UISpinController? window;

    protected override void OnEnabled() => (Node.Alpha, window) = (1, UISpinController.Shown);

    protected override void OnLateUpdate(float seconds)
    {
        if (Node.Alpha < 1 || window is { IsSpinning: true })
            Node.Alpha = Math.Max(0, Node.Alpha - seconds / FadeSeconds);
    }
}

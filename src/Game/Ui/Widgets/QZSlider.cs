namespace Dwellory;

/// <summary>Fills a bar up to a value and counts along. It never runs backwards: a lower value is there at once.</summary>
public sealed class QZSlider : Component
{
    // So much shows as soon as there is anything.
    const float LeastShown = 0.07f;

    Slider? bar;
    LocalizeTextLabel? label;
    Action? onEnd;
    bool isPercent;
    float start, now, target, full, time, duration;

    /// <summary>The bar is on its way.</summary>
    public bool IsAnimationning { get; private set; }

    /// <param name="percentText">The text reads "33%" and not "2/10".</param>
    public void InitData(Slider slider, LocalizeTextLabel? progresText, bool percentText) =>
        (bar, label, isPercent) = (slider, progresText, percentText);

    public void SetSliderValue(float targetValue, float lmitValue, float animTime, Action? animEndCallback = null)
    {
        if (bar is null)
            return;
        (target, full, duration, onEnd) = (targetValue, lmitValue, animTime, animEndCallback);
        if (animTime > 0)
            StartAnim();
        else
            ReloadFromData();
    }

    public void StartAnim() => (time, now, IsAnimationning) = (0, start, true);

    /// <summary>Puts the bar where it shall be.</summary>
    public void ReloadFromData()
    {
        IsAnimationning = false;
        start = target;
        Show(target, Share(target));
        var ended = onEnd;
        onEnd = null;
        ended?.Invoke();
    }

    protected override void OnUpdate(float seconds)
    {
        if (!IsAnimationning)
            return;
        time += seconds;
        if (now >= target || time >= duration)
        {
            ReloadFromData();
            return;
        }
        now = Math.Min(start + time / duration * (target - start), target);
        Show(now, now > 0 ? Math.Max(LeastShown, Share(now)) : 0);
    }

    void Show(float value, float share)
    {
        bar!.Value = share;
        RefreshProgressText(value, full);
    }

    public void RefreshProgressText(float now, float target) => label?.SetText(isPercent
        ? $"{(target == 0 ? 100 : MathF.Floor(now * 100 / target))}%"
        : $"{MathF.Floor(now)}/{target}");

    float Share(float value) => full == 0 ? 1 : value / full;
}

namespace Dwellory;

/// <summary>A number at the top of a window. It counts to what it is told, but for the first time it shows.</summary>
sealed class ResourceCounter : Component
{
    const int Nothing = -1;

    int shown, goal = Nothing;

    public void Show(int amount)
    {
        Tween.KillAll(this);
        Write(goal = amount);
    }

    /// <param name="clip">Plays when the counting begins.</param>
    public void CountTo(int amount, float delay = 0, float seconds = 0.4f, string clip = "")
    {
        if (goal == Nothing)
            Show(amount);
        if (amount == goal)
            return;
        goal = amount;
        Tween.KillAll(this);
        _ = new Tween(this, seconds, () =>
        {
            var from = shown;
            Node.Get<Animator>()?.Trigger(clip);
            return share => Write(from + (int)((amount - from) * (double)share));
        }).After(delay).InRealTime();
    }

    // Hidden, it neither counts nor keeps a number that may be old when it shows again.
    protected override void OnDisabled()
    {
        Tween.KillAll(this);
        goal = Nothing;
    }

    void Write(int amount) => this.Part<Label>("NumberText").Text = Utils.FormatNumber(shown = amount);
}

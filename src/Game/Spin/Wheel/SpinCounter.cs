namespace Dwellory;

/// <summary>A counter of the wheel's window. It shows a prize only when it is told to.</summary>
sealed class SpinCounter : Component
{
    int shown, goal;

    public void Show(int amount)
    {
        Tween.KillAll(this);
        Write(goal = amount);
    }

    /// <param name="clip">Plays when the counting begins.</param>
    public void CountTo(int amount, float delay, float seconds, string clip)
    {
        if (amount == goal)
            return;
        goal = amount;
        Tween.KillAll(this);
        _ = new Tween(this, seconds, () =>
        {
            var from = shown;
            Node.Get<Animator>()?.Play(clip);
            return share => Write(from + (int)((amount - from) * (double)share));
        }).After(delay);
    }

    protected override void OnDisabled() => Tween.KillAll(this);

    void Write(int amount) => this.Part<Label>("NumberText").Text = (shown = amount).ToString("#,0");
}

namespace Dwellory;

/// <summary>The counter of an activity's currency.</summary>
public abstract class TokenCounter : Component
{
    int? shown;
    SecondTick tick;

    /// <summary>Where the currency lands.</summary>
    public Node m_IconTr => this.Part("BgImage/DiamondImage");

    /// <summary>Where it sets out when it is spent.</summary>
    public Node m_EffectPointTr => this.Part("BgImage/DiamondImage/EggFlyStartPoint");

    protected abstract IActivity Activity { get; }
    protected abstract int Balance { get; }

    public void RefreshCurrencyNum() => CountTo(Balance);

    /// <summary>Shows a payment before it is made.</summary>
    public void VirtualTweenCostCurrency(int amount) => CountTo(shown - amount ?? Balance);

    public void Refresh()
    {
        if (!IsAwake)
            return;
        this.Part<Animator>("BgImage").Play("DiamondNum_Change");
        RefreshCurrencyNum();
    }

    protected override void OnEnabled() => RefreshCurrencyNum();

    protected override void OnDisabled()
    {
        Tween.KillAll(this);
        shown = null;
    }

    protected override void OnUpdate(float seconds)
    {
        if (tick.Passes(seconds) && Node.GetAbove<UISpinController>() is not null)
            Node.Active = Activity.IsOpenOrInReward();
    }

    void CountTo(int amount)
    {
        Tween.KillAll(this);
        if (shown is { } from && from != amount)
            Tween.Number(from, amount, 1, value => Write((int)MathF.Round(value)), this).InRealTime();
        else
            Write(amount);
    }

    void Write(int amount) => this.Part<LocalizeTextLabel>("BgImage/NumberText").SetText($"{shown = amount:#,0}");
}

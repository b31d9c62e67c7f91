namespace Dwellory;

/// <summary>The counter of an activity's currency.</summary>
public abstract class TokenCounter : Component
{
    SecondTick tick;

    /// <summary>Where the currency lands.</summary>
    public Node m_IconTr => this.Part("BgImage/DiamondImage");

    /// <summary>Where it sets out when it is spent.</summary>
    public Node m_EffectPointTr => this.Part("BgImage/DiamondImage/EggFlyStartPoint");

    protected abstract IActivity Activity { get; }
    protected abstract int Balance { get; }

    protected override void OnCreated()
    {
        var counter = this.Part<ResourceCounter>("BgImage");
        this.Follow(() =>
        {
            // What a spin has dropped is stored while the wheel still turns.
            if (UISpinController.Shown is not { IsSpinning: true })
                counter.CountTo(Balance, seconds: 1, clip: "DiamondNum_Change");
        });
    }

    protected override void OnUpdate(float seconds)
    {
        if (tick.Passes(seconds) && Node.GetAbove<UISpinController>() is not null)
            Node.Active = Activity.IsOpenOrInReward();
    }
}

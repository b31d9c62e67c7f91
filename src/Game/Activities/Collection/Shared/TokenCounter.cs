namespace Dwellory;

/// <summary>The counter of an activity's currency.</summary>
public abstract class TokenCounter : Component
{
    /// <summary>A payment that shows before it is made, and what the player had then.</summary>
    (int Amount, int Balance) payment;

    /// <summary>Where the currency lands.</summary>
    public Node m_IconTr => this.Part("BgImage/DiamondImage");

    /// <summary>Where it sets out when it is spent.</summary>
    public Node m_EffectPointTr => this.Part("BgImage/DiamondImage/EggFlyStartPoint");

    protected abstract IActivity Activity { get; }
    protected abstract int Balance { get; }

    protected override void OnCreated()
    {
        this.Follow(Refresh);
        if (Node.GetAbove<UISpinController>() is not null)
            this.Follow(() => Node.Active = Activity.IsOpenOrInReward());
    }

    public void Refresh()
    {
        // What a spin has dropped is stored while the wheel still turns.
        if (UISpinController.Shown is not { IsSpinning: true })
            CountTo(Shown);
    }

    [NotUsed] public void OnCurrencyChanged(BaseEvent? evt) => Refresh();

    /// <summary>Counts to what the player has.</summary>
    [NotUsed]
    public void RefreshCurrencyNum()
    {
        payment = default;
        CountTo(Shown);
    }

    /// <summary>Shows a payment before it is made.</summary>
    [NotUsed]
    public void VirtualTweenCostCurrency(int amount)
    {
        payment = (Balance - Shown + amount, Balance);
        CountTo(Shown);
    }

    int Shown => payment.Balance == Balance ? Balance - payment.Amount : Balance;

    void CountTo(int amount) => this.Part<ResourceCounter>("BgImage").CountTo(amount, seconds: 1, clip: "DiamondNum_Change");
}

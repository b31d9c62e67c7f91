namespace Dwellory;

/// <summary>The jar of spin energy. Its clip says when the number shows.</summary>
public sealed class SpinEffectEnergyController : Component
{
    const float LongestWait = 2; // seconds

    int energyValue;
    Action? release;

    protected override void OnCreated() => Node.Get<Animator>()?.OnEvent(this, nameof(EnergyNumber), EnergyNumber);

    public void InitData(int value)
    {
        (energyValue, release) = (value, UISpinController.KeepOpen(LongestWait));
        this.Part<Label>("Amount").Text = $"+{value}";
    }

    void EnergyNumber()
    {
        release?.Invoke();
        UISpinController.Shown?.ShowEnergyNumber(energyValue);
    }
}

namespace Dwellory;

/// <summary>The jar of spin energy. Its clip says when the number shows.</summary>
public sealed class SpinEffectEnergyController : Component
{
    public void InitData(int value)
    {
        UIManager.Instance.GetOpenWindow<UISpinController>()?.CanCloseSpin = false;
        Node.Get<Animator>()?.OnEvent(this, "EnergyNumber", () => ShowNumber(value));
    }

    static void ShowNumber(int value)
    {
        if (UIManager.Instance.GetOpenWindow<UISpinController>() is not { } spin)
            return;
        spin.CanCloseSpin = true;
        spin.ShowEnergyNumber(value);
    }
}

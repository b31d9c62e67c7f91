/*
 * Holds the open wheel window's CanCloseSpin at false from InitData until the clip's
 * "EnergyNumber" event, which sets it back and shows the value.
 */
namespace Dwellory;

/// <summary>The jar of spin energy. Its clip says when the number shows.</summary>
public sealed class SpinEffectEnergyController : Component
{
    UISpinController? spin;

    public void InitData(int value)
    {
        spin = UIManager.Instance.GetUIWindow<UISpinController>();
        if (spin is { IsWindowOpened: true })
            spin.CanCloseSpin = false;
        Node.Get<Animator>()?.OnEvent(this, "EnergyNumber", () => ShowNumber(value));
    }

    void ShowNumber(int value)
    {
        // The window may have closed while the clip ran, so it is checked again here.
        if (spin is not { IsWindowOpened: true })
            return;
        spin.CanCloseSpin = true;
        spin.ShowEnergyNumber(value);
    }
}

namespace Dwellory;

/// <summary>The wheel.</summary>
public sealed class UISpinController : UIWindow
{
    /// <summary>False while an effect runs that belongs to the window.</summary>
    public bool CanCloseSpin { get; set; } = true;

    protected override void PrivateAwake() => CurrentUIType.UIForms_ShowMode = UIFormShowMode.HideOther;

    /// <summary>Shows how much spin energy was won.</summary>
    public void ShowEnergyNumber(int value) { }
}

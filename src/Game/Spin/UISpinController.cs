namespace Dwellory;

/// <summary>The wheel.</summary>
public sealed class UISpinController : UIWindow
{
    public const string Path = "Spin/UISpin";

    public bool IsSpinning { get; private set; }

    /// <summary>False while an effect runs that belongs to the window.</summary>
    public bool CanCloseSpin { get; set; } = true;

    protected override void PrivateAwake() => CurrentUIType.UIForms_ShowMode = UIFormShowMode.HideOther;

    public void ShowEnergyNumber(int value) { }
    public void ResumeAutoSpin(float delay) { }
    public void RefreshActivityBarProgress() { }
}

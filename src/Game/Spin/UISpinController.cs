namespace Dwellory;

/// <summary>The wheel.</summary>
public sealed class UISpinController : UIWindow
{
    protected override void PrivateAwake() { }
}

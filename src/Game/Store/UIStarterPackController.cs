namespace Dwellory;

/// <summary>Offers the starter pack.</summary>
public sealed class UIStarterPackController : UIWindow
{
    /// <summary>Called when the window closes.</summary>
    public Action? closeCallback { get; set; }

    protected override void PrivateAwake() { }

    protected override void OnCloseWindow(bool destroy) => closeCallback?.Invoke();
}

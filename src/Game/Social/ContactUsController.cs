namespace Dwellory;

/// <summary>The player writes to the game's makers.</summary>
public sealed class ContactUsController : UIWindow
{
    protected override void PrivateAwake() { }

    /// <param name="fromPage">Where the window was opened.</param>
    public void SetData(string fromPage) { }
}

namespace Dwellory;

/// <summary>Offers to connect with friends.</summary>
public sealed class FBLoginFirstController : UIWindow
{
    /// <summary>Opens the offer and reports from where.</summary>
    public static void Open(string location) { }

    /// <summary>Reports from where the offer was opened.</summary>
    public void SendBI(string location) { }

    protected override void PrivateAwake() { }
}

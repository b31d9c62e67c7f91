namespace Dwellory;

/// <summary>Asks friends for energy, sends them some, or invites them.</summary>
public sealed class InviteBackgroundController : UIWindow
{
    public void SelectTab(InviteTab tab) { }

    protected override void PrivateAwake() { }
}

public enum InviteTab { Send = 1, Ask }

namespace Dwellory;

/// <summary>Shows the player's friends what was achieved.</summary>
public sealed class ShareModel : Manager<ShareModel>
{
    public void ArenaFinishedShare(int areaId, string areaName) { }
}

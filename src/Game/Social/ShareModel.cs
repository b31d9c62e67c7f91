/*
 * Offers the sharing calls with empty bodies, so callers can make them and nothing is shown, sent
 * or stored.
 */
namespace Dwellory;

/// <summary>Shows the player's friends what was achieved.</summary>
public sealed class ShareModel : Manager<ShareModel>
{
    public void ArenaFinishedShare(int areaId, string areaName) { }
    public void StealShare(int rewardNum, string fromPlayerName, bool isDefended) { }
    public void VisitShare(string visitName, IReadOnlyList<Proceeds> proceedsList) { }
    public void MessagerInvite() { }
}

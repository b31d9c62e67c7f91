using Google.Protobuf;

namespace Dwellory;

/// <summary>The server raises the tree to a level, and the game takes the fertilizer.</summary>
public sealed record TreeUpgradeClaim(int Level, int Price) : Claim
{
    public override void Settle(ByteString reply)
    {
        UserDataMoudule.Instance.CostResource(
            ConstDefine.RESOURCE_FRIENDTREE_UPGRADE_COST, Price, new(ItemChangeReason.UpgradeTree) { data1 = $"{Level}" }, disEvent: true);
        UserDataMoudule.Instance.FriendTreeLevel = Level;
        FriendTreeModule.Instance.FriendTree?.RefreshShow();
    }
}

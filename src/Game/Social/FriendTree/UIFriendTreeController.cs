/*
 * Shows the tree's figures and carries an upgrade from tap to answer. A tap compares the player's
 * fertilizer with the current level's price, then sends sprites flying to the button; the flight's
 * callback calls Tree.Upgrade, which reports to Upgraded. The fertilizer is taken in
 * TreeUpgradeClaim.Settle, not here.
 */
using System.Numerics;

namespace Dwellory;

/// <summary>Fertilizer raises the friend tree's level.</summary>
public sealed class UIFriendTreeController() : ProducerUpgradeWindow("UIFriendTree", "FriendGroup", "FriendsTreeGroup/FriendsTreeImage")
{
    public const string Path = "UIFriendTree/UIFriendTree";

    const int Fertilizer = ConstDefine.RESOURCE_FRIENDTREE_UPGRADE_COST;

    const string Stock = "AccelerateLevelNum/BgImage";

    /// <summary>From the first flying sprout until the server's answer.</summary>
    bool isUpgrading;

    static FriendTreeModule Tree => FriendTreeModule.Instance;
    static UserDataMoudule Player => UserDataMoudule.Instance;

    protected override void PrivateAwake()
    {
        base.PrivateAwake();
        this.Counter(Stock, Fertilizer);
    }

    public override void UpdateContent()
    {
        var now = Tree.GetBuildingLevelConfig(Tree.Level);
        // Null at the top level, because GetBuildingLevelConfig answers a missing level with the
        // nearest row and would pass off the top row as a further step.
        var next = Tree.Level < Tree.MaxLevel ? Tree.GetBuildingLevelConfig(Tree.Level + 1) : null;
        // The price stands on the row being left, the gains on the row being reached: from level 3
        // to 4, row 3 gives the price and row 4 the amounts.
        ShowLevel(Tree.Level, Tree.FriendTree?.CurrentBuilding, next is null ? null : now.Price);
        ShowStep("Quantity", now.RefillAmount, next?.RefillAmount);
        ShowStep("Capacity", now.Limit, next?.Limit);
        ShowStock(Tree.FriendTreeCoinsNum, now.Limit);
        Description.SetTerm(next is null ? "&key.UI_friendlytree_maxlevel_text" : "&key.UI_tree_description");
    }

    [NotUsed] public void UpdateCurrency(BaseEvent? evt) => UpdateContent();
    [NotUsed] public void UpdateStatus(BaseEvent? evt) => UpdateContent();

    public override void OnBtnUpgrade()
    {
        if (isUpgrading)
            return;
        var price = Tree.GetBuildingLevelConfig(Tree.Level).Price;
        if (Player.FriendTreeCost < price)
        {
            NoticeController.Tell("&key.UI_notice_fertilizer", static () => StoreUIController.Open(
                new() { placement = MonetizationIAPEventPlacement.PlacementFriendshipTree, data1 = $"{Tree.Level}" }));
            return;
        }
        // Set before the flight, as the request starts only in its callback and a second tap
        // meanwhile would start another.
        isUpgrading = true;
        EffectManager.Instance.FlySomeSprites(
            Icons.OfResource(Fertilizer), this.Part(Stock).WorldPosition.AsVector2(),
            UpgradeButton.Node.WorldPosition.AsVector2(), time: 1, count: 5, () => Tree.Upgrade(Upgraded));
    }

    public override void OnBtnClose()
    {
        if (!isUpgrading)
            Close();
    }

    void Upgraded(bool success)
    {
        isUpgrading = false;
        if (success)
            Close();
        else
            NoticeController.TellNoNetwork();
    }
}

namespace Dwellory;

/// <summary>Buys a single boost for diamonds while a level waits, into the player's stock.</summary>
static class LevelPurchase
{
    /// <returns>False when the diamonds are short; the player has then been told.</returns>
    public static bool Buy(LevelCollection level, BoostTypeEnum boost, int price, MonetizationIAPEventPlacement placement)
    {
        var levelId = level.LevelId.ToString();
        var reason = new DIZE.ItemChangeReasonArgs(ItemChangeReason.BuyInLevelBoost) { data1 = levelId, data2 = boost.ToString() };
        var extra = new StoreUIModel.BIIAPExtra { placement = placement, data1 = levelId, data2 = levelId };
        if (!UserDataMoudule.Instance.CostDiamond(price, extra, reason))
        {
            AudioManager.PlaySound("sfx_button_s");
            return false;
        }
        StoreUIModel.Instance.AddBoostBuyCount((int)boost, 1);
        StoreUIModel.Instance.AddBoost((int)boost, 1, reason, disEvent: true);
        return true;
    }
}

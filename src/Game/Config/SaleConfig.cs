namespace Dwellory;

/// <summary>One special sale as its windows show it: put together from what the server says about it.</summary>
public sealed class SaleConfig : ServerSaleConfig
{
    /// <summary>The <see cref="ItemCount"/> of sales that stand side by side.</summary>
    public const int InPairs = 2;

    public int ItemCount { get; set; }
    public string ServerActivityBundleId { get; set; } = "";
    public string ActivityBundleId { get; set; } = ""; // the key of the sale
    public ulong StartTime { get; set; }
    public ulong EndTime { get; set; }
    public bool ManualEnd { get; set; }
    public string Name { get; set; } = "";
    public string ShowUI { get; set; } = "";
    public string ItemCellUI { get; set; } = "";
    public string MainUIButton { get; set; } = "";
    public string Atlas { get; set; } = "";
    public List<string> RewardItemPic { get; set; } = [];

    public ShopConfig? GetShopConfig() => Config.Common.GetShopConfig(ShopItemId);

    /// <summary>How often the sale can be bought: as its chain says, if it belongs to one.</summary>
    public int GetMaxSellCount() => Single?.MaxBuyCount ?? Double?.MaxBuyCount ?? MaxBuyCount;

    public bool IsInfinityEnergy(int rewardIndex) => RewardItemList[rewardIndex] == ConstDefine.RESOURCE_INFINITY_ENERGY_ID;

    /// <summary>An amount as the player reads it. Free cooking comes in seconds and shows as whole hours, or else minutes.</summary>
    public string ParseRewardNumText(int rewardIndex, int num, bool useX)
    {
        if (!IsInfinityEnergy(rewardIndex))
            return RewardView.AmountText(num, useX ? AmountStyle.Times : AmountStyle.Plain);
        return num % 3600 == 0
            ? num / 3600 + LocalizationManager.Instance.GetLocalizedString("&key.UI_common_time_h")
            : num / 60 + LocalizationManager.Instance.GetLocalizedString("&key.UI_common_time_m");
    }
}

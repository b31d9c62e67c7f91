namespace Dwellory;

/// <summary>With what the kitchen shop is entered.</summary>
public sealed class EnterUpgradeShopParm
{
    public int MapId { get; set; }
}

namespace Dwellory;

/// <summary>
/// The tables that come with events and sales, beside the shipped ones of <see cref="Config"/>. The model of an event fills
/// its own when the server announces it: <c>LiveConfig.WinStreak.InitConfigs(json)</c>.
/// </summary>
public static class LiveConfig
{
    public static WinStreakConfigManager WinStreak { get; } = new();
    public static LevelRushConfigManager LevelRush { get; } = new();
    public static PropsRushConfigManager PropsRush { get; } = new();
    public static PiggyBankActivityConfigManager PiggyBank { get; } = new(new PiggyBankPlayer());
    public static ActivityRestaurantConfigManager ActivityRestaurant { get; } = new();
    public static BeachPartyActivityConfigManager BeachParty { get; } = new();
    public static BeachPartyActivityBuildingSaleConfigManager BeachPartyBuildingSale { get; } = new();
    public static BeachPartyActivitySaleConfigManager BeachPartySale { get; } = new();

    public static SpringChallengeConfigManager SpringChallenge { get; } = new();
    public static LanternFestivalConfigManager LanternFestival { get; } = new();
    public static EasterChallengeConfigManager EasterChallenge { get; } = new();
    public static GreenbackTreasureConfigManager GreenbackTreasure { get; } = new();
    public static GreenNotesConfigManager GreenNotes { get; } = new();
    public static DoubleFlowerActivityConfigManager DoubleFlower { get; } = new();

    public static StoreDailySaleConfigManager StoreDailySale { get; } = new();
    public static NewYearBundleConfigManager NewYearBundle { get; } = new();
    public static HalloweenBundleConfigManager HalloweenBundle { get; } = new();
    public static LevelPropRushBundleConfigManager LevelPropRushBundle { get; } = new();

    /// <summary>The product that opens a piggy bank.</summary>
    public static ShopConfig? GetShopConfig(this PiggyBankActivityConfig bank) => Config.Common.GetShopConfig(bank.ShopItemId);
}

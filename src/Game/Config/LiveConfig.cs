/*
 * Hands out one config manager per type, made when it is first asked for and then kept in the
 * LiveTables of the running game. The properties all go through Of, so whoever fills a manager and
 * whoever reads it later meet the same object. A running game with LiveTables of its own starts
 * with new, unfilled managers. IsFresh judges sent data by its age: a text that isn't a number, a
 * time in the future and an age that has reached SeverActivityDataFetchCD all count as stale.
 */
namespace Dwellory;

/// <summary>
/// The tables that come with events and sales, beside the shipped ones of <see cref="Config"/>. The model of an event fills
/// its own when the server announces it: <c>LiveConfig.WinStreak.InitConfigs(json)</c>.
/// </summary>
public static class LiveConfig
{
    public static WinStreakConfigManager WinStreak => Of<WinStreakConfigManager>();
    public static LevelRushConfigManager LevelRush => Of<LevelRushConfigManager>();
    public static PropsRushConfigManager PropsRush => Of<PropsRushConfigManager>();
    /// <summary>
    /// This manager needs a player to ask, so it passes its own factory. The PiggyBankPlayer is
    /// made together with the manager, on the first access.
    /// </summary>
    public static PiggyBankActivityConfigManager PiggyBank => Of(static () => new PiggyBankActivityConfigManager(new PiggyBankPlayer()));
    public static ActivityRestaurantConfigManager ActivityRestaurant => Of<ActivityRestaurantConfigManager>();
    public static BeachPartyActivityConfigManager BeachParty => Of<BeachPartyActivityConfigManager>();
    public static BeachPartyActivityBuildingSaleConfigManager BeachPartyBuildingSale => Of<BeachPartyActivityBuildingSaleConfigManager>();
    public static BeachPartyActivitySaleConfigManager BeachPartySale => Of<BeachPartyActivitySaleConfigManager>();

    public static SpringChallengeConfigManager SpringChallenge => Of<SpringChallengeConfigManager>();
    public static LanternFestivalConfigManager LanternFestival => Of<LanternFestivalConfigManager>();
    public static EasterChallengeConfigManager EasterChallenge => Of<EasterChallengeConfigManager>();
    public static GreenbackTreasureConfigManager GreenbackTreasure => Of<GreenbackTreasureConfigManager>();
    public static GreenNotesConfigManager GreenNotes => Of<GreenNotesConfigManager>();
    public static DoubleFlowerActivityConfigManager DoubleFlower => Of<DoubleFlowerActivityConfigManager>();

    public static StoreDailySaleConfigManager StoreDailySale => Of<StoreDailySaleConfigManager>();
    public static NewYearBundleConfigManager NewYearBundle => Of<NewYearBundleConfigManager>();
    public static HalloweenBundleConfigManager HalloweenBundle => Of<HalloweenBundleConfigManager>();
    public static LevelPropRushBundleConfigManager LevelPropRushBundle => Of<LevelPropRushBundleConfigManager>();

    /// <summary>Whether what the server sent at a time (seconds since 1970) is still fresh.</summary>
    public static bool IsFresh(string? fetched) =>
        long.TryParse(fetched, out var time) &&
        Utils.TotalSeconds() - time is >= 0 and var elapsed && elapsed < Config.Common.GlobalConfig.SeverActivityDataFetchCD;

    /// <summary>The product that opens a piggy bank.</summary>
    [NotUsed] public static ShopConfig? GetShopConfig(this PiggyBankActivityConfig bank) => Config.Common.GetShopConfig(bank.ShopItemId);

    /// <summary>
    /// For managers that need nothing to start with.
    /// </summary>
    static T Of<T>() where T : class, new() => Of(static () => new T());

    static T Of<T>(Func<T> make) where T : class
    {
        // The type argument is the key, so two properties of the same type would share one
        // manager. On a miss the assignment stores the new manager and yields it at once; make
        // doesn't run again while the entry stays.
        var tables = RunningGame.Current.LiveTables;
        return (T)(tables.GetValueOrDefault(typeof(T)) ?? (tables[typeof(T)] = make()));
    }
}

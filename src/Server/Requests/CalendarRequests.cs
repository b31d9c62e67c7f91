/*
 * Turns the rows of the calendar tables into the events, sales and promotions that the client is
 * told about. For each request Season.At finds a row's round by the clock and the shift daysAhead,
 * and the round's number is appended to the row's id, so each round has an id of its own. Nothing
 * is stored here and no answer depends on the player.
 */
using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>What is on at the moment: events, special sales and promotions.</summary>
sealed class CalendarRequests(GameTables tables, BuiltContent? content, TimeProvider clock, int? calendarDay)
{
    const string OpenWhenBuilt = "1";

    /// <summary>
    /// Fixed at the start, so that dates don't shift between two requests of one run.
    /// </summary>
    readonly int daysAhead = Season.DaysAhead(clock.Now(), calendarDay);

    /// <summary>A game that heard of the next one would keep the button of the last.</summary>
    IEnumerable<ShopSaleConfig> RunningPromotions => tables.Calendar.Promotions.Select(ToPromotion)
        .Where(promotion => (long)promotion.StartTime <= clock.Now() && clock.Now() < (long)promotion.EndTime);

    public void AddTo(Dispatcher dispatcher)
    {
        // Events and sales go out whether their round is running or not, with their times; only
        // promotions are held back until they run.
        dispatcher.Answer<CGetResActivities, SGetResActivities>((_, _) =>
            new SGetResActivities { Activities = { tables.Calendar.Events.Select(ToActivity) } });
        dispatcher.Answer<CGetNewResBundles, SGetNewResBundles>((_, _) =>
            new SGetNewResBundles { BundleActivities = { tables.Calendar.Sales.Select(ToSale) } });
        dispatcher.Answer<CGetShopConfig, SGetShopConfig>((_, _) => new SGetShopConfig { ShopSaleConfigs = { RunningPromotions } });
    }

    ResActivity ToActivity(LiveEventConfig row)
    {
        // RewardLength is in seconds and the season's times are in milliseconds. The cast below
        // comes before the multiplication because 30 days, 2,592,000,000 ms, don't fit a signed
        // 32-bit number. BagRequests.HasMet builds the same id to check what a player claims, so
        // the two must change together.
        var season = Season.At(clock.Now(), row, daysAhead, after: row.RewardLength);
        return new ResActivity
        {
            ActivityId = $"{row.Id}{season.Round}",
            ActivityType = row.Type,
            ActivitySubType = row.SubType,
            StartTime = season.Start,
            EndTime = season.End,
            RewardEndTime = season.End + (ulong)row.RewardLength * 1000,
            Config = TablesOf(row),
            ResourcePath = { BundlesOf(row) },
        };
    }

    BundleResActivity ToSale(LiveEventConfig row)
    {
        var season = Season.At(clock.Now(), row, daysAhead);
        return new BundleResActivity
        {
            BundleId = $"{row.Id}{season.Round}",
            BundleType = row.Type,
            StartTime = season.Start,
            EndTime = season.End,
            Config = TablesOf(row),
            ResourcePath = { BundlesOf(row) },
        };
    }

    ShopSaleConfig ToPromotion(PromotionConfig row)
    {
        // RunningPromotions reads these times back: the start belongs to the round, the end no
        // longer does. A BuildingPoint of 0 or less leaves both opening fields empty.
        var season = Season.At(clock.Now(), row, daysAhead);
        return new ShopSaleConfig
        {
            ShopSaleInsId = $"{row.Id}{season.Round}",
            ShopSaleType = row.Type,
            ShopItemId = (uint)row.ShopItemId,
            ShopSaleData1 = row.Count,
            ShopSaleData3 = row.CheaperItemId,
            StartTime = season.Start,
            EndTime = season.End,
            OpenType = row.BuildingPoint > 0 ? OpenWhenBuilt : "",
            OpenParam = row.BuildingPoint > 0 ? $"{row.BuildingPoint}" : "",
        };
    }

    /// <summary>
    /// An event or sale without tables of its own gets an empty JSON object.
    /// </summary>
    string TablesOf(LiveEventConfig row) => tables.Texts.Read(CalendarConfigManager.PathOf(row.Id)) ?? "{}";

    /// <summary>
    /// Without built content no bundles are named, but the row itself still goes out.
    /// </summary>
    IEnumerable<string> BundlesOf(LiveEventConfig row) =>
        content is null ? [] : row.Bundles.Select(bundle => content.ResourceName(bundle + ".ab"));
}

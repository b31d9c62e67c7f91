using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>Events come with their tables and at their times; what is sold beside them has a product, its price and contents.</summary>
sealed class EventLaws(TableBook book) : Laws(book)
{
    const string SummerKitchen = "OPS_EVENT_TYPE_EXTERNAL_RESTAURANT";
    static readonly string[] OnlyWithSummerKitchen = ["OPS_EVENT_TYPE_BEACH_PARTY", "OPS_EVENT_TYPE_PROPS_RUSH"];

    public override void Check()
    {
        CheckCalendar([.. Book.Rows<LiveEventConfig>()]);
        CheckOffers();
        CheckBeachParty();
        CheckPropRush();
        foreach (var map in Book.Rows<ActivityRestaurantConfig>())
            CheckRestaurant(map);
    }

    void CheckCalendar(List<LiveEventConfig> events)
    {
        foreach (var row in events)
        {
            if (!Book.HasRows(CalendarConfigManager.PathOf(row.Id)))
                Report(row, $"The event \"{row.Id}\" has no tables.", "Write them in content/tables/events, under its name.");
            if (events.Find(other => other != row && other.Type == row.Type && Meet(row, other)) is { } same)
                Report(row, $"It runs at the same time as \"{same.Id}\", which is of the same type.", "Let one begin when the other is over.");
            if (OnlyWithSummerKitchen.Contains(row.Type) && !events.Exists(kitchen => kitchen.Type == SummerKitchen && (kitchen.Begin, kitchen.Length, kitchen.Every) == (row.Begin, row.Length, row.Every)))
                Report(row, $"\"{row.Id}\" is nothing without the summer kitchen.", "Give both the same times.");
        }
    }

    static bool Meet(LiveEventConfig a, LiveEventConfig b) =>
        a.Every != b.Every || (a.Begin < b.Begin + b.Length + b.RewardLength && b.Begin < a.Begin + a.Length + a.RewardLength);

    void CheckOffers()
    {
        var products = ById<ShopConfig>(product => product.Id);
        void MustSell(object row, int shopItem, ProductType type, float price, List<int>? contents = null)
        {
            if (!products.TryGetValue(shopItem, out var product) || product.ProductType != (int)type)
                Report(row, $"Product {shopItem} doesn't sell this.", $"Name a product of the type {(int)type}.");
            else if (product.Price != price)
                Report(row, $"It shows the price {price}, but product {shopItem} costs {product.Price}.", "Write the same price in both places.");
            if (contents is { Count: 0 })
                Report(row, "There is nothing in this offer.", "Fill the column Reward.");
        }

        foreach (var row in Book.Rows<StoreDailySaleConfig>())
            MustSell(row, row.ShopItemId, ProductType.DailySale, row.Price);
        foreach (var row in Book.Rows<DoubleFlowerActivityConfig>())
            MustSell(row, row.ShopItemId, ProductType.DoubleFlower, row.Price, row.RewardItemList);
        foreach (var row in Book.Rows<GreenNotesConfig>())
            MustSell(row, row.ShopItemId, ProductType.GreenNotes, row.Price, row.RewardItemList);
        foreach (var row in Book.Rows<BeachPartyActivityBuildingSaleConfig>())
            MustSell(row, row.ShopItemId, ProductType.BeachPartyBuildings, row.Price, row.RewardItemList);
        foreach (var row in Book.Rows<BeachPartyActivitySaleConfig>())
            MustSell(row, row.ShopItemId, ProductType.BeachParty, row.Price, row.RewardItemList);
        foreach (var row in Book.Rows<LevelPropRushBundleConfig>())
            MustSell(row, row.ShopItemId, ProductType.PropRush, row.Price, row.RewardItemList);
        foreach (var row in Book.Rows<ServerSaleConfig>())
            MustSell(row, row.ShopItemId, ProductType.SpecialSale, row.Price, row.RewardItemList);
        foreach (var row in Book.Rows<HalloweenBundleConfig>().Where(row => row.ShopItemId > 0))
            MustSell(row, row.ShopItemId, ProductType.Halloween, row.Price, row.RewardItemList);
    }

    void CheckBeachParty()
    {
        var buildings = ById<DecorationBuildingConfig>(building => building.BuildingId);
        NoGaps(Book.Rows<BeachPartyActivityConfig>(), section => section.SectionId, "Section");
        foreach (var section in Book.Rows<BeachPartyActivityConfig>())
        {
            if (section.BuildingIdList.Count != section.BuildingPriceList.Count || !section.BuildingPriceList.Order().SequenceEqual(section.BuildingPriceList))
                Report(section, "Huts and prices don't go together.", "Write one price for each hut, each higher than the one before.");
            foreach (var hut in section.BuildingIdList)
                if (buildings.GetValueOrDefault(hut)?.OpenActivityLimit != section.SectionId)
                    Report(section, $"{hut} is no building of section {section.SectionId}.", "Its OpenActivityLimit must name this section.");
        }
    }

    void CheckPropRush()
    {
        NoGaps(Book.Rows<PropsRushConfig>(), day => day.Id, "Day", first: 0);
        foreach (var day in Book.Rows<PropsRushConfig>())
        {
            day.ParseData();
            if (day.MaxSection == 0 || day.MaxSection != day.m_SectionRewardDict.Count)
                Report(day, "Its sections and their rewards don't go together.", "Write both as 1,2#3,4 and equally long.");
        }
    }

    void CheckRestaurant(ActivityRestaurantConfig restaurant)
    {
        var path = MapConfigSet.PathOf(restaurant.MapId);
        var equipped = Book.Rows<ActivityUpgradeConfig>(path, ConfigConst.C_ActivityUpgradeTableName).Select(row => row.activityLevelId).ToHashSet();
        foreach (var level in Book.Rows<CopyConfig>(path, ConfigConst.C_LevelTableName).Where(level => !equipped.Contains(level.LevelId)))
            Report(level, "Nothing says how good the kitchen is in this level.", $"Add it to [equipment {restaurant.MapId}].");
    }
}

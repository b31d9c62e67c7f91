/*
 * Checks the tables of the events around the cooking levels: open rules, beach party, prop rush,
 * event restaurants, piggy banks, win streaks and level rushes. Check runs these one after the
 * other, and none depends on what another found. Most compare columns of a row that must fit
 * together, or follow an id into another table. CheckBoost is shared by win streaks and prop rush.
 */
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>The events that are fed by cooking levels can be played to their end, and every event's open rules are whole.</summary>
sealed class LevelEventLaws(TableBook book) : Laws(book)
{
    /// <summary>
    /// Rule 6 is the only one that may stand without a parameter.
    /// </summary>
    const int StarterPackRule = 6, LastRule = 7;

    // Super cook, double coins, instant cook, auto-serve
    static readonly int[] LastingBoosts = [1, 2, 3, 9];

    public override void Check()
    {
        CheckOpenRules();
        CheckBeachParty();
        CheckPropRush();
        foreach (var map in Book.Rows<ActivityRestaurantConfig>())
            CheckRestaurant(map);
        foreach (var bank in Book.Rows<PiggyBankActivityConfig>())
            CheckBank(bank);
        foreach (var streak in Book.Rows<WinStreakConfig>())
            streak.BuffReward.ForEach(boost => CheckBoost(streak, boost));
        foreach (var rush in Book.Rows<LevelRushConfig>().Where(static rush => rush.ParseTiers() is null))
            Report(rush, "Its tiers and their amounts don't go together.", "Write both as 1,2#3,4 and in the same shape.");
    }

    // The rows of events and offers share these two columns, but no type.
    void CheckOpenRules()
    {
        // Goes through rows of every type and skips those where Column finds no list of whole
        // numbers under either name. A rule's parameter stands at the same position as the rule,
        // and rule 6 takes up a position too: rules 6, 2 with a single parameter are reported,
        // because rule 2 looks for the second.
        foreach (var row in Book.Rows<object>())
            if (Column(row, "OpenType") is { } rules && Column(row, "OpenTypeParam") is { } parameters)
                foreach (var (i, rule) in rules.Index())
                    if (rule is < 1 or > LastRule || (rule != StarterPackRule && i >= parameters.Count))
                        Report(row, $"The open rule {rule} is unknown or lacks its parameter.",
                            "Write rules from 1 to 7, and an OpenTypeParam for each.");

        static List<int>? Column(object row, string name) => row.GetType().GetProperty(name)?.GetValue(row) as List<int>;
    }

    void CheckBank(PiggyBankActivityConfig bank)
    {
        if (bank.RewardDown <= 0 || bank.RewardDown >= bank.RewardUp)
            Report(bank, "RewardDown must lie between 0 and RewardUp.", "Let the bank open before it is full.");
        // The pattern wants exactly two numbers, the first above 0. 5, 5 passes; 0, 5 and 9, 5 and
        // a lone 5 are reported.
        if (bank.RandomDropDiamond is not [> 0 and var low, var high] || low > high)
            Report(bank, "Its drop is no range.", "Write two numbers above 0, the smaller first.");
        // MustSell reports a wrong product itself and gives null, so prices are compared only for
        // a product of the right type.
        if (MustSell(bank, ById<ShopConfig>(static product => product.Id), bank.ShopItemId) is { } product
            && product.Price != bank.Price)
            Report(bank, $"It shows the price {bank.Price}, but product {bank.ShopItemId} costs {product.Price}.",
                "Write the same price in both places.");
    }

    void CheckBoost(object row, int boost)
    {
        if (!LastingBoosts.Contains(boost))
            Report(row, $"{boost} is no boost that lasts a whole level.", "Name 1, 2, 3 or 9.");
    }

    void CheckBeachParty()
    {
        var buildings = ById<DecorationBuildingConfig>(building => building.BuildingId);
        NoGaps(Book.Rows<BeachPartyActivityConfig>(), section => section.SectionId, "Section");
        foreach (var section in Book.Rows<BeachPartyActivityConfig>())
        {
            // Dropping prices of 0 or less and repeats, then sorting, must change nothing. 10, 20,
            // 20 shrinks to 10, 20 and is reported, and so is 20, 10.
            if (section.BuildingIdList.Count != section.BuildingPriceList.Count ||
                !section.BuildingPriceList.Where(static price => price > 0).Distinct().Order().SequenceEqual(section.BuildingPriceList))
                Report(section, "Huts and prices don't go together.",
                    "Write one price for each hut, each higher than the one before.");
            // An unknown hut gives null here, which equals no section, so it is reported too.
            foreach (var hut in section.BuildingIdList)
                if (buildings.GetValueOrDefault(hut)?.OpenActivityLimit != section.SectionId)
                    Report(section, $"{hut} is no building of section {section.SectionId}.",
                        "Its OpenActivityLimit must name this section.");
        }
    }

    void CheckPropRush()
    {
        // Days are counted from 0, unlike the sections of the beach party, which start at 1.
        NoGaps(Book.Rows<PropsRushConfig>(), day => day.Id, "Day", first: 0);
        foreach (var day in Book.Rows<PropsRushConfig>())
        {
            // Must come first: the sections, rewards and props read below are its result.
            day.ParseData();
            if (day.MaxSection == 0 || day.MaxSection != day.m_SectionRewardDict.Count)
                Report(day, "Its sections and their rewards don't go together.", "Write both as 1,2#3,4 and equally long.");
            foreach (var target in day.m_SectionPropsDict.Values)
                CheckBoost(day, target.m_ResourceId);
        }
    }

    void CheckRestaurant(ActivityRestaurantConfig restaurant)
    {
        var path = MapConfigSet.PathOf(restaurant.MapId);
        var equipped = Book.Rows<ActivityUpgradeConfig>(path, ConfigConst.C_ActivityUpgradeTableName)
            .Select(row => row.activityLevelId).ToHashSet();
        // For a level without such a row, LevelOf in KitchenLaws falls back on the ordinary
        // upgrade steps.
        foreach (var level in Book.Rows<CopyConfig>(path, ConfigConst.C_LevelTableName)
            .Where(level => !equipped.Contains(level.LevelId)))
            Report(level, "Nothing says how good the kitchen is in this level.", $"Add it to [equipment {restaurant.MapId}].");
    }
}

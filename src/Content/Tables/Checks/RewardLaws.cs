/*
 * Checks every row that hands out rewards. Check first fills the resources dictionary by id, then
 * turns the text or the paired lists of each table into Proceeds and passes them to CheckReward,
 * which looks the ids up there. Each call says with byServer whether the server pays that reward;
 * if not, spin energy and apples are reported. CheckOffers does the same for the offers beside
 * events, with further rules for double petals and shared products. A finding goes to Report and
 * the walk goes on, so one run shows them all.
 */
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>Rewards name things that exist, and the server's own currencies stand only where the server pays them.</summary>
sealed class RewardLaws(TableBook book) : Laws(book)
{
    const int Hour = 3600;

    /// <summary>
    /// Filled at the start of Check and only read afterwards. CheckReward needs it complete, or it
    /// would call real resources unknown.
    /// </summary>
    readonly Dictionary<int, ResourceConfig> resources = [];

    public override void Check()
    {
        // Assigning by index lets a later row with the same id replace the earlier one, where Add
        // would throw.
        foreach (var resource in Book.Rows<ResourceConfig>())
            resources[resource.Id] = resource;

        foreach (var line in Book.Rows<TaskLineConfig>())
        {
            CheckReward(line, Proceeds.Parse(line.rewards), byServer: false);
            if (Proceeds.Parse(line.rewards).Count > 3)
                Report(line, "A task box shows at most three things.", "Take some out.");
        }
        // The Where runs over the finished pairs, so its index i must still match RewardTypeList.
        // Entries of another type than 0 are skipped, while one beyond the end of the type list
        // counts as 0 and is checked.
        foreach (var day in Book.Rows<Day7BonusRewardConfig>())
            CheckReward(day, Proceeds.FromList(day.RewardIdList, day.RewardCountList)
                .Where((_, i) => day.RewardTypeList.ElementAtOrDefault(i) == 0), byServer: false);
        // The rewards of all tiers are checked as one flat row. Where ParseTiers gives null, there
        // is nothing to check.
        foreach (var rush in Book.Rows<LevelRushConfig>())
            CheckReward(rush, rush.ParseTiers()?.SelectMany(tier => tier) ?? [], byServer: false);
        foreach (var day in Book.Rows<PropsRushConfig>())
            CheckReward(day, Proceeds.Parse(day.RewardList), byServer: false);
        foreach (var step in Book.Rows<LevelPassGuideRewardConfig>())
            CheckReward(step, Proceeds.FromList(step.RewardIdList, step.RewardCountList), byServer: false);
        foreach (var item in Book.Rows<ShopDailySaleConfig>(GameConfigManager.Path, ConfigConst.C_ShopDailyBundleTableName))
            CheckReward(item, Proceeds.Parse(item.Content), byServer: false);
        foreach (var (row, reward) in CollectionActivityLaws.Rewards(Book))
            CheckReward(row, reward, byServer: false);

        // From here on the server pays, so spin energy and apples may stand in these rows. The
        // same row type came up above under another table name, and there they may not.
        foreach (var item in Book.Rows<ShopDailySaleConfig>(GameConfigManager.Path, ConfigConst.C_ShopDailySaleTableName))
            CheckReward(item, Proceeds.Parse(item.Content), byServer: true);
        foreach (var level in Book.Rows<DecorationHomeLevel>())
            CheckReward(level, Proceeds.Parse(level.LevelupReward), byServer: true);
        foreach (var bonus in Book.Rows<DailyTaskBonusConfig>())
            CheckReward(bonus, Proceeds.Parse(bonus.Bonus), byServer: true);
        foreach (var task in Book.Rows<DailyTaskConfig>())
            CheckReward(task, [new Proceeds(task.Reward, task.RewardCount)], byServer: true);
        foreach (var bundle in Book.Rows<BundleConfig>())
            CheckReward(bundle, Proceeds.FromList(bundle.BundleItemList, bundle.BundleItemCountList), byServer: true);
        foreach (var offer in Book.Rows<SpecialOfferConfig>())
            CheckReward(offer, Proceeds.FromList(offer.RewardItemList, offer.RewardItemCountList), byServer: true);
        foreach (var bundle in Book.Rows<MoreguestBundleConfig>())
            CheckReward(bundle, Proceeds.FromList(bundle.RewardItemList, bundle.RewardItemCountList), byServer: true);
        CheckOffers();
        foreach (var video in Book.Rows<AdBonusConfig>())
        {
            // A min below 1 is checked as 1, so the rule about amounts can't fire for a video.
            CheckReward(video, [new Proceeds(video.rewardid, Math.Max(1, video.min))], byServer: true);
            // With byServer true CheckReward lets apples pass, so videos need this rule of their
            // own.
            if (video.rewardid == ConstDefine.RESOURCE_FRIEND_COIN_ID)
                Report(video, "The server holds the apples, and it pays none for a video.", "Give something else.");
            if (video.rewardid == ConstDefine.RESOURCE_SPIN_ENERGY_ID && video.min != video.max)
                Report(video, "Game and server must agree on a video's spin energy.", "Give min and max the same value.");
        }
    }

    /// <summary>Of the offers beside events, the server pays only the double flower bundle, and it knows only the product.</summary>
    void CheckOffers()
    {
        // The row without a product holds a building.
        foreach (var offer in Book.Rows<OfferConfig>().Where(offer => offer is not HalloweenBundleConfig { ShopItemId: 0 }))
        {
            // Decides two things below: whether server currencies may be given, and whether double
            // petals may.
            var isDoubleFlower = offer is DoubleFlowerActivityConfig;
            CheckReward(offer, LinesOf(offer), byServer: isDoubleFlower);
            // These offers have a second pair of lists that LinesOf doesn't read.
            if (offer is GreenNotesConfig notes)
                CheckReward(offer, Proceeds.FromList(notes.ExtraRewardItemList, notes.ExtraRewardItemCountList), byServer: false);
            if (!isDoubleFlower && offer.RewardItemList.Contains(ConstDefine.RESOURCE_BUFF_FLOWER_DOUBLE))
                Report(offer, "Double petals do nothing while their own offer is closed.", "Give something else.");
        }
        // Rows that share a product must give the same things in the same order as the first of
        // them. If the second of three rows differs, only that one is reported.
        foreach (var rows in Book.Rows<DoubleFlowerActivityConfig>().GroupBy(offer => offer.ShopItemId))
            foreach (var offer in rows.Where(offer => !LinesOf(offer).SequenceEqual(LinesOf(rows.First()))))
                Report(offer, $"The server pays product {rows.Key} by its first row, which holds other things.",
                    "Give this row its own product.");

        static List<Proceeds> LinesOf(OfferConfig offer) => Proceeds.FromList(offer.RewardItemList, offer.RewardItemCountList);
    }

    /// <summary>
    /// The row serves only as the place to report. The rules don't exclude each other, so one line
    /// of a reward can bring several reports.
    /// </summary>
    void CheckReward(object row, IEnumerable<Proceeds> reward, bool byServer)
    {
        foreach (var line in reward)
        {
            // Whole division makes 99 out of every id from 990000 to 999999. Those are refused
            // even when they stand in the resource table.
            if (!resources.ContainsKey(line.m_ResourceId) || line.m_ResourceId / 10_000 == 99)
                Report(row, $"Nobody can be given {line.m_ResourceId}.", "Use a resource of resources.txt.");
            if (line.m_Amount <= 0)
                Report(row, $"A reward of {line.m_Amount} is none.", "Write how much there is.");
            // 5400 seconds are reported, as 5400 % 3600 leaves 1800, and 7200 pass. Up to 3600
            // seconds anything passes.
            if (line is (ConstDefine.RESOURCE_INFINITY_ENERGY_ID, > Hour and var seconds) && seconds % Hour != 0)
                Report(row, "Free cooking of more than an hour shows its whole hours only.", "Give whole hours.");
            if (!byServer && line.m_ResourceId is (ConstDefine.RESOURCE_SPIN_ENERGY_ID or ConstDefine.RESOURCE_FRIEND_COIN_ID))
                Report(row, "The server holds spin energy and apples, and it doesn't pay this reward: they would vanish.",
                    "Give something else.");
        }
    }
}

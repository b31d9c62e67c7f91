/*
 * Checks that the common tables have the row numbers, list lengths and links between rows that the
 * program counts on. Check runs Complete for tables whose last number is fixed and NoGaps for
 * those that may grow, then five methods for cooking, products, bonuses, videos and daily tasks.
 * These read their rows from the book and share no results, so none depends on another having run.
 * Several checks let an empty table pass, because a report needs a row to point at.
 */
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>The common tables are whole: no gaps where the program counts, no list too short, no link into nothing.</summary>
sealed class CommonLaws(TableBook book) : Laws(book)
{
    const int Boosts = 9, Combos = 5, Tiers = 10, Reminders = 5, Days = 7, TreeLevels = 9;
    /// <summary>
    /// Coins is a place in PassWeight, while Burning and Everything are places in FailWeight.
    /// CheckCooking compares across the two lists, so a change in the order of either needs a
    /// change here.
    /// </summary>
    const int Coins = 0, Burning = 2, Everything = 4; // places in the weights of a tier

    public override void Check()
    {
        Complete(Book.Rows<BoostConfig>(), boost => boost.Id, "Boost", Boosts);
        Complete(Book.Rows<ComboConfig>(), combo => combo.Id, "Combo", Combos);
        Complete(Book.Rows<PlayerTierConfig>(), tier => tier.Tier, "Player tier", Tiers);
        Complete(Book.Rows<NotificationConfig>(), reminder => reminder.Id, "Reminder", Reminders);
        // The friend tree and the candy building share this row type, so path and table name
        // choose which table is read.
        Complete(Book.Rows<DecorationBuildingLevelConfig>(DecorationConfigManager.Path, ConfigConst.C_FriendTreeLevelTableName),
            level => level.Level, "Tree level", TreeLevels);
        Complete(Book.Rows<DecorationBuildingLevelConfig>(DecorationConfigManager.Path, ConfigConst.C_CandyBuildingLevelTableName),
            level => level.Level, "Candy level", TreeLevels);
        NoGaps(Book.Rows<ShopConfig>(), product => product.Id, "Product");
        NoGaps(Book.Rows<DecorationHomeLevel>(), level => level.HomeLevel, "Home level");
        NoGaps(Book.Rows<TaskLineConfig>(), line => line.Id, "Task line");
        NoGaps(Book.Rows<WorldConfig>(), world => world.WorldId, "World");
        NoGaps(Book.Rows<WorldMapConfig>(), map => map.MapId, "Restaurant");

        CheckCooking();
        CheckProducts();
        CheckBonuses();
        CheckVideos();
        CheckDailyTasks();
    }

    void Complete<T>(IEnumerable<T> rows, Func<T, int> number, string name, int last) where T : notnull
    {
        var all = rows.ToList();
        NoGaps(all, number, name);
        // NoGaps looks for holes, this for a wrong end: boosts 1 to 8 have no hole, but their
        // highest number isn't 9. The count is asked first because Max throws on an empty list of
        // numbers.
        if (all.Count > 0 && all.Max(number) != last)
            Report(all[^1], $"{name}s go from 1 to {last}.", "Add or take out rows: the program counts on that number.");
    }

    void CheckCooking()
    {
        // Equal steps pass, as sorting leaves them where they are: 20, 20, 50 is accepted, 50, 20,
        // 10 is not.
        foreach (var customer in Book.Rows<CustomerTypeConfig>())
            if (customer.PatientSteps.Count != 3 || customer.DecPatienceSpeed.Count != 3
                || !customer.PatientSteps.Order().SequenceEqual(customer.PatientSteps))
                Report(customer, "Guests have three moods.", "Write three steps from low to high, and three speeds.");
        foreach (var tier in Book.Rows<PlayerTierConfig>())
        {
            // The lengths come first, so that the next branch can index the lists. There, goals of
            // 20, 40, 40 with ways to lose of 10, 0, 5, 0, 0 are reported: 5 + 0 and 20 are both
            // above 0, so the two could be drawn together.
            if (tier.ModeWeight.Count != 2 || tier.PassWeight.Count != 3 || tier.FailWeight.Count != 5)
                Report(tier, "A tier has 2, 3 and 5 weights for ends, goals and ways to lose.", "Write as many; 0 is never drawn.");
            else if (tier.FailWeight[Burning] + tier.FailWeight[Everything] > 0 && tier.PassWeight[Coins] > 0)
                Report(tier, "Goals in coins could meet the rule that nothing may burn.", "Make the third and fifth weight 0, or that of coins.");
            if (tier.MinDensity < 1 || tier.MaxDensity > 3)
                Report(tier, "Guests wish for one to three things.", "Keep the density between 1 and 3.");
        }
        foreach (var difficulty in Book.Rows<DynamicTimelineConfig>())
            if (difficulty.PlayerTierIncControl.Count != Tiers - 1)
                Report(difficulty, $"{Tiers} tiers have {Tiers - 1} steps between them.", "Write as many entries in PlayerTierIncControl.");
    }

    void CheckProducts()
    {
        var products = ById<ShopConfig>(product => product.Id);
        foreach (var bundle in Book.Rows<BundleConfig>())
            MustSell(bundle, products, bundle.ShopItemId);
        foreach (var offer in Book.Rows<SpecialOfferConfig>())
            MustSell(offer, products, offer.ShopItemId);
        foreach (var bundle in Book.Rows<MoreguestBundleConfig>())
            MustSell(bundle, products, bundle.ShopItemId);
        // However many products share a name, one report is made for it, on the last of them.
        foreach (var same in products.Values.GroupBy(product => product.Product_Id).Where(same => same.Count() > 1))
            Report(same.Last(), $"\"{same.Key}\" is the name of another product, too.", "Every product needs a Product_Id of its own.");

        // If there is no product 14, the pattern doesn't match and nothing is reported here.
        if (products.GetValueOrDefault(14) is { } pack && pack.ProductType != (int)ProductType.SpinEnergyPack)
            Report(pack, "Product 14 is what the wheel offers when it runs dry.", "Make it a spin energy pack (SpinEnergyPack).");
        // A boost is covered as soon as one bundle has it as OriginalItem. A missing row has no
        // place of its own, so the first bundle carries the report.
        foreach (var boost in (int[])[ConstDefine.RESOURCE_MORE_CUSTOMERS_ID, ConstDefine.RESOURCE_MORE_TIME_ID,
            ConstDefine.RESOURCE_RESURGENCE_ID])
            if (Book.Rows<MoreguestBundleConfig>().ToList() is { Count: > 0 } bundles
                && bundles.TrueForAll(bundle => bundle.OriginalItem != boost))
                Report(bundles[0], $"No fail bundle stands for boost {boost}.", "Add a row for it.");
    }

    void CheckBonuses()
    {
        var days = ById<Day7BonusRewardConfig>(day => day.Id);
        var rounds = ById<Day7BonusConfig>(round => round.Id);
        foreach (var round in rounds.Values)
        {
            // The next round is looked up among the rounds themselves, so a round may lead back to
            // an earlier one and the bonus can go round in a circle.
            MustExist(round, rounds, round.NextId, "round");
            if (round.RewardIdList.Count != Days)
                Report(round, $"A round has {Days} days.", $"Name {Days} rewards.");
            foreach (var day in round.RewardIdList)
                MustExist(round, days, day, "day");
        }

        var steps = ById<LevelPassGuideRewardConfig>(step => step.Id);
        foreach (var pass in Book.Rows<LevelPassGuideConfig>())
        {
            // Reward and level belong together by their place in the two lists. Equal levels pass:
            // 5, 10, 10 is in order, 10, 5 is not.
            if (pass.RewardIdList.Count != pass.RewardUnlockLevelIdList.Count
                || !pass.RewardUnlockLevelIdList.Order().SequenceEqual(pass.RewardUnlockLevelIdList))
                Report(pass, "Rewards and levels of the pass don't go together.", "Write one level for each reward, lowest first.");
            foreach (var step in pass.RewardIdList)
                MustExist(pass, steps, step, "reward");
        }
    }

    void CheckVideos()
    {
        var bonuses = ById<AdBonusConfig>(bonus => bonus.id);
        foreach (var video in Book.Rows<AdRewardConfig>())
        {
            foreach (var bonus in video.bonus)
                MustExist(video, bonuses, bonus, "video bonus");
            // A single bonus needs no weight, since there is nothing to choose. One bonus without
            // weights passes, three bonuses with two weights are reported.
            if (video.bonus.Count > 1 && video.bonus.Count != video.bonusWeight.Count)
                Report(video, "Each of several bonuses needs a weight.", "Write as many weights as bonuses.");
        }
    }

    void CheckDailyTasks()
    {
        var tasks = Book.Rows<DailyTaskConfig>().ToList();
        for (var category = 1; tasks.Count > 0 && category <= 5; category++)
            if (tasks.TrueForAll(task => task.Category != category))
                Report(tasks[0], $"The day's task {category} has nothing to choose from.", $"Add a task of category {category}.");
        if (tasks.Count > 0 && tasks.TrueForAll(task => task.Id != 1))
            Report(tasks[0], "Task 1 is everybody's first.", "Give a simple task the id 1.");
        // FirstOrDefault gives null for an empty table, which the pattern doesn't match, so a
        // report needs a first row with another id.
        if (Book.Rows<DailyTaskBonusConfig>().FirstOrDefault() is { Id: not 1 } bonus)
            Report(bonus, "The bonus of the day is row 1.", "Give it the id 1.");
    }
}

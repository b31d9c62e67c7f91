namespace Dwellory;

/// <summary>After each loss in a row one more thing gets easier.</summary>
public sealed partial class TimelineManager
{
    const int MostSteps = 5;

    delegate void EasingStep(CopyConfig level, List<TimelineCustomerInfo> guests);

    // The third, fourth and fifth step, by what the level counts. Before them the customers come in another order.
    static readonly EasingStep[] coins = [MorePatience, LaterGuests, MoreGuests];
    static readonly EasingStep[] likes = [MorePatience, LaterGuests, FewerWishes];
    static readonly EasingStep[] timedCoins = [MorePatience, RicherWishes, EarlierGuests];
    static readonly EasingStep[] timedDishes = [MorePatience, SimplerWishes, EarlierGuests];
    static readonly EasingStep[] timedLikes = [MorePatience, FewerWishes, EarlierGuests];

    /// <summary>Eases a level by the losses in a row. Both are copies and are changed in place.</summary>
    public void AdjustLevelConfigAndTimeline(CopyConfig levelConfig, TimelineConfig timeline)
    {
        var losses = getStorageTimelineState(LevelIds.MapOf(levelConfig.LevelId)).FailCount;
        if (levelConfig.WinRateCount < 1)
            return;
        try
        {
            for (var step = 1; step <= Math.Min(losses, MostSteps); step++)
                if (step > 2)
                    StepsOf(levelConfig)[step - 3](levelConfig, timeline.Infos);
                // The lesson about combos comes again after a loss and needs its first three customers.
                else if (!GameGuideManager.Instance.IsComboGuideLevel(levelConfig.LevelId))
                    Shuffle(timeline.Infos);
        }
        catch (Exception error)
        {
            BIManager.Instance.SendException(error, 0);
        }
    }

    static EasingStep[] StepsOf(CopyConfig level) => ((GamePassTypeEnum)level.LevelPassType, level.TimeOut > 0) switch
    {
        (GamePassTypeEnum.E_Happy, false) => likes,
        (_, false) => coins,
        (GamePassTypeEnum.E_Dish, true) => timedDishes,
        (GamePassTypeEnum.E_Happy, true) => timedLikes,
        (_, true) => timedCoins,
    };

    static void Shuffle<T>(List<T> items) => Stage.Random.Shuffle(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(items));

    static void MorePatience(CopyConfig level, List<TimelineCustomerInfo> guests)
    {
        const int more = 3;
        level.OverlappedDefaultPatience += more;
        // The copy shares its lists with the table's row.
        level.PatientTime = level.PatientTime.ConvertAll(static seconds => seconds + more);
    }

    static void LaterGuests(CopyConfig level, List<TimelineCustomerInfo> guests) => guests.ForEach(static guest => guest.Time++);

    static void EarlierGuests(CopyConfig level, List<TimelineCustomerInfo> guests) =>
        guests.ForEach(static guest => guest.Time = Math.Max(0.5f, guest.Time - 0.5f));

    static void MoreGuests(CopyConfig level, List<TimelineCustomerInfo> guests) => guests.AddRange([guests[0].Clone(), guests[1].Clone()]);

    /// <summary>One in three customers wishes for one thing less, if the turn finds those who wish for several.</summary>
    static void FewerWishes(CopyConfig level, List<TimelineCustomerInfo> guests)
    {
        var waited = 0;
        foreach (var guest in guests)
            if (++waited > 2 && guest.Foods.Count >= 2)
            {
                guest.Foods.RemoveAt(guest.Foods.Count - 1);
                waited -= 3;
            }
    }

    static void SimplerWishes(CopyConfig level, List<TimelineCustomerInfo> guests) =>
        ChangeWishes(level, guests, static group => group.Ancestors);
    static void RicherWishes(CopyConfig level, List<TimelineCustomerInfo> guests) =>
        ChangeWishes(level, guests, static group => group.Children);

    /// <summary>Two of three customers change one of their wishes for a related one, if the player knows it.</summary>
    static void ChangeWishes(CopyConfig level, List<TimelineCustomerInfo> guests, Func<FoodGroupConfig, List<int>> relatives)
    {
        var map = Config.Maps.MapConfigDict[LevelIds.MapOf(level.LevelId)];
        var (budget, waited) = (0, 0);
        foreach (var guest in guests)
        {
            if (++waited >= 3)
            {
                waited -= 3;
                budget += 2;
            }
            if (budget < 1)
                continue;
            for (var i = 0; i < guest.Foods.Count; i++)
            {
                if (map.FoodGroupConfigs.Find(row => row.Id == guest.Foods[i]) is not { } group
                    || relatives(group) is not { Count: > 0 } choice)
                    continue;
                var drawn = choice[Stage.Random.Next(choice.Count)];
                if (map.GetFoodConfigByFoodId(drawn) is { } food && level.LevelId >= food.UnlockLevel)
                {
                    guest.Foods[i] = drawn;
                    budget--;
                }
                break;
            }
        }
    }
}

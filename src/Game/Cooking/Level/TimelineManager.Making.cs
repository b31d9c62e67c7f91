/*
 * Creates goals and customers for levels that the tables leave out. GenerateLevelConfig reuses the
 * map's saved level if its id fits; otherwise MakeLevel draws a new one from the row of the
 * player's tier and calls GenerateTimelineConfig for the customers, whose foods set a coin goal.
 * There generateBuckets shares the foods out among the customers, and Menu picks which foods they
 * are. MakeLevel saves the customers as JSON, and later calls for the same level read them back
 * instead of drawing again.
 */
using System.Text.Json;

namespace Dwellory;

/// <summary>
/// Makes levels beyond the written ones out of the ranges of the player's tier. The latest of each map is kept in the save,
/// so that a lost level can be played again as it was.
/// </summary>
public sealed partial class TimelineManager
{
    // A level against the clock: the first customers need some time to come in.
    const float SecondsToComeIn = 6;

    public CopyConfig GenerateLevelConfig(MapConfigSet set, int levelId, Dictionary<int, int> foodLevels)
    {
        getStorageTimelineState(set.MapId).LevelId = levelId;
        var made = getStorageTimelineLevelData(set.MapId);
        if (made.LevelId != levelId)
            MakeLevel(made, set, levelId, foodLevels);
        // The row carries no customer count or ranges: GenerateTimelineConfig finds the saved
        // customers before it would look for them. WinRateCount must be at least 1, or
        // AdjustLevelConfigAndTimeline would ease nothing.
        return new CopyConfig
        {
            LevelId = levelId,
            MapId = set.MapId.ToString(),
            LevelPassType = made.LevelPassType,
            LevelFailType = made.LevelFailType,
            LevelPassValue = made.LevelPassValue,
            TimeOut = made.Timeout,
            OverlappedDefaultPatience = made.Patience,
            WinRateCount = 1,
            ComeInOrder = true,
        };
    }

    void MakeLevel(StorageTimelineLevelData made, MapConfigSet set, int levelId, Dictionary<int, int> foodLevels)
    {
        // Asked before Clear, so that a missing row throws while the saved customers are still
        // there.
        var tier = GetPlayerTierConfig(set.MapId) ??
            throw new InvalidOperationException(
                $"Level {levelId} can't be made: the tables have no row for players of tier {GetPlayerTier(set.MapId)}.");
        made.Clear();
        made.LevelId = levelId;
        var isTimed = Utils.RandomByWeight(tier.ModeWeight) > 0;
        made.LevelPassType = Utils.RandomByWeight(tier.PassWeight);
        made.LevelFailType = Utils.RandomByWeight(tier.FailWeight);
        var density = Draw(tier.MinDensity, tier.MaxDensity);
        made.CustomerCount = Stage.Random.Next(tier.MinCustomerCount, tier.MaxCustomerCount + 1);
        made.FoodCount = (int)MathF.Round(density * made.CustomerCount);
        made.Patience = Stage.Random.Next(tier.MinPatience, tier.MaxPatience + 1);
        made.Spawn = Draw(tier.MinSpawn, tier.MaxSpawn);
        // Reads the counts and the spawn set above. The old Timeline must be gone by now, or the
        // early return would hand back another level's customers.
        var guests = GenerateTimelineConfig(levelId, null);
        var passType = (GamePassTypeEnum)made.LevelPassType;
        if (isTimed)
        {
            made.Timeout = Stage.Random.Next(tier.MinTimeout, tier.MaxTimeout);
            // Customers that fit into the time: 126 seconds at 5 seconds each give 120 / 5 = 24. A
            // coin goal then goes round the made customers, so of 10 the first 4 count three times
            // and the others twice.
            var count = (int)MathF.Floor((made.Timeout - SecondsToComeIn) / MathF.Max(tier.TimeCoefficient, made.Spawn));
            made.LevelPassValue = passType switch
            {
                GamePassTypeEnum.E_Happy => count,
                GamePassTypeEnum.E_Dish => (int)(density * count),
                GamePassTypeEnum.E_Coin =>
                    CoinGoal(Enumerable.Range(0, Math.Max(0, count)).Select(i => guests.Infos[i % guests.Infos.Count])),
                _ => 0,
            };
        }
        else
            made.LevelPassValue = passType switch
            {
                GamePassTypeEnum.E_Happy => made.CustomerCount,
                GamePassTypeEnum.E_Dish => made.FoodCount,
                GamePassTypeEnum.E_Coin => CoinGoal(guests.Infos),
                _ => 0,
            };
        // Saved before StartCollection eases its own copy, so each retry starts from the same
        // customers and is eased by the current losses.
        made.Timeline = JsonSerializer.Serialize(guests);

        int CoinGoal(IEnumerable<TimelineCustomerInfo> served)
        {
            var price = served.SelectMany(static guest => guest.Foods)
                .Sum(food => FoodHelper.Instance.GetFoodPrice(set, levelId, food, foodLevels, true));
            // Starts at 14 for 6 foods and grows by 6 with each further one, so 20 foods give 98.
            var combos = made.FoodCount >= 6 ? 6 * made.FoodCount - 22 : 0;
            var pace = density / made.Spawn;
            var share = pace >= 1.5f ? 1 : pace >= 1 ? 0.75f : pace >= 0.5f ? 0.4f : 0;
            // Rounds down to a multiple of 5. A price of 400 with tips of 0.25 gives 500; 98
            // combos at a coefficient of 1 and a share of 0.75 add 73.5, and 573 becomes 570.
            return (int)(price * (1 + tier.TipsCoefficient) + combos * tier.ComboCoefficient * share) / 5 * 5;
        }
    }

    /// <summary>The customers of a level that no table has, by its row or else by what was made for it.</summary>
    public TimelineConfig GenerateTimelineConfig(int levelId, CopyConfig? copyConfig)
    {
        var map = Config.Maps.MapConfigDict[LevelIds.MapOf(levelId)];
        var made = getStorageTimelineLevelData(map.MapId);
        if (made.LevelId == levelId && made.Timeline is { Length: > 0 } kept)
            return JsonSerializer.Deserialize<TimelineConfig>(kept)!;

        // What is drawn here for a given row is not saved, so a further call draws again.
        var (customers, foods, spawn) = copyConfig is null
            ? (made.CustomerCount, made.FoodCount, made.Spawn)
            : (copyConfig.CustomerCount,
               (int)MathF.Round(Draw(copyConfig.MinDensity, copyConfig.MaxDensity) * copyConfig.CustomerCount),
               Draw(copyConfig.MinSpawn, copyConfig.MaxSpawn));
        getStorageTimelineState(map.MapId).LevelId = levelId;
        // Called for its side effect: a player without a tier gets the first one.
        GetPlayerTierConfig(map.MapId);
        var menu = new Menu(map, levelId, copyConfig?.FoodWeightFix ?? "");
        return new TimelineConfig
        {
            LevelId = levelId,
            Infos = [.. generateBuckets(customers, foods)
                .Select(count => new TimelineCustomerInfo { Time = spawn, Foods = [.. menu.Draw(count)] })],
        };
    }

    /// <summary>How many foods each customer wishes for: one to three, in random order.</summary>
    static List<int> generateBuckets(int customers, int foods)
    {
        // Customers and foods are both fixed, so the number of ones settles the rest. 10 customers
        // and 17 foods allow 3 to 6 ones; 4 ones leave 5 twos and 1 three, and 4 + 10 + 3 = 17.
        // The sums need foods to lie between one and three times customers.
        var least = Math.Max(0, 2 * customers - foods);
        var most = (3 * customers - foods) / 2;
        var ones = most > least ? Stage.Random.Next(least, most) : least;
        List<int> counts =
        [
            .. Enumerable.Repeat(1, ones),
            .. Enumerable.Repeat(2, Math.Max(0, 3 * customers - foods - 2 * ones)),
            .. Enumerable.Repeat(3, Math.Max(0, ones + foods - 2 * customers)),
        ];
        Shuffle(counts);
        return counts;
    }

    static float Draw(float least, float most) => least + (most - least) * Stage.Random.NextSingle();

    /// <summary>What a kitchen offers in a level, and how often each dish is wished for.</summary>
    sealed class Menu
    {
        readonly List<(int Weight, List<(int Food, int Weight)> Foods)> groups = [];

        public Menu(MapConfigSet map, int levelId, string weightFix)
        {
            var fixes = ParseFixes(weightFix);
            var known = map.FoodConfigs.Where(food => food.UnlockLevel <= levelId && food.Servable >= 1)
                .Select(food => map.FoodGroupConfigs.Find(row => row.Id == food.Id)).OfType<FoodGroupConfig>();
            // The first row's fix counts twice, for the whole group and for its own food; another
            // row's fix shifts only its food's weight within the group.
            foreach (var group in known.GroupBy(static row => row.GroupId))
                groups.Add((group.First().GroupWeight + FixOf(group.First()), [.. group.Select(row => (row.Id, row.Weight + FixOf(row)))]));

            int FixOf(FoodGroupConfig row) => fixes.GetValueOrDefault(row.Name);
        }

        public IEnumerable<int> Draw(int count)
        {
            for (; count > 0; count--)
            {
                // First a group by weight, then a food within it. Nothing is taken out, so a
                // customer can wish for the same food twice.
                var foods = groups[Utils.RandomByWeight([.. groups.Select(static group => group.Weight)])].Foods;
                yield return foods[Utils.RandomByWeight([.. foods.Select(static food => food.Weight)])].Food;
            }
        }

        /// <summary>
        /// The text soup,3#tea,-2 adds 3 for soup and takes 2 from tea. Pieces without a comma are
        /// skipped; a name given twice or a value that is no number throws.
        /// </summary>
        static Dictionary<string, int> ParseFixes(string text) => text.Split('#')
            .Select(static part => part.Split(','))
            .Where(static part => part.Length >= 2)
            .ToDictionary(static part => part[0], static part => int.Parse(part[1]));
    }
}

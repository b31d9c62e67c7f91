using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>
/// Makes the tables of one restaurant out of its description: what there is to eat, where it stands, what cooks it, what
/// can be upgraded and what the guests of each level wish for. Recipes, groups and node names follow from that.
/// </summary>
sealed class KitchenTables(int map, TableSources sources, TableBook book, TextBook texts, RowReader reader)
{
    const int TopLevel = 2;

    /// <summary>What a kind of food may do, in the letters of the game's table.</summary>
    static readonly Dictionary<string, string> Letters = new()
    {
        ["raw"] = "b", // goes on a machine
        ["cooked"] = "", // comes off a machine and on a plate
        ["burnt"] = "d",
        ["base"] = "c", // lies on the plate before anything else
        ["topping"] = "c", // joins others on a plate
        ["begun"] = "c", // a dish that nobody wishes for yet
        ["dish"] = "ce", // takes more parts and can be served
        ["drink"] = "f", // comes ready out of a machine
    };

    readonly string path = MapConfigSet.PathOf(map);
    readonly Dictionary<int, Food> foods = sources.Rows($"food {map}").Select(row => new Food(row)).ToDictionary(food => food.Id);

    /// <summary>A line of the table [food].</summary>
    sealed record Food(TextRow Line)
    {
        public int Id { get; } = Line.Number("id");
        public string Kind { get; } = Line.Text("kind");
        public List<int> Parts { get; } = Line.Numbers("made of");
        public int From { get; } = Line.Number("from");
        public string Letter { get; } = Line.Text("letter");
        public bool IsWish => Kind is "dish" or "drink";
        public bool IsOnPlate => Kind is "dish" or "begun";
    }

    public void Write()
    {
        foreach (var table in (string[])[
            ConfigConst.C_LevelTableName, ConfigConst.C_FoodTableName, ConfigConst.C_FoodGroupTableName, ConfigConst.C_DecorationTableName,
            ConfigConst.C_TimelineTableName, ConfigConst.C_TrayRegionTableName, ConfigConst.C_DishRegionTableName, ConfigConst.C_CookRegionTableName,
            ConfigConst.C_UnlockRegionTableName, ConfigConst.C_FormulaTableName, ConfigConst.C_UpgradeTableName])
            book.Table(path, table);

        foreach (var food in foods.Values.OrderBy(food => food.Parts.Count))
            AddFood(food);
        foreach (var row in sources.Rows($"place {map}"))
            AddPlace(row);
        foreach (var row in sources.Rows($"machine {map}"))
            AddMachine(row);
        foreach (var row in sources.Rows($"upgrade {map}"))
            AddUpgrade(row);
        foreach (var row in sources.Rows($"furnishing {map}"))
            AddFurnishing(row);

        // The restaurant of an event has no upgrade shop: this says how good its things are in each level.
        foreach (var row in sources.Rows($"equipment {map}"))
            book.Add(path, ConfigConst.C_ActivityUpgradeTableName, reader.Read<ActivityUpgradeConfig>(row), row);

        var wishes = foods.Values.Where(food => food.Letter != "").ToDictionary(food => food.Letter[0], food => food.Id);
        foreach (var row in sources.Rows($"level {map}"))
            AddLevel(new LevelPlan(map, row, wishes));
    }

    void AddFood(Food food)
    {
        var line = food.Line;
        if (!Letters.TryGetValue(food.Kind, out var letters))
            throw line.Wrong($"\"{food.Kind}\" is no kind of food.", $"Write one of {string.Join(", ", Letters.Keys)}.");

        var node = IsPart(food.Kind) ? NodeOf(food.Id) : "";
        book.Add(path, ConfigConst.C_FoodTableName, new FoodConfig
        {
            Id = food.Id,
            Name = texts.Add($"food_{food.Id}", line.Text("name"), line),
            Type = letters,
            Servable = food.IsWish ? 1 : 0,
            UnlockLevel = food.From,
            FormulaId = food.IsOnPlate ? food.Id : 0,
            Ingredients = food.IsOnPlate ? food.Parts : [],
            Price = PricesOf(line),
            Audio = line.Optional("sound"),
            OrderPrefab = PictureOf(food),
            FoodHungPoint = node,
            OrderHungPoint = node,
        }, line);

        // A recipe bears the id of what it makes.
        if (food.IsOnPlate || food.Kind is "cooked" or "burnt" or "drink")
            book.Add(path, ConfigConst.C_FormulaTableName, new FormulaConfig
            {
                Id = food.Id, OutPut = food.Id, Ingredients = food.Parts,
                Priority = [.. food.Parts.Select((part, i) => PriorityOf(food, part, i))],
                PriceWeights = food.Parts.ConvertAll(_ => 1),
            }, line);

        if (food.IsWish)
            book.Add(path, ConfigConst.C_FoodGroupTableName, new FoodGroupConfig
            {
                GroupId = GroupOf(food), GroupWeight = 10, Id = food.Id, Name = food.Id.ToString(), Weight = 10,
                Ancestors = [.. Relatives(food).Where(other => other.Parts.Count == food.Parts.Count - 1 && !other.Parts.Except(food.Parts).Any()).Select(other => other.Id)],
                Children = [.. Relatives(food).Where(other => other.Parts.Count == food.Parts.Count + 1 && !food.Parts.Except(other.Parts).Any()).Select(other => other.Id)],
            }, line);
    }

    /// <summary>
    /// Parts go on the plate in the order in which they are written. Toppings may come in any order where each dish on the
    /// way exists; where one doesn't, a plate would turn into a dish that lacks something.
    /// </summary>
    int PriorityOf(Food dish, int part, int place)
    {
        bool IsTopping(int id) => FoodOf(id, dish.Line).Kind == "topping";
        var canMix = dish.Parts.Where(IsTopping).All(left => foods.Values.Any(other => other.IsOnPlate && other.Parts.ToHashSet().SetEquals(dish.Parts.Where(id => id != left))));
        return IsTopping(part) && canMix ? 1 : dish.Parts.Count - place + 1;
    }

    /// <summary>"10" stands for the price at each level of the food: upgrades bring 30 and 60 percent more.</summary>
    static List<int> PricesOf(TextRow line) => line.Numbers("price") switch
    {
        [var price] => [.. new[] { 1m, 1.3m, 1.6m }.Select(factor => (int)Math.Round(price * factor, MidpointRounding.AwayFromZero))],
        var prices => prices,
    };

    /// <summary>Whether food of a kind shows on a plate as a part of others.</summary>
    public static bool IsPart(string kind) => kind is "cooked" or "base" or "topping";

    /// <summary>The node of a kitchen's pictures that shows a part.</summary>
    public static string NodeOf(int food) => $"Food{food}";

    Food FoodOf(int id, TextRow line) =>
        foods.GetValueOrDefault(id) ?? throw line.Wrong($"There is no food {id}.", $"Correct it, or add it to [food {map}].");

    /// <summary>Dishes with a part in common are drawn by one picture, and all their parts name it.</summary>
    string PictureOf(Food food)
    {
        var pictures = foods.Values.Where(other => other == food || other.Parts.Contains(food.Id))
            .Select(other => other.Line.Text("picture")).Where(picture => picture != "").Distinct().ToList();
        if (pictures.Count > 1)
            food.Line.Report($"The food {food.Id} belongs to the pictures {string.Join(" and ", pictures)}.", "A part used on two kinds of dish needs two foods.");
        return pictures.FirstOrDefault() ?? "";
    }

    IEnumerable<Food> Relatives(Food food) => foods.Values.Where(other => other != food && other.Kind == "dish" && PictureOf(other) == PictureOf(food));

    /// <summary>The first food of a picture gives its group the number.</summary>
    int GroupOf(Food food) => foods.Values.First(other => other.IsWish && PictureOf(other) == PictureOf(food)).Id;

    /// <summary>A place holds an endless food, waits for a drink, or is a plate.</summary>
    void AddPlace(TextRow row)
    {
        var place = row.Number("place");
        if (row.Text("holds") == "plate")
            book.Add(path, ConfigConst.C_TrayRegionTableName, new PlateRegionConfig
            {
                Id = place, AreaId = place, HungNode = row.Text("node"),
                SupplyMaterials = [.. foods.Values.Where(food => food is { IsOnPlate: true, Parts.Count: 1 }).Select(food => food.Id)],
            }, row);
        else
        {
            var food = FoodOf(row.Number("holds"), row);
            book.Add(path, ConfigConst.C_DishRegionTableName, new FoodRegionConfig
            {
                Id = place, AreaId = place, HungNode = row.Text("node"), SupplyMaterial = food.Id, Limit = food.Kind == "drink" ? 1 : -1,
            }, row);
        }
        AddUnlock(row, place);
    }

    void AddMachine(TextRow row)
    {
        var place = row.Number("place");
        foreach (var supply in row.Numbers("cooks").Select(id => FoodOf(id, row)))
        {
            var done = supply.Kind == "drink" ? supply : After(supply, "cooked", row);
            var burnt = supply.Kind == "drink" ? null : After(done, "burnt", row);
            var sound = row.Text("sound");
            book.Add(path, ConfigConst.C_CookRegionTableName, new CookRegionConfig
            {
                Id = place, AreaId = place, HungNode = row.Text("node"), SupplyMaterial = supply.Id, AutoStart = 1, AutoGatherCount = 1,
                PhaseFormulaId1 = done.Id, PhaseTime1 = ForEachLevel(row.Numbers("time")),
                AnimSpeedRatio = ForEachLevel(row.Numbers("time")).ConvertAll(seconds => 1f / Math.Max(1, seconds)),
                PhaseFormulaId2 = burnt?.Id ?? 0, PhaseTime2 = burnt == null ? [] : ForEachLevel(row.Numbers("burns")),
                ProgressBarStyle = 1, ActionInstantCook = 1,
                AudioBegin = $"sfx_cook_{sound}_begin", AudioWork = $"sfx_cook_{sound}_work", AudioEnd = $"sfx_cook_{sound}_end",
                AudioBurnt = burnt == null ? "" : $"sfx_cook_{sound}_burnt",
                AnimNode = row.Optional("utensil"), AnimType = row.ToNumber(row.Optional("utensil kind")),
            }, row);
        }
        AddUnlock(row, place, isCounted: true);
    }

    Food After(Food food, string kind, TextRow row) =>
        foods.Values.FirstOrDefault(other => other.Kind == kind && other.Parts.Contains(food.Id))
        ?? throw row.Wrong($"Nothing says what \"{food.Line.Text("name")}\" becomes when it is {kind}.", $"Add a {kind} food that is made of {food.Id}.");

    static List<int> ForEachLevel(List<int> values) => values is [var value] ? [value, value, value] : values;

    /// <summary>Places that are not there from the start. The game compares with the highest level that was passed.</summary>
    /// <param name="isCounted">The kitchen shop counts machines by these rows, so that each has one.</param>
    void AddUnlock(TextRow row, int place, bool isCounted = false)
    {
        var (from, level) = (row.ToNumber(row.Optional("from")), row.ToNumber(row.Optional("item level")));
        if (from > 0 || level > 0 || isCounted)
            book.Add(path, ConfigConst.C_UnlockRegionTableName, new UnlockRegionConfig { Id = place, Level = level, LevelId = Math.Max(0, from - 1) }, row);
    }

    /// <summary>Things that only stand there, some of them until a machine takes their place.</summary>
    void AddFurnishing(TextRow row)
    {
        const int whileLocked = 4, levelOfPlace = 2;
        var (until, grownWith) = (row.Number("until"), row.Number("level of"));
        book.Add(path, ConfigConst.C_DecorationTableName, new DecorationConfig
        {
            HungNode = row.Text("node"),
            UnlockBindType1 = until > 0 ? whileLocked : 0, UnlockBindValue1 = until,
            UpgradeBindType = grownWith > 0 ? levelOfPlace : 0, UpgradeBindValue = grownWith,
        }, row);
    }

    void AddUpgrade(TextRow row)
    {
        var item = row.Number("item");
        var opens = row.Table.Has("opens") ? row.Numbers("opens") : [1, 1, 1];
        if (opens.Count != TopLevel + 1)
            throw row.Wrong("An item needs three levels from which its steps open.", "Write them as 1,4,20.");

        var name = texts.Add($"upgrade_{map}_{item}", row.Text("name"), row);
        for (var level = 0; level <= TopLevel; level++)
            book.Add(path, ConfigConst.C_UpgradeTableName, new UpgradeConfig
            {
                Id = item, Level = level, Name = name, ShowPriority = item,
                Type = row.Text("places") == "" ? 0 : 1, FoodIds = row.Numbers("foods"), AreaIds = row.Numbers("places"),
                Image = $"Upgrade_{item}_{level}", UpgradeUnlockImage = $"Upgrade_{item}_{level}",
                UnlockLevelId = LevelIds.Of(map, opens[level]),
            }, row);
    }

    void AddLevel(LevelPlan level)
    {
        book.Add(path, ConfigConst.C_LevelTableName, level.Config, level.Line);
        book.Add(path, ConfigConst.C_TimelineTableName, level.Timeline, level.Line);
    }
}

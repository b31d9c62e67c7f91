using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>
/// Makes the tables of one restaurant out of its description: what there is to eat, where it stands, what cooks it, what
/// can be upgraded and what the customers of each level wish for. Recipes, groups and node names follow from that.
/// </summary>
sealed class KitchenTables(int map, TableSources sources, TableBook book, TextBook texts, RowReader reader)
{
    const int TopLevel = 2;

    /// <summary>What a kind of food may do, in the letters of the game's table.</summary>
    static readonly Dictionary<string, string> Letters = new()
    {
        ["raw"] = "b", // goes on a machine
        ["cooked"] = "", // comes off a machine and on a plate
        ["ladled"] = "", // a machine lays it on plates
        ["burnt"] = "d",
        ["base"] = "c", // lies on the plate before anything else
        ["topping"] = "c", // joins others on a plate
        ["begun"] = "c", // a dish that nobody wishes for yet
        ["dish"] = "ce", // takes more parts and can be served
        ["unbaked"] = "bc", // takes more parts and goes into an oven
        ["baked"] = "e", // is served out of the oven
        ["drink"] = "f", // comes ready out of a machine
    };

    readonly string path = MapConfigSet.PathOf(map);
    readonly Menu menu = new(map, sources);

    public void Write()
    {
        foreach (var table in (string[])[
            ConfigConst.C_LevelTableName, ConfigConst.C_FoodTableName, ConfigConst.C_FoodGroupTableName, ConfigConst.C_DecorationTableName,
            ConfigConst.C_TimelineTableName, ConfigConst.C_TrayRegionTableName, ConfigConst.C_DishRegionTableName,
            ConfigConst.C_CookRegionTableName,
            ConfigConst.C_UnlockRegionTableName, ConfigConst.C_FormulaTableName, ConfigConst.C_UpgradeTableName])
            book.Table(path, table);

        // A plate takes the first recipe that fits: that must be the shortest, and never one that is baked already.
        foreach (var food in menu.Foods.OrderBy(food => menu.IngredientsOf(food).Count).ThenBy(food => food.Kind == "baked"))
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

        var wishes = menu.Foods.Where(food => food.Letter != "").ToDictionary(food => food.Letter[0], food => food.Id);
        foreach (var row in sources.Rows($"level {map}"))
            AddLevel(new LevelPlan(map, row, wishes));
    }

    void AddFood(Food food)
    {
        var line = food.Line;
        if (!Letters.TryGetValue(food.Kind, out var letters))
            throw line.Wrong($"\"{food.Kind}\" is no kind of food.", $"Write one of {string.Join(", ", Letters.Keys)}.");

        // The game keeps cooked food on trays only if it bears the letter of raw food.
        if (food.Kind == "cooked" && sources.Rows($"place {map}").Any(place => place.Text("holds") == $"{food.Id}"))
            letters = Letters["raw"];

        book.Add(path, ConfigConst.C_FoodTableName, new FoodConfig
        {
            Id = food.Id,
            Name = texts.Add($"food_{food.Id}", line.Text("name"), line),
            Type = letters,
            Servable = food.IsWish ? 1 : 0,
            UnlockLevel = food.From,
            FormulaId = food.IsOnPlate ? food.Id : 0,
            Ingredients = menu.IngredientsOf(food),
            Price = PricesOf(line),
            Audio = line.Optional("sound") is { Length: > 0 } sound ? $"sfx_food_{sound}" : "",
            OrderPrefab = PictureOf(food),
            FoodHungPoint = food.Node,
            OrderHungPoint = food.Node,
        }, line);

        // A recipe bears the id of what it makes.
        if (food.IsOnPlate || food.NeedsNoInput || food.Kind is "cooked" or "baked" or "burnt")
            book.Add(path, ConfigConst.C_FormulaTableName, new FormulaConfig
            {
                Id = food.Id, OutPut = food.Id, Ingredients = food.Parts,
                Priority = [.. food.Parts.Select((part, i) => PriorityOf(food, part, i))],
                PriceWeights = food.Parts.ConvertAll(_ => 1),
            }, line);

        // Levels that the game makes wish for each food as often as for any other.
        if (food.IsWish)
            book.Add(path, ConfigConst.C_FoodGroupTableName, new FoodGroupConfig
            {
                GroupId = GroupOf(food), GroupWeight = 10 * (Relatives(food).Count() + 1), Id = food.Id, Name = food.Id.ToString(), Weight = 10,
                Ancestors = [.. Relatives(food).Where(other => HasOnePartMore(food, other)).Select(other => other.Id)],
                Children = [.. Relatives(food).Where(other => HasOnePartMore(other, food)).Select(other => other.Id)],
            }, line);
    }

    /// <summary>
    /// Parts go on the plate in the order in which they are written. Toppings may come in any order where each dish on the
    /// way exists; where one doesn't, a plate would turn into a dish that lacks something.
    /// </summary>
    int PriorityOf(Food dish, int part, int place)
    {
        bool IsTopping(int id) => menu.Find(id, dish.Line).Kind == "topping";
        var canMix = dish.Parts.Where(IsTopping).All(left =>
            menu.Foods.Any(other => other.IsOnPlate && other.Parts.ToHashSet().SetEquals(dish.Parts.Where(id => id != left))));
        return IsTopping(part) && canMix ? 1 : dish.Parts.Count - place + 1;
    }

    /// <summary>"10" stands for the price at each level of the food: upgrades bring 30 and 60 percent more.</summary>
    static List<int> PricesOf(TextRow line) => line.Numbers("price") switch
    {
        [var price] => [.. new[] { 1m, 1.3m, 1.6m }.Select(factor => (int)Math.Round(price * factor, MidpointRounding.AwayFromZero))],
        var prices => prices,
    };

    /// <summary>Dishes with a part in common are drawn by one picture, and all their parts name it.</summary>
    string PictureOf(Food food)
    {
        var pictures = menu.Foods.Where(other => other == food || other.Parts.Contains(food.Id))
            .Select(other => other.Line.Text("picture")).Where(picture => picture != "").Distinct().ToList();
        if (pictures.Count > 1)
            food.Line.Report($"The food {food.Id} belongs to the pictures {string.Join(" and ", pictures)}.",
                "A part used on two kinds of dish needs two foods.");
        return pictures.FirstOrDefault() ?? "";
    }

    IEnumerable<Food> Relatives(Food food) =>
        menu.Foods.Where(other => other != food && other.IsWish && PictureOf(other) == PictureOf(food));

    bool HasOnePartMore(Food richer, Food plainer) =>
        (menu.IngredientsOf(richer), menu.IngredientsOf(plainer)) is var (more, less) && more.Count == less.Count + 1
            && less.TrueForAll(more.Contains);

    /// <summary>The first food of a picture gives its group the number.</summary>
    int GroupOf(Food food) => menu.Foods.First(other => other.IsWish && PictureOf(other) == PictureOf(food)).Id;

    /// <summary>A place holds an endless food, waits for one that a machine makes, or is a plate.</summary>
    void AddPlace(TextRow row)
    {
        var place = row.Number("place");
        if (row.Text("holds") == "plate")
        {
            var dishes = menu.DishesOn(row);
            var ladled = menu.PartsOf(dishes).FindAll(part => part.Kind == "ladled");
            book.Add(path, ConfigConst.C_TrayRegionTableName, new PlateRegionConfig
            {
                Id = place, AreaId = place, HungNode = row.Text("node"),
                SupplyMaterials = [.. dishes.Where(dish => dish.Parts.Count == 1).Concat(ladled).Select(food => food.Id)],
                IsTrayDishFromCooker = ladled.Count > 0, IsCombinedRawFood = dishes.Exists(dish => dish.Kind == "unbaked"),
            }, row);
        }
        else
        {
            var food = menu.Find(row.Number("holds"), row);
            book.Add(path, ConfigConst.C_DishRegionTableName, new FoodRegionConfig
            {
                Id = place, AreaId = place, HungNode = row.Text("node"), SupplyMaterial = food.Id,
                Limit = food.Kind is "drink" or "cooked" ? 1 : -1,
            }, row);
        }
        AddUnlock(row, place);
    }

    void AddMachine(TextRow row)
    {
        var place = row.Number("place");
        var utensil = Utensil.Of(map, sources, row);
        foreach (var supply in row.Numbers("cooks").Select(id => menu.Find(id, row)))
        {
            var (done, burnt) = menu.Cook(supply);
            var (sound, isTapped) = (row.Text("sound"), row.ToFlag(row.Optional("tapped")));
            if (isTapped && !supply.NeedsNoInput)
                throw row.Wrong("This machine starts when food is put in; a tap would never start it.", "Leave \"tapped\" empty.");
            book.Add(path, ConfigConst.C_CookRegionTableName, new CookRegionConfig
            {
                Id = place, AreaId = place, HungNode = row.Text("node"), SupplyMaterial = supply.Id,
                AutoStart = isTapped ? 0 : 1, AutoGatherCount = Math.Max(1, row.ToNumber(row.Optional("fills"))),
                IsDirectServeToCustomer = done.Kind == "baked",
                PhaseFormulaId1 = done.Id, PhaseTime1 = ForEachLevel(row.Numbers("time")),
                AnimSpeedRatio = ForEachLevel(row.Numbers("time")).ConvertAll(seconds => 1f / Math.Max(1, seconds)),
                PhaseFormulaId2 = burnt?.Id ?? 0, PhaseTime2 = burnt == null ? [] : ForEachLevel(row.Numbers("burns")),
                ProgressBarStyle = 1, ActionInstantCook = 1,
                AudioBegin = $"sfx_cook_{sound}_begin", AudioWork = $"sfx_cook_{sound}_work", AudioEnd = $"sfx_cook_{sound}_end",
                AudioBurnt = burnt == null ? "" : $"sfx_cook_{sound}_burnt",
                AnimNode = utensil?.Node ?? "", AnimType = utensil?.Type ?? 0,
            }, row);
        }
        AddUnlock(row, place, isCounted: true);
    }

    static List<int> ForEachLevel(List<int> values) => values is [var value] ? [value, value, value] : values;

    /// <summary>Places that are not there from the start. The game compares with the highest level that was passed.</summary>
    /// <param name="isCounted">The kitchen shop counts machines by these rows, so that each has one.</param>
    void AddUnlock(TextRow row, int place, bool isCounted = false)
    {
        var (from, level) = (row.ToNumber(row.Optional("from")), row.ToNumber(row.Optional("item level")));
        if (from > 0 || level > 0 || isCounted)
            book.Add(path, ConfigConst.C_UnlockRegionTableName,
                new UnlockRegionConfig { Id = place, Level = level, LevelId = Math.Max(0, from - 1) }, row);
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
                // Until one of its levels is won, a restaurant counts as being at the game's very first.
                // An event's kitchen has no shop, and nothing of it is ever the player's.
                UnlockLevelId = opens[level] == 1 && row.Optional("opens") != "" ? LevelIds.First : LevelIds.Of(map, opens[level]),
            }, row);
    }

    void AddLevel(LevelPlan level)
    {
        book.Add(path, ConfigConst.C_LevelTableName, level.Config, level.Line);
        book.Add(path, ConfigConst.C_TimelineTableName, level.Timeline, level.Line);
    }
}

/*
 * Turns the rows of the sources and the points of HomePlan into table rows in the book. Write sets
 * the order: buildings, special points and fragments written by hand come first, then the points
 * of the plan area by area, then the areas, the world and the tasks. Later steps read what earlier
 * ones added, so the order must stay: fragments look up the icon of their building, and areas
 * collect the points already in the book. Buildings and fragments pass through AddBuilding and
 * AddFragment whether written by hand or planned, which gives both the same derived fields.
 */
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>Makes the tables of the home out of its plan: buildings, points, areas, fragments and the main tasks.</summary>
sealed class HomeTables(TableSources sources, TableBook book, TextBook texts, RowReader reader)
{
    const string Path = DecorationConfigManager.Path;
    public const int DigPoints = 6;

    /// <summary>Diamonds that one piece of a choice costs in the daily deals, and that come in place of one too many.</summary>
    const int PieceWorth = 20;

    readonly HomePlan plan = new(sources);

    /// <summary>
    /// The second dig point of area 101 is 101902.
    /// </summary>
    public static int DigPointOf(int area, int number) => area * 1000 + 900 + number;

    public void Write()
    {
        foreach (var row in sources.Rows("building"))
            AddBuilding(reader.Read<DecorationBuildingConfig>(row), row);
        foreach (var row in sources.Rows("specialpoint"))
            book.Add(Path, ConfigConst.C_BuildingPointsTableName, reader.Read<DecorationBuildingPointConfig>(row), row);
        foreach (var row in sources.Rows("fragment"))
        {
            var fragment = reader.Read<FragementConfig>(row);
            // First throws if the building isn't in the book yet, so [building] has to be read
            // before [fragment].
            AddFragment(fragment, book.Rows<DecorationBuildingConfig>()
                .First(building => building.BuildingId == fragment.Building).BuildingIcon, row);
        }

        var areas = sources.Rows("area").ToDictionary(row => row.Number("area"));
        foreach (var area in plan.Points.GroupBy(point => point.Area))
        {
            // Stops at the first point of an unknown area and names its line, since AddPoints
            // needs the area's row.
            if (!areas.TryGetValue(area.Key, out var line))
                throw area.First().Line.Wrong($"There is no area {area.Key}.", "Correct the point's id, or add the area to [area].");
            AddPoints([.. area], line);
        }

        // Goes through the rows of [area], not the groups of the plan, so an area without planned
        // points gets its row, too. It must follow the points, as AddArea reads them from the
        // book.
        foreach (var line in areas.Values)
            AddArea(line);
        book.Add(Path, ConfigConst.C_WorldTableName,
            new DecorationWorldConfig { WorldId = 1, AreaId = string.Join('#', areas.Keys) }, areas.Values.First());
        AddTasks();
    }

    void AddPoints(IReadOnlyList<HomePoint> points, TextRow area)
    {
        // Counts through all points of the area, not anew for each, or two points would get the
        // same fragment id. The third fragment of area 101 lies (101 - 100) * 1000 + 3 = 1003
        // above the lowest id. An area has room for 1000 before it runs into the ids of the next.
        var fragments = 0;
        foreach (var point in points)
        {
            // Goes to the MapId of each choice and to the point's UnlockMapId, and above 0 it also
            // selects build effect 2.
            var restaurant = point.Line.ToNumber(point.Line.Optional("restaurant"));
            AddBuilding(new DecorationBuildingConfig
            {
                BuildingId = point.AsFoundBuilding,
                Name = NameOf(point.AsFoundBuilding, point.AsFound, point.Line)
            }, point.Line);
            foreach (var choice in point.Choices)
            {
                // A negative Resource stands for pieces. The fragment is made at this moment, and
                // its new id becomes the resource that the building costs.
                var price = choice.Resource < 0 ? AddFragment(point, choice, ++fragments) : choice.Resource;
                AddBuilding(new DecorationBuildingConfig
                {
                    BuildingId = choice.Building, Name = NameOf(choice.Building, choice.Name, point.Line),
                    OpenType = 1, OpenResource = price, Price = choice.Price, HomeEXP = choice.Experience, MapId = restaurant,
                }, point.Line);
            }

            // The camera scale comes from the first [focus] row that lists this point, and is 0
            // without one. UnlockAnimIndex is the same for every point: the characters of all
            // areas, each with ",0" and joined by #.
            book.Add(Path, ConfigConst.C_BuildingPointsTableName, new DecorationBuildingPointConfig
            {
                Id = point.Id,
                OpenValue = string.Join('#', point.Line.Numbers("after")),
                DefaultBuilding = point.AsFoundBuilding,
                ReplaceableBuilding = string.Join('#', point.Choices.Select(choice => choice.Building)),
                UnlockHomeEXP = area.Number("first build"),
                ReplaceDefaultAnimation = 1,
                BuildEffectType = restaurant > 0 || area.ToFlag(area.Text("big build")) ? 2 : 1,
                UnlockMapId = restaurant,
                FocusCameraScale = sources.Rows("focus").Where(row => row.Numbers("points").Contains(point.Id))
                    .Select(row => row.ToDecimal(row.Text("zoom"))).FirstOrDefault(),
                UnlockAnimIndex = string.Join('#', sources.Rows("area").SelectMany(CharactersOf).Select(name => name + ",0")),
            }, point.Line);
        }
    }

    void AddBuilding(DecorationBuildingConfig building, TextRow line)
    {
        // An icon from the row is kept, and only an empty one is derived: building 31016202 gets
        // icon_101_620_2.
        if (building.BuildingIcon == "")
            building.BuildingIcon = HomeChoice.IconOf(building.BuildingId);
        // The prefab and the feedback are set for every building, so values for them in a
        // [building] row are replaced.
        building.PrefabPath = building.BuildingId.ToString();
        building.TapFeedbackType = (int)TapFeedbackType.Jump;
        book.Add(Path, ConfigConst.C_BuildingTableName, building, line);
    }

    /// <summary>
    /// AddFragment writes the same key, building_ and the id, into the name of the resource. Change
    /// both together, or fragments lose their building's name.
    /// </summary>
    string NameOf(int building, string name, TextRow line) => texts.Add($"building_{building}", name, line);

    /// <summary>Odd fragments lie in common chests, even ones in perfect chests, and those of the store in none.</summary>
    int AddFragment(HomePoint point, HomeChoice choice, int number) => AddFragment(new FragementConfig
    {
        Id = ConstDefine.MIN_FRAGEMENT_RESOURCES_ID + (point.Area - 100) * 1000 + number,
        AreaId = point.Area, Type = choice.Resource == HomeChoice.StorePieces ? FragementConfig.OfStore : number % 2 == 1 ? 1 : 2,
        UpperLimit = choice.Price, Building = choice.Building, Worth = PieceWorth,
    }, choice.Icon, point.Line);

    /// <summary>
    /// Writes two rows under one id, the fragment and the resource that stands for it. The resource
    /// row is what lets prices and rewards name the fragment. Returns the id so that AddPoints can
    /// use it as a price.
    /// </summary>
    int AddFragment(FragementConfig fragment, string icon, TextRow line)
    {
        book.Add(GameConfigManager.Path, ConfigConst.C_FragementTableName, fragment, line);
        book.Add(GameConfigManager.Path, ConfigConst.C_ResourceTableName, new ResourceConfig
        {
            Id = fragment.Id, Name = $"&key.building_{fragment.Building}", Type = (int)RewardType.BuildFragment,
            Image = $"BuildingIconAtlas_{fragment.AreaId}#{icon}", Worth = fragment.Worth,
        }, line);
        return fragment.Id;
    }

    void AddArea(TextRow line)
    {
        var area = line.Number("area");
        // Area 101 gets the dig points 101901 to 101906 if its row allows visits. Otherwise the
        // list is empty, VisitDigPoints stays blank and no dig rows follow.
        var digPoints = line.ToFlag(line.Text("visits")) ? Enumerable.Range(1, DigPoints).Select(n => DigPointOf(area, n)).ToArray() : [];
        book.Add(Path, ConfigConst.C_AreaTableName, new DecorationAreaConfig
        {
            AreaId = area,
            AreaName = texts.Add($"area_{area}", line.Text("name"), line),
            HungPoint = string.Join('#',
                book.Rows<DecorationBuildingPointConfig>().Select(point => point.Id).Where(id => HomePoint.AreaOf(id) == area)),
            CompleteCondition = string.Join('#', CompletedBy(line, area)),
            NextAreaId = line.Number("next"),
            IsDefaultUnlock = line.ToFlag(line.Text("open")) ? 1 : 0,
            JoinMaxArea = line.ToFlag(line.Text("counts")) ? 1 : 0,
            UnlockSceneNpc = string.Join('#', CharactersOf(line)),
            VisitDigPoints = string.Join('#', digPoints),
        }, line);
        foreach (var point in digPoints)
            book.Add(Path, ConfigConst.C_DigPointsTableName, new DecorationDigPointsConfig { Id = point }, line);
    }

    /// <summary>
    /// Empty parts are dropped, so an area without characters gives no names instead of one empty
    /// name.
    /// </summary>
    static string[] CharactersOf(TextRow area) => area.Text("characters").Split(',', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// "all" takes the points of the plan only. Special points hang in the area, too, but don't
    /// count towards completing it this way.
    /// </summary>
    IEnumerable<int> CompletedBy(TextRow line, int area) => line.Text("complete") switch
    {
        "all" => plan.Points.Where(point => point.Area == area).Select(point => point.Id),
        _ => line.Numbers("complete"),
    };

    /// <summary>Each point has a task, numbered in the order of its area. It opens when the points before it are built.</summary>
    void AddTasks()
    {
        // Numbers all tasks before any is written, because a task refers to others by id. Points
        // without a task are left out before counting, so the numbers have no gaps: the first task
        // of area 101 is (101 - 99) * 100000 + 0 + 1 = 200001.
        var tasks = plan.Points.GroupBy(point => point.Area)
            .SelectMany(area => area.Where(point => point.Line.Text("task") != "")
                .Select((point, i) => (point, id: (area.Key - 99) * 100_000 + i + 1)))
            .ToDictionary(task => task.point.Id, task => task.id);

        // Sorted by id, so the rows of an area stand together. Points in "after" that have no task
        // are skipped, since there is no id to wait for.
        foreach (var point in plan.Points.Where(point => tasks.ContainsKey(point.Id)).OrderBy(point => tasks[point.Id]))
            book.Add(TaskConfigManager.Path, ConfigConst.C_TaskTableName, new TaskConfig
            {
                Id = tasks[point.Id],
                PreviousTaskIds = string.Join('#', point.Line.Numbers("after").Where(tasks.ContainsKey).Select(before => tasks[before])),
                Type = 1,
                Para = point.Id,
                Name = texts.Add($"task_{tasks[point.Id]}", point.Line.Text("task"), point.Line),
                TaskIcon = point.Choices.FirstOrDefault()?.Icon ?? "",
            }, point.Line);
    }
}

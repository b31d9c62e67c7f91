/*
 * Checks that buildings, points, pieces and tasks of the home fit together, and plays the building
 * of the home through once. Check first fills the dictionaries points and buildings, then looks at
 * each row by itself, then at the pieces, and last lets CheckRoad build point after point.
 * CheckRoad follows the tasks, takes the first open point each time and asks CheckExperience,
 * OffersPieces and IsOpenForVisits about what is open. The dictionaries are not emptied, so an
 * instance serves for one run of Check; a second would report its own rows as doubles.
 */
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>The home can be built from the first gate to the last lantern: every point opens, every price can be paid.</summary>
sealed class HomeLaws(TableBook book) : Laws(book)
{
    public const int FirstArea = 100;
    const int LastArea = 110, MostTasks = 3, MostChoices = 5;
    const int Diner = ConstDefine.BUILDING_POINT_DINER;

    /// <summary>
    /// Filled at the start of Check and read by the methods after it. Of two rows with the same
    /// number the first is kept, and the later one is reported but not checked further.
    /// </summary>
    readonly Dictionary<int, DecorationBuildingPointConfig> points = [];
    readonly Dictionary<int, DecorationBuildingConfig> buildings = [];
    readonly HashSet<int> tokens = [ConstDefine.RESOURCE_SHELL, ConstDefine.RESOURCE_GREEN, ConstDefine.RESOURCE_HALLOWEEN];

    public override void Check()
    {
        foreach (var building in Book.Rows<DecorationBuildingConfig>())
            if (!buildings.TryAdd(building.BuildingId, building))
                Report(building, $"There are two buildings {building.BuildingId}.", "Give one of them another number.");
        foreach (var point in Book.Rows<DecorationBuildingPointConfig>())
            if (!points.TryAdd(point.Id, point))
                Report(point, $"There are two points {point.Id}.", "Give one of them another number.");

        // Starts after both dictionaries are full, since a row may name a point or building that
        // stands further down in its table.
        foreach (var building in buildings.Values)
            CheckBuilding(building);
        foreach (var point in points.Values)
            CheckPoint(point);
        CheckFragments();
        CheckRoad();
    }

    void CheckBuilding(DecorationBuildingConfig building)
    {
        if (building.OpenType is < 0 or > 4)
            Report(building, $"The building {building.BuildingId} opens in no known way.",
                "Write 0 (owned), 1 (bought), 2 (a higher level), 3 or 4 (a gift).");
        // The rules for currency and price below hold for bought buildings; the other ways to open
        // need neither.
        if (building.OpenType != 1)
            return;

        // Pieces are known by their range of resource numbers, so a new kind of piece inside it is
        // accepted here without a change. Event tokens must be added to tokens.
        var isFragment = building.OpenResource is >= ConstDefine.MIN_FRAGEMENT_RESOURCES_ID and <= ConstDefine.MAX_FRAGEMENT_RESOURCES_ID;
        if (!isFragment && building.OpenResource is not (ConstDefine.RESOURCE_BUILDING_COIN_ID
            or ConstDefine.RESOURCE_FRIEND_COIN_ID) && !tokens.Contains(building.OpenResource))
            Report(building, $"The building {building.BuildingId} can't be paid with {building.OpenResource}.",
                "Use coins, apples, pieces or event tokens.");
        if (building.Price <= 0)
            Report(building, $"The building {building.BuildingId} has no price.", "Write one, or make it owned from the start.");
    }

    void CheckPoint(DecorationBuildingPointConfig point)
    {
        MustExist(point, buildings, point.DefaultBuilding, "building");
        // OpenValue lists the points that must be built before this one, and CheckRoad waits for
        // all of them.
        foreach (var before in PackedText.Numbers(point.OpenValue))
            MustExist(point, points, before, "point");

        var choices = PackedText.Numbers(point.ReplaceableBuilding).ToList();
        foreach (var choice in choices)
            MustExist(point, buildings, choice, "building");
        if (choices.Count > MostChoices)
            Report(point, $"The point {point.Id} has {choices.Count} choices, but there is room for {MostChoices}.", "Take some out.");
        // A gift that is the single choice of its point passes. Unknown choices become null here
        // and don't match; MustExist has looked at them above.
        if (choices.Count > 1 && choices.Select(buildings.GetValueOrDefault).Any(building => building is { OpenType: 3 or 4 }))
            Report(point, $"A gift on the point {point.Id} closes it until the gift is owned, and the other choices with it.",
                "Give the gift a point of its own.");
    }

    void CheckFragments()
    {
        var fragments = Book.Rows<FragementConfig>().ToList();
        foreach (var fragment in fragments)
        {
            MustExist(fragment, buildings, fragment.Building, "building");
            // The building must ask for this very piece, and its price is the number of pieces: an
            // UpperLimit of 5 needs a Price of 5. PrizeCounter counts a building as won by the
            // same UpperLimit.
            if (buildings.GetValueOrDefault(fragment.Building) is { } building
                && (building.OpenResource != fragment.Id || building.Price != fragment.UpperLimit))
                Report(fragment, $"The pieces {fragment.Id} don't make the building {building.BuildingId}.",
                    "Let the building ask for these pieces, as many as the piece's UpperLimit.");
        }

        // A visit gives pieces of the newest area. If there were none, the chest would be empty.
        foreach (var area in Book.Rows<DecorationAreaConfig>().Where(area => area.AreaId is >= FirstArea and <= LastArea))
            for (var type = 1; type <= 2; type++)
                if (!fragments.Exists(fragment => fragment.AreaId == area.AreaId && fragment.Type == type))
                    Report(area, $"Nothing of area {area.AreaId} lies in the {(type == 1 ? "common" : "perfect")} chests.",
                        "Let two of its choices cost pieces.");
    }

    /// <summary>Builds everything in the order in which it opens, and looks at what the player could do at each step.</summary>
    void CheckRoad()
    {
        // The points in the order of their tasks. A task whose Para names no point drops out,
        // which also lowers the count that is compared with the boxes below.
        var road = Book.Rows<TaskConfig>().Select(task => points.GetValueOrDefault(task.Para))
            .OfType<DecorationBuildingPointConfig>().ToList();
        // Each round of the loop builds one point that wasn't built before, so it ends when no
        // unbuilt point has all it waits for.
        HashSet<int> built = [];
        var experience = 0;
        while (road.FindAll(point => !built.Contains(point.Id)
            && PackedText.Numbers(point.OpenValue).All(built.Contains)) is { Count: > 0 } open)
        {
            // ConstantLaws.CheckFirstPurse reckons with a fixed order of the first builds, which
            // holds while the player has one point to choose.
            if (!built.Contains(Diner) && open.Count > 1)
                Report(open[1],
                    $"The points {string.Join(" and ", open.Select(point => point.Id))} are open at once, before the diner stands. Coins could run out in the wrong place.", "Let one wait for the other.");
            if (open.Count > MostTasks)
                Report(open[^1], $"{open.Count} points are open at once, but the list shows {MostTasks} tasks.",
                    "Let some wait for others.");
            // Up to the area after FirstArea, a point passes while the diner isn't built, or if it
            // waits for nothing but the diner and points of the first area. In later areas it may
            // wait for points of earlier areas, but not of its own.
            foreach (var point in open.Where(OffersPieces).Where(point => !IsOpenForVisits(point, built)))
                Report(point, $"One piece opens the point {point.Id} before its time.",
                    "Offer pieces only on points that are open when visits to the area begin.");
            experience += CheckExperience(open[0], experience);
            built.Add(open[0].Id);
        }

        // What the loop left over: if A waits for B and B for A, neither ever has all it needs,
        // and what waits for them stays closed, too.
        foreach (var point in road.Where(point => !built.Contains(point.Id)))
            Report(point, $"The point {point.Id} never opens.",
                "Look at what it waits for: points without a task, or points that wait for each other.");
        if (road.Count != Book.Rows<TaskLineConfig>().Sum(line => line.Num) && Book.Rows<TaskLineConfig>().LastOrDefault() is { } last)
            Report(last, $"The boxes count {Book.Rows<TaskLineConfig>().Sum(line => line.Num)} tasks, but there are {road.Count}.",
                "Change the numbers of tasks, or add lines.");
        // The whole text of OpenValue must be this one number. A point that waits for the stage's
        // point and another one doesn't count.
        foreach (var stage in Book.Rows<WheelStageConfig>()
            .Where(stage => !points.Values.Any(point => point.OpenValue == stage.BuildingPoint.ToString())))
            Report(stage, $"The server can't see whether {stage.BuildingPoint} is built: no point waits for it alone.",
                "Choose another point for the stage.");
    }

    /// <summary>One build may raise the home by one level at most. Returns what the poorest choice brings.</summary>
    int CheckExperience(DecorationBuildingPointConfig point, int soFar)
    {
        var choices = PackedText.Numbers(point.ReplaceableBuilding).Select(buildings.GetValueOrDefault)
            .OfType<DecorationBuildingConfig>().ToList();
        // HomeEXP is the total at which a level ends, and the 0 in front gives the first level a
        // beginning. With ends 100 and 250 and 120 gained so far, next is 2 and the level is 250 -
        // 100 = 150 long.
        var levels = Book.Rows<DecorationHomeLevel>().Select(level => level.HomeEXP).Prepend(0).ToList();
        var next = levels.FindIndex(end => end > soFar);
        // Past the last level there is no length to compare with, and without a known choice Max
        // and Min would have nothing to work on. The total then stays as it is.
        if (choices.Count == 0 || next < 0)
            return 0;

        // The gain is held against the full length of the level, not what is left of it: at 120 in
        // the level from 100 to 250, a gain of 150 passes and 151 is reported.
        var most = point.UnlockHomeEXP + choices.Max(choice => choice.HomeEXP);
        if (most > levels[next] - levels[next - 1])
            Report(point,
                $"The first build on {point.Id} brings up to {most} experience, more than the home level of that time is long.",
                "Lower the area's \"first build\", or lengthen the level.");
        // CheckRoad adds this up, so its total follows a player who takes the choice with the
        // least experience each time.
        return point.UnlockHomeEXP + choices.Min(choice => choice.HomeEXP);
    }

    /// <summary>Those that visits bring: the store sells its own only once their point is open.</summary>
    bool OffersPieces(DecorationBuildingPointConfig point) => Book.Rows<FragementConfig>().Any(fragment =>
        fragment.Type is 1 or 2 && PackedText.Numbers(point.ReplaceableBuilding).Contains(fragment.Building));

    /// <summary>Visits begin with the diner; later areas are dug up as soon as they open.</summary>
    static bool IsOpenForVisits(DecorationBuildingPointConfig point, HashSet<int> built) =>
        HomePoint.AreaOf(point.Id) <= FirstArea + 1
            ? !built.Contains(Diner)
                || PackedText.Numbers(point.OpenValue).All(before => before == Diner || HomePoint.AreaOf(before) == FirstArea)
            : PackedText.Numbers(point.OpenValue).All(before => HomePoint.AreaOf(before) < HomePoint.AreaOf(point.Id));
}

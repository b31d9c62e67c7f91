namespace Dwellory;

/// <summary>How the robot decides what to do next. Each of these plans at most one thing and tells whether it did.</summary>
public sealed partial class RobotController
{
    // Planned taps take some thoughts to be made. For so many the same wish, or the same plate, is left alone.
    const int WishLock = 10, PlateLock = 5;

    readonly Dictionary<int, int> foodMergeLock = [], plateMergeLock = [];

    /// <summary>Puts the toppings on a dish, and an unbaked one into the oven, for the most impatient customer first.</summary>
    bool Merge()
    {
        foreach (var order in orders.Values.OrderBy(static order => order.Customer.CurrentProcess))
            foreach (var (slot, food) in order.Foods.Index())
                if (food != 0 && !CountDown(foodMergeLock, KeyOf(order, slot)) && TryMergeFood(food))
                {
                    foodMergeLock[KeyOf(order, slot)] = WishLock;
                    DebugUtil.Log($"[robot] merge food {food}");
                    return true;
                }
        return false;
    }

    bool TryMergeFood(int foodId)
    {
        if (!prepareOutputMap.TryGetValue(foodId, out var input) || foodsToPrepare.Find(way => way.Input == input) is not { } way
            || Desk.PlateComponents.Find(plate => plate.IsUnlock && plate.CurrentFoodId == way.Output) is not { } plate)
            return false;
        var toppings = PartsOf(foodId).Except(PartsOf(way.Output)).ToList();
        var bakes = plate.PlateType == PlateComponentTypeEnum.E_CombinedRawFood_ToMachine;
        var isNeeded = bakes
            ? actions.Count == 0 && plate.Precheck_OnBtnClick()
                && Desk.CookComponents.Count(oven => IsMaking(oven, foodId)) < orderFoods[foodId]
            : toppings.Count > 0;
        if (!isNeeded || CountDown(plateMergeLock, plate.BaseAreaId))
            return false;

        List<FoodComponent> sources = [];
        foreach (var part in toppings)
        {
            var source = Desk.FoodComponents.Find(place => IsStocked(place) && place.FoodRegionConfig.SupplyMaterial == part);
            if (source is null)
                return false;
            if (source.FoodRegionConfig.Limit != -1 && prepareLimits.ContainsKey(part))
                prepareLimits[part]++;
            sources.Add(source);
        }
        plateMergeLock[plate.BaseAreaId] = PlateLock;
        sources.ForEach(source => Tap(source));
        if (bakes)
            Tap(plate);
        return true;
    }

    static bool IsStocked(FoodComponent place) =>
        place.IsUnlock && (place.FoodRegionConfig.Limit == -1 || place.CurrentLevelObj.Active);

    /// <summary>Whether a lock still holds; each question wears it down.</summary>
    static bool CountDown(Dictionary<int, int> locks, int key) => locks.GetValueOrDefault(key) > 0 && locks[key]-- > 0;

    /// <summary>Serves something that is wanted: out of its place, off its machine, or from a plate.</summary>
    bool Provide()
    {
        if (Desk.FoodComponents.Find(place => IsStocked(place) && IsWanted(place.FoodRegionConfig.SupplyMaterial)) is { } place)
            return Tap(place);
        if (Desk.CookComponents.Find(machine => machine.IsUnlock && IsWanted(machine.Output) && machine.Precheck_OnBtnClick())
            is { } machine)
            return Tap(machine);
        if (Desk.PlateComponents.Find(plate => plate.IsUnlock && IsWanted(plate.CurrentFoodId)) is not { } plate)
            return false;
        plateMergeLock.Remove(plate.BaseAreaId);
        return Tap(plate);
    }

    /// <summary>Takes off a machine what is done, or throws it away when it is burnt.</summary>
    bool CollectOrThrow()
    {
        var done = Desk.CookComponents.Find(static machine =>
            machine.IsUnlock && machine.IsProcessRawMachine() && !machine.IsIdle() && !machine.IsWork());
        if (done is null)
            return false;
        AddAction(done.IsOverCooked ? new RobotThrowAction(done) : new RobotAction(done));
        return true;
    }

    bool Prepare()
    {
        // What the kitchen will take is known only when the planned taps are made; a refused one would cost its limit.
        if (actions.Count > 0 || foodsToPrepare.Find(way =>
            prepareLimits[way.Input] > 0 && HasRoom(way) && way.FoodComponent.Precheck_OnBtnClick()) is not { } way)
            return false;
        Tap(way.FoodComponent);
        if (way.BoxComponent is { } box)
            Tap(box);
        prepareLimits[way.Input]--;
        return true;
    }

    bool Tap(BaseComponent thing)
    {
        AddAction(new RobotAction(thing));
        return true;
    }
}

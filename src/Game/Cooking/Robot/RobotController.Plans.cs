namespace Dwellory;

/// <summary>How the auto-player decides what to do next. Each of these plans at most one thing and tells whether it did.</summary>
public sealed partial class RobotController
{
    // A plan takes some taps: until they are made, the same thing must not be planned again.
    const int WishLock = 10;
    const int PlateLock = 5;

    readonly Dictionary<int, int> foodMergeLock = [];
    readonly Dictionary<int, int> plateMergeLock = [];

    /// <summary>Puts the missing parts on a dish that somebody waits for, the most impatient first.</summary>
    bool Merge()
    {
        foreach (var order in orders.Values.OrderBy(static order => order.Customer.CurrentProcess))
            for (var slot = 0; slot < order.Foods.Count; slot++)
            {
                if (order.Foods[slot] == 0)
                    continue;
                var key = SlotKey(order.Customer, slot);
                if (IsLocked(foodMergeLock, key) || !TryMergeFood(order.Foods[slot]))
                    continue;
                foodMergeLock[key] = WishLock;
                DebugUtil.Log($"[robot] merge food {order.Foods[slot]}");
                return true;
            }
        return false;
    }

    bool TryMergeFood(int foodId)
    {
        var tables = lvCollection.MapConfigSet;
        if (tables.GetFoodConfigByFoodId(foodId) is not { Ingredients.Count: >= 2 } food || tables.GetFormulaConfigById(food.FormulaId) is null
            || menu.WayTo(foodId) is not { } way
            || Desk.PlateComponents.Find(plate => plate.IsUnlock && plate.CurrentFoodId == way.Output) is not { } plate
            || IsLocked(plateMergeLock, plate.BaseAreaId))
            return false;

        var places = food.Ingredients.Skip(way.Box != 0 ? 2 : 1).Select(menu.PlaceOf).ToList();
        if (!places.TrueForAll(static place => place is not null && (place.FoodRegionConfig.Limit == -1 || place.CurrentLevelObj.Active)))
            return false;
        foreach (var place in places)
        {
            if (place!.FoodRegionConfig.Limit != -1)
                menu.MakeRoom(place.FoodRegionConfig.SupplyMaterial);
            AddAction(new RobotAction(place));
        }
        plateMergeLock[plate.BaseAreaId] = PlateLock;
        return true;
    }

    /// <summary>Serves something that is ready and wished for.</summary>
    bool Provide()
    {
        if (Desk.FoodComponents.Find(place => place.IsUnlock && place.CurrentLevelObj.Active && IsWished(place.FoodRegionConfig.SupplyMaterial)) is { } ready)
            AddAction(new RobotAction(ready));
        else if (Desk.CookComponents.Find(machine => machine.IsUnlock && IsWished(machine.CurrentFoodConfig.Id) && machine.Precheck_OnBtnClick()) is { } machine)
            AddAction(new RobotAction(machine));
        else if (Desk.PlateComponents.Find(plate => plate.IsUnlock && IsWished(plate.CurrentFoodId)) is { } plate)
        {
            plateMergeLock.Remove(plate.BaseAreaId);
            AddAction(new RobotAction(plate));
        }
        else
            return false;
        return true;
    }

    /// <summary>Takes what is cooked off its machine, and throws away what is burnt.</summary>
    bool CollectOrThrow()
    {
        if (Desk.CookComponents.Find(static machine => machine.IsUnlock && machine.IsProcessRawMachine() && !machine.IsIdle() && !machine.IsWork()) is not { } done)
            return false;
        AddAction(done.IsOverCooked ? new RobotThrowAction(done) : new RobotAction(done));
        return true;
    }

    /// <summary>Begins a new food.</summary>
    bool Prepare()
    {
        if (menu.Ways.Find(way => menu.Room[way.Input] > 0) is not { } next)
            return false;
        AddAction(new RobotAction(next.FoodComponent!));
        if (next.BoxComponent is { } box)
            AddAction(new RobotAction(box));
        menu.Room[next.Input]--;
        return true;
    }

    /// <summary>Whether a lock holds. Each question wears it down.</summary>
    static bool IsLocked(Dictionary<int, int> locks, int key)
    {
        if (locks.GetValueOrDefault(key) <= 0)
            return false;
        locks[key]--;
        return true;
    }
}

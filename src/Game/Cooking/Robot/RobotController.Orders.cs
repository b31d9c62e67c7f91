namespace Dwellory;

/// <summary>The orders as the auto-player notes them.</summary>
public sealed partial class RobotController
{
    /// <summary>The open orders by the numbers of their guests. What was served is 0.</summary>
    readonly Dictionary<int, OrderStruct> orders = [];

    /// <summary>What is still to be made or served, the most impatient guest first.</summary>
    readonly List<RobotWish> wishes = [];

    (string Key, Delegate Listener)[] Listeners =>
    [
        (RobotEventConst.C_GameStart, OnGameStart),
        (RobotEventConst.C_GameEnd, OnGameEnd),
        (RobotEventConst.C_CustomerOrder, OnCustomerOrder),
        (RobotEventConst.C_CustomerLeave, OnCustomerLeave),
        (RobotEventConst.C_ProvideFood, OnCustomerProvideFood),
        (RobotEventConst.C_CookPhaseUpdate, OnCookPhaseUpdate),
    ];

    public void OnCustomerOrder(Customer customer)
    {
        orders[customer.CustomerIndex] = new OrderStruct { Foods = [.. customer.TimelineInfo.Foods], Customer = customer };
        DebugUtil.Log($"[robot] customer {customer.CustomerIndex} order {string.Join(' ', customer.TimelineInfo.Foods)}");
        DumpOrders();
    }

    public void OnCustomerProvideFood(int foodId, Customer customer)
    {
        DebugUtil.Log($"[robot] customer {customer.CustomerIndex} provide food {foodId}");
        if (!orders.TryGetValue(customer.CustomerIndex, out var order))
            DebugUtil.LogError($"[robot] provide customer {customer.CustomerIndex} when leave");
        else if (order.Foods.IndexOf(foodId) is >= 0 and var slot)
            order.Foods[slot] = 0;
    }

    public void OnCustomerLeave(Customer customer)
    {
        DebugUtil.Log($"[robot] customer {customer.CustomerIndex} leave progress {customer.CurrentProcess}");
        if (!orders.Remove(customer.CustomerIndex))
            DebugUtil.LogError($"[robot] customer leave twice {customer.CustomerIndex}");
    }

    /// <summary>Writes down what is still open.</summary>
    public void DumpOrders() =>
        DebugUtil.Log("[robot] orders = " + string.Join("; ", orders.Select(static order => $"{order.Key}: {string.Join(' ', order.Value.Foods)}")));

    public void OnGameStart() => DebugUtil.Log("[robot] game start");
    public void OnGameEnd() => DebugUtil.Log("[robot] game end");
    public void OnCookPhaseUpdate() => DebugUtil.Log("[robot] cook phase update");

    /// <summary>Lists the wishes and gives each the plate that comes nearest to it.</summary>
    void LookAtOrders()
    {
        wishes.Clear();
        foreach (var order in orders.Values.OrderBy(order => IsLikeLost(order.Customer)).ThenBy(static order => order.Customer.CurrentProcess))
            foreach (var food in order.Foods)
                if (food > 0 && order.Customer.OrderController.GetFoodIndex(food) >= 0 && Tables.GetFoodConfigByFoodId(food) is { } row)
                    wishes.Add(new RobotWish(order.Customer, row));

        var plates = Desk.PlateComponents.FindAll(static plate => plate is { IsUnlock: true, CurrentFoodId: > 0 });
        for (var missing = 0; missing <= 3; missing++)
            foreach (var wish in wishes)
                if (wish.Plate is null && plates.Find(plate => MissingOn(plate, wish.Food)?.Count == missing) is { } nearest)
                {
                    wish.Plate = nearest;
                    wish.Missing = MissingOn(nearest, wish.Food)!;
                    plates.Remove(nearest);
                }
    }

    /// <summary>Where likes count, who is no longer happy can wait.</summary>
    bool IsLikeLost(Customer customer) =>
        lvCollection.LevelResult.G_PassType == GamePassTypeEnum.E_Happy && customer.PatienceStage is > PatienceStageEnum.E_None and < PatienceStageEnum.E_Happy;

    /// <summary>What a plate lacks for a dish; null when something is on it that doesn't belong there.</summary>
    List<int>? MissingOn(PlateComponent plate, FoodConfig dish) =>
        Tables.GetFoodConfigByFoodId(plate.CurrentFoodId) is { } food && food.Ingredients.TrueForAll(dish.Ingredients.Contains)
            ? dish.Ingredients.FindAll(part => !food.Ingredients.Contains(part))
            : null;
}

namespace Dwellory;

/// <summary>The orders as the auto-player notes them.</summary>
public sealed partial class RobotController
{
    /// <summary>The open orders by the numbers of their customers. What was served is 0.</summary>
    readonly Dictionary<int, OrderStruct> orders = [];

    /// <summary>What is still to be made or served, the most impatient customer first.</summary>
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

    /// <summary>Lists the wishes and gives each the oven, the plate and the cooking food that come nearest to it.</summary>
    void LookAtOrders()
    {
        wishes.Clear();
        foreach (var order in orders.Values.OrderBy(order => IsLikeLost(order.Customer)).ThenBy(static order => order.Customer.CurrentProcess))
            foreach (var food in order.Foods)
                if (food > 0 && order.Customer.OrderController.GetFoodIndex(food) >= 0 && Tables.GetFoodConfigByFoodId(food) is { } row)
                    wishes.Add(new RobotWish(order.Customer, row));
        FindOvens();
        FindPlates();
        FindWhatCooks();
        KeepEmptyPlates();
    }

    void FindOvens()
    {
        foreach (var oven in Desk.CookComponents)
            if (IsBaking(oven) && wishes.Find(wish => wish.Oven is null && wish.Food.Id == oven.Output) is { } wish)
                (wish.Oven, wish.Missing) = (oven, []);
    }

    static bool IsBaking(CookComponent machine) => machine.CookType == CookComponentTypeEnum.E_ProcessRawMachine_SelfArea && IsBusy(machine);

    /// <summary>Whether a machine cooks something, or holds it while it is still good.</summary>
    static bool IsBusy(CookComponent machine) => machine is { IsUnlock: true, IsOverCooked: false } && !machine.IsIdle();

    /// <summary>Who has waited long chooses first, or each plain dish would go to a newcomer before it gets its topping.</summary>
    void FindPlates()
    {
        const float longWait = 0.6f;
        var plates = Desk.PlateComponents.FindAll(static plate => plate is { IsUnlock: true, CurrentFoodId: > 0 });
        ShareOut(plates, wishes.FindAll(wish => wish.Customer.CurrentProcess < longWait && !IsLikeLost(wish.Customer)));
        ShareOut(plates, wishes);
    }

    void ShareOut(List<PlateComponent> plates, List<RobotWish> among)
    {
        for (var missing = 0; missing <= 3; missing++)
            foreach (var wish in among)
                if (wish is { Plate: null, Oven: null } && plates.Find(plate => MissingOn(plate, wish.Food)?.Count == missing) is { } nearest)
                {
                    (wish.Plate, wish.Missing, wish.HasRoom) = (nearest, MissingOn(nearest, wish.Food)!, true);
                    plates.Remove(nearest);
                }
    }

    /// <summary>Shares out what is on the machines and trays, first among the wishes that have a plate.</summary>
    void FindWhatCooks()
    {
        List<int> coming =
        [
            .. Desk.CookComponents.Where(IsBusy).SelectMany(static machine => Enumerable.Repeat(machine.Output, machine.CookRegionConfig.AutoGatherCount)),
            .. Desk.FoodComponents.Where(static tray => tray is { IsUnlock: true, FoodType: FoodComponentTypeEnum.E_ProductionFood, CurrentLevelObj.Active: true })
                .Select(static tray => tray.FoodRegionConfig.SupplyMaterial),
        ];
        foreach (var wish in wishes.OrderBy(static wish => wish.Plate is null))
            if (foodsToPrepare.Find(way => way.Input != way.Output && wish.Missing.Contains(way.Output)) is { } way)
            {
                wish.IsCooking = coming.Remove(way.Output);
                wish.ToCook = wish.IsCooking ? null : way;
            }
    }

    /// <summary>What cooks already must find a plate, or it burns.</summary>
    void KeepEmptyPlates()
    {
        var empty = Desk.PlateComponents.FindAll(static plate => plate is { IsUnlock: true, CurrentFoodId: 0 });
        foreach (var wish in wishes.OrderBy(static wish => !wish.IsCooking))
            if (wish.Plate is null && empty.Find(plate => IsFor(plate, wish)) is { } kept)
                wish.HasRoom = empty.Remove(kept);
    }

    /// <summary>Whether a wish that still needs a plate could be begun on this one.</summary>
    bool IsFor(PlateComponent plate, RobotWish wish) =>
        wish.Missing is [var first, ..] && plate.PlateRegionConfig.SupplyMaterials.Exists(dish => Tables.GetFoodConfigByFoodId(dish)?.Ingredients is [var part] && part == first);

    /// <summary>Where likes count, who is no longer happy can wait.</summary>
    bool IsLikeLost(Customer customer) =>
        lvCollection.LevelResult.G_PassType == GamePassTypeEnum.E_Happy && customer.PatienceStage is > PatienceStageEnum.E_None and < PatienceStageEnum.E_Happy;

    /// <summary>What a plate lacks for a dish; null when something is on it that doesn't belong there.</summary>
    List<int>? MissingOn(PlateComponent plate, FoodConfig dish) =>
        Tables.GetFoodConfigByFoodId(plate.CurrentFoodId) is { } food && food.Ingredients.TrueForAll(dish.Ingredients.Contains)
            ? dish.Ingredients.FindAll(part => !food.Ingredients.Contains(part))
            : null;
}

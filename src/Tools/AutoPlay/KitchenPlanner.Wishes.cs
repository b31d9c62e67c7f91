namespace Dwellory.Tools;

/// <summary>What the customers wait for, and what in the kitchen comes nearest to it.</summary>
sealed partial class KitchenPlanner
{
    /// <summary>What is still to be made or served, the most impatient customer first.</summary>
    readonly List<Wish> wishes = [];

    /// <summary>Lists the wishes and gives each the oven, the plate and the cooking food that come nearest to it.</summary>
    void LookAtOrders()
    {
        wishes.Clear();
        var waiting = level.CustomerMgr.CustomerBornList.Where(static customer =>
            customer.IsWaiting && customer.OrderController.IsShow());
        foreach (var customer in waiting.OrderBy(IsLikeLost).ThenBy(static customer => customer.CurrentProcess))
        {
            var served = customer.OrderController.GetDoneFoods();
            foreach (var food in customer.TimelineInfo.Foods)
                if (!served.Remove(food) && Tables.GetFoodConfigByFoodId(food) is { } row)
                    wishes.Add(new Wish(customer, row));
        }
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

    static bool IsBaking(CookComponent machine) =>
        machine.CookType == CookComponentTypeEnum.E_ProcessRawMachine_SelfArea && IsBusy(machine);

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

    void ShareOut(List<PlateComponent> plates, List<Wish> among)
    {
        for (var missing = 0; missing <= 3; missing++)
            foreach (var wish in among)
                if (wish is { Plate: null, Oven: null }
                    && plates.Find(plate => MissingOn(plate, wish.Food)?.Count == missing) is { } nearest)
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
            .. Desk.CookComponents.Where(IsBusy).SelectMany(static machine =>
                Enumerable.Repeat(machine.Output, machine.CookRegionConfig.AutoGatherCount)),
            .. Desk.FoodComponents.Where(static tray =>
                    tray is { IsUnlock: true, FoodType: FoodComponentTypeEnum.E_ProductionFood, CurrentLevelObj.Active: true })
                .Select(static tray => tray.FoodRegionConfig.SupplyMaterial),
        ];
        foreach (var wish in wishes.OrderBy(static wish => wish.Plate is null))
            if (foodsToPrepare.Find(way => way.Input != way.Output && wish.Missing.Contains(way.Output)) is { } way)
            {
                wish.IsCooking = coming.Remove(way.Output);
                wish.ToCook = wish.IsCooking ? null : way;
            }
        if (HasRushes)
            spareFoods = coming.FindAll(food => foodsToPrepare.Exists(way => way.Input != way.Output && way.Output == food));
    }

    /// <summary>What cooks already must find a plate, or it burns.</summary>
    void KeepEmptyPlates()
    {
        var empty = Desk.PlateComponents.FindAll(static plate => plate is { IsUnlock: true, CurrentFoodId: 0 });
        sparePlates = Desk.PlateComponents.FindAll(plate =>
            plate is { IsUnlock: true, CurrentFoodId: > 0 } && !wishes.Exists(wish => wish.Plate == plate));
        foreach (var food in spareFoods.Where(food => !Desk.CheckIfHasLimitFoodArea(food)))
            if (empty.Find(plate => IsFor(plate, food)) is { } kept && empty.Remove(kept))
                sparePlates.Add(kept);
        foreach (var wish in wishes.OrderBy(static wish => !wish.IsCooking))
            if (wish.Plate is null && empty.Find(plate => IsFor(plate, wish)) is { } kept)
                wish.HasRoom = empty.Remove(kept);
        sparePlates.AddRange(empty);
    }

    /// <summary>Whether a wish that still needs a plate could be begun on this one.</summary>
    bool IsFor(PlateComponent plate, Wish wish) =>
        wish.Missing is [var first, ..] && IsFor(plate, first);

    bool IsFor(PlateComponent plate, int first) => plate.PlateRegionConfig.SupplyMaterials.Exists(dish =>
        Tables.GetFoodConfigByFoodId(dish)?.Ingredients is [var part] && part == first);

    /// <summary>Where likes count, who is no longer happy can wait.</summary>
    bool IsLikeLost(Customer customer) =>
        level.LevelResult.G_PassType == GamePassTypeEnum.E_Happy
            && customer.PatienceStage is > PatienceStageEnum.E_None and < PatienceStageEnum.E_Happy;

    /// <summary>What a plate lacks for a dish; null when something is on it that doesn't belong there.</summary>
    List<int>? MissingOn(PlateComponent plate, FoodConfig dish) =>
        Tables.GetFoodConfigByFoodId(plate.CurrentFoodId) is { } food && food.Ingredients.TrueForAll(dish.Ingredients.Contains)
            ? dish.Ingredients.FindAll(part => !food.Ingredients.Contains(part))
            : null;

    /// <summary>Something that a customer still waits for, and the plate on which it is made.</summary>
    sealed class Wish(Customer customer, FoodConfig food)
    {
        public Customer Customer { get; } = customer;
        public FoodConfig Food { get; } = food;
        public PlateComponent? Plate { get; set; }

        /// <summary>The parts that are not on the plate yet.</summary>
        public List<int> Missing { get; set; } = food.Ingredients;

        /// <summary>The oven in which it bakes already.</summary>
        public CookComponent? Oven { get; set; }

        /// <summary>It has a plate, or an empty one is kept for it.</summary>
        public bool HasRoom { get; set; }

        /// <summary>How to cook the part that it lacks and that is not on its way yet.</summary>
        public PrepareStruct? ToCook { get; set; }

        /// <summary>Its part is on a machine, from which it must go on a plate.</summary>
        public bool IsCooking { get; set; }

        /// <summary>All its parts are on the plate.</summary>
        public bool IsReady => Plate is not null && Missing.Count == 0;
    }
}

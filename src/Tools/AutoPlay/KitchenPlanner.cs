namespace Dwellory.Tools;

/// <summary>
/// Decides as a sensible person does what to tap next, from what the kitchen shows. Levels are tuned against it. The game's
/// own robot cooks ahead and depends on being much faster than any person.
/// </summary>
sealed partial class KitchenPlanner
{
    // For combos things are kept until so many are ready, or until a customer has only so much patience left.
    const int ComboSize = 3;
    const float ComboPatience = 0.45f;

    readonly LevelCollection level;
    readonly List<PrepareStruct> foodsToPrepare = [];
    readonly Queue<RobotAction> planned = [];

    public KitchenPlanner(LevelCollection level)
    {
        this.level = level;
        menu = [.. level.TimelineConfig.Infos.SelectMany(static guest => guest.Foods)
            .Select(Tables.GetFoodConfigByFoodId).OfType<FoodConfig>().Where(static food => food.Ingredients.Count > 0)];
        FindFoodsToPrepare();
    }

    DeskController Desk => level.DeskCtr;
    MapConfigSet Tables => level.MapConfigSet;

    /// <summary>
    /// The next tap: better to serve than to finish a dish, to finish than to clear, to clear than to begin, and to cook ahead last.
    /// </summary>
    public RobotAction? Choose()
    {
        if (planned.Count == 0)
        {
            LookAtOrders();
            _ = LayOut() || Provide() || Merge() || CollectOrThrow() || Prepare() || CookAhead();
        }
        return planned.TryDequeue(out var action) ? action : null;
    }

    /// <summary>Makes the next tap with the pointer, on the middle of the thing; false when there is nothing to do.</summary>
    public bool TapNext()
    {
        if (Choose() is not { } choice)
            return false;
        var area = Desk.GetResponseArea(choice.Component)!;
        return Finger.Tap(area.LocalToScreen(area.WithRect().Area.Center), choice is RobotThrowAction ? 2 : 1);
    }

    void FindFoodsToPrepare()
    {
        foreach (var machine in Desk.CookComponents.Where(static machine => machine is { IsUnlock: true, IsAutoStartMachine: false }))
            foodsToPrepare.Add(new PrepareStruct { Input = machine.Output, Output = machine.Output, FoodComponent = machine });
        foreach (var recipe in Tables.FormulaConfigs.Where(recipe =>
            !FoodHelper.Instance.CheckIsFoodScorched(Tables.GetFoodConfigByFoodId(recipe.OutPut))))
            if (recipe.Ingredients is [var raw] && Desk.FindSupply(raw) is { FoodType: FoodComponentTypeEnum.E_RawFood } bowl)
            {
                var boxed = Tables.FoodConfigs.Find(dish => dish.Ingredients is [_, var second] && second == recipe.OutPut);
                var box = boxed?.Ingredients[0] ?? 0;
                foodsToPrepare.Add(new PrepareStruct
                {
                    Input = raw, Output = recipe.OutPut, FoodComponent = bowl,
                    Box = box, BoxComponent = Desk.FindSupply(box)
                });
            }
    }

    /// <summary>Serves something that is ready: what waits in a place of its own, then plates.</summary>
    bool Provide()
    {
        if (level.LevelResult.G_PassType == GamePassTypeEnum.E_ComboCoin && !level.ComboMgr.IsRunning && IsWorthWaiting())
            return false;
        foreach (var wish in wishes)
            if (FindReady(wish) is { } ready)
                return Tap(ready);
        return false;
    }

    bool IsWorthWaiting() =>
        wishes.Count(wish => FindReady(wish) is not null) < ComboSize
            && wishes.TrueForAll(static wish => wish.Customer is { CurrentProcess: > ComboPatience, IsBigFoodNow: false })
        && level.CustomerMgr.GetLeftCustomerCount() > 1;

    BaseComponent? FindReady(Wish wish)
    {
        if (wish.IsReady)
            return !FeedsOven(wish.Plate!) && wish.Plate!.Precheck_OnBtnClick() ? wish.Plate : null;
        if (wish.Oven is { } oven)
            return oven.Precheck_OnBtnClick() ? oven : null;
        return wish.Missing.Count == 0 ? FindSource(wish.Food.Id) : null;
    }

    static bool FeedsOven(PlateComponent plate) => plate.PlateType == PlateComponentTypeEnum.E_CombinedRawFood_ToMachine;

    /// <summary>Puts the next part on a dish that somebody waits for, or a finished one into the oven.</summary>
    bool Merge()
    {
        // What is on a machine comes first: it can burn.
        foreach (var wish in wishes.Where(static wish => wish.HasRoom).OrderBy(static wish => !wish.IsCooking))
        {
            if (wish.IsReady && FeedsOven(wish.Plate!) && wish.Plate!.Precheck_OnBtnClick())
                return Tap(wish.Plate);
            // A container is laid out when its food is put on, not before.
            foreach (var part in wish.Missing.Where(part => part != wish.ToCook?.Box))
                if (FindSource(part) is { } source && PlateFor(part) is { } plate
                    && (plate == wish.Plate || wish.Plate is null && plate.CurrentFoodId == 0))
                    return Tap(source);
        }
        return false;
    }

    /// <summary>Where a food can be taken now: out of its place, or off a machine.</summary>
    BaseComponent? FindSource(int food) =>
        FindPlace(food) ?? FindMachine(food);

    /// <summary>The machine off which a food can be taken now.</summary>
    CookComponent? FindMachine(int food) => Desk.CookComponents.Find(machine =>
        IsBusy(machine) && machine.Output == food && machine.Precheck_OnBtnClick());

    /// <summary>The place out of which a food can be taken now.</summary>
    BaseComponent? FindPlace(int food) =>
        Desk.FoodComponents.Find(place => place.IsUnlock && place.FoodRegionConfig.SupplyMaterial == food
            && place.Precheck_OnBtnClick());

    /// <summary>The plate on which a part would land.</summary>
    PlateComponent? PlateFor(int part) => Desk.PlateComponents.Find(plate => plate.AddChildFood(part, onlyPrecheck: true, null));

    /// <summary>Saves cooked food from burning, and makes room where something is in the way.</summary>
    bool CollectOrThrow()
    {
        if (Desk.CookComponents.Find(static machine => machine.CookType == CookComponentTypeEnum.E_ProcessRawMachine_FoodArea
            && machine.Precheck_OnBtnClick()) is { } done)
            return Tap(done);
        if (level.CopyConfig.Forbids(GameFailedTypeEnum.E_Drop))
            return false;
        if (Desk.CookComponents.Find(static machine => machine is { IsUnlock: true, IsOverCooked: true }) is { } burnt)
            return Throw(burnt);
        return Desk.PlateComponents.Find(IsInTheWay) is { } useless && Throw(useless);
    }

    /// <summary>Nobody waits for its dish, and it takes the room or the topping that another one needs.</summary>
    bool IsInTheWay(PlateComponent plate) =>
        plate.Precheck_OnDoubleClick() && !wishes.Exists(wish => wish.Plate == plate)
        && wishes.Exists(wish => wish.Plate is null
            ? !wish.HasRoom && IsFor(plate, wish)
            : wish.Missing.Exists(part => PlateFor(part) == plate));

    /// <summary>Begins to cook what is wished for and has a plate, and starts the machines that wait for a tap.</summary>
    bool Prepare()
    {
        foreach (var wish in wishes)
        {
            if (foodsToPrepare.Find(way => (way.Output == wish.Food.Id || wish.Missing.Contains(way.Output)) && CanRefill(way))
                is { } refill)
                return Tap(refill.FoodComponent);
            if (wish is not { HasRoom: true, ToCook: { } way } || !way.FoodComponent.Precheck_OnBtnClick())
                continue;
            Tap(way.FoodComponent);
            if (wish.Plate is null && way.BoxComponent is { } box)
                Tap(box);
            return true;
        }
        return foodsToPrepare.Find(CanRefill) is { } stock && Tap(stock.FoodComponent);
    }

    /// <summary>Whether a machine that needs only a tap is idle while there is room for what it makes.</summary>
    bool CanRefill(PrepareStruct way) =>
        way.FoodComponent is CookComponent machine && machine.IsIdle()
        && (machine.CookType == CookComponentTypeEnum.E_NoInputMachine_SelfArea || Desk.IsLackLimitFood(way.Output)
            || PlateFor(way.Output) is not null);

    bool Tap(BaseComponent thing)
    {
        planned.Enqueue(new RobotAction(thing));
        return true;
    }

    bool Throw(BaseComponent thing)
    {
        planned.Enqueue(new RobotThrowAction(thing));
        return true;
    }
}

namespace Dwellory;

/// <summary>How the auto-player decides what to do next. Each of these plans at most one thing and tells whether it did.</summary>
public sealed partial class RobotController
{
    // For combos things are kept until so many are ready, or until a guest has only so much patience left.
    const int ComboSize = 3;
    const float ComboPatience = 0.45f;

    readonly List<PrepareStruct> foodsToPrepare = [];

    void FindFoodsToPrepare()
    {
        foodsToPrepare.Clear();
        foreach (var recipe in Tables.FormulaConfigs)
            if (recipe.Ingredients is [var raw] && Desk.FoodComponents.Find(place => place.IsUnlock && place.FoodRegionConfig.SupplyMaterial == raw) is { } bowl)
                foodsToPrepare.Add(new PrepareStruct { Input = raw, Output = recipe.OutPut, FoodComponent = bowl });
    }

    /// <summary>Serves something that is ready: what waits in a place of its own, then plates.</summary>
    bool Provide()
    {
        if (lvCollection.LevelResult.G_PassType == GamePassTypeEnum.E_ComboCoin && !lvCollection.ComboMgr.IsRunning && IsWorthWaiting())
            return false;
        foreach (var wish in wishes)
            if (FindReady(wish) is { } ready)
                return Tap(ready);
        return false;
    }

    bool IsWorthWaiting() =>
        wishes.Count(wish => FindReady(wish) is not null) < ComboSize && wishes.TrueForAll(static wish => wish.Customer.CurrentProcess > ComboPatience)
        && lvCollection.CustomerMgr.GetLeftCustomerCount() > 1;

    BaseComponent? FindReady(RobotWish wish)
    {
        if (wish.IsReady)
            return wish.Plate!.Precheck_OnBtnClick() ? wish.Plate : null;
        return FindPlace(wish.Food.Id)
            ?? Desk.CookComponents.Find(machine => machine.IsUnlock && machine.CurrentFoodConfig.Id == wish.Food.Id && !machine.IsIdle() && machine.Precheck_OnBtnClick());
    }

    /// <summary>Puts the next part on a dish that somebody waits for.</summary>
    bool Merge()
    {
        foreach (var wish in wishes)
            foreach (var part in wish.Missing)
                if (FindPart(part) is { } source && PlateFor(part) is { } plate && (plate == wish.Plate || wish.Plate is null && plate.CurrentFoodId == 0))
                    return Tap(source);
        return false;
    }

    /// <summary>Where a part can be taken now: out of a bowl, or cooked off a machine.</summary>
    BaseComponent? FindPart(int part) =>
        FindPlace(part)
        ?? Desk.CookComponents.Find(machine => IsHolding(machine, part) && !machine.IsWork() && machine.Precheck_OnBtnClick());

    /// <summary>The place out of which a food can be taken now.</summary>
    BaseComponent? FindPlace(int food) =>
        Desk.FoodComponents.Find(place => place.IsUnlock && place.FoodRegionConfig.SupplyMaterial == food && place.Precheck_OnBtnClick());

    /// <summary>The plate on which a part would land.</summary>
    PlateComponent? PlateFor(int part) => Desk.PlateComponents.Find(plate => plate.AddChildFood(part, onlyPrecheck: true, null));

    /// <summary>Saves cooked food from burning, and makes room where something is in the way.</summary>
    bool CollectOrThrow()
    {
        if (CanThrow && Desk.CookComponents.Find(static machine => machine is { IsUnlock: true, IsOverCooked: true }) is { } burnt)
            return Throw(burnt);
        if (Desk.PlateComponents.Exists(static plate => plate is { IsUnlock: true, CurrentFoodId: 0 }))
            return false;
        // All plates are taken: one that nobody waits for must go when somebody waits for another.
        return CanThrow && wishes.Exists(static wish => wish.Plate is null && wish.Food.Ingredients.Count > 0)
            && Desk.PlateComponents.Find(plate => plate.IsUnlock && !wishes.Exists(wish => wish.Plate == plate)) is { } useless && Throw(useless);
    }

    bool CanThrow => !lvCollection.CopyConfig.Forbids(GameFailedTypeEnum.E_Drop);

    /// <summary>Begins to cook what is wished for and not cooking yet, as long as there will be a plate for it.</summary>
    bool Prepare()
    {
        var cooking = Desk.CookComponents.Count(static machine => machine.IsUnlock && machine.IsProcessRawMachine() && !machine.IsIdle());
        var free = Desk.PlateComponents.Count(static plate => plate is { IsUnlock: true, CurrentFoodId: 0 });
        if (cooking >= free)
            return false;
        foreach (var part in wishes.SelectMany(static wish => wish.Missing).Distinct())
            if (WayTo(part) is { } way && wishes.Count(wish => wish.Missing.Contains(part)) > Desk.CookComponents.Count(machine => IsHolding(machine, part))
                && way.FoodComponent.Precheck_OnBtnClick())
                return Tap(way.FoodComponent);
        return false;
    }

    /// <summary>How a part is cooked; null for one that needs no cooking.</summary>
    PrepareStruct? WayTo(int part) => foodsToPrepare.Find(way => way.Output == part);

    /// <summary>Whether a machine cooks a part, or has done so.</summary>
    bool IsHolding(CookComponent machine, int part) =>
        machine is { IsUnlock: true, IsOverCooked: false } && !machine.IsIdle() && machine.IsProcessRawMachine() && WayTo(part)?.Input == machine.CurrentFoodConfig.Id;

    bool Tap(BaseComponent thing)
    {
        AddAction(new RobotAction(thing));
        return true;
    }

    bool Throw(BaseComponent thing)
    {
        AddAction(new RobotThrowAction(thing));
        return true;
    }
}

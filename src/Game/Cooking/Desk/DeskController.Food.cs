using System.Numerics;

namespace Dwellory;

/// <summary>The ways of food: between machines, trays and plates, to the customers, and into the bin.</summary>
public sealed partial class DeskController
{
    const int MapWithSmallFood = 4;

    /// <summary>How much larger food is in the kitchen than in the wishes.</summary>
    const float SizeInKitchen = 1.25f;

    /// <summary>Foods that were sent to customers, and how many of them have arrived.</summary>
    public TorvikTuple<int, int> FlyFoodCounter { get; } = new(0, 0);

    public bool IfHasFoodFlying() => FlyFoodCounter.Item1 != FlyFoodCounter.Item2;

    public bool Precheck_ProvideFoodToCustomer(int foodId, BaseComponent component) =>
        GameGuideManager.Instance.CheckIfCanProvideFood(component.BaseAreaId, foodId)
            && LevelCollection.CustomerMgr.GetMatchOrderByFoodId(foodId) is not null;

    /// <summary>Sends a food to a customer who waits for it, if there is one.</summary>
    public bool ProvideFoodToCustomer(int foodId, BaseComponent component)
    {
        if (!GameGuideManager.Instance.CheckIfCanProvideFood(component.BaseAreaId, foodId)
            || LevelCollection.CustomerMgr.GetMatchOrderByFoodId(foodId) is not { } match)
            return false;
        var (customer, wish) = (match.Item1, match.Item2);
        customer.OrderController.FreezedOrderFoodIndexList.Add(wish);
        var food = FoodHelper.Instance.GenerateFlyFoodNodeFromPool(LevelCollection, foodId, component.GetFlyTransform().WorldPosition);
        food.Active = true;
        food.SetScale(SizeInKitchen);
        food.ScaleTo(1, FoodFlight.Seconds);
        component.Reset();
        FlyFoodCounter.Item1++;
        TellGuide(GGEventTypeEnum.ProvideFood, foodId);

        var goal = customer.OrderController.GetFoodNodeByIndex(wish);
        if (LevelCollection.LevelResult.UseAutoServeBoost)
            food.MoveTo(new Vector2(food.Position.X, food.Position.Y + 50), 0.5f).Then(Fly);
        else
            Fly();
        return true;

        void Fly() => food.Toss(goal.WorldPosition, FoodFlight.Seconds).Then(() =>
        {
            food.Active = false;
            FlyFoodCounter.Item2++;
            customer.ProvideFood(foodId, wish);
        });
    }

    /// <summary>Throws a food into the bin.</summary>
    /// <param name="targetFood">How it looks; without it the food looks as customers get it.</param>
    public void ThrowFood(Node? targetFood, int foodId, Action? action)
    {
        if (!LevelCollection.CopyConfig.Forbids(GameFailedTypeEnum.E_Drop)
            && GameGuideManager.Instance.GameGuideActionType == GameGuideActionType.Normal)
            GameHelper.Instance.GetGameGuideState(GameGuideManager.ThrowFoodGuideGroupId);
        GameBIManager.Instance.LevelInfo.FoodThrow++;
        AudioManager.PlaySound("sfx_trash");
        DustbinTS.Get<Animator>()?.Trigger("open");

        var food = targetFood is null
            ? FoodHelper.Instance.GenerateFlyFoodNodeFromPool(LevelCollection, foodId, DustbinTS.WorldPosition)
            : FoodFlight.CopyAsShown(targetFood, DustbinTS);
        food.SetScale(LevelCollection.MapId == MapWithSmallFood ? 0.4f : 0.6f);
        food.Active = true;
        food.ScaleTo(0.2f, 0.4f).Then(() =>
        {
            food.Active = false;
            food.SetScale(1);
            if (targetFood is not null)
                food.Destroy();
            action?.Invoke();
        });
    }

    /// <summary>Puts what a machine has made on trays, on so many at most.</summary>
    public bool AddAndShowLimitFood(CookComponent cookComponent, int foodId, int gatherCount)
    {
        var placed = 0;
        foreach (var place in FoodComponents)
            if (placed < gatherCount && place.ShowLimitFood(foodId, cookComponent))
                placed++;
        return placed > 0;
    }

    /// <summary>Puts what a machine has made on plates, on so many at most.</summary>
    public bool AddProductionFoodToPlate(CookComponent cookComponent, int foodId, int gatherCount)
    {
        var placed = 0;
        foreach (var plate in PlateComponents)
            if (placed < gatherCount && plate.AddChildFood(foodId, onlyPrecheck: false, cookComponent))
                placed++;
        return placed > 0;
    }

    public bool IsLackLimitFood(int foodId)
    {
        foreach (var place in FoodComponents)
            if (place.IsLackLimitFood(foodId))
                return true;
        return false;
    }

    public bool CheckIfHasLimitFoodArea(int foodId) => FoodComponents.Exists(place => place.CheckIsLimitFood(foodId));
    public bool CheckIfHasPlateArea(int foodId) => PlateComponents.Exists(plate => plate.IfCanProcessByCook(foodId));

    public bool Precheck_AddAndShowRawFood(int foodId) =>
        CookComponents.Exists(machine => machine.StartProcessRawFoodWork(foodId, onlyPrecheck: true));

    /// <summary>Puts a raw food on the first free machine for it.</summary>
    /// <param name="source">Where the player sees it coming from.</param>
    public bool AddAndShowRawFood(int foodId, Node? source = null)
    {
        if (CookComponents.Find(machine => machine.StartProcessRawFoodWork(foodId, onlyPrecheck: false)) is not { } taker)
            return false;
        if (source is not null)
            taker.FindRawFood()?.ComeFrom(source, FlyFoodRoot);
        return true;
    }

    public bool Precheck_AddChildFoodToPlate(int foodId) =>
        PlateComponents.Exists(plate => plate.AddChildFood(foodId, onlyPrecheck: true, null));

    /// <summary>The open place that hands out a food.</summary>
    public FoodComponent? FindSupply(int food) =>
        FoodComponents.Find(place => place.IsUnlock && place.FoodRegionConfig.SupplyMaterial == food);

    /// <summary>Puts a food on the first plate that takes it.</summary>
    /// <param name="cb">Called when one did.</param>
    /// <param name="source">Where the player sees it coming from.</param>
    public bool AddChildFoodToPlate(int foodId, Action? cb, Node? source = null)
    {
        if (PlateComponents.Find(plate => plate.AddChildFood(foodId, onlyPrecheck: false, null)) is not { } taker)
            return false;
        if (source is not null)
            taker.FindPart(foodId)?.ComeFrom(source, FlyFoodRoot);
        cb?.Invoke();
        return true;
    }
}

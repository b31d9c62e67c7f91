namespace Dwellory;

/// <summary>
/// A plate. What lies on it is always one food of the table, whose parts are all that was put on; the table's dishes
/// are the recipes.
/// </summary>
public sealed partial class PlateComponent : BaseComponent
{
    public LevelCollection LevelCollection { get; private set; } = null!;
    public PlateRegionConfig PlateRegionConfig { get; private set; } = null!;
    public PlateComponentTypeEnum PlateType { get; private set; }

    /// <summary>The foods that can go on a plate.</summary>
    public List<FoodConfig> ChilrenFoodConfigs { get; private set; } = [];

    public Node CurrentLevelObj { get; private set; } = null!;

    /// <summary>The plate's upgrade level; -1 while it is locked.</summary>
    public int Level { get; private set; }

    public bool IsUnlock { get; private set; }

    /// <summary>The dish on the plate; 0 when it is empty.</summary>
    public int CurrentFoodId { get; private set; }

    /// <summary>A food is on its way here: until it lands the plate takes nothing else.</summary>
    public bool IsFlying { get; private set; }

    DeskController Desk => LevelCollection.DeskCtr;
    MapConfigSet Tables => LevelCollection.MapConfigSet;
    FoodConfig? Dish => CurrentFoodId > 0 ? Tables.GetFoodConfigByFoodId(CurrentFoodId) : null;
    bool IsReady => IsUnlock && !IsFlying;

    public void Init(PlateRegionConfig plateConfig, LevelCollection collection)
    {
        BaseAreaId = plateConfig.AreaId;
        (PlateRegionConfig, LevelCollection) = (plateConfig, collection);
        PlateType = plateConfig.IsTrayDishFromCooker ? PlateComponentTypeEnum.E_ProcessByCook_ToOrder
            : plateConfig.IsCombinedRawFood ? PlateComponentTypeEnum.E_CombinedRawFood_ToMachine
            : PlateComponentTypeEnum.E_Normal_ToOrder;
        ChilrenFoodConfigs = Tables.GetChildrenFoodConfigs();
        Level = GameHelper.Instance.GetAreaLevel(collection, BaseAreaId);
        IsUnlock = Node.Active = Level >= 0;
        if (!IsUnlock)
            return;
        CurrentLevelObj = LevelNodes.Choose(Node, Level);
        Reset();
        Desk.BindResponseArea(Node.Name, this, Level);
    }

    public override void Reset()
    {
        if (!IsUnlock)
            return;
        CurrentFoodId = 0;
        RefreshPlateFood();
    }

    /// <summary>Whether machines may put this food here by themselves.</summary>
    public bool IfCanProcessByCook(int foodId) =>
        IsUnlock && PlateType == PlateComponentTypeEnum.E_ProcessByCook_ToOrder && PlateRegionConfig.SupplyMaterials.Contains(foodId);

    /// <summary>Adds a part to the dish, if the plate takes it.</summary>
    /// <param name="onlyPrecheck">Only asks.</param>
    /// <param name="cookComponent">The machine that delivers the food by itself, if one does.</param>
    public bool AddChildFood(int childFoodId, bool onlyPrecheck, CookComponent? cookComponent)
    {
        if (!IsReady || !ChilrenFoodConfigs.Exists(food => food.Id == childFoodId) || DishWith(childFoodId) is not { } dish)
            return false;
        if (onlyPrecheck)
            return true;

        var wasEmpty = CurrentFoodId == 0;
        CurrentFoodId = dish.Id;
        if (wasEmpty && cookComponent?.GetAnchorNode() is { } from && GetAnchorNode() is { } to)
            ReceiveFrom(from, to, childFoodId);
        else
        {
            if (wasEmpty)
                FoodHelper.Instance.PlayFoodSound(LevelCollection, childFoodId);
            ShowNewFood();
        }
        return true;
    }

    /// <summary>What the dish becomes with one more part; null when no recipe goes on like that.</summary>
    FoodConfig? DishWith(int part)
    {
        var recipes = Tables.GetParentFoodConfigsByChildId(part);
        if (CurrentFoodId == 0)
            return recipes.Find(food => food.Ingredients.Count == 1) is { } first
                && PlateRegionConfig.SupplyMaterials.Contains(first.Id) ? first : null;
        if (Dish is not { } dish || !FoodHelper.Instance.CheckIfCanMerge(dish) || dish.Ingredients.Contains(part))
            return null;
        return recipes.Find(food =>
            GameGuideManager.Instance.CheckIfCanAddChildFood(BaseAreaId, part)
            && dish.Ingredients.TrueForAll(food.Ingredients.Contains)
            && FoodHelper.Instance.CheckIfCanInsertChildFood(Tables.GetFormulaConfigById(food.FormulaId), dish.Ingredients, part));
    }

    public override bool OnBtnClick(bool doScale)
    {
        base.OnBtnClick(doScale);
        AudioManager.PlayInTurn("sfx_tap_food");
        if (!IsReady || Dish is not { } dish)
            return false;
        if (PlateType != PlateComponentTypeEnum.E_CombinedRawFood_ToMachine)
            return FoodHelper.Instance.CheckIfCanProvide(dish) && Desk.ProvideFoodToCustomer(dish.Id, this);
        if (!FoodHelper.Instance.CheckIfCanProcess(dish) || !Desk.AddAndShowRawFood(dish.Id, Node))
            return false;
        Reset();
        return true;
    }

    public override bool Precheck_OnBtnClick() =>
        IsReady && Dish is { } dish && (PlateType == PlateComponentTypeEnum.E_CombinedRawFood_ToMachine
            ? FoodHelper.Instance.CheckIfCanProcess(dish) && Desk.Precheck_AddAndShowRawFood(dish.Id)
            : FoodHelper.Instance.CheckIfCanProvide(dish) && Desk.Precheck_ProvideFoodToCustomer(dish.Id, this));

    /// <summary>Throws the dish away.</summary>
    public override bool OnDoubleClick(bool doScale)
    {
        base.OnDoubleClick(doScale);
        if (!Precheck_OnDoubleClick())
            return false;
        var thrown = CurrentFoodId;
        Desk.TellThrown(thrown, BaseAreaId);
        Desk.ThrowFood(null, thrown, null);
        Reset();
        Desk.FailByThrow(thrown, BaseAreaId);
        return true;
    }

    public override bool Precheck_OnDoubleClick() => IsReady && CurrentFoodId > 0;

    public override void RecoverDropFood(int foodId)
    {
        if (!IsUnlock)
            return;
        CurrentFoodId = foodId;
        RefreshPlateFood();
    }

    /// <summary>The boost for it serves the dish.</summary>
    public void TryAutoServe()
    {
        if (LevelCollection.LevelResult.UseAutoServeBoost && PlateType != PlateComponentTypeEnum.E_CombinedRawFood_ToMachine
            && Precheck_OnBtnClick())
            OnBtnClick(doScale: false);
    }

    public override Node GetFlyTransform() => Node;
    public override Node? GetAnchorNode() => CurrentLevelObj.Find("AnchorNode");
}

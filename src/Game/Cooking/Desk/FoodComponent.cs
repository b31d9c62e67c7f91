/*
 * Runs one food place of the kitchen, whose behaviour follows from the type that Init derives from
 * its food. Places that hold one food start empty, are filled by ShowLimitFood and are emptied by
 * Reset once the food has gone on; the others stay filled. A tap is first tried with
 * Precheck_OnBtnClick, then OnBtnClick passes the food through the desk to a customer, a plate or
 * a machine. Init must run before all else, and while the place is locked CurrentLevelObj is not
 * set.
 */
using System.Numerics;

namespace Dwellory;

/// <summary>A place for food: bowls and crates that never run out, and trays that wait for what a machine makes.</summary>
public sealed class FoodComponent : BaseComponent
{
    public LevelCollection LevelCollection { get; private set; } = null!;
    public FoodRegionConfig FoodRegionConfig { get; private set; } = null!;
    public FoodConfig? FoodConfig { get; private set; }
    public FoodComponentTypeEnum FoodType { get; private set; }

    /// <summary>The look at the present level. A tray's shows exactly while there is a food on it.</summary>
    public Node CurrentLevelObj { get; private set; } = null!;

    /// <summary>Upgrade level of a tray or of the food in a bowl; -1 while it is locked.</summary>
    public int Level { get; private set; }

    public Vector3 DefaultWorldPos { get; private set; }
    public bool IsUnlock { get; private set; }

    /// <summary>A food is on its way here.</summary>
    public bool IsFlying { get; private set; }

    DeskController Desk => LevelCollection.DeskCtr;
    int FoodId => FoodRegionConfig.SupplyMaterial;
    /// <summary>
    /// Splits the types in two: these are filled and emptied one food at a time, the others hand
    /// out food without being used up.
    /// </summary>
    bool HoldsOne => FoodType is FoodComponentTypeEnum.E_OrderFood or FoodComponentTypeEnum.E_ProductionFood;
    /// <summary>
    /// The tray's visibility is its only record of being full, so showing or hiding CurrentLevelObj
    /// also fills or empties it.
    /// </summary>
    bool IsFull => CurrentLevelObj.Active;

    public void Init(FoodRegionConfig foodConfig, LevelCollection collection)
    {
        BaseAreaId = foodConfig.AreaId;
        // Kept before anything moves the node, since Reset puts a tray back here.
        DefaultWorldPos = Node.WorldPosition;
        (FoodRegionConfig, LevelCollection) = (foodConfig, collection);
        FoodConfig = collection.MapConfigSet.GetFoodConfigByFoodId(FoodId);
        // TypeOf reads the config and collection set above, and HoldsOne below needs its result.
        FoodType = TypeOf(FoodConfig);
        Level = HoldsOne ? GameHelper.Instance.GetAreaLevel(collection, BaseAreaId) : FoodHelper.Instance.GetFoodLevel(collection, FoodId);
        IsUnlock = Node.Active = Level >= 0;
        if (!IsUnlock)
            return;

        CurrentLevelObj = LevelNodes.Choose(Node, Level);
        if (CurrentLevelObj.Find("food") is { } food)
        {
            // A tray's own look follows the area's level, so the food lying on it gets its look
            // from the food's level separately.
            food.Active = true;
            if (HoldsOne)
                LevelNodes.Show(food, FoodHelper.Instance.GetFoodLevel(collection, FoodId));
        }
        // Needs CurrentLevelObj, and brings the place to its starting state: trays empty, bowls
        // showing.
        Reset();
        Desk.BindResponseArea(Node.Name, this, Level);
    }

    /// <summary>
    /// The order of the checks matters: a food that customers order is E_OrderFood even if it could
    /// also be processed or merged.
    /// </summary>
    FoodComponentTypeEnum TypeOf(FoodConfig? food)
    {
        var rules = FoodHelper.Instance;
        if (rules.CheckIsOrderFood(food))
            return FoodComponentTypeEnum.E_OrderFood;
        // A processable food that some recipe puts out is made by a machine and waits on a tray;
        // one that no recipe puts out is raw and comes from a bowl.
        if (rules.CheckIfCanProcess(food))
            return LevelCollection.MapConfigSet.FormulaConfigs.Exists(recipe => recipe.OutPut == food!.Id)
                ? FoodComponentTypeEnum.E_ProductionFood
                : FoodComponentTypeEnum.E_RawFood;
        return rules.CheckIfCanMerge(food) && FoodRegionConfig.Limit == -1
            ? FoodComponentTypeEnum.E_ChildFood
            : FoodComponentTypeEnum.E_None;
    }

    public override void Reset()
    {
        if (!IsUnlock)
            return;
        SetCurrentLevelObjVisible(!HoldsOne);
        if (HoldsOne)
            Node.WorldPosition = DefaultWorldPos;
    }

    public void SetCurrentLevelObjVisible(bool visible)
    {
        CurrentLevelObj.Active = visible;
        // A place within a machine is hidden together with its food.
        if (FoodRegionConfig.HungNode.Contains('/'))
            Node.Active = LevelNodes.IsAnyShown(Node);
    }

    /// <summary>Whether the place waits for what a machine makes.</summary>
    public bool CheckIsLimitFood(int foodId) => HoldsOne && IsUnlock && FoodId == foodId;

    /// <summary>
    /// A tray with a food on its way counts as taken, so two machines can't send to the same one.
    /// </summary>
    public bool IsLackLimitFood(int foodId) => CheckIsLimitFood(foodId) && !IsFull && !IsFlying;

    /// <summary>Takes a food from a machine, if there is room for it.</summary>
    public bool ShowLimitFood(int foodId, CookComponent? cookComponent)
    {
        if (!IsLackLimitFood(foodId))
            return false;
        // Without an anchor at both ends there is no flight, and the food lands at once.
        if (cookComponent?.GetAnchorNode() is not { } from || GetAnchorNode() is not { } to)
        {
            Land();
            return true;
        }
        // Set before the flight starts, as the tray still looks empty until Land shows the food.
        // True is returned at take-off, not on landing.
        IsFlying = true;
        FoodFlight.Deliver(from, to, CurrentLevelObj, Level, Node.Parent!, Land);
        return true;

        void Land()
        {
            IsFlying = false;
            FoodHelper.Instance.PlayFoodSound(LevelCollection, FoodId);
            SetCurrentLevelObjVisible(true);
        }
    }

    /// <summary>
    /// The base reaction and the sound come even if nothing can be done, as the desk also calls
    /// this for idle places. The result tells whether the food went on.
    /// </summary>
    public override bool OnBtnClick(bool doScale)
    {
        base.OnBtnClick(doScale);
        AudioManager.PlayInTurn("sfx_tap_food");
        // IsUnlock has to come first, because IsFull reads CurrentLevelObj. An ordered food's tray
        // is emptied by the desk through Reset; a production tray hands Reset over as the
        // callback, so it empties only once a plate has taken the food.
        return IsUnlock && FoodType switch
        {
            FoodComponentTypeEnum.E_OrderFood => IsFull && Desk.ProvideFoodToCustomer(FoodId, this),
            FoodComponentTypeEnum.E_ChildFood => Desk.AddChildFoodToPlate(FoodId, null, Node),
            FoodComponentTypeEnum.E_RawFood => Desk.AddAndShowRawFood(FoodId, Node),
            FoodComponentTypeEnum.E_ProductionFood => IsFull && Desk.AddChildFoodToPlate(FoodId, Reset, Node),
            _ => false,
        };
    }

    /// <summary>
    /// Asks the same questions as OnBtnClick without moving any food. Keep the cases of both in
    /// step, or the desk will pick a place that then does nothing.
    /// </summary>
    public override bool Precheck_OnBtnClick() => IsUnlock && FoodType switch
    {
        FoodComponentTypeEnum.E_OrderFood => IsFull && Desk.Precheck_ProvideFoodToCustomer(FoodId, this),
        FoodComponentTypeEnum.E_ChildFood => Desk.Precheck_AddChildFoodToPlate(FoodId),
        FoodComponentTypeEnum.E_RawFood => Desk.Precheck_AddAndShowRawFood(FoodId),
        FoodComponentTypeEnum.E_ProductionFood => IsFull && Desk.Precheck_AddChildFoodToPlate(FoodId),
        _ => false,
    };

    /// <summary>The boost for it serves a ready food.</summary>
    public void TryAutoServe()
    {
        // The desk calls this again and again, so the precheck keeps the tap sound from playing
        // while no customer waits.
        if (LevelCollection.LevelResult.UseAutoServeBoost && FoodType == FoodComponentTypeEnum.E_OrderFood && Precheck_OnBtnClick())
            OnBtnClick(doScale: false);
    }

    public override void Tick(float dt) { }
    public override Node GetFlyTransform() => Node;
    public override Node? GetAnchorNode() => HoldsOne ? CurrentLevelObj.Find("AnchorNode") : null;
}

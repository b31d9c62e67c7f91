namespace Dwellory;

/// <summary>
/// A machine. It takes a raw food (or needs none), works, and holds what is done until somebody takes it or it burns.
/// </summary>
public sealed partial class CookComponent : BaseComponent
{
    const int Idle = -1, Working = 0, Done = 1;
    const float Never = -1;

    /// <summary>With instant cook a food is done after this many frames and one more.</summary>
    const int InstantFrames = 6;

    // Six sixths are not always one.
    const float Rounding = 1.0001f;

    /// <summary>How long one food cooks and then keeps, and what comes of it.</summary>
    sealed record Phases(float CookTime, FormulaConfig Cooks, float BurnTime, FormulaConfig Burns);

    readonly Dictionary<int, Phases> phasesByFood = [];
    Phases phases = null!;
    float timeTick;

    public LevelCollection LevelCollection { get; private set; } = null!;
    public CookRegionConfig CookRegionConfig { get; private set; } = null!;
    public CookComponentTypeEnum CookType { get; private set; }

    /// <summary>The food that the machine makes something of now.</summary>
    public FoodConfig CurrentFoodConfig { get; private set; } = null!;

    /// <summary>The machine's upgrade level; -1 while it is locked.</summary>
    public int Level { get; private set; }

    public bool IsUnlock { get; private set; }
    public bool IsPause { get; private set; }

    /// <summary>-1 idle, 0 at work, 1 done.</summary>
    public int PhaseIndex { get; private set; } = Idle;

    public bool IsOverCooked { get; private set; }
    public bool IsAutoStartMachine { get; private set; }
    public bool IsProcessRawFoodReadyWork { get; private set; }

    /// <summary>The utensil that this machine shares with others, such as a ladle.</summary>
    public AnimComponent? AnimComponent { get; private set; }

    DeskController Desk => LevelCollection.DeskCtr;
    LevelResult Result => LevelCollection.LevelResult;

    /// <summary>What the machine makes of its present food.</summary>
    public int Output => phases.Cooks.OutPut;

    public bool IsProcessRawMachine() => CookType is >= CookComponentTypeEnum.E_ProcessRawMachine_PlateArea
        and <= CookComponentTypeEnum.E_ProcessRawMachine_FoodArea;
    public override bool IsIdle() => PhaseIndex == Idle;
    public override bool IsWork() => PhaseIndex == Working;

    /// <param name="isRetryGame">Builds the machine anew in the same level: it keeps the food it was set to.</param>
    public void Init(CookRegionConfig cookConfig, LevelCollection collection, bool isRetryGame)
    {
        BaseAreaId = cookConfig.AreaId;
        (CookRegionConfig, LevelCollection) = (cookConfig, collection);
        Level = GameHelper.Instance.GetAreaLevel(collection, BaseAreaId);
        IsUnlock = Node.Active = Level >= 0;
        if (!IsUnlock)
        {
            InitStripMask();
            return;
        }

        FindLook();
        PhaseIndex = Idle;
        SwitchSupplyMaterial(isRetryGame && CurrentFoodConfig is { } kept ? kept.Id : cookConfig.SupplyMaterial);
        CookType = TypeOf(phases.Cooks);
        IsAutoStartMachine = cookConfig.AutoStart == 1;
        Reset();
        if (!isRetryGame)
            Desk.BindResponseArea(Node.Name.Replace("Ultra", ""), this, Level);
        if (cookConfig.AnimNode != "")
        {
            AnimComponent = Desk.AnimComponents.Find(utensil => utensil.Node.Name == cookConfig.AnimNode);
            AnimComponent?.TryInit(this, collection, Level);
        }
        var sounds = cookConfig.AudioWork.Split(',');
        audioWorkSound = Level < sounds.Length ? sounds[Level] : sounds[0];
    }

    CookComponentTypeEnum TypeOf(FormulaConfig recipe)
    {
        var fillsTrays = Desk.CheckIfHasLimitFoodArea(recipe.OutPut);
        if (recipe.Ingredients.Count > 0)
            return CookRegionConfig is { IsCombinedFoodCook: true, IsDirectServeToCustomer: true }
                ? CookComponentTypeEnum.E_ProcessRawMachine_SelfArea
                : fillsTrays ? CookComponentTypeEnum.E_ProcessRawMachine_FoodArea
                : CookComponentTypeEnum.E_ProcessRawMachine_PlateArea;
        return fillsTrays ? CookComponentTypeEnum.E_NoInputMachine_FoodArea
            : Desk.CheckIfHasPlateArea(recipe.OutPut) ? CookComponentTypeEnum.E_NoInputMachine_PlateArea
            : CookComponentTypeEnum.E_NoInputMachine_SelfArea;
    }

    /// <summary>Sets the machine to another of the foods that it can take.</summary>
    public void SwitchSupplyMaterial(int foodId)
    {
        var place = CookRegionConfig.SupplyMaterialList.IndexOf(foodId);
        if (place < 0)
            return;
        CurrentFoodConfig = LevelCollection.MapConfigSet.GetFoodConfigByFoodId(foodId)
            ?? throw new InvalidDataException($"The machine '{Node.Name}' takes the food {foodId}, which no table knows.");
        if (!phasesByFood.TryGetValue(foodId, out var known))
        {
            var (cookTime, cooks) = PhaseOf(CookRegionConfig.PhaseFormulaId1_List[place], CookRegionConfig.PhaseTime1);
            var (burnTime, burns) = PhaseOf(CookRegionConfig.PhaseFormulaId2_List[place], CookRegionConfig.PhaseTime2);
            phasesByFood[foodId] = known = new Phases(cookTime, cooks, burnTime, burns);
        }
        phases = known;
        ShowFoods();
    }

    (float Time, FormulaConfig Recipe) PhaseOf(int recipe, List<int> times) =>
        recipe < 1
            ? (Never, new FormulaConfig())
            : (times[Level], LevelCollection.MapConfigSet.GetFormulaConfigById(recipe) ?? new FormulaConfig());

    public override void Reset()
    {
        if (!IsUnlock)
            return;
        CurrentLevelObj.Active = true;
        (PhaseIndex, timeTick, IsPause, IsOverCooked) = (Idle, 0, false, false);
        RefreshUI();
        ResetSound(clear: true);
    }

    public override void StartWork()
    {
        Reset();
        PhaseIndex = Working;
        AnimComponent?.CookStartWorkEvent();
        Desk.TellGuide(GGEventTypeEnum.AreaWorkStart, BaseAreaId);
        if (CookRegionConfig.AudioBegin != "")
            AudioManager.PlaySound(CookRegionConfig.AudioBegin);
    }

    /// <summary>Puts a raw food in, if the machine is free and takes it.</summary>
    public bool StartProcessRawFoodWork(int foodId, bool onlyPrecheck)
    {
        if (!IsUnlock || !IsProcessRawMachine() || !IsIdle() || !CookRegionConfig.SupplyMaterialList.Contains(foodId))
            return false;
        if (onlyPrecheck)
            return true;
        if (foodId != CurrentFoodConfig.Id)
            SwitchSupplyMaterial(foodId);
        IsProcessRawFoodReadyWork = IsAutoStartMachine;
        StartWork();
        return true;
    }

    public override void Tick(float dt)
    {
        if (!IsUnlock || IsPause)
            return;
        ShowStripMask();
        if (IsProcessRawMachine() && !IsProcessRawFoodReadyWork)
            return;
        if (PhaseIndex == Done)
            Keep(dt);
        else if (PhaseIndex == Working)
            Cook(dt);
        else if (IsAutoStartMachine && !IsProcessRawMachine() && CanStartByItself())
            OnBtnClick(doScale: false);
    }

    void Cook(float dt)
    {
        if (Result.UseInstantBoost)
        {
            if (timeTick <= 0)
                AddInstantEffect();
            timeTick += phases.CookTime / InstantFrames;
        }
        else
        {
            timeTick += dt;
            SwitchWorkSound(WorkSound.Start, fromAnimComponent: false);
        }
        if (timeTick > phases.CookTime * Rounding)
        {
            (PhaseIndex, timeTick) = (Done, 0);
            AnimComponent?.CookEndWorkEvent();
            if (CookRegionConfig.AudioEnd != "")
                AudioManager.PlaySound(CookRegionConfig.AudioEnd);
            Desk.TellGuide(GGEventTypeEnum.AreaWorkFinished, BaseAreaId);
            Desk.TellGuide(GGEventTypeEnum.FoodDone, CurrentFoodConfig.Id);
            // At once, or its lamps would flash for a frame.
            if (phases.BurnTime == Never)
                SwitchToDone();
        }
        RefreshUI();
    }

    void Keep(float dt)
    {
        SwitchWorkSound(WorkSound.Stop, fromAnimComponent: false);
        if (phases.BurnTime == Never)
            SwitchToDone();
        else if (!Result.UseSuperCookBoost && !GameGuideManager.Instance.HasMask && (timeTick += dt) > phases.BurnTime)
        {
            timeTick = 0;
            SwitchToOverCooked(isSwitchHalfway: false);
        }
        RefreshUI();
    }

    /// <summary>Brings a food that can't burn to where it belongs.</summary>
    void SwitchToDone()
    {
        if (CookType == CookComponentTypeEnum.E_NoInputMachine_PlateArea
            && Desk.AddProductionFoodToPlate(this, Output, CookRegionConfig.AutoGatherCount))
            Reset();
        else if (CookType == CookComponentTypeEnum.E_NoInputMachine_FoodArea)
            FillTrays();
    }

    /// <param name="isSwitchHalfway">The food was burnt before; only its look and sound come back.</param>
    void SwitchToOverCooked(bool isSwitchHalfway)
    {
        if (!IsProcessRawMachine() || IsOverCooked)
            return;
        IsOverCooked = true;
        ShowBurnt();
        if (!isSwitchHalfway)
            Desk.TellBurnt(CurrentFoodConfig.Id, BaseAreaId);
        PlayBurntSound();
    }
}

namespace Dwellory;

/// <summary>
/// How a machine shows what it does. Under its level's node stand "Idle", "Work" with a "Phase" for cooking and one for
/// what is done, "Overcooked", and the ring "CookProgress". Nodes named "food" show the food that is in it.
/// </summary>
public sealed partial class CookComponent
{
    const float NearlyBurnt = 0.75f;

    readonly List<Node> phaseLooks = [];
    readonly List<(Animator Clip, float Speed)> workClips = [];
    Node? idleLook, workLook, burntLook, ring, animNode;
    Bar greenBar, yellowBar, redBar;
    Node? stripMask, stripLook;

    public Node CurrentLevelObj { get; private set; } = null!;

    /// <summary>One colour of the ring.</summary>
    readonly record struct Bar(Node? Node, Image? Image)
    {
        public static Bar Of(Node? ring, string name) => new(ring?.Find(name), ring?.Get<Image>(name + "/bar"));

        public void Show(bool isShown, float amount)
        {
            Node?.Active = isShown;
            if (isShown)
                Image?.FillAmount = amount;
        }
    }

    void FindLook()
    {
        CurrentLevelObj = LevelNodes.Choose(LevelNodes.ChooseLook(Node, Result.UseSuperCookBoost), Level);
        idleLook = CurrentLevelObj.Find("Idle");
        workLook = CurrentLevelObj.Find("Work");
        burntLook = CurrentLevelObj.Find("Overcooked");
        // The hand asks for a double tap, which would lose a level in which nothing may be thrown away.
        burntLook?.Find("Twice")?.Active = !LevelCollection.CopyConfig.Forbids(GameFailedTypeEnum.E_Drop);
        animNode = CurrentLevelObj.Find("AnimNode");

        phaseLooks.Clear();
        for (var phase = 0; phase <= GameCommonConst.C_MaxPhase; phase++)
            if (workLook?.Find("Phase" + phase) is { } look)
                phaseLooks.Add(look);
        HoldClips(false);
        SetClipSpeed();
        workClips.Clear();
        foreach (var clip in workLook?.GetAllInTree<Animator>() ?? [])
            workClips.Add((clip, clip.Speed));

        ring = CurrentLevelObj.Find("CookProgress");
        ring?.Active = false;
        if (CookRegionConfig.ProgressBarStyle != 1)
            ring = null;
        (greenBar, yellowBar, redBar) = (Bar.Of(ring, "GreenBar"), Bar.Of(ring, "YellowBar"), Bar.Of(ring, "RedBar"));
    }

    /// <summary>A better machine moves faster while it cooks.</summary>
    void SetClipSpeed()
    {
        if (CookRegionConfig.AnimSpeedRatio is not { Count: > 0 } ratios || workLook?.Find("Phase0") is not { } cooking)
            return;
        if (cooking.Get<Animator>() is { } whole)
            whole.Speed = ratios[Level];
        else if (cooking.Find("food") is { } food)
            foreach (var variant in food.Children)
                variant.Get<Animator>()?.Speed = ratios[Level];
    }

    /// <summary>Shows the right food wherever one is drawn.</summary>
    void ShowFoods()
    {
        ShowFood(idleLook?.Find("food"));
        ShowFood(burntLook?.Find("food"));
        foreach (var phase in phaseLooks)
        {
            ShowFood(phase.Find("food"));
            ShowFood(phase.Find("foodmask"));
        }
        InitStripMask();
    }

    void ShowFood(Node? root)
    {
        if (root is null)
            return;
        root.Active = true;
        if (CookRegionConfig.IsCombinedFoodCook)
            ShowParts(root);
        else
            LevelNodes.Show(root, FoodHelper.Instance.GetFoodLevel(LevelCollection, CurrentFoodConfig.Id));
    }

    /// <summary>In a machine that takes several foods each part has a node of its own.</summary>
    void ShowParts(Node root)
    {
        foreach (var child in root.Children)
        {
            var part = LevelCollection.MapConfigSet.FoodConfigs.Find(food => food.FoodHungPoint == child.Name && food.Price.Count > 0);
            child.Active = part is not null;
            if (part is null)
                continue;
            var isIn = CurrentFoodConfig.Ingredients.Contains(part.Id);
            var shown = FoodHelper.Instance.LevelNameOf(LevelCollection, part);
            foreach (var variant in child.Children)
                variant.Active = isIn && variant.Name == shown;
        }
    }

    /// <summary>What covers the food from the front, such as the edge of a basket. It stands beside the machine.</summary>
    void InitStripMask()
    {
        stripMask = Node.Parent?.Find(Node.Name + "Mask");
        stripMask?.Active = false;
        if (stripMask is null || !IsUnlock)
            return;
        stripLook = LevelNodes.Choose(LevelNodes.ChooseLook(stripMask, Result.UseSuperCookBoost), Level);
        ShowFood(stripLook.Find("foodmask"));
    }

    void ShowStripMask() => stripMask?.Active = true;

    void RefreshUI()
    {
        if (!IsUnlock || IsProcessRawMachine() && IsOverCooked)
            return;
        idleLook?.Active = IsIdle();
        workLook?.Active = !IsIdle();
        burntLook?.Active = false;
        for (var i = 0; i < phaseLooks.Count; i++)
            phaseLooks[i].Active = i == PhaseIndex;
        RefreshRing();
    }

    void RefreshRing()
    {
        var cooks = PhaseIndex == Working && !Result.UseInstantBoost;
        var burns = PhaseIndex == Done && phases.BurnTime != Never && !Result.UseSuperCookBoost;
        ring?.Active = cooks || burns;
        if (!cooks && !burns)
            return;
        var share = timeTick / (cooks ? phases.CookTime : phases.BurnTime);
        greenBar.Show(cooks, share);
        yellowBar.Show(burns && share < NearlyBurnt, share);
        redBar.Show(burns && share >= NearlyBurnt, share);
    }

    void ShowBurnt()
    {
        idleLook?.Active = false;
        workLook?.Active = false;
        ring?.Active = false;
        burntLook?.Active = true;
    }

    /// <summary>What moves on the machine stands still while the level is paused.</summary>
    void HoldClips(bool hold)
    {
        foreach (var (clip, speed) in workClips)
            clip.Speed = hold ? 0 : speed;
    }

    /// <summary>Where the food is drawn as it was put in.</summary>
    public Node? FindRawFood() => phaseLooks.FirstOrDefault()?.Find("food") is { } food ? food.Find("Raw") ?? food : null;

    /// <summary>The whole machine: a served food flies from here.</summary>
    public override Node GetFlyTransform() => Node;

    public override Node? GetAnchorNode() =>
        CookType is CookComponentTypeEnum.E_NoInputMachine_FoodArea or CookComponentTypeEnum.E_NoInputMachine_PlateArea
            ? CurrentLevelObj.Find("AnchorNode")
            : null;

    /// <summary>Where a shared utensil does its work.</summary>
    public System.Numerics.Vector3 GetAnimNodePos() => animNode?.WorldPosition ?? default;

    /// <summary>Seconds until the food is done; 0 when nothing cooks.</summary>
    public float GetLeftWorkTime() => IsWork() ? phases.CookTime - timeTick : 0;

    /// <summary>How much of the food is done, from 0 to 1.</summary>
    [NotUsed] public float GetWorkProgress() => IsWork() ? timeTick / phases.CookTime : 0;

    /// <summary>What moves in the cup while a bottle pours into it.</summary>
    public Animator? GetCupAnimator()
    {
        var level = FoodHelper.Instance.GetFoodLevel(LevelCollection, CurrentFoodConfig.Id);
        return workLook?.Get<Animator>($"Phase0/food/Level{level}/water") ?? workLook?.Get<Animator>("Phase0/water");
    }
}

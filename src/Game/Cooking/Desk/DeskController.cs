using System.Numerics;

namespace Dwellory;

/// <summary>
/// The kitchen of a cooking level: it gives each place of the map's tables its component, reads taps, brings food from
/// one place to the next and keeps the customers' seats.
/// </summary>
public sealed partial class DeskController : Component
{
    const int FramesBetweenAutoServes = 10;

    long frame;
    int resumedIn; // the frame in which a pause ended

    public LevelCollection LevelCollection { get; private set; } = null!;
    public List<AnimComponent> AnimComponents { get; } = [];
    public List<CookComponent> CookComponents { get; } = [];
    public List<FoodComponent> FoodComponents { get; } = [];
    public List<PlateComponent> PlateComponents { get; } = [];
    public bool IsPause { get; private set; }

    public Node NPCsNode { get; private set; } = null!;
    public Node DustbinTS { get; private set; } = null!;

    /// <summary>At whose height the customers' money lands.</summary>
    public Node EffectLandingPositionTS { get; private set; } = null!;

    public Node FlyFoodRoot { get; private set; } = null!;
    public Node FlyCoinRoot { get; private set; } = null!;

    MapConfigSet Tables => LevelCollection.MapConfigSet;

    /// <summary>Builds the kitchen. Customers come later.</summary>
    public void Init(LevelCollection collection)
    {
        LevelCollection = collection;
        (AllowClickDesk, AllowDoubleClickDesk) = (true, true);
        NPCsNode = Node.Part("NPC");
        DustbinTS = Node.Part("Dustbin");
        EffectLandingPositionTS = Node.Part("EffectLandingPosition");
        FlyFoodRoot = Node.Part("FlyFoodRoot");
        FlyCoinRoot = Node.Part("FlyCoinRoot");
        InitSeats();
        InitResponseAreas();

        // A machine's kind depends on the trays and plates that there are, and it reports to its utensil.
        foreach (var row in Tables.FoodRegionConfigs)
            if (AddComponent(FoodComponents, row.HungNode) is { } place)
                place.Init(row, collection);
        foreach (var row in Tables.PlateRegionConfigs)
            if (AddComponent(PlateComponents, row.HungNode) is { } plate)
                plate.Init(row, collection);
        foreach (var row in Tables.CookRegionConfigs)
            AddUtensil(row);
        foreach (var row in Tables.CookRegionConfigs)
            if (AddComponent(CookComponents, row.HungNode) is { } machine)
                machine.Init(row, collection, isRetryGame: false);
        InitDecoration();
    }

    T? AddComponent<T>(List<T> all, string node) where T : BaseComponent, new()
    {
        if (Node.Find(node) is not { } place)
            return null;
        var component = place.Add<T>();
        all.Add(component);
        return component;
    }

    void AddUtensil(CookRegionConfig row)
    {
        if (row.AnimNode == "" || Node.Find(row.AnimNode) is not { } node || node.Get<AnimComponent>() is not null)
            return;
        AnimComponent utensil = row.AnimType switch
        {
            2 => new SpoonAnimComponent(),
            3 => new StaticAnimComponent(),
            4 => new BottleAndCupAnimComponent(),
            _ => new BottleAnimComponent(),
        };
        node.Add(utensil);
        node.Active = false; // until its first machine is there
        AnimComponents.Add(utensil);
    }

    public void Tick(float dt)
    {
        if (IsPause)
            return;
        foreach (var machine in CookComponents)
            machine.Tick(dt);
        foreach (var utensil in AnimComponents)
            utensil.Tick(dt);
        if (frame++ % FramesBetweenAutoServes == 0)
            TryAutoServe();
        // The tap on the button that let the level go on is not meant for what lies below that.
        if (Time.Frame > resumedIn)
            CheckClickEvent(null, force: false);
    }

    void TryAutoServe()
    {
        foreach (var place in FoodComponents)
            place.TryAutoServe();
        foreach (var plate in PlateComponents)
            plate.TryAutoServe();
        foreach (var machine in CookComponents)
            machine.TryAutoServe();
    }

    public void Pause()
    {
        IsPause = true;
        foreach (var machine in CookComponents)
            machine.Pause();
    }

    public void Resume()
    {
        (IsPause, resumedIn) = (false, Time.Frame);
        foreach (var machine in CookComponents)
            machine.Resume();
    }

    /// <summary>Puts everything back to the beginning of the level, for another try.</summary>
    public void ResetByGame()
    {
        (AllowClickDesk, AllowDoubleClickDesk) = (true, true);
        ForgetTap();
        FreeSeats();
        foreach (var place in FoodComponents)
            place.Reset();
        foreach (var plate in PlateComponents)
            plate.Reset();
        foreach (var utensil in AnimComponents)
        {
            utensil.Reset();
            utensil.Cooks.Clear();
        }
        foreach (var machine in CookComponents)
            machine.Init(machine.CookRegionConfig, LevelCollection, isRetryGame: true);
        InitDecoration();
    }

    /// <summary>
    /// A second chance: burnt food is gone. The machines' clocks start one after another, so that not all food burns at once.
    /// </summary>
    public void ResetBurntCookComponentByBoost()
    {
        if (!LevelCollection.CopyConfig.Forbids(GameFailedTypeEnum.E_Drop)
            && !LevelCollection.CopyConfig.Forbids(GameFailedTypeEnum.E_Burnt))
            return;
        for (var i = 0; i < CookComponents.Count; i++)
            CookComponents[i].ResetByBoost(i * 0.05f);
    }

    public void SwitchToSuperCookHalfway()
    {
        foreach (var machine in CookComponents)
            machine.SwitchToSuperCookHalfway();
        InitDecoration();
    }

    public void SwitchToInstantCookHalfway()
    {
        foreach (var utensil in AnimComponents)
            utensil.Reset();
    }

    public void ResetSound()
    {
        foreach (var machine in CookComponents)
            machine.ResetSound(clear: false);
    }

    public BaseComponent? GetAreaById(int areaId) =>
        (BaseComponent?)CookComponents.Find(machine => machine.BaseAreaId == areaId)
        ?? (BaseComponent?)FoodComponents.Find(place => place.BaseAreaId == areaId)
        ?? PlateComponents.Find(plate => plate.BaseAreaId == areaId);

    [NotUsed]
    public Vector2 GetAreaWorldPosById(int areaId) =>
        GetAreaById(areaId) is { } place ? new Vector2(place.Node.WorldPosition.X, place.Node.WorldPosition.Y) : Vector2.Zero;

    protected override void OnDestroyed() => ResetSound();
}

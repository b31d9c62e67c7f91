namespace Dwellory;

/// <summary>
/// Plays a level by itself, with the same taps as a player: it looks at the orders and the kitchen, plans the next thing to
/// do, and makes one tap after another.
/// </summary>
public sealed partial class RobotController
{
    CountDownTimer thinkTimer = new(ThinkDelay);
    CountDownTimer actionTimer = new(ActionDelay);
    readonly Queue<RobotAction> actions = [];
    LevelCollection lvCollection = null!;

    /// <summary>Seconds between two thoughts, and between two taps. A person needs five times as long.</summary>
    public static float ThinkDelay { get; set; } = 0.12f;
    public static float ActionDelay { get; set; } = 0.12f;

    /// <summary>It acts only while this is set. Orders are noted all the time.</summary>
    public bool Running { get; set; }

    DeskController Desk => lvCollection.DeskCtr;
    MapConfigSet Tables => lvCollection.MapConfigSet;

    public void Init(LevelCollection collection)
    {
        lvCollection = collection;
        (thinkTimer, actionTimer) = (new(ThinkDelay), new(ActionDelay));
        FindFoodsToPrepare();
        GameEventDispatcher.Instance.AddListeners(Listeners);
    }

    public void Exit() => GameEventDispatcher.Instance.RemoveListeners(Listeners);

    public void Tick(float deltaTime)
    {
        if (!Running)
            return;
        if (thinkTimer.Tick(deltaTime))
            Think();
        if (actionTimer.Tick(deltaTime))
            Act();
    }

    /// <summary>Plans one thing, once the last one is done: better to serve than to finish a dish, to finish than to clear, to clear than to begin.</summary>
    public void Think()
    {
        if (actions.Count > 0)
            return;
        LookAtOrders();
        _ = Provide() || Merge() || CollectOrThrow() || Prepare();
    }

    /// <summary>What it would do now, for somebody who makes the tap themselves.</summary>
    public RobotAction? Choose()
    {
        Think();
        return actions.TryDequeue(out var action) ? action : null;
    }

    public void Act()
    {
        if (actions.TryDequeue(out var action))
            action.Run();
    }

    public void AddAction(RobotAction action) => actions.Enqueue(action);
}

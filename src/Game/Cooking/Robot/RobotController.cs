namespace Dwellory;

/// <summary>
/// Plays a level by itself for the developers, with the same taps as a player. It cooks ahead as far as there are plates,
/// hears the orders on the level's bus, and makes one tap after another.
/// </summary>
public sealed partial class RobotController
{
    /// <summary>Seconds between two thoughts, and between two taps.</summary>
    public const float ThinkDelay = 0.12f, ActionDelay = 0.12f;

    readonly CountDownTimer thinkTimer = new(ThinkDelay), actionTimer = new(ActionDelay);
    readonly Queue<RobotAction> actions = [];
    LevelCollection lvCollection = null!;

    /// <summary>It acts only while this is set. Orders are noted all the time.</summary>
    public bool Running { get; set; }

    DeskController Desk => lvCollection.DeskCtr;
    MapConfigSet Tables => lvCollection.MapConfigSet;

    public void Init(LevelCollection collection)
    {
        lvCollection = collection;
        FindFoodsToPrepare();
        FindLimits();
        FindOutputs();
        GameEventDispatcher.Instance.AddListeners(Listeners);
    }

    public void Exit() => GameEventDispatcher.Instance.RemoveListeners(Listeners);

    /// <summary>Another try begins with empty plates and new customers: with the old books it would never cook again.</summary>
    public void ResetByGame()
    {
        actions.Clear();
        orders.Clear();
        orderFoods.Clear();
        foodMergeLock.Clear();
        plateMergeLock.Clear();
        FindLimits();
    }

    public void Tick(float deltaTime)
    {
        if (!Running)
            return;
        if (thinkTimer.Tick(deltaTime))
            Think();
        if (actionTimer.Tick(deltaTime))
            Act();
    }

    /// <summary>Plans one thing at most.</summary>
    public void Think() => _ = Merge() || Provide() || CollectOrThrow() || Prepare();

    public void Act()
    {
        if (!actions.TryDequeue(out var action))
            return;
        // Burnt food is never served, and would keep its part of the limit for ever.
        if (action is RobotThrowAction { Component: CookComponent { IsOverCooked: true } burnt })
            AllowOneMore(prepareOutputMap.ContainsKey(burnt.Output) ? burnt.Output : DishWith(burnt.Output));
        action.Run();

        int DishWith(int part) => Tables.GetParentFoodConfigsByChildId(part).FirstOrDefault()?.Id ?? part;
    }

    public void AddAction(RobotAction action) => actions.Enqueue(action);
}

namespace Dwellory;

/// <summary>
/// Plays a level by itself, with the same taps as a player: it looks at the orders, plans the next thing to do, and makes
/// one tap after another.
/// </summary>
public sealed partial class RobotController
{
    public const float ThinkDelay = 0.12f;
    public const float ActionDelay = 0.12f;

    readonly CountDownTimer thinkTimer = new(ThinkDelay);
    readonly CountDownTimer actionTimer = new(ActionDelay);
    readonly Queue<RobotAction> actions = [];
    LevelCollection lvCollection = null!;
    RobotMenu menu = null!;

    /// <summary>It acts only while this is set. Orders are noted all the time.</summary>
    public bool Running { get; set; }

    DeskController Desk => lvCollection.DeskCtr;

    public void Init(LevelCollection collection)
    {
        lvCollection = collection;
        menu = new RobotMenu(collection);
        foreach (var (key, listener) in Listeners)
            GameEventDispatcher.Instance.AddListener(key, listener);
    }

    public void Exit()
    {
        foreach (var (key, listener) in Listeners)
            GameEventDispatcher.Instance.RemoveListener(key, listener);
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

    /// <summary>Plans one thing: better to finish a dish than to serve, to serve than to clear, to clear than to begin.</summary>
    public void Think() => _ = Merge() || Provide() || CollectOrThrow() || Prepare();

    public void Act()
    {
        if (actions.TryDequeue(out var action))
            action.Run();
    }

    public void AddAction(RobotAction action) => actions.Enqueue(action);
}

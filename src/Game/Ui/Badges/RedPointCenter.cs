namespace Dwellory;

/// <summary>
/// The red dots that say where something waits which can be done now. The leaves, such as "menu.homenews", follow their
/// conditions, the groups above them their leaves, and badge widgets show them.
/// </summary>
public sealed class RedPointCenter : Manager<RedPointCenter>
{
    static readonly Dictionary<string, Func<int>> conditions = new()
    {
        ["menu.homenews"] = static () => GameMain.App.ModuleMgr.FindModule<ServerPushModule>().GetNewNoticesCount(),
        ["menu.mailbox.friend"] = static () => FBModel.Instance.HasNewGifts ? 1 : 0,
        ["systemMail"] = static () => MailModel.Instance.HasNewMail ? 1 : 0,
        ["task.dailytask.now"] = static () => GameMain.App.DailyTaskManager.CanClaimTask ? 1 : 0,
        ["task.dailytask.final"] = static () =>
            GameMain.App.DailyTaskManager is { CurrentDailyTask: not null, CanClaimFinalReward: true } ? 1 : 0,
        ["dailyDeal"] = static () => StoreUIModel.Instance.HasFreeDeal ? 1 : 0,
    };

    /// <summary>What the conditions have said last.</summary>
    readonly Dictionary<string, int> answers = [];

    /// <summary>The tree; empty until <see cref="Init"/>.</summary>
    public IReadOnlyDictionary<string, RedPointConfig> RedPointCfgs { get; private set; } = new Dictionary<string, RedPointConfig>();

    public void Init()
    {
        if (RedPointCfgs.Count > 0)
            return;
        RedPointCfgModel.Instance.Init();
        RedPointCfgs = RedPointCfgModel.Instance.Cfg;
        this.Follow(() =>
        {
            if (!SceneFsm.IsAtHome)
                return;
            // What somebody has set stays until the condition says something new.
            foreach (var (key, condition) in conditions)
                if (answers.GetValueOrDefault(key) != condition())
                    Refresh(key);
        });
    }

    [NotUsed] public int Get(string key) => FindKey(key)?.Value ?? 0;

    public RedPointConfig? FindKey(string key)
    {
        if (RedPointCfgs.TryGetValue(key, out var node))
            return node;
        DebugUtil.LogError($"There is no red point '{key}' to listen to.");
        return null;
    }

    /// <summary>Sets a leaf to what its condition says now.</summary>
    public void Refresh(string key) => Set(key, answers[key] = conditions[key]());

    /// <summary>Sets the counter of a leaf.</summary>
    public void Set(string key, int value)
    {
        if (!RedPointCfgs.TryGetValue(key, out var node))
        {
            DebugUtil.Log($"There is no red point '{key}'.");
            return;
        }
        if (!node.Leaf)
        {
            DebugUtil.Log($"The red point '{key}' sums up others and can't be set.");
            return;
        }
        if (node.Value == value)
            return;
        node.Value = value;
        Run(() => DispatchRedEvent(node, value));
        DebugUtil.Log($"The red point '{key}' is set to {value}.");
        Upup(node);
    }

    public void ClearState()
    {
        answers.Clear();
        foreach (var (key, node) in RedPointCfgs)
            if (node.Leaf)
                Set(key, 0);
    }

    static async Task DispatchRedEvent(RedPointConfig node, int value)
    {
        await Wait.EndOfFrame;
        Announce(node, value);
    }

    static void Upup(RedPointConfig node)
    {
        for (var group = node.Parent; group is not null; group = group.Parent)
        {
            var sum = group.Children.Values.Sum(static child => child.Value);
            var value = group.IsSumValue ? sum : Math.Min(sum, 1);
            if (value == group.Value)
                return;
            group.Value = value;
            Announce(group, value);
        }
    }

    static void Announce(RedPointConfig node, int value) => EventDispatcher.Instance.DispatchEvent(new RedPointEvent(node.Index, value));
}

/// <summary>A badge's counter has changed.</summary>
public sealed class RedPointEvent(int index, int value) : BaseEvent(Type)
{
    public const string Type = "REDPOINT";

    public int Index { get; } = index;
    [NotUsed] public int Value { get; } = value;
}

namespace Dwellory;

/// <summary>
/// The red dots that say where something waits. Features set the counters of the leaves, such as "menu.homenews"; the
/// groups above them follow, and badge widgets show them.
/// </summary>
public sealed class RedPointCenter : Manager<RedPointCenter>
{
    /// <summary>The tree; empty until <see cref="Init"/>.</summary>
    public IReadOnlyDictionary<string, RedPointConfig> RedPointCfgs { get; private set; } = new Dictionary<string, RedPointConfig>();

    public void Init()
    {
        if (RedPointCfgs.Count > 0)
            return;
        RedPointCfgModel.Instance.Init();
        RedPointCfgs = RedPointCfgModel.Instance.Cfg;
    }

    public int Get(string key) => FindKey(key)?.Value ?? 0;

    public RedPointConfig? FindKey(string key)
    {
        if (RedPointCfgs.TryGetValue(key, out var node))
            return node;
        DebugUtil.LogError($"There is no red point '{key}' to listen to.");
        return null;
    }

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
    public int Value { get; } = value;
}

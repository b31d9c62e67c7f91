namespace Quenlo;

/// <summary>One badge of the tree.</summary>
public sealed class RedPointConfig(string key, int index)
{
    public string Key { get; } = key;

    /// <summary>The place in the list of badges; events carry it.</summary>
    public int Index { get; } = index;

    /// <summary>Nothing stands under it: it may be set.</summary>
    public bool Leaf => Children.Count == 0;

    /// <summary>The value is the sum of the children; otherwise 1 when any child has one.</summary>
    public bool IsSumValue { get; init; } = true;

    public RedPointConfig? Parent { get; private set; }
    public Dictionary<string, RedPointConfig> Children { get; } = [];
    public int Value { get; set; }

    public void PutUnder(RedPointConfig parent)
    {
        Parent = parent;
        parent.Children[Key] = this;
    }
}

/// <summary>The badges that the game has. A dotted key stands under the longest part of it that is a badge too.</summary>
public sealed class RedPointCfgModel : Manager<RedPointCfgModel>
{
    static readonly string[] keys =
    [
        "menu", "menu.mailbox", "menu.contact_us", "menu.homenews", "menu.mailbox.friend",
        "systemMail",
        "task", "task.dailytask", "task.dailytask.now", "task.dailytask.final",
        "dailyDeal",
    ];

    public OrderedDictionary<string, RedPointConfig> Cfg { get; } = [];

    public void Init()
    {
        Cfg.Clear();
        foreach (var key in keys)
        {
            var badge = new RedPointConfig(key, Cfg.Count);
            Cfg.Add(key, badge);
            for (var dot = key.LastIndexOf('.'); dot > 0; dot = key.LastIndexOf('.', dot - 1))
                if (Cfg.TryGetValue(key[..dot], out var parent))
                {
                    badge.PutUnder(parent);
                    break;
                }
        }
    }
}

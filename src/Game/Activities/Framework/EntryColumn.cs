namespace Dwellory;

/// <summary>One button that a column may hold.</summary>
/// <param name="Attach">Gives the new object its controller.</param>
/// <param name="Goes">The column takes the button away once the condition fails; otherwise the button hides itself.</param>
public sealed record Entry(Func<bool> IsDue, string Template, Func<Node, Component> Attach, bool Goes = false)
{
    public static Entry Of<T>(Func<bool> isDue, string template, bool goes = false) where T : Component, new() =>
        new(isDue, template, static node => node.Add<T>(), goes);
}

/// <summary>A column of entry buttons: one for each of its rows that is due.</summary>
public abstract class EntryColumn : Component
{
    readonly Dictionary<Entry, Component> buttons = [];

    /// <summary>The same rows at each call.</summary>
    protected abstract IReadOnlyList<Entry> Entries { get; }

    /// <summary>The button that has such a controller, if it stands.</summary>
    [NotUsed]
    public T? Find<T>() where T : Component => buttons.Values.OfType<T>().FirstOrDefault(static button => button.Alive());

    /// <summary>Brings the column up to date at the end of this frame.</summary>
    public void ReloadFromData()
    {
        if (IsAwake)
            Run(Reload);
    }

    [NotUsed] public void OnBuildingUnlocked(BaseEvent? evt) => ReloadFromData();

    /// <summary>Takes all buttons away.</summary>
    public void Clear()
    {
        foreach (var button in buttons.Values)
            button.Node.Destroy();
        buttons.Clear();
    }

    protected override void OnCreated()
    {
        this.Listen<ActivityUpdateEvent>(_ => ReloadFromData());
        this.Follow(() =>
        {
            foreach (var button in buttons.Values)
                if (button is EntryButton { IsAlive: true, Node.Active: false } hidden)
                    hidden.Refresh();
            if (IsOld)
                ReloadFromData();
        });
    }

    /// <summary>A button is missing, or has outlived its row.</summary>
    protected virtual bool IsOld => Entries.Any(entry =>
        buttons.GetValueOrDefault(entry).Alive() ? entry.Goes && !entry.IsDue() : entry.IsDue());

    protected override void OnEnabled() => ReloadFromData();

    /// <summary>The column is about to look at its rows.</summary>
    protected virtual void OnReloading() { }

    async Task Reload()
    {
        await Wait.EndOfFrame;
        OnReloading();
        foreach (var entry in Entries)
        {
            var button = buttons.GetValueOrDefault(entry);
            if (!button.Alive() && entry.IsDue())
                Create(entry);
            else if (button.Alive() && entry.Goes && !entry.IsDue())
                button.Node.Destroy();
        }
        _ = UIRoot.Instance.Run(CloseGaps);
    }

    // Once the buttons that leave are gone.
    internal static async Task CloseGaps()
    {
        await Wait.EndOfFrame;
        UIManager.Instance.GetUIWindow<UIWorldMainController>()?.Node.Find("LeftGroup")?.LayoutNow();
    }

    void Create(Entry entry)
    {
        if (ResourcesManager.Instance.LoadResource<Template>(entry.Template) is { } template)
            buttons[entry] = entry.Attach(template.Create(Node));
        else
            Log.Error($"The entry button '{entry.Template}' has no template.");
    }
}

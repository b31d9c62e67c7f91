namespace Dwellory;

/// <summary>The rows of a list by the id of what they show.</summary>
public sealed class Rows<T>(string template, Node content) where T : IdRow, new()
{
    readonly Dictionary<string, T> rows = [];

    public int Count => rows.Count;

    public T? this[string id] => rows.GetValueOrDefault(id);

    public void Add(IEnumerable<string> ids)
    {
        if (ResourcesManager.Instance.LoadResource<Template>(template) is not { } row)
            return;
        foreach (var id in ids)
            row.Create(content).Add(rows[id] = new T { Id = id });
    }

    public void Remove(string id)
    {
        if (rows.Remove(id, out var row))
            row.Node.DestroyNow();
    }

    public void Clear()
    {
        foreach (var id in rows.Keys.ToList())
            Remove(id);
    }
}

/// <summary>A row that fills itself from its model, by the id of a friend, gift or mail.</summary>
public abstract class IdRow : Component
{
    public string Id { get; init; } = "";
}

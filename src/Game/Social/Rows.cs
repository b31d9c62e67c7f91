using System.Numerics;

namespace Dwellory;

/// <summary>The rows of a list by the id of what they show.</summary>
public sealed class Rows<T>(string template, Node content) where T : IdRow, new()
{
    readonly OrderedDictionary<string, T> rows = [];
    readonly Dictionary<string, Vector3> places = [];

    public int Count => rows.Count;

    /// <summary>Shows a row for each of these, in their order. One that was there already stays.</summary>
    public void Show(IEnumerable<string> ids)
    {
        List<string> wanted = [.. ids];
        if (rows.Keys.SequenceEqual(wanted))
            return;
        rows.Keys.Except(wanted).ToList().ForEach(Remove);
        foreach (var id in wanted)
        {
            if (!rows.Remove(id, out var row))
                row = Create(id);
            if (row is null)
                return;
            row.Node.MoveToFront();
            rows.Add(id, row);
        }
    }

    public void Remove(string id)
    {
        if (!rows.Remove(id, out var row))
            return;
        places[id] = row.IconPlace;
        row.Node.DestroyNow();
    }

    /// <summary>Where the icon of a row was that has gone.</summary>
    public Vector3 PlaceOf(string id) => places.GetValueOrDefault(id, content.WorldPosition);

    T? Create(string id) => (T?)ResourcesManager.Instance.LoadResource<Template>(template)?.Create(content).Add(new T { Id = id });
}

/// <summary>A row that fills itself from its model, by the id of a friend, gift or mail.</summary>
public abstract class IdRow : Component
{
    public string Id { get; init; } = "";

    public virtual Vector3 IconPlace => Node.WorldPosition;
}

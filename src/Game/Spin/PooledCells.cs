namespace Dwellory;

/// <summary>The pooled cells under one parent: rows of a list, rewards of a chest.</summary>
sealed class PooledCells<T>(string template, Node parent) where T : Component, new()
{
    readonly List<T> cells = [];

    public IReadOnlyList<T> Shown => cells;

    /// <summary>Fills one cell for each line. Cells that are there stay: a finger may lie on one.</summary>
    public void Show<TData>(IEnumerable<TData> lines, Action<T, TData> fill)
    {
        var count = 0;
        foreach (var line in lines)
        {
            if (count == cells.Count)
            {
                if (GameMain.App.ObjectPoolMgr.SpawnSceneObject(template, parent) is not { } node)
                    break;
                cells.Add(node.GetOrAdd<T>());
            }
            fill(cells[count++], line);
        }
        Keep(count);
    }

    public void Clear() => Keep(0);

    void Keep(int count)
    {
        foreach (var cell in cells.Skip(count))
            SceneObjectPoolManager.Return(cell.Node);
        cells.RemoveRange(count, cells.Count - count);
    }
}

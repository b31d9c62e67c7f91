namespace Dwellory;

/// <summary>The pooled cells under one parent: rows of a list, rewards of a chest.</summary>
sealed class PooledCells<T>(string template, Node parent) where T : Component, new()
{
    readonly List<T> cells = [];

    public IReadOnlyList<T> Shown => cells;

    public void Show<TData>(IEnumerable<TData> lines, Action<T, TData> fill)
    {
        Clear();
        foreach (var line in lines)
        {
            if (GameMain.App.ObjectPoolMgr.SpawnSceneObject(template, parent) is not { } node)
                return;
            cells.Add(node.GetOrAdd<T>());
            fill(cells[^1], line);
        }
    }

    public void Clear()
    {
        foreach (var cell in cells)
            SceneObjectPoolManager.Return(cell.Node);
        cells.Clear();
    }
}

namespace Dwellory;

/// <summary>Lends copies of templates, such as "UI/UIEffect/FlyCoin", and takes them back for the next time.</summary>
public sealed class SceneObjectPoolManager
{
    const string RootPath = "GameMain/ObjectPoolRoot";

    readonly OrderedDictionary<string, SceneObjectPool> pools = [];

    public SceneObjectPoolManager()
    {
        if (Stage.Find(RootPath) is { } root)
        {
            Root = root;
            return;
        }
        DebugUtil.LogError("The object pools could not be set up.");
        Root = Stage.Root.AddChild("ObjectPoolRoot");
    }

    public Node Root { get; }

    /// <summary>A copy that is active and still stands in its pool: the caller hangs it where it belongs.</summary>
    public Node? SpawnSceneObject(string path) => GetSceneObjectPool(path, 1).SpawnObject();

    /// <summary>A copy that hangs under a parent, at the parent's own place.</summary>
    public Node? SpawnSceneObject(string path, Node parent)
    {
        var node = SpawnSceneObject(path);
        node?.SetParent(parent, keepWorldPlace: false);
        node?.Reset();
        return node;
    }

    /// <summary>Takes a copy back. An object that came from no pool is destroyed.</summary>
    public void RecycleSceneObject(Node? node)
    {
        if (!node.Alive())
            return;
        var path = node.Get<SpawnedObjectInfo>()?.m_AssetPath;
        if (path is not null && pools.TryGetValue(path, out var pool))
        {
            pool.RecycleObject(node);
            return;
        }
        DebugUtil.LogError($"There is no pool for '{path ?? node.Name}': the object is destroyed.");
        node.Destroy();
    }

    /// <summary>Gives an object back whether or not pools exist yet.</summary>
    public static void Return(Node? node)
    {
        if (GameMain.App?.ObjectPoolMgr is { } pools && node?.Get<SpawnedObjectInfo>() is not null)
            pools.RecycleSceneObject(node);
        else
            node?.Destroy();
    }

    /// <summary>Makes copies ahead, once the template has been loaded.</summary>
    [NotUsed]
    public void PreloadSceneObjectAsync(string path, int count, Action? callback) =>
        GetSceneObjectPool(path, 0).PreloadObjectAysnc(count, callback);

    public SceneObjectPool GetSceneObjectPool(string path, int initialSize)
    {
        if (!pools.TryGetValue(path, out var pool))
            pools.Add(path, pool = new SceneObjectPool(path, Root, initialSize));
        return pool;
    }

    [NotUsed]
    public void RecycleAllSpawnedObjects()
    {
        foreach (var pool in pools.Values.ToArray())
            pool.RecycleAllObjects();
    }
}

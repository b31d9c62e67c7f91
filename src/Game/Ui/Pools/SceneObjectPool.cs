/*
 * Keeps copies of one template for reuse, so that a returned copy can be lent again instead of a
 * new one being made. A copy either waits in the queue, hidden under the pool's own node, or is
 * listed in the set of lent ones; SpawnObject moves it one way and RecycleObject the other. New
 * copies come in through AddCopy, whether the template was loaded at once or asynchronously. Each
 * lent copy carries the template's path, by which SceneObjectPoolManager finds its pool again.
 */
namespace Dwellory;

/// <summary>The copies of one template. It makes more in growing batches when it runs dry.</summary>
public sealed class SceneObjectPool
{
    readonly string m_AssetPath;
    readonly Node m_PooledObjectParent;
    readonly Queue<Node> m_PooledObjects = new();
    readonly HashSet<Node> m_spawnedObjects = [];
    /// <summary>
    /// Doubled for the next batch: a pool begun with 1 copy grows by 2, then 4, then 8. Preloading
    /// leaves it alone.
    /// </summary>
    int m_LastCreatedAmount;

    public SceneObjectPool(string assetPath, Node parent, int initialSize)
    {
        m_AssetPath = assetPath;
        m_PooledObjectParent = parent.AddChild(assetPath);
        if (initialSize >= 1)
            InstantiatePooledObjects(initialSize);
    }

    public Node? SpawnObject()
    {
        // A waiting copy may have been destroyed with its parent. Checking up to the first living
        // one is enough, as that is the one lent.
        while (m_PooledObjects.TryPeek(out var destroyed) && !destroyed.Alive())
            m_PooledObjects.Dequeue();
        if (m_PooledObjects.Count == 0)
            InstantiatePooledObjects(Math.Max(1, 2 * m_LastCreatedAmount));
        if (!m_PooledObjects.TryDequeue(out var node))
            return null;
        node.Active = true;
        m_spawnedObjects.Add(node);
        node.GetOrAdd<SpawnedObjectInfo>().m_AssetPath = m_AssetPath;
        node.Get<PoolableComponent>()?.OnSpawn();
        return node;
    }

    public void RecycleObject(Node node)
    {
        // Removal doubles as the check: a node queued twice would be lent to two borrowers at
        // once.
        if (!m_spawnedObjects.Remove(node))
        {
            DebugUtil.LogError("##############################################################");
            DebugUtil.LogError($"'{node.Name}' was given back to its pool twice.");
            DebugUtil.LogError("##############################################################");
            return;
        }
        // The hook runs while the copy is still active and in the borrower's place.
        node.Get<PoolableComponent>()?.OnDespawn();
        node.Active = false;
        node.SetParent(m_PooledObjectParent, keepWorldPlace: false);
        m_PooledObjects.Enqueue(node);
    }

    [NotUsed]
    public void RecycleAllObjects()
    {
        // RecycleObject changes the set, so the loop needs an array of its own. Destroyed copies
        // are only forgotten, by the Clear below.
        foreach (var node in m_spawnedObjects.ToArray())
            if (node.Alive())
                RecycleObject(node);
        m_spawnedObjects.Clear();
    }

    /// <summary>Makes one more copy, ready to be lent.</summary>
    public Node? InstantiatePooledObject() => AddCopy(ResourcesManager.Instance.LoadResource<Template>(m_AssetPath));

    public void InstantiatePooledObjects(int numberOfObjects)
    {
        for (var i = 0; i < numberOfObjects; i++)
            if (InstantiatePooledObject() is null)
                break;
        m_LastCreatedAmount = numberOfObjects;
    }

    [NotUsed]
    public void PreloadObjectAysnc(int count, Action? callback) =>
        ResourcesManager.Instance.LoadResourceAsync<Template>(m_AssetPath, template =>
        {
            for (var i = 0; i < count; i++)
                if (AddCopy(template) is null)
                    break;
            callback?.Invoke();
        });

    Node? AddCopy(Template? template)
    {
        if (template is null)
        {
            DebugUtil.LogError($"The template '{m_AssetPath}' is missing.");
            return null;
        }
        // Hidden before it hangs in the scene: a copy in waiting must not run its first hooks.
        var node = template.Create();
        node.Active = false;
        node.SetParent(m_PooledObjectParent, keepWorldPlace: false);
        m_PooledObjects.Enqueue(node);
        return node;
    }
}

/// <summary>Says to which pool a lent copy belongs.</summary>
public sealed class SpawnedObjectInfo : Component
{
    public string m_AssetPath { get; set; } = "";
}

/// <summary>A component that wants to know when its pooled object is lent and given back.</summary>
public interface PoolableComponent
{
    void OnSpawn();
    void OnDespawn();
}

/*
 * Keeps freed objects on a separate stack for each class. ObjectPool.Get makes a class's pool at
 * the first request and returns the same one later; a pool hands out the object freed last, or a
 * new one when none waits. Nothing here resets an object between uses.
 */
namespace Nuvlet;

/// <summary>Objects that wait to be used again.</summary>
[NotUsed]
public interface IObjectPool
{
    object Alloc();
    void Free(object obj);

    /// <summary>Lets half of the waiting objects go.</summary>
    void Shrink();
}

[NotUsed]
public sealed class ObjectPoolImp<T> : IObjectPool where T : class, new()
{
    readonly Stack<T> m_CachedObjects = new();

    public T AllocTyped() => m_CachedObjects.TryPop(out var known) ? known : new T();
    public object Alloc() => AllocTyped();

    public void Free(object obj)
    {
        // An object of another class, or null, is dropped without a word.
        if (obj is T known)
            m_CachedObjects.Push(known);
    }

    public void Shrink()
    {
        // Rounds up: of 5 objects 3 go, and a single one goes too, so repeated calls empty the
        // pool.
        for (var left = m_CachedObjects.Count - m_CachedObjects.Count / 2; left > 0; left--)
            m_CachedObjects.Pop();
    }
}

/// <summary>One pool for each class.</summary>
[NotUsed]
public static class ObjectPool
{
    static readonly Dictionary<Type, IObjectPool> m_AllPools = [];

    public static ObjectPoolImp<T> Get<T>() where T : class, new()
    {
        if (!m_AllPools.TryGetValue(typeof(T), out var pool))
            m_AllPools[typeof(T)] = pool = new ObjectPoolImp<T>();
        return (ObjectPoolImp<T>)pool;
    }

    public static void Shrink()
    {
        foreach (var pool in m_AllPools.Values)
            pool.Shrink();
    }
}

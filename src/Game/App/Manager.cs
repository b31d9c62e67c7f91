namespace TorvikSDK;

/// <summary>
/// A service of which there is one: made on first use, alive until the game ends. One that stands in the scene already
/// (it came with a template) is taken as it is, without <see cref="InitImmediately"/>.
/// </summary>
public abstract class Manager<T> : Component where T : Manager<T>, new()
{
    static readonly Lock creation = new();
    static T? instance;

    /// <summary>The one <typeparamref name="T"/>. Its first use must be on the main thread.</summary>
    public static T Instance => instance.Alive() ? instance : FindOrCreate();

    /// <summary>Runs once on a new instance, before anybody else sees it.</summary>
    public virtual void InitImmediately() { }

    static T FindOrCreate()
    {
        lock (creation)
        {
            if (instance.Alive())
                return instance;
            instance = Stage.Root.GetInTree<T>();
            if (instance.Alive())
                return instance;
            instance = Stage.Root.AddChild($"{typeof(T).FullName} (Singleton)").Add<T>();
            instance.InitImmediately();
            return instance;
        }
    }
}

namespace TorvikSDK;

/// <summary>One object of a plain class, made on first use. A service that lives in the scene is a <see cref="Manager{T}"/>.</summary>
[NotUsed]
public abstract class XSingleton<T> where T : class, new()
{
    static T? _Instance;

    public static T Instance => _Instance ??= new T();

    /// <summary>Forgets the object: the next use makes a new one.</summary>
    public static void Destroy() => _Instance = null;
}

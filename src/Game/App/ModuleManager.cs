namespace Dwellory;

/// <summary>Holds the game's data modules: found by type, ticked and disabled in the order of their registration.</summary>
public sealed class ModuleManager
{
    readonly Dictionary<Type, ModuleBase> byType = [];
    readonly List<ModuleBase> modules = [];

    /// <summary>Makes and enables a module unless it is there already.</summary>
    public T RegisterModule<T>() where T : ModuleBase, new()
    {
        if (byType.TryGetValue(typeof(T), out var known))
            return (T)known;
        var module = new T();
        module.Enable();
        byType.Add(typeof(T), module);
        modules.Add(module);
        return module;
    }

    /// <summary>The module of exactly this type; null for a type that was never registered.</summary>
    public T FindModule<T>() where T : ModuleBase => (T)byType.GetValueOrDefault(typeof(T))!;

    public void Update(float elapsed)
    {
        foreach (var module in modules)
            module.Update(elapsed);
    }

    /// <summary>Disables all modules; they stay registered.</summary>
    public void Clean()
    {
        foreach (var module in modules)
            module.Disable();
    }

    /// <summary>Makes the game's modules the first time, and enables the same ones again after <see cref="Clean"/>.</summary>
    public void RegisterAllMoudule()
    {
        RegisterModule<UserDataMoudule>().Enable();
        RegisterModule<DebugMoudule>().Enable();
        RegisterModule<WorldMoudule>().Enable();
        RegisterModule<JobModule>().Enable();
        RegisterModule<SpinModule>().Enable();
        RegisterModule<VisitFriendMoudule>().Enable();
        RegisterModule<FriendTreeModule>().Enable();
        RegisterModule<CandyMakerModule>().Enable();
        RegisterModule<StealModule>().Enable();
        RegisterModule<ServerPushModule>().Enable();
    }
}

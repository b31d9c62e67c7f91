namespace Dwellory;

/// <summary>One of the game's data modules. It binds the save's records when it is enabled, and again after each restart.</summary>
public abstract class ModuleBase
{
    public bool mEnabled { get; private set; }

    /// <summary>Called when the module is switched on: at the launch and after each restart.</summary>
    public virtual void OnEnable() { }

    public virtual void OnDisable() { }

    /// <summary>Called 30 times a second, enabled or not.</summary>
    public virtual void Update(float elapsed) { }

    public void Enable()
    {
        if (mEnabled)
            return;
        mEnabled = true;
        OnEnable();
    }

    public void Disable()
    {
        if (!mEnabled)
            return;
        mEnabled = false;
        OnDisable();
    }
}

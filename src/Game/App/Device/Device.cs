namespace TorvikSDK;

/// <summary>The back key. Screens register while they are shown; one press calls all of them, unless a sheet covers them.</summary>
public sealed class Device : Manager<Device>
{
    Action? callbacks;

    public void AddBackButtonCallback(Action action) => callbacks += action;
    public void RemoveBackButtonCallback(Action action) => callbacks -= action;

    protected override void OnEnabled() => Pointer.KeyPressed += OnKey;
    protected override void OnDisabled() => Pointer.KeyPressed -= OnKey;

    void OnKey(Key key)
    {
        if (key != Key.Escape || Sheet.Shown is not null || callbacks is not { } all)
            return;
        foreach (var callback in Delegate.EnumerateInvocationList(all))
            Guard.Call(callback);
    }
}

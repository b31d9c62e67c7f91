namespace TorvikSDK;

/// <summary>The back key. Screens register while they are shown; one press calls all of them, unless a sheet takes it.</summary>
public sealed class Device : Manager<Device>
{
    Action? callbacks;

    public void AddBackButtonCallback(Action action) => callbacks += action;
    public void RemoveBackButtonCallback(Action action) => callbacks -= action;

    protected override void OnEnabled() => Pointer.KeyPressed += OnKey;
    protected override void OnDisabled() => Pointer.KeyPressed -= OnKey;

    void OnKey(Key key)
    {
        // In a text field the key only ends the writing.
        if (key != Key.Escape || InputField.Focused is not null)
            return;
        if (Sheet.Shown is { } sheet)
            sheet.GoBack();
        else
            foreach (var callback in Delegate.EnumerateInvocationList(callbacks))
                Guard.Call(callback);
    }
}

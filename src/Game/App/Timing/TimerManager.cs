namespace TorvikSDK;

/// <summary>Calls whoever asked each frame, with the frame's game time, for the rest of the run.</summary>
public sealed class TimerManager : Manager<TimerManager>
{
    readonly List<Action<float>> callbacks = [];

    public void AddDelegate(Action<float>? callback)
    {
        if (callback is not null)
            callbacks.Add(callback);
    }

    protected override void OnUpdate(float seconds)
    {
        // Those that come meanwhile start in the next frame.
        for (int i = 0, count = callbacks.Count; i < count; i++)
            Guard.Call(callbacks[i], seconds);
    }
}

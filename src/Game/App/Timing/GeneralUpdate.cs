namespace TorvikSDK;

/// <summary>Calls whoever asked each frame, as <see cref="TimerManager"/> does, for those who need no time.</summary>
[NotUsed]
public static class GeneralUpdate
{
    public static void Register(Action? action)
    {
        if (action is not null)
            TimerManager.Instance.AddDelegate(_ => action());
    }
}

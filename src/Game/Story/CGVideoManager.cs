namespace Dwellory;

/// <summary>Plays the opening film.</summary>
public sealed class CGVideoManager
{
    /// <summary>There is no film yet, so it is over at once.</summary>
    public void SetVideoCallback(Action onStart, Action onEnd) => Stage.Post(onEnd);

    public void Clean() { }
}

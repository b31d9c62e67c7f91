namespace Dwellory;

public sealed class MainTaskManager
{
    public bool OnDecorationBuildingPoint(DecorationBuildingPoint point, Action? next)
    {
        next?.Invoke();
        return false;
    }

    /// <summary>Takes up the current line of tasks.</summary>
    public void Init() { }

    public void Clean() { }
}

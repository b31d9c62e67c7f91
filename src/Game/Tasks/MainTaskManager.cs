namespace Dwellory;

public sealed class MainTaskManager
{
    /// <summary>Takes up the current line of tasks.</summary>
    public void Init() { }

    public void Clean() { }
}

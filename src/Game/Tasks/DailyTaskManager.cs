namespace Dwellory;

public sealed class DailyTaskManager
{
    /// <summary>Takes up the stored task of the day.</summary>
    public void Init() { }

    public void Clean() { }
}

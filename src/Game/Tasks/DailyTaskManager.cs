namespace Dwellory;

public sealed class DailyTaskManager
{
    public void Clean() { }
}

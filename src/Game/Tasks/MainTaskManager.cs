namespace Dwellory;

public sealed class MainTaskManager
{
    public void Clean() { }
}

namespace Dwellory;

public sealed class StoreActivityManager : Manager<StoreActivityManager>
{
    public void Clean() { }
}

namespace Dwellory;

public sealed class WorldManager
{
    public void Clean() { }
}

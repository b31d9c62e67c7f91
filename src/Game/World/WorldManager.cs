namespace Dwellory;

public sealed partial class WorldManager
{
    public void Clean() { }
}

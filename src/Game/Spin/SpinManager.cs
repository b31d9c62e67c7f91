namespace Dwellory;

public sealed class SpinManager
{
    public void Clean() { }
}

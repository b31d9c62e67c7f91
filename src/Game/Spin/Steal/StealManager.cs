namespace Dwellory;

public sealed class StealManager
{
    public void RequestSteal() { }
    public void Clean() { }
}

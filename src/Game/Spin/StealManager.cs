/*
 * Declares a steal manager whose Clean does nothing when called.
 */
namespace Dwellory;

public sealed class StealManager
{
    public void Clean() { }
}

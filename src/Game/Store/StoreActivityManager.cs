/*
 * Accepts the request and clean-up calls for store activities without changing any state.
 */
namespace Dwellory;

public sealed class StoreActivityManager : Manager<StoreActivityManager>
{
    public void RequestActivityFromServer() { }

    public void Clean() { }
}

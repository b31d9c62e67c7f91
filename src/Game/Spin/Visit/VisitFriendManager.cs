namespace Dwellory;

public sealed class VisitFriendManager
{
    public void Clean() { }
}

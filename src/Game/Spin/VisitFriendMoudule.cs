namespace Dwellory;

/// <summary>What the server has said of the home that the player visits.</summary>
public sealed class VisitFriendMoudule : ModuleBase
{
    public SGetVisitLayout? Visited { get; private set; }

    public void OnResponseVisitMapData(SGetVisitLayout reply) => Visited = reply;
}

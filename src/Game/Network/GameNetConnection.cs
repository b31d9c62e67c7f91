namespace Dwellory;

/// <summary>The game's requests to the server, each with what its answer changes.</summary>
public sealed class GameNetConnection : Manager<GameNetConnection>
{
    /// <summary>Tells the server what was won without it, if there is anything or if forced.</summary>
    public void RequestSyncBagData(bool isForce) { }
}

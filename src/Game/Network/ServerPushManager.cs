namespace Dwellory;

/// <summary>Shows the news that the server sends of its own accord.</summary>
public sealed class ServerPushManager
{
    public void Update(float seconds) { }
    public void Clean() { }
}

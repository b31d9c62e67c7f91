namespace Dwellory;

/// <summary>Takes what the server sends of its own accord.</summary>
public sealed class GameSocketReceiver : Manager<GameSocketReceiver>
{
    public void Init() { }
}

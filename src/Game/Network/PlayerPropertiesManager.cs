namespace TorvikSDK;

/// <summary>What the server knows of the player's habits.</summary>
public sealed class PlayerPropertiesManager : Manager<PlayerPropertiesManager>
{
    public void Init(Action<bool>? cb) { }
}

namespace TorvikSDK;

/// <summary>The player's login with the game server.</summary>
public sealed class AccountManager : Manager<AccountManager>
{
    /// <summary>Reads the login that was stored.</summary>
    public void Init() { }

    /// <summary>Forgets the login.</summary>
    public void Clear()
    {
        foreach (var key in (ReadOnlySpan<string>)["token", "tokenExpire", "refreshToken"])
            Stage.Store.Delete(key);
    }
}

namespace TorvikSDK;

/// <summary>How the player stands with the game server.</summary>
public enum LoginStatus
{
    /// <summary>Nobody is logged in.</summary>
    LOGOUT = 0,

    /// <summary>A login is under way; requests that need one wait for it.</summary>
    LOGIN_LOCKING = 1,

    LOGIN = 2,

    /// <summary>The token is too old, but the player may get a new one without being asked.</summary>
    TOKEN_EXPIRED = 3,
}

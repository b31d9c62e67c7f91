using System.Globalization;
using static TorvikSDK.Network.API.Protocol.BiEventCommon.Types;

namespace TorvikSDK;

/// <summary>
/// The player's login with the game server. It outlives the program: with a valid token the player is logged in from the
/// start, with an old one the login is renewed without a word.
/// </summary>
public sealed partial class AccountManager : Manager<AccountManager>
{
    const string TokenKey = "token", RefreshTokenKey = "refreshToken", ExpireKey = "tokenExpire";

    /// <summary>1 when the player was asked to confirm the social network's login anew; it happens at the next login.</summary>
    public const string ReauthKey = "FBAccessTokenReauth";

    const float AUTO_LOGIN_INTERVAL = 30; // seconds

    ulong tokenExpire = ulong.MaxValue;
    bool loginCalled, mayRenew, isSecretTold;
    float autoLoginTimer;
    double nextRenewal; // a server that takes none of its own tokens isn't asked in each frame

    public LoginStatus loginStatus { get; private set; }
    public bool HasLogin => loginStatus == LoginStatus.LOGIN;

    /// <summary>What the server said at the last login of this run.</summary>
    public SLogin? LoginResult { get; private set; }

    public string? Token { get; private set; }
    public string? RefreshToken { get; private set; }
    public bool Inited { get; private set; }

    /// <summary>Why the last sign-in or binding failed, for the developers.</summary>
    public string LastErrorMessage { get; private set; } = "";

    // The account may be needed before the save is read, to forget an old login.
    static StorageCommon? Common => StorageManager.Instance.GetStorage<StorageCommon>();

    public override void InitImmediately() => ReadLogin();

    /// <summary>A login is under way or about to be renewed, or the server's copy of the save is being compared.</summary>
    public bool IsBusy =>
        loginStatus == LoginStatus.LOGIN_LOCKING || loginStatus == LoginStatus.TOKEN_EXPIRED && RefreshToken is { Length: > 0 }
        || StorageManager.Instance.IsSyncing;

    /// <summary>
    /// Takes up the stored login, once the save is there and the player can be asked about it. From now on an old login is renewed.
    /// </summary>
    public void Init()
    {
        if (!Inited)
            ReadLogin();
        mayRenew = true;
    }

    void ReadLogin()
    {
        Token = Stage.Store.GetString(TokenKey);
        RefreshToken = Stage.Store.GetString(RefreshTokenKey);
        if (ulong.TryParse(Stage.Store.GetString(ExpireKey), NumberStyles.None, null, out var expire))
            tokenExpire = expire;
        loginStatus = Token != "" && (ulong)Time.UtcMilliseconds < tokenExpire ? LoginStatus.LOGIN
            : RefreshToken != "" ? LoginStatus.TOKEN_EXPIRED
            : LoginStatus.LOGOUT;
        Inited = true;
    }

    public bool HasBindFacebook() => Common is { FacebookId.Length: > 0 };
    public bool HasBindApple() => AppleLoginManager.Instance.IsCurrentPlatformSupported() && Common is { AppleAccountId.Length: > 0 };
    public bool HasBindEmail() => Common is { Email.Length: > 0 };
    public string GetFacebookId() => Common?.FacebookId ?? "";

    /// <summary>Forgets the login here; the server's side of it stays.</summary>
    public void Clear()
    {
        Token = RefreshToken = null;
        loginStatus = LoginStatus.LOGOUT;
        foreach (var key in (ReadOnlySpan<string>)[TokenKey, ExpireKey, RefreshTokenKey])
            Stage.Store.Delete(key);
    }

    /// <summary>The server doesn't take the token any more. A new one is fetched in the next frame.</summary>
    public void OnTokenExpire()
    {
        tokenExpire = ulong.MaxValue;
        Token = null;
        Stage.Store.Delete(TokenKey);
        Stage.Store.Delete(ExpireKey);
        if (loginStatus == LoginStatus.LOGIN)
            loginStatus = LoginStatus.TOKEN_EXPIRED;
    }

    /// <summary>The login can't be renewed: the player has logged in elsewhere.</summary>
    public void OnRefreshTokenExpire()
    {
        RefreshToken = null;
        Stage.Store.Delete(RefreshTokenKey);
        loginStatus = LoginStatus.LOGOUT;
        EventManager.Instance.Trigger<AccountLoginOtherDeviceEvent>().Trigger();
        Report(CommonGameEventType.AccountLoginOtherDevice);
    }

    protected override void OnUpdate(float seconds)
    {
        if (loginCalled && loginStatus == LoginStatus.LOGOUT)
        {
            autoLoginTimer += seconds;
            if (autoLoginTimer > AUTO_LOGIN_INTERVAL && APIManager.Instance.HasNetwork)
            {
                autoLoginTimer = 0;
                Login(result => DebugUtil.Log("AutoLogin result = {0}", result));
            }
        }
        if (mayRenew && loginStatus == LoginStatus.TOKEN_EXPIRED && RefreshToken is { Length: > 0 } refreshToken && Time.RealNow >= nextRenewal)
        {
            nextRenewal = Time.RealNow + AUTO_LOGIN_INTERVAL;
            Relogin(refreshToken, result => DebugUtil.Log("relogin result = {0}", result));
        }
    }

    static void Report(CommonGameEventType type, params string[] texts) => BIManager.Instance.SendCommonGameEvent(type, texts);
}

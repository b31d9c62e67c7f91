namespace TorvikSDK;

/// <summary>Signing in with an outside service, as the account sees it.</summary>
public interface ISocialLogin
{
    bool IsLoggedIn();
    UserInfo? GetUserInfo();
    UserInfo? Login(UserLoginCallback? callback);
}

/// <summary>
/// One outside service and the one answer that is awaited from it. A build without the service reports the player as
/// signed out, and signing in fails.
/// </summary>
public abstract class SocialLogin<T> : Manager<T>, ISocialLogin where T : SocialLogin<T>, new()
{
    static readonly SDKError notHere = new(Constants.kErrorUnknown, errmsg: "This game has no such service.");

    UserLoginCallback? m_callback;

    protected abstract IUserLogin? Service { get; }
    protected abstract UserLoginDispatcher Answers { get; }

    /// <summary>What the player is asked to allow.</summary>
    protected virtual int[] Permissions => [];

    public override void InitImmediately()
    {
        Answers.onLoginOver += Answer;
        Answers.onLogoutOver += Answer;
        Answers.onReauthAccessTokenOver += Answer;
    }

    public bool IsLoggedIn() => Service?.CheckLoggedIn() ?? false;

    /// <summary>Who is signed in. If nobody is, the sign-in window opens, and there is nobody yet.</summary>
    public UserInfo? GetUserInfo()
    {
        if (!IsLoggedIn())
            Login(null);
        return Service?.GetUserInfo();
    }

    /// <summary>Opens the sign-in window. Whoever is signed in already is returned at once, without a callback.</summary>
    public UserInfo? Login(UserLoginCallback? callback)
    {
        if (IsLoggedIn())
            return GetUserInfo();
        Ask(callback, service => service.Login(Permissions));
        return null;
    }

    public void LogOut(UserLoginCallback? callback) => Ask(callback, service => service.Logout());

    protected void Ask(UserLoginCallback? callback, Action<IUserLogin> question)
    {
        m_callback = callback ?? m_callback;
        if (Service is { } service)
            question(service);
        else
            Answer(Node.Name, null, notHere);
    }

    // Answers may come on any thread. They may carry tokens, so their content is never logged.
    void Answer(string pluginId, UserInfo? user, SDKError error)
    {
        DebugUtil.Log("{0}: answer {1} {2}", pluginId, error.err, error.errmsg);
        var callback = m_callback;
        m_callback = null;
        callback?.Invoke(pluginId, user, error);
    }
}

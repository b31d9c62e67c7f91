/*
 * Signs the player in through the system's own sign-in and reports the outcome to the Apple
 * dispatcher of SDK. Login tries a quick sign-in first and asks the player only when that fails
 * for a reason other than cancelling. Initialize has to run first, since the answers arrive inside
 * the system's Update, which the timer drives from then on. A success fills m_UserInfo, which the
 * status queries read.
 */
using static Nuvlet.Constants;

namespace Nuvlet;

/// <summary>The login provider over a system's own sign-in. It starts only where the configuration has the entry "Apple".</summary>
public sealed class AppleSignInPlugin(ISystemSignIn system) : IUserLogin
{
    public const string AppleUserIdKey = "AppleUserId";

    UserInfo? m_UserInfo;

    public PluginDefine? m_MyDefine { get; private set; }

    static UserLoginDispatcher Answers => SDK.GetInstance().AppleLoginDispatcher;

    public void Initialize()
    {
        m_MyDefine = new PluginDefine("", Apple, "1.0");
        if (!system.IsSupported)
            return;
        // An id kept from an earlier run may have lost its standing since. The answer comes only
        // with a later OnUpdate, so asking before the timer is registered loses nothing.
        if (Stage.Store.Has(AppleUserIdKey))
            CheckCredentialStatusForUserId(Stage.Store.GetString(AppleUserIdKey));
        TimerManager.Instance.AddDelegate(OnUpdate);
    }

    public void OnUpdate(float delta) => system.Update();

    public void CheckCredentialStatusForUserId(string appleUserId) => system.GetCredentialState(appleUserId, static state =>
    {
        // A null state, Authorized and Transferred keep the id; only a definite loss deletes it.
        if (state is CredentialState.Revoked or CredentialState.NotFound)
            Stage.Store.Delete(AppleUserIdKey);
    });

    public override void Login(int[] allPermission) => AttemptQuickLogin();

    public void AttemptQuickLogin() => system.QuickLogin(OnAppleLoginSuccuss, error =>
    {
        // A cancel ends the attempt here. Another code, such as 1000 when nobody has signed in,
        // leads on to the question, and no failure is reported in between.
        if (error.Code == SystemSignInError.Cancelled)
            OnAppleLoginFailure(error);
        else
            AttemptNormalLogin();
    });

    public void AttemptNormalLogin() => system.Login(OnAppleLoginSuccuss, OnAppleLoginFailure);

    public void OnAppleLoginSuccuss(Credential credential)
    {
        m_UserInfo = new UserInfo { userId = credential.User, userToken = credential.User, status = kLoginStatusUserLogin };
        if (credential is AccountCredential account)
        {
            Stage.Store.Set(AppleUserIdKey, account.User);
            m_UserInfo = m_UserInfo with
            {
                userName = account.FullName,
                email = account.Email,
                appleIdentityToken = account.IdentityToken,
                appleAuthorizationCode = account.AuthorizationCode,
            };
        }
        DebugUtil.Log("AppleSignInPlugin----- user id = " + credential.User);
        Answers.ProcessLoginOver(Apple, m_UserInfo, new SDKError(errmsg: ""));
    }

    public void OnAppleLoginFailure(SystemSignInError error)
    {
        DebugUtil.Log("AppleSignInPlugin----- errCode " + error.Code + " " + error.Text);
        var code = error.Code == SystemSignInError.Cancelled ? kErrorUserCanceled : kErrorUnknown;
        // m_UserInfo is left as it was, so a user from an earlier sign-in goes out together with
        // the error.
        Answers.ProcessLoginOver(Apple, m_UserInfo, new SDKError(code, 0, error.Text));
    }

    public override void Logout()
    {
        // The kept id stays in the store, so LocalSystemSignIn's quick login can succeed at the
        // next Login without a question.
        m_UserInfo = null;
        Answers.ProcessLogoutOver(Apple, null, new SDKError(errmsg: ""));
    }

    public override bool CheckLoggedIn() => m_UserInfo is not null;
    public override UserInfo? GetUserInfo() => m_UserInfo;
    public override int GetUserLoginStatus() => m_UserInfo?.status ?? kLoginStatusUnknown;
    public override void DisposePlugin(string pluginName) => m_MyDefine = null;

    public override void ReauthToken(int[] allPermission) => throw new NotImplementedException();
    public override void RefreshUserInfo() => throw new NotImplementedException();
    public override void ChangePermission(int[] allPermission) => throw new NotImplementedException();
    public override void LogAdEvent(AD_Type ad_Type, AD_Event_Type event_Type) => throw new NotImplementedException();
}

/*
 * Picks a way to log in, sends it to the game server and takes over the reply. Login with
 * callbacks chooses by the login status and the ids in the save; each way ends in the Login that
 * takes a CLogin, where LOGIN_LOCKING keeps a second one out. A reply goes through OnLoginSuccess,
 * which stores the tokens and sets LOGIN, then the profile is fetched, and only then does the
 * callback hear the result. An error sets LOGOUT, from where OnUpdate tries again.
 */
using static TorvikSDK.Network.API.Protocol.BiEventCommon.Types;

namespace TorvikSDK;

/// <summary>The ways to log in.</summary>
public sealed partial class AccountManager
{
    /// <summary>
    /// Logs the player in the way they did before. The answer is yes once the server's copy of the save is settled, too. Whoever
    /// breaks off a sign-in window gets only the cancel callback.
    /// </summary>
    public void Login(Action<bool>? callback, Action? cancelCallback = null)
    {
        // OnUpdate retries a lost login only after this has been set, so nothing is sent by that
        // path before somebody has asked for a login once.
        loginCalled = true;
        // In any other state a stored Facebook id goes before an Apple id, and the device id is
        // the last resort.
        if (loginStatus == LoginStatus.LOGIN)
        {
            // The order matters: a pending confirmation goes before a conflict of saves, and both
            // go before the check for a save without a server version. Only when none applies is
            // the login taken as it stands.
            if (Stage.Store.GetInt(ReauthKey) == 1)
                RenewSocialLogin(callback);
            else if (StorageManager.Instance.Conflict is { } copy)
                StorageManager.Instance.OnServerProfileConfict(copy, callback); // the player says first which game goes on
            else if (StorageManager.Instance.RemoteVersionACK == 0 && RefreshToken is { Length: > 0 } refreshToken)
                Relogin(refreshToken, callback); // this save never met the server's copy: the one before it may have been unreadable
            else
            {
                StorageManager.Instance.SyncForceRemote = true; // what another computer has done meanwhile is learnt at once
                callback?.Invoke(true);
            }
        }
        else if (HasBindFacebook())
            GetFacebookToken(token => LoginOrRefuse(token, callback, LoginWithFacebook), cancelCallback);
        else if (HasBindApple())
            GetAppleToken((token, code) => LoginOrRefuse(
                code == "" ? null : token, callback, (_, answer) => LoginWithApple(token!, code!, answer)), cancelCallback);
        else
            LoginWithDeviceId(DeviceHelper.GetDeviceId(), callback);
    }

    /// <summary>
    /// The checksum covers the device id followed by the secret, which itself isn't put into the
    /// message. DescribePlayer later writes DeviceHelper's id over DeviceId, so the id given here
    /// must be the same one, or the checksum belongs to another id than the one sent.
    /// </summary>
    public void LoginWithDeviceId(string deviceId, Action<bool>? callback)
    {
        var secret = ConfigurationController.Instance.APIServerSecret;
        Login(new CLogin { DeviceId = deviceId, Checksum = Sha1.HashEx(deviceId + secret), OldDeviceId = Machine.Id }, callback);
    }

    public void Relogin(string refreshToken, Action<bool>? callback) => Login(new CLogin { RefreshToken = refreshToken }, callback);
    public void LoginWithFacebook(string facebookToken, Action<bool>? callback) =>
        Login(new CLogin { FacebookToken = facebookToken }, callback);

    public void LoginWithApple(string identityToken, string authorizationCode, Action<bool>? callback) =>
        Login(new CLogin { AppleIdentityToken = identityToken, AppleAuthorizationCode = authorizationCode }, callback);

    [NotUsed]
    public void LoginWithEmailAndPassword(string email, string password, Action<bool>? callback) =>
        Login(new CLogin { Email = email, Password = password }, callback);

    /// <summary>Sends a login of any kind, unless one is under way.</summary>
    public void Login(CLogin cLogin, Action<bool>? callback)
    {
        // A second login isn't queued: its callback hears false at once, which says nothing about
        // how the first one ends.
        if (loginStatus == LoginStatus.LOGIN_LOCKING)
        {
            callback?.Invoke(false);
            return;
        }

        // Set before sending, because OnReply and OnError each replace it. Set afterwards, it
        // could cover an answer that came at once and lock out later logins.
        loginStatus = LoginStatus.LOGIN_LOCKING;
        DescribePlayer(cLogin);
        Report(CommonGameEventType.LoginStart);
        APIManager.Instance.Send<CLogin, SLogin>(cLogin, OnReply, OnError);

        void OnReply(SLogin reply)
        {
            Report(CommonGameEventType.LoginSuccess);
            // This comes before the profile, so the player counts as logged in even if the profile
            // then fails and the callback hears false.
            OnLoginSuccess(reply);
            StorageManager.Instance.GetOrCreateProfile(result =>
            {
                UpdateStorageAfterLogin(reply); // the server's copy of the save may know less of the account
                callback?.Invoke(result);
            });
        }

        void OnError(ErrorCode error, string message, SLogin? reply)
        {
            Report(CommonGameEventType.LoginFailure, error.ToString(), message);
            // This holds for a failed renewal, too: the refresh token is kept, but the status is
            // no longer TOKEN_EXPIRED, so the next try is a full Login after the interval of
            // OnUpdate.
            loginStatus = LoginStatus.LOGOUT;
            DebugUtil.LogError("login failed errno = {0} errmsg = {1}", error, message);
            callback?.Invoke(false);
            if (!isSecretTold && APIManager.NextDoor is null)
                Run(LookForAnotherSecret);
        }
    }

    /// <summary>A server that was away at the start may have come with another secret since.</summary>
    async Task LookForAnotherSecret()
    {
        var settings = ConfigurationController.Instance;
        // The flag is read again after the wait, since another failed login may have started its
        // own check meanwhile and told the player first. An address that can't be parsed ends the
        // check silently.
        if (!Uri.TryCreate(settings.APIServerURL, UriKind.Absolute, out var server)
            || !await Wait.For(SecretCheck.IsWrong(server, settings.APIServerSecret)) || isSecretTold)
            return;
        isSecretTold = true;
        EventManager.Instance.Trigger<ConfirmWindowEvent>().Data(
            LocalizationManager.Instance.GetLocalizedStringWithFormats("&key.UI_other_secret", server.Authority),
            holds: () => !HasLogin).Trigger();
    }

    /// <summary>
    /// Fills in what each kind of login shares. Before the save is read Common is null, and the
    /// message goes out without the ids kept there.
    /// </summary>
    static void DescribePlayer(CLogin login)
    {
        if (Common is { } common)
        {
            login.AdjustId = common.AdjustId;
            login.InviteCode = common.InviteCode;
            login.Idfa = common.Idfa;
            login.Idfv = common.Idfv;
            login.GpsAdid = common.Gaid;
            login.FirebaseInstanceId = common.FirebaseInstanceId;
        }
        login.DeviceId = DeviceHelper.GetDeviceId();
        login.Platform = (Platform)DeviceHelper.GetPlatform();
        login.GroupId = ChangeableConfig.Instance.GetGroups();
    }

    void OnLoginSuccess(SLogin reply)
    {
        (Token, RefreshToken) = (reply.Token, reply.RefreshToken);
        // Expire is a span in milliseconds, added to the present time: at 1,000,000 a span of
        // 3,600,000 gives 4,600,000. ReadLogin compares that sum with the clock at the next start.
        tokenExpire = (ulong)Time.UtcMilliseconds + reply.Expire;
        Stage.Store.Set((TokenKey, reply.Token), (RefreshTokenKey, reply.RefreshToken), (ExpireKey, tokenExpire.ToString()));
        loginStatus = LoginStatus.LOGIN;
        LoginResult = reply;
        UpdateStorageAfterLogin(reply);
        // Status, tokens and storage are set by now, so whoever hears the event finds HasLogin
        // true and the new player id.
        EventManager.Instance.Trigger<LoginEvent>().Trigger();
        APIManager.Instance.HeartBeat();
        APIManager.Instance.CloseWebsocket(); // it opens again with the new token
        ChangeableConfig.Instance.SetGroupId(reply.GroupId);
    }

    /// <summary>
    /// Runs twice for each login, so it must bear repetition. The player id comes from the reply in
    /// any case. For the Facebook fields the reply wins unless it is empty; for the others the
    /// stored text wins and the reply only fills a gap.
    /// </summary>
    public static void UpdateStorageAfterLogin(SLogin reply)
    {
        if (Common is not { } common)
            return;
        common.PlayerId = reply.PlayerId;
        common.FacebookId = OneOf(reply.FacebookId, common.FacebookId);
        common.FacebookName = OneOf(reply.FacebookName, common.FacebookName);
        common.FacebookEmail = OneOf(reply.FacebookEmail, common.FacebookEmail);
        common.Adid = OneOf(common.Adid, SystemInfomation.GetADID());
        common.AppleAccountId = OneOf(common.AppleAccountId, reply.AppleAccountId);
        common.Country = OneOf(common.Country, reply.Region?.CountryCode);
        common.Region = OneOf(common.Region, reply.Region?.RegionCode);
        common.TimeZone = OneOf(common.TimeZone, reply.Region?.TimeZone);
        // Only a save without an install time takes the server's timestamp; later logins leave it
        // alone.
        if (!common.InstalledAt.HasBegun)
            common.InstalledAt = new((long)reply.Timestamp);
    }

    /// <summary>The first of two texts that says something.</summary>
    static string OneOf(string first, string? second) => first != "" ? first : second ?? "";

    void RenewSocialLogin(Action<bool>? callback)
    {
        Report(CommonGameEventType.ReauthFacebookAccessTokenPop);
        EventManager.Instance.Trigger<ReauthFacebookAccessTokenPopEvent>().Trigger();
        ReauthFacebookToken(token =>
        {
            // The mark under ReauthKey stays 1 and the present login stays as it is, so the next
            // Login asks again.
            if (string.IsNullOrEmpty(token))
            {
                Report(CommonGameEventType.ReauthFacebookDataAccessFailure);
                EventManager.Instance.Trigger<ReauthFacebookAccessTokenFailureEvent>().Trigger();
                callback?.Invoke(false);
                return;
            }
            Report(CommonGameEventType.ReauthFacebookAccessTokenSuccess);
            EventManager.Instance.Trigger<ReauthFacebookAccessTokenSuccessEvent>().Trigger();
            // Cleared before the login is sent: the confirmation is done, even if the server then
            // refuses the token.
            Stage.Store.Set(ReauthKey, 0);
            LoginWithFacebook(token, callback);
        });
    }

    /// <summary>
    /// Writes no LastErrorMessage of its own, as the sign-in before it has noted its errors. For
    /// Apple the callers pass null when the code is "", so a token without a code is refused here,
    /// too.
    /// </summary>
    static void LoginOrRefuse(string? token, Action<bool>? callback, Action<string, Action<bool>?> login)
    {
        if (string.IsNullOrEmpty(token))
            callback?.Invoke(false);
        else
            login(token, callback);
    }
}

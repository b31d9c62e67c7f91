/*
 * Fetches identity tokens from Facebook or Apple, has the game server bind them to the player's
 * account or unbind them, and copies the outcome into the common storage of the save. A bind call
 * answers yes at once when an id is stored. Otherwise SignIn gets a token, and LoginOrRefuse hands
 * it to the server's binding when there is a login, or to a login with that identity when there is
 * none. An identity that is already bound ends in SwitchAccount. SignIn, UserOf and Refuse leave
 * the reason of a failure in LastErrorMessage.
 */
namespace TorvikSDK;

/// <summary>Ties the player's account to a social network or to Apple, and unties it.</summary>
public sealed partial class AccountManager
{
    /// <summary>Asks the social network for a token, with its sign-in window where needed; null when there is none.</summary>
    public void GetFacebookToken(Action<string?> callback, Action? cancelCallback) =>
        SignIn(FacebookManager.Instance, "IsLoggedInAndEmptyFacebookToken", user => callback(user?.userToken), cancelCallback);

    /// <summary>
    /// A missing code becomes "", while a missing identity token stays null. Without a user the
    /// callback gets null and "", and BindApple and Login take the empty code as a refusal.
    /// </summary>
    public void GetAppleToken(Action<string?, string?> callback, Action? cancelCallback) =>
        SignIn(AppleLoginManager.Instance, "IsLoggedInAndEmptyAppleToken",
            user => callback(user?.appleIdentityToken, user?.appleAuthorizationCode ?? ""), cancelCallback);

    /// <summary>
    /// Goes past SignIn, which would hand out the present user's token while the network still
    /// counts as logged in. An error of any kind gives null.
    /// </summary>
    public void ReauthFacebookToken(Action<string?> callback) =>
        FacebookManager.Instance.ReauthFacebookToken((_, user, error) => callback(UserOf(user, error)?.userToken));

    /// <summary>
    /// Whether to bind or to log in is decided when the token arrives, not when the window opens,
    /// so a login that succeeded meanwhile is taken into account.
    /// </summary>
    public void BindFacebook(Action<bool>? callback, Action? cancelCallback)
    {
        if (HasBindFacebook())
            callback?.Invoke(true);
        else
            GetFacebookToken(
                token => LoginOrRefuse(token, callback, HasLogin ? BindFacebookWithServer : LoginWithFacebook), cancelCallback);
    }

    public void BindApple(Action<bool>? callback, Action? cancelCallback)
    {
        if (HasBindApple())
            callback?.Invoke(true);
        else
            GetAppleToken(
                (token, code) => LoginOrRefuse(code == "" ? null : token, callback, (_, answer) =>
                {
                    // The code doesn't fit the delegate of LoginOrRefuse, so the lambda carries it
                    // along. It runs only with a token that isn't empty, and that implies a code
                    // that isn't "".
                    if (HasLogin)
                        BindAppleWithServer(token!, code!, answer);
                    else
                        LoginWithApple(token!, code!, answer);
                }),
                cancelCallback);
    }

    public void BindFacebookWithServer(string facebookToken, Action<bool>? callback) =>
        APIManager.Instance.Send<CBindFacebook, SBindFacebook>(
            new CBindFacebook { FacebookToken = facebookToken },
            reply =>
            {
                UpdateStorageAfterBindFacebook(reply);
                // The answer is the profile's result, so it can be false although the binding has
                // been made and stored.
                StorageManager.Instance.GetOrCreateProfile(result => callback?.Invoke(result));
            },
            (error, message, _) =>
            {
                DebugUtil.LogError("bind facebook failure errno {0} errmsg {1}", error, message);
                // The same token serves for a login to the account that owns the identity, and the
                // callback then hears how that login went. Other errors end here.
                if (error == ErrorCode.FacebookAlreadyBindedError)
                    SwitchAccount(() => LoginWithFacebook(facebookToken, callback));
                else
                    Refuse(message, callback);
            });

    public void BindAppleWithServer(string appleToken, string code, Action<bool>? callback) =>
        APIManager.Instance.Send<CBindApple, SBindApple>(
            new CBindApple { AppleIdentityToken = appleToken, AppleAuthorizationCode = code },
            reply =>
            {
                UpdateStorageAfterBindApple(reply);
                StorageManager.Instance.GetOrCreateProfile(result => callback?.Invoke(result));
            },
            (error, message, _) =>
            {
                DebugUtil.LogError("bind apple failure errno {0} errmsg {1}", error, message);
                if (error == ErrorCode.AppleIdAlreadyBindedError)
                    SwitchAccount(() => LoginWithApple(appleToken, code, callback));
                else
                    Refuse(message, callback);
            });

    /// <summary>
    /// The server unbinds first, then the network logs out, then the stored id is emptied. If the
    /// server refuses, the other two steps are left out and HasBindFacebook still says yes.
    /// </summary>
    public void LogoutWithFacebook(Action<bool>? callback) => APIManager.Instance.Send<CUnbindFacebook, SUnbindFacebook>(
        new CUnbindFacebook { DeviceId = DeviceHelper.GetDeviceId() },
        _ => FacebookManager.Instance.LogOut((_, _, error) =>
        {
            if (error.err == 0 && Common is { } common)
                common.FacebookId = "";
            callback?.Invoke(error.err == 0);
        }),
        (_, _, _) => callback?.Invoke(false));

    public void LogoutWithApple(Action<bool>? callback)
    {
        // HasBindApple says no on such a platform too, whatever id is stored.
        if (!AppleLoginManager.Instance.IsCurrentPlatformSupported())
        {
            callback?.Invoke(false);
            return;
        }
        APIManager.Instance.Send<CUnbindApple, SUnbindApple>(
            new CUnbindApple { DeviceId = DeviceHelper.GetDeviceId() },
            _ => AppleLoginManager.Instance.LogOut((_, _, error) =>
            {
                if (error.err == 0 && Common is { } common)
                    common.AppleAccountId = "";
                callback?.Invoke(error.err == 0);
            }),
            (_, _, _) => callback?.Invoke(false));
    }

    /// <summary>
    /// What is stored wins and the reply only fills gaps: with "a" stored and "b" in the reply "a"
    /// stays, with "" stored "b" is taken. UpdateStorageAfterLogin prefers the reply for these
    /// three fields.
    /// </summary>
    public static void UpdateStorageAfterBindFacebook(SBindFacebook reply)
    {
        if (Common is not { } common)
            return;
        common.FacebookId = OneOf(common.FacebookId, reply.FacebookId);
        common.FacebookName = OneOf(common.FacebookName, reply.FacebookName);
        common.FacebookEmail = OneOf(common.FacebookEmail, reply.FacebookEmail);
    }

    public static void UpdateStorageAfterBindApple(SBindApple reply)
    {
        if (Common is { } common)
            common.AppleAccountId = OneOf(common.AppleAccountId, reply.AppleAccountId);
    }

    /// <summary>
    /// With a user already signed in, the callback runs before this returns; otherwise it runs when
    /// the service answers.
    /// </summary>
    void SignIn(ISocialLogin service, string emptyUser, Action<UserInfo?> callback, Action? cancelCallback)
    {
        if (service.IsLoggedIn())
        {
            var user = service.GetUserInfo();
            if (user is null)
                LastErrorMessage = emptyUser;
            callback(user);
            return;
        }
        service.Login((_, user, error) =>
        {
            // Without a cancel callback a broken-off window counts as an error, so the caller
            // still gets an answer: null.
            if (error.err == Constants.kErrorUserCanceled && cancelCallback != null)
                cancelCallback();
            else
                callback(UserOf(user, error));
        });
    }

    UserInfo? UserOf(UserInfo? user, SDKError error)
    {
        if (error.err == 0)
            return user;
        LastErrorMessage = error.errmsg ?? "";
        return null;
    }

    /// <summary>The identity belongs to another account of the player's: this device goes over to that one.</summary>
    void SwitchAccount(Action login)
    {
        // Tokens go from memory and store before the new login starts. If that fails, the next
        // start doesn't take up the old account again.
        Clear();
        login();
    }

    void Refuse(string message, Action<bool>? callback)
    {
        LastErrorMessage = message;
        callback?.Invoke(false);
    }
}

/*
 * Signs the player in to a social network, and renews, widens and describes that login. Login,
 * ReauthToken and ChangePermission share Ask, which passes the network's answer through
 * Stage.Post, lets Complete judge it and then tells the dispatcher event of that request;
 * RefreshUserInfo does the same with TakeProfile. m_UserInfo holds the user as last known; a
 * success replaces it as a whole and a failure keeps it. Initialize comes first, though the
 * network may become ready only after it has returned.
 */
using System.Text.Json;
using static Nuvlet.Constants;

namespace Nuvlet;

/// <summary>The login provider over the social network. It logs neither tokens nor e-mail addresses.</summary>
public sealed class FacebookSDKPlugin(ISocialSignIn network) : IUserLogin
{
    const string Publish = "publish_actions";

    static readonly (int Number, string Name)[] asked =
    [
        (kUserPermissionBasicInfo, "public_profile"), (kUserPermissionBasicInfo, "email"),
        (kUserPermissionPublish, Publish), (kUserPermissionFriendList, "user_friends"),
    ];

    static readonly (int Number, string Name)[] granted =
        [(kUserPermissionBasicInfo, "public_profile"), (kUserPermissionPublish, "publish"), (kUserPermissionFriendList, "user_friends")];

    static readonly SDKError success = new(errmsg: "");

    readonly CoveredGame cover = new();
    UserInfo? m_UserInfo;

    enum Purpose { Login, Renewal, Permission }

    public PluginDefine? m_MyDefine { get; private set; }

    static UserLoginDispatcher Answers => SDK.GetInstance().loginDispatcher;
    /// <summary>
    /// The token is read once, so the one tested is the one returned. An expiry equal to the
    /// present moment counts as lapsed.
    /// </summary>
    AccessToken? ValidToken => network.CurrentAccessToken is { } token && token.Expires > Time.UtcNow ? token : null;

    public void Initialize()
    {
        m_MyDefine = new PluginDefine("", FaceBook, "1.0");
        if (network.IsInitialized)
            network.ActivateApp();
        else
            network.Init(() => Stage.Post(InitCallback), OnHideGame);
        DebugUtil.Log("FacebookSDKPlugin.Initialize ----> the fb appId is {0}", GetAppId());
    }

    public void InitCallback()
    {
        if (network.IsInitialized)
            network.ActivateApp();
        else
            SDK.FormatWarning("FacebookSDKPlugin ----> Failed to Initialize Facebook SDK");
    }

    public void OnHideGame(bool isGameShown) => cover.Set(isGameShown);
    [NotUsed] public AccessToken? GetAccessToken() => network.CurrentAccessToken;
    public string GetAppId() => network.AppId;

    public override UserInfo? GetUserInfo() => m_UserInfo;
    public override int GetUserLoginStatus() => m_UserInfo?.status ?? kLoginStatusUnknown;
    public override bool CheckLoggedIn() => network.CurrentAccessToken is not null && m_UserInfo is not null;
    public override void DisposePlugin(string pluginName) => m_MyDefine = null;

    /// <summary>A valid token with all these permissions needs no question.</summary>
    public override void Login(int[] allPermission)
    {
        // A basic-info request needs both public_profile and email in the token; with one missing
        // the network is asked. An empty request is met by any valid token. The answer on this
        // branch comes before Login returns, and the user has an empty name until RefreshUserInfo.
        if (ValidToken is { } token && NamesOf(allPermission).All(token.Permissions.Contains))
            Answers.ProcessLoginOver(FaceBook, m_UserInfo = UserOf(token), success);
        else
            Ask(Purpose.Login, allPermission, Answers.ProcessLoginOver);
    }

    public override void ReauthToken(int[] allPermission) =>
        Ask(Purpose.Renewal, allPermission, Answers.ProcessReauthAccessTokenOver);
    public override void ChangePermission(int[] allPermission) =>
        Ask(Purpose.Permission, allPermission, Answers.ProcessChangePermissionOver);

    /// <summary>
    /// TakeProfile has to run before m_UserInfo is read, or listeners would get the old profile.
    /// </summary>
    public override void RefreshUserInfo() => network.Ask("/me?fields=name,id,email,picture", null, result => Stage.Post(() =>
    {
        var error = TakeProfile(result);
        Answers.ProcessRefreshUserInfoOver(FaceBook, m_UserInfo, error);
    }));

    public override void Logout()
    {
        network.SignOut();
        // Cleared before the listeners hear, so CheckLoggedIn is already false in their handlers.
        m_UserInfo = null;
        Answers.ProcessLogoutOver(FaceBook, null, success);
    }

    /// <summary>
    /// The event's name is built from the enum's, so renaming an AD_Event_Type value renames what
    /// the network receives.
    /// </summary>
    public override void LogAdEvent(AD_Type ad_Type, AD_Event_Type event_Type)
    {
        if (ad_Type is not (AD_Type.Interstitial or AD_Type.RewardVideo))
            DebugUtil.LogWarning("Ad Type Not Supported");
        else if (!Enum.IsDefined(event_Type))
            DebugUtil.LogWarning("Ad Event Type Not Supported");
        else
            network.LogAppEvent("Ad" + event_Type, 1, new Dictionary<string, string>
            {
                ["ad_type"] = ad_Type == AD_Type.Interstitial ? "Interstitial" : "Rewarded",
            });
    }

    void Ask(Purpose purpose, int[] permissions, UserLoginCallback tell)
    {
        var names = NamesOf(permissions);
        network.LogIn(names, toPublish: names.Contains(Publish), result => Stage.Post(() =>
        {
            var error = Complete(purpose, result);
            DebugUtil.Log("FacebookSDKPlugin.{0} ----> {1} {2}", purpose, error.err, error.errmsg);
            tell(FaceBook, m_UserInfo, error);
        }));
    }

    /// <summary>
    /// A login whose sheet was cancelled still succeeds if the old token is valid. A renewal fails
    /// on a cancel or a missing result but accepts one with an error text; a permission change
    /// fails on that too.
    /// </summary>
    SDKError Complete(Purpose purpose, SignInResult? result)
    {
        // A login is content with any valid token, whatever the player has answered.
        var isGranted = purpose switch
        {
            Purpose.Login => true,
            Purpose.Renewal => result is { Cancelled: false },
            _ => result is { Cancelled: false, Error: null or "" },
        };
        if (isGranted && ValidToken is { } token)
        {
            var user = UserOf(token);
            // UserOf knows neither name nor e-mail, so a permission change carries both over;
            // login and renewal start without them.
            m_UserInfo = purpose == Purpose.Permission && m_UserInfo is { } known
                ? user with { userName = known.userName, email = known.email }
                : user;
            return success;
        }
        var prefix = purpose == Purpose.Renewal ? "ReAuthCallback " : "";
        // The last arm also takes an answer without an error that left no valid token.
        return result switch
        {
            null => new(kErrorUnknown, 0, prefix + "result is null, but token is illigal, this shouldn't happen"),
            { Cancelled: true } => new(kErrorUserCanceled, 0, prefix + "user canceled"),
            _ => new(kErrorChannelError, -1, result.Error),
        };
    }

    SDKError TakeProfile(GraphResult result)
    {
        if (result.Cancelled)
            return new(kErrorUserCanceled, 0, "canceled");
        if (result.Error is { Length: > 0 })
            return new(kErrorChannelError, -1, result.Error);
        // A logout may have come while the request was on its way; there is then no user to
        // complete.
        if (m_UserInfo is null)
            return new(kErrorNotLogin, 0, "should login first");
        try
        {
            var values = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(result.RawResult) ?? [];
            m_UserInfo = m_UserInfo with { userName = Text("name"), email = Text("email") };
            return success;

            // An absent field gives "", and one that isn't a string gives null. An answer with a
            // name but no email thus empties the known e-mail.
            string? Text(string name) =>
                !values.TryGetValue(name, out var value) ? "" : value.ValueKind == JsonValueKind.String ? value.GetString() : null;
        }
        catch (JsonException)
        {
            return new(kErrorChannelError, -1, "unreadable answer");
        }
    }

    /// <summary>
    /// Names follow the table's order, not the caller's, and a number without a row is dropped. The
    /// basic-info number has two rows and gives two names.
    /// </summary>
    static List<string> NamesOf(int[] numbers) =>
        [.. asked.Where(row => numbers.Contains(row.Number)).Select(static row => row.Name)];

    static UserInfo UserOf(AccessToken token) => new()
    {
        userToken = token.Text,
        userId = token.UserId,
        userName = "",
        status = kLoginStatusUserLogin,
        userPermissions =
            [kUserPermissionPublish, .. granted.Where(row => token.Permissions.Contains(row.Name)).Select(static row => row.Number)],
    };
}

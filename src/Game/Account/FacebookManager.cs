namespace TorvikSDK;

/// <summary>The player's account with the social network.</summary>
public sealed partial class FacebookManager : SocialLogin<FacebookManager>
{
    /// <summary>The network's library; null where the game has none.</summary>
    public ISocialNetwork? Network { get; set; }

    protected override IUserLogin? Service => SDK.GetInstance().loginService;
    protected override UserLoginDispatcher Answers => SDK.GetInstance().loginDispatcher;

    protected override int[] Permissions
    {
        get
        {
            var settings = ConfigurationController.Instance;
            return
            [
                .. settings.kUserPermissionLoginToken ? [Constants.kUserPermissionLoginToken] : Array.Empty<int>(),
                .. settings.kUserPermissionBasicInfo ? [Constants.kUserPermissionBasicInfo] : Array.Empty<int>(),
                .. settings.kUserPermissionPublish ? [Constants.kUserPermissionPublish] : Array.Empty<int>(),
                .. settings.kUserPermissionFriendList ? [Constants.kUserPermissionFriendList] : Array.Empty<int>(),
            ];
        }
    }

    /// <summary>Lets the player confirm the sign-in anew, for instance after a change of the password.</summary>
    public void ReauthFacebookToken(UserLoginCallback? callback) => Ask(callback, service => service.ReauthToken(Permissions));

    /// <summary>Asks the first of these players, by their id in the network, to come and play.</summary>
    public bool SendRequest(IReadOnlyList<string> ids)
    {
        Network?.Ask(
            $"{ids[0]}/apprequests",
            new Dictionary<string, string> { ["action_type"] = "SEND", ["message"] = "Come play" },
            result => DebugUtil.Log(result.RawResult));
        return false;
    }

    /// <summary>The sign-in is renewed when it is needed next.</summary>
    [NotUsed] public void OnFacebookAuthExpire() { }

    // The answer to an invitation changes nothing.
    [NotUsed] public void HandleFacebookDelegate(object? result) { }
    [NotUsed] public void HandleFacebookDelegate1(object? result) { }

    [NotUsed]
    public bool AppRequest(string message)
    {
        Network?.Invite(message);
        return true;
    }

    /// <summary>
    /// Shows a link to all friends of the player. The network has no place for a caption or another medium than a picture.
    /// </summary>
    public bool FeedShare(Uri link, string name, string caption, string description, Uri? picture, string mediaSource)
    {
        Network?.ShareLink(link, name, description, picture);
        return true;
    }

    /// <summary>Sends a link to friends of the player's choice; false when that isn't possible here.</summary>
    public bool MessangerShare(string linkUrl, string imageUrl, string pageId, string title, string subtitle, string buttonText) =>
        TorvikNativeBridge.FBMessagerShare(linkUrl, imageUrl, pageId, title, subtitle, buttonText);
}

namespace TorvikSDK;

/// <summary>The player's account with the social network, and the friends there.</summary>
public sealed class FacebookManager : SocialLogin<FacebookManager>
{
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

    /// <summary>Friends who play, too. A computer has no way to ask the network for them, so there are none.</summary>
    public void GetFBFriendInGame(Action<List<FacebookFriendInfoModel>>? callback) => callback?.Invoke([]);
}

/// <summary>A friend on the social network.</summary>
public sealed record FacebookFriendInfoModel(string Id, string Name, string AvatarUrl = "", int AvatarHeight = 0, int AvatarWidth = 0, bool Is_sihouette = false);

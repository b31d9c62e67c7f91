namespace Nuvlet;

/// <param name="userInfo">The user as the service knows it now; may be missing.</param>
/// <param name="error">Its code is 0 when all went well.</param>
public delegate void UserLoginCallback(string pluginId, UserInfo? userInfo, SDKError error);

/// <summary>Tells the account what a login service has answered.</summary>
public sealed class UserLoginDispatcher
{
    static readonly UserLoginDispatcher s_Instance = new();

    public event UserLoginCallback? onLoginOver;
    public event UserLoginCallback? onLogoutOver;
    public event UserLoginCallback? onRefreshUserInfoOver;
    public event UserLoginCallback? onChangePermissionOver;
    public event UserLoginCallback? onReauthAccessTokenOver;

    /// <summary>One for a service that the registry doesn't know. The plug-ins answer through those of <see cref="SDK"/>.</summary>
    [NotUsed] public static UserLoginDispatcher GetInstance() => s_Instance;

    public void ProcessLoginOver(string pluginId, UserInfo? userInfo, SDKError error) =>
        onLoginOver?.Invoke(pluginId, userInfo, error);
    public void ProcessLogoutOver(string pluginId, UserInfo? userInfo, SDKError error) =>
        onLogoutOver?.Invoke(pluginId, userInfo, error);
    public void ProcessRefreshUserInfoOver(string pluginId, UserInfo? userInfo, SDKError error) =>
        onRefreshUserInfoOver?.Invoke(pluginId, userInfo, error);
    public void ProcessChangePermissionOver(string pluginId, UserInfo? userInfo, SDKError error) =>
        onChangePermissionOver?.Invoke(pluginId, userInfo, error);
    public void ProcessReauthAccessTokenOver(string pluginId, UserInfo? userInfo, SDKError error) =>
        onReauthAccessTokenOver?.Invoke(pluginId, userInfo, error);
}

namespace TorvikSDK;

/// <summary>What the system around the game can do for it. On a desktop most of it is a fixed answer.</summary>
public static class TorvikNativeBridge
{
    /// <summary>Counts the releases of the application. A save that was written by one before 4 isn't read any more.</summary>
    public const int AndroidVersionCode = 4;
    public const string AndroidVersionName = "1.0.0";
    public const string AndroidDeviceType = "Desktop";

    const int LandscapeLeft = 3;

    public static string GetVersionName() => AndroidVersionName;
    public static int GetVersionCode() => AndroidVersionCode;
    public static string getDeviceType() => AndroidDeviceType;
    public static string getDeivceId() => Machine.Id;
    public static int GetScreenOrientation() => LandscapeLeft;
    public static int GetAndroidSDKVersion() => DeviceHelper.s_mainOSVersion;
    public static bool IsNotificationPermissionOpen() => true;
    public static bool IsUserNotificationEnabled() => NotificationManager.Instance.Service is not null;
    public static void RequestInAppUpdate() => Machine.OpenPage(ConfigurationController.Instance.UPDATE_URL);

    // What would tell this computer from others is nobody's business.
    public static string getIMEI() => "";
    public static string getAndroidID() => "";
    public static string getMacAddress() => "";

    // No store and no key chain are at hand.
    public static string getPurchases() => "";
    public static string GetDataFromKeyChain(string key) => "";

    // The game's own player makes all sounds heard.
    public static int PlaySound(string soundName, bool loop) => AudioManager.PlaySound(soundName, loop);
    public static void StopSound(int soundId) => AudioManager.StopSoundById(soundId);
    public static void PauseAllSound() => Audio.AudioManager.Instance.PauseAllSounds();
    public static void ResumeAllSound() => Audio.AudioManager.Instance.ResumeAllSounds();

    // There are no such applications here: whoever asks goes to the web page instead.
    public static bool IsAppInstalled(string packageName) => false;
    public static bool IsFacebookInstalled() => false;
    public static void OpenFacebookAndroid(string facebookUrl, string pageId) => Machine.OpenPage(facebookUrl);

    public static bool isFaceBookAccessTokenActive() => FacebookManager.Instance.Network is { IsTokenActive: true };
    public static bool isFacebookDataAccessExpired() => FacebookManager.Instance.Network is null or { IsDataAccessExpired: true };

    /// <summary>Calls back with 1 when the network's data can be read again, else with 0.</summary>
    public static void ReauthorizeFacebookDataAccess(Action<int>? callback)
    {
        if (FacebookManager.Instance.Network is { } network)
            network.RenewDataAccess(Answer);
        else
            Answer();

        void Answer() => callback?.Invoke(isFacebookDataAccessExpired() ? 0 : 1);
    }

    /// <summary>Tells whether the message was handed over.</summary>
    public static bool FBMessagerShare(string linkUrl, string imageUrl, string pageId, string title, string subTitle, string buttonText) =>
        FacebookManager.Instance.Network?.SendLink(linkUrl, imageUrl, pageId, title, subTitle, buttonText) ?? false;
}

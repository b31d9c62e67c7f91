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

    // There are no such applications here: whoever asks goes to the web page instead.
    public static bool IsAppInstalled(string packageName) => false;
    public static bool IsFacebookInstalled() => false;
    public static void OpenFacebookAndroid(string facebookUrl, string pageId) => Machine.OpenPage(facebookUrl);

    public static bool isFaceBookAccessTokenActive() => false;
    public static bool isFacebookDataAccessExpired() => true;

    /// <summary>Calls back with 1 when the network's data can be read again, else with 0.</summary>
    public static void ReauthorizeFacebookDataAccess(Action<int>? callback) => callback?.Invoke(0);

    /// <summary>Tells whether the message was handed over.</summary>
    public static bool FBMessagerShare(string linkUrl, string imageUrl, string pageId, string title, string subTitle, string buttonText) => false;
}

namespace TorvikSDK;

/// <summary>What the system around the game can do for it. On a desktop most of it is a fixed answer.</summary>
public static partial class TorvikNativeBridge
{
    /// <summary>Counts the releases of the application. A save that was written by one before 4 isn't read any more.</summary>
    public const int AndroidVersionCode = 4;
    public const string AndroidVersionName = "1.0.0";
    public const string AndroidDeviceType = "Desktop";

    public static string GetVersionName() => AndroidVersionName;
    public static int GetVersionCode() => AndroidVersionCode;
    public static string getDeviceType() => AndroidDeviceType;
}

using System.Globalization;
using System.Text.RegularExpressions;

namespace TorvikSDK;

/// <summary>Facts about the computer in the form in which the server and the game's events want them.</summary>
public static partial class DeviceHelper
{
    public const string ProductName = "Dwellory";

    /// <summary>The operating system's version; 0 where its name holds none.</summary>
    public static int s_mainOSVersion { get; set; }
    public static int s_secondaryOSVersion { get; set; }

    static DeviceHelper()
    {
        var parts = VersionNumbers().Match(Machine.SystemName).Value.Split('.', StringSplitOptions.RemoveEmptyEntries);
        s_mainOSVersion = Number(0);
        s_secondaryOSVersion = Number(1);

        int Number(int index) =>
            index < parts.Length && int.TryParse(parts[index], NumberStyles.None, null, out var number) ? number : 0;
    }

    /// <summary>How the game server can be reached.</summary>
    public enum NetworkStatus { Unknown, NoNetwork, Cellular, Wifi }

    /// <summary>The kind of network, while there is one. A desktop's counts as local.</summary>
    public static NetworkStatus Connection
    {
        get => Surroundings.Current.Connection;
        set => Surroundings.Current.Connection = value;
    }

    public static NetworkStatus GetNetworkStatus() => IServerClient.Current.HasNetwork ? Connection : NetworkStatus.NoNetwork;

    /// <summary>The id by which the server knows this player's device. The save keeps it, also on another computer.</summary>
    public static string GetDeviceId()
    {
        if (StorageManager.Instance.GetStorage<StorageCommon>() is not { } common)
            return Machine.Id;
        if (common.DeviceId == "")
            common.DeviceId = Machine.Id;
        return common.DeviceId;
    }

    public static string GetAppVersion() => TorvikNativeBridge.AndroidVersionName;

    /// <summary>In megabytes.</summary>
    public static long GetTotalMemory() => Machine.MemoryMegabytes;

    public static string GetDeviceModel() => Machine.Model;
    public static string GetDeviceType() => TorvikNativeBridge.AndroidDeviceType;
    [NotUsed] public static string GetCPU() => Machine.Processor;
    public static string GetResolution() => Machine.Resolution;
    public static string GetOSName() => Machine.SystemName;
    [NotUsed] public static string GetOSVersion() => Machine.SystemName;

    /// <summary>The language's name, such as "English"; its code where <see cref="Languages"/> lacks it.</summary>
    public static string GetLanguage() => Languages.GetValueOrDefault(Machine.Language) ?? Machine.Language;

    [NotUsed] public static string GetRegion() => GetLanguage();
    [NotUsed] public static string GetCountry() => GetLanguage();
    public static string GetTimezone() => Machine.TimeZone;

    public static int GetPlatform() => (int)Platform.Google;
    public static string GetPlatformString() => nameof(Platform.Google);
    public static string GetUserAgent() => $"{ProductName}/{GetPlatformString()}/{GetAppVersion()}";

    /// <summary>Plans a message beside the game; it comes with the system's own sound.</summary>
    [NotUsed]
    public static void ScheduleLocalNotification(int id, string title, string message, int seconds) =>
        NotificationManager.Instance.Service?.Schedule(id, TimeSpan.FromSeconds(seconds), title, message);

    [NotUsed] public static void CancelNotification(int id) => NotificationManager.Instance.Service?.Cancel(id);

    /// <summary>The game's window has no activity that could be called.</summary>
    [NotUsed] public static void CallActivityFunction(string methodName, params object[] args) { }

    /// <summary>Milliseconds since 1970 in UTC.</summary>
    [NotUsed] public static long CurrentTimeMillis() => Time.UtcMilliseconds;

    /// <summary>The computer's model is the one that the settings name as an emulator.</summary>
    public static bool IsEmulator =>
        ConfigurationController.Instance.EmulatorMarker is { Length: > 0 } marker && Machine.Model.Contains(marker);

    /// <summary>The screen is nearly square.</summary>
    public static bool IsTablet => ScreenRate <= 1.5f;

    [NotUsed] public static bool IsWideScreenDevice() => IsTablet;
    [NotUsed] public static float GetScreenWHRate() => ScreenRate;

    /// <summary>Width by height. The canvas keeps its shape in any window, so only tests name another one.</summary>
    public static float ScreenRate
    {
        get => Surroundings.Current.ScreenRate;
        set => Surroundings.Current.ScreenRate = value;
    }

    /// <summary>A camera covers a piece of the screen's edge, as on no desktop.</summary>
    public static bool HasNotch
    {
        get => Surroundings.Current.HasNotch;
        set => Surroundings.Current.HasNotch = value;
    }

    [NotUsed] public static bool IsFullScreenIOS() => HasNotch;
    [NotUsed] public static bool IsNative() => true;
    [NotUsed] public static bool IsIOSOrAndroid() => true;
    [NotUsed] public static string GetSchemeParams() => "";
    public static string GetLocalIp() => "0.0.0.0";

    [GeneratedRegex(@"[\d.]+")]
    private static partial Regex VersionNumbers();
}

namespace TorvikSDK;

/// <summary>Keeps the id by which advertisers know this device, where the platform gives one. A desktop never does.</summary>
public static class SystemInfomation
{
    public static string? GetADID() => Surroundings.Current.AdvertisingId;

    /// <summary>The platform's answer.</summary>
    [NotUsed]
    public static void RequestADIDCallback(string adid, bool success, string error)
    {
        if (success)
            Surroundings.Current.AdvertisingId = adid;
    }
}

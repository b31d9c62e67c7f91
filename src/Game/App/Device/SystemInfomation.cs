namespace TorvikSDK;

/// <summary>Keeps the id by which advertisers know this device, where the platform gives one. A desktop never does.</summary>
public static class SystemInfomation
{
    static string? ADID;

    public static string? GetADID() => ADID;

    /// <summary>The platform's answer.</summary>
    [NotUsed]
    public static void RequestADIDCallback(string adid, bool success, string error)
    {
        if (success)
            ADID = adid;
    }
}

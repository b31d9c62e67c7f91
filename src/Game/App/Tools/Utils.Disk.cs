namespace TorvikSDK;

public static partial class Utils
{
    // "Disk full" as the run time reports it: Windows' two codes, then Unix' "no space" and "quota exceeded".
    static readonly int[] DiskFullCodes = [unchecked((int)0x80070027), unchecked((int)0x80070070), 28, 122];

    public static bool IsDiskFull(Exception? ex) => ex is not null && DiskFullCodes.Contains(ex.HResult);
}

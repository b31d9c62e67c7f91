namespace TorvikSDK;

public static partial class Utils
{
    // "Disk full" as the run time reports it: Windows' two codes, then Unix' "no space" and "quota exceeded".
    static readonly int[] DiskFullCodes = [unchecked((int)0x80070027), unchecked((int)0x80070070), 28, 122];

    public static bool IsDiskFull(Exception? ex) => ex is not null && DiskFullCodes.Contains(ex.HResult);

    /// <summary>Writes a file so that, whenever the program is killed, either the old or the new text stands there.</summary>
    public static void WriteWhole(string file, string text)
    {
        FilePathTools.CreateFolderByFilePath(file);
        var beside = file + ".new";
        using (var stream = new FileStream(beside, FileMode.Create))
        {
            stream.Write(System.Text.Encoding.UTF8.GetBytes(text));
            stream.Flush(flushToDisk: true);
        }
        File.Move(beside, file, overwrite: true);
    }
}

namespace Dwellory.Content;

/// <summary>Writes files that are there whole or not at all, also when the build is cut off in the middle.</summary>
static class WholeFile
{
    public static void Write(string file, byte[] data)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        var next = file + ".next";
        File.WriteAllBytes(next, data);
        File.Move(next, file, overwrite: true);
    }
}

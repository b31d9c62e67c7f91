namespace Dwellory.Server;

/// <summary>Pictures that players share. Whoever has the address can see them, so the addresses can't be guessed.</summary>
sealed class Pictures(string folder, Func<string> server)
{
    public const string Path = "/pictures";

    const int MostKept = 50;

    /// <summary>Keeps a JPEG and returns its address, or null when it is none.</summary>
    public string? Add(byte[] picture)
    {
        if (picture is not [0xFF, 0xD8, 0xFF, ..])
            return null;
        Directory.CreateDirectory(folder);
        foreach (var old in new DirectoryInfo(folder).GetFiles().OrderByDescending(file => file.LastWriteTimeUtc).Skip(MostKept - 1))
            WholeFile.TryDelete(old.FullName);
        var name = $"{Guid.NewGuid():N}.jpg";
        WholeFile.Write(System.IO.Path.Combine(folder, name), picture);
        return $"{server()}{Path}/{name}";
    }

    public string? Find(string name)
    {
        var file = System.IO.Path.Combine(folder, System.IO.Path.GetFileName(name));
        return File.Exists(file) ? file : null;
    }
}

namespace Game.Tests.App;

/// <summary>The computer of one test: an empty folder, and nothing of what earlier tests have set for the whole process.</summary>
sealed class Computer : IDisposable
{
    public Computer()
    {
        Reset();
        Machine.DataFolder = Folder;
        AssetBundle.KeepsAtlases = true;
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("dwellory-test").FullName;

    public void Dispose()
    {
        Reset();
        // A game that was ended in the middle may still be writing there.
        for (var tries = 0; Directory.Exists(Folder); tries++)
            try
            {
                Directory.Delete(Folder, recursive: true);
            }
            catch (IOException) when (tries < 1000)
            {
                Thread.Sleep(10);
            }
    }

    static void Reset()
    {
        Stage.Reset();
        Surroundings.Current = new Surroundings();
    }

    /// <summary>A store on a full disk: a folder stands at the place of its next save.</summary>
    public static KeyValueStore OpenFullDisk()
    {
        var file = Path.Combine(Machine.DataFolder, "store.json");
        Directory.CreateDirectory(file + ".new");
        return new(file);
    }
}

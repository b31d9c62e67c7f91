using Dwellory.Tools;

namespace Game.Tests.App;

/// <summary>The whole game with its built content, on a computer of its own and without a server.</summary>
public abstract class BuiltGame : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("dwellory-game").FullName;
    readonly (string Data, string Content) usual = (Machine.DataFolder, FilePathTools.StreamingAssetsPath);

    protected BuiltGame()
    {
        Assert.True(Directory.Exists(GameRun.Content), "The content is not built: run tools/content.");
        ConfigurationController.Instance = null!; // read anew from the built content
        Start(new KeyValueStore());
    }

    protected static SceneType Scene => SceneFsm.mInstance.GetCurrSceneType();

    protected string Folder => folder;

    protected virtual void Start(KeyValueStore store) => GameRun.Start(folder, store);

    /// <summary>Ends the program without a word to it and starts it again.</summary>
    protected void Restart() => Start(Stage.Store);

    protected static void Play(int frames) => GameRun.Play(frames);
    protected static void PlayUntil(Func<bool> isSo) => GameRun.PlayUntil(isSo);
    protected static void PlayUntilHome() => GameRun.PlayUntilHome();
    protected static bool Click(string button) => GameRun.Click(button);

    // A game that was ended in the middle may still be writing there.
    void DeleteFolder()
    {
        for (var tries = 0; Directory.Exists(folder); tries++)
            try
            {
                Directory.Delete(folder, recursive: true);
            }
            catch (IOException) when (tries < 100)
            {
                Thread.Sleep(10);
            }
    }

    protected static void Press(Key key) => Pointer.Push(new InputEvent(InputKind.Key, Key: key));

    public virtual void Dispose()
    {
        Stage.Reset();
        (Machine.DataFolder, FilePathTools.StreamingAssetsPath) = usual;
        DeleteFolder();
        GC.SuppressFinalize(this);
    }
}

using Dwellory.Tools;

namespace Game.Tests.App;

/// <summary>The whole game with its built content, on a computer of its own and without a server.</summary>
public abstract class BuiltGame : IDisposable
{
    readonly Computer computer = new();

    protected BuiltGame()
    {
        Assert.True(Directory.Exists(GameRun.Content), "The content is not built: run tools/content.");
        Start(new KeyValueStore());
    }

    protected static SceneType Scene => SceneFsm.mInstance.GetCurrSceneType();

    protected string Folder => computer.Folder;

    protected virtual void Start(KeyValueStore store) => GameRun.Start(Folder, store);

    /// <summary>Ends the program without a word to it and starts it again.</summary>
    protected void Restart() => Start(Stage.Store);

    protected static void Play(int frames) => GameRun.Play(frames);
    protected static void PlayUntil(Func<bool> isSo) => GameRun.PlayUntil(isSo);
    protected static void PlayUntilHome() => GameRun.PlayUntilHome();
    protected static bool Click(string button) => GameRun.Click(button);

    protected static void Press(Key key) => Pointer.Push(new InputEvent(InputKind.Key, Key: key));

    public virtual void Dispose()
    {
        computer.Dispose();
        GC.SuppressFinalize(this);
    }
}

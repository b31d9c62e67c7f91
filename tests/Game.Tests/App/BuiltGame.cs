namespace Game.Tests.App;

/// <summary>The whole game with its built content, on a computer of its own and without a server.</summary>
public abstract class BuiltGame : IDisposable
{
    static readonly string content = Path.GetFullPath("../../../content", AppContext.BaseDirectory);

    readonly string folder = Directory.CreateTempSubdirectory("dwellory-game").FullName;
    readonly (string Data, string Content) usual = (Machine.DataFolder, FilePathTools.StreamingAssetsPath);

    protected BuiltGame()
    {
        Assert.True(Directory.Exists(content), "The content is not built: run tools/content.");
        Machine.DataFolder = folder;
        FilePathTools.StreamingAssetsPath = content;
        Start(new KeyValueStore());
    }

    protected static SceneType Scene => SceneFsm.mInstance.GetCurrSceneType();

    protected static void Start(KeyValueStore store)
    {
        Stage.Reset(seed: 1);
        Stage.Store = store;
        GameMain.Start();
    }

    /// <summary>Ends the program without a word to it and starts it again.</summary>
    protected static void Restart() => Start(Stage.Store);

    protected static void Play(int frames)
    {
        for (; frames > 0; frames--)
        {
            Stage.Step(1 / 60f);
            Stage.EndFrame();
        }
    }

    protected static void PlayUntil(Func<bool> isSo)
    {
        for (var i = 0; i < 20000 && !isSo(); i++)
        {
            Play(1);
        }
        Assert.True(isSo(), "It did not happen.");
    }

    /// <summary>Agrees, logs in and goes to the hill, as a player does.</summary>
    protected static void PlayUntilHome() => PlayUntil(static () =>
    {
        Click("AgreeButton");
        Click("PlayButton");
        return Scene == SceneType.World;
    });

    protected static bool Click(string button)
    {
        if (UIRoot.Instance.mRoot.FindDeep(node => node.Name == button && node.ActiveInTree)?.Get<Button>() is not { Interactable: true } found)
            return false;
        found.Click();
        return true;
    }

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

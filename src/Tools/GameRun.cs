namespace Dwellory.Tools;

/// <summary>
/// Plays the whole game without a window or anybody's clock, for tools and tests. <see cref="LocalServer"/> adds the server.
/// </summary>
static class GameRun
{
    const float LongestWait = 600, LongestWaitForButton = 30;

    public static readonly string Content = Path.GetFullPath("../../../content", AppContext.BaseDirectory);

    public static float FrameSeconds { get; set; } = 1 / 60f;

    /// <summary>Called when a window would draw the frame.</summary>
    public static event Action? Drawing;

    /// <summary>Called after each frame.</summary>
    public static event Action? FrameEnded;

    /// <summary>Starts the game as a player who keeps their data in a folder. Film, stories and guides are skipped.</summary>
    public static void Start(
        string folder, KeyValueStore store, int seed = 1, Func<DateTime>? clock = null, Func<long>? uptime = null)
    {
        Machine.DataFolder = folder;
        Machine.Settings.Browser = static _ => false;
        FilePathTools.StreamingAssetsPath = Content;
        DownloadManager.CopyFile = Link;
        Stage.Reset(clock, seed, uptime);
        Stage.Store = store;
        Tutorial.IsSkipped = true;
        GameMain.Start();
    }

    /// <summary>Stands in for the copy of a built bundle. Who wants to damage such a bundle deletes the link first.</summary>
    public static void Link(string built, string target)
    {
        FilePathTools.CreateFolderByFilePath(target);
        File.Delete(target);
        if (File.Exists(built) && !OperatingSystem.IsWindows())
            File.CreateSymbolicLink(target, built);
        else
            File.Copy(built, target);
    }

    public static void Play(int frames)
    {
        for (; frames > 0; frames--)
        {
            Stage.Step(FrameSeconds);
            Drawing?.Invoke();
            Stage.EndFrame();
            FrameEnded?.Invoke();
        }
    }

    /// <summary>From now on all that is heard is recorded: "music.wav" and "effects.wav" in a folder.</summary>
    public static Recorder Record(string folder)
    {
        var recorder = new Recorder(folder, static sound => sound.Name.Contains("bgm_") ? "music" : "effects");
        FrameEnded += () => recorder.Listen(FrameSeconds);
        return recorder;
    }

    /// <param name="fault">What to say when it takes too long.</param>
    /// <exception cref="TimeoutException">It did not happen.</exception>
    public static void PlayUntil(Func<bool> isSo, string fault = "It did not happen")
    {
        for (var start = Time.RealNow; !isSo(); Play(1))
            if (Time.RealNow - start > LongestWait)
                throw new TimeoutException(fault + ".");
    }

    /// <summary>Agrees, logs in and goes to the hill, as a player does.</summary>
    public static void PlayUntilHome() => PlayUntil(static () =>
    {
        Click("AgreeButton", "PlayButton");
        return SceneFsm.mInstance.GetCurrSceneType() == SceneType.World
            && UIManager.Instance.GetUIWindow<UILoginController>() is not { Node.Active: true };
    }, "The game doesn't start");

    /// <summary>Goes into a cooking level and waits until it runs.</summary>
    public static LevelCollection Enter(int levelId, params IEnumerable<BoostTypeEnum> boosts)
    {
        PlayUntil(static () => !UIRoot.Instance.IsShowingCookingLoading(), "The curtains don't open");
        GameBIManager.Instance.EnterLevel(levelId, isRetry: false);
        var isEvent = Config.Maps.MapConfigDict[LevelIds.MapOf(levelId)].ActivityUpgradeConfigs.Count > 0;
        // For most restaurants the curtains ask the server for files. For the first one they never do.
        var parm = new CurtainsLoadingParm { m_NextSceneType = SceneType.Game, m_Parm1 = 1 };
        var kind = isEvent ? EActivityType.OPS_EVENT_TYPE_EXTERNAL_RESTAURANT : EActivityType.NONE;
        var entry = new EnterGameParm
        {
            LevelID = levelId, ActivityType = kind, loadingParm = parm, BoostIds = [.. boosts], AdBoosts = [.. boosts],
        };
        UIRoot.Instance.ShowCookingLoading(parm, () => SceneFsm.mInstance.ChangeScene(SceneType.Game, entry), null);
        PlayUntil(() => parm.m_IsNextSceneResPreloaded, $"Level {LevelIds.NameOf(levelId)} isn't loaded");
        var level = GameGuideManager.Instance.LevelCollection!;
        Play(6);
        PlayUntil(() => !level.SceneFsmGame.IsPause || GameGuideManager.Instance.IsRunning,
            $"Level {LevelIds.NameOf(levelId)} doesn't begin");
        return level;
    }

    /// <summary>Waits until an object whose path ends so can be reached and has come to rest, and taps it as a person would.</summary>
    public static void Tap(string path)
    {
        System.Numerics.Vector2? point = null;
        for (var start = Time.RealNow; ; Play(3))
        {
            (var before, point) = (point, Aim.At(path));
            // What pulses or floats never stands quite still.
            if (point is { } now && before is { } then && (now - then).Length() < 2)
                break;
            if (Time.RealNow - start > LongestWaitForButton)
                throw new TimeoutException($"'{path}' can't be tapped.");
        }
        Pointer.Tap(point.Value);
        Play(1);
    }

    /// <summary>Presses the first of some buttons that shows and can be pressed.</summary>
    public static bool Click(params string[] names)
    {
        var found = UIRoot.Instance.mRoot.FindDeep(node => node.ActiveInTree && names.Contains(node.Name)
            && node.Get<Button>() is { Interactable: true, Enabled: true });
        found?.Get<Button>()!.Click();
        return found is not null;
    }
}

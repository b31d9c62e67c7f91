namespace Dwellory;

/// <summary>Plays the opening film: a template whose clip tells when its lanterns chime and when the home shows through.</summary>
public sealed class CGVideoManager
{
    const string Path = "Export/CG/UICGVideo";
    const string Clip = "film";
    const string Music = "bgm_film/bgm_film";
    const float FadeInSeconds = 0.03f, FadeOutSeconds = 2;

    Node? window;
    Flow? playing;
    Action? preloaded, started, ended;
    bool isOver;

    public bool IsVideoPlaying => playing is not null;

    /// <summary>The player knows the film: it is not shown again.</summary>
    public static bool WasSeen
    {
        get => StorageManager.Instance.GetStorage<StorageCook>().PlayCG;
        private set => StorageManager.Instance.GetStorage<StorageCook>().PlayCG = value;
    }

    /// <summary>Makes the film ready. The callback comes once it plays and its first frame shows.</summary>
    public void PreloadVideo(Node parent, Action preloadedCallback)
    {
        Shutdown();
        (preloaded, isOver) = (preloadedCallback, false);
        window = BuiltInResources.Load<Template>(Path)?.Create(parent);
        window?.Active = false;
    }

    public void PlayVideo()
    {
        if (preloaded is null || IsVideoPlaying)
            return;
        if (window.Alive())
        {
            window.Active = true;
            playing = UIRoot.Instance.Run(() => Play(window));
            return;
        }
        Log.Error($"The film '{Path}' is missing.");
        StopVideo();
    }

    /// <summary>Each callback runs once. The second comes however the film ends, also when it is over already.</summary>
    public void SetVideoCallback(Action onStart, Action onEnd)
    {
        (started, ended) = (onStart, onEnd);
        if (IsVideoPlaying)
            CallOnce(ref started);
        else if (isOver)
            Stage.Post(() => CallOnce(ref ended));
    }

    async Task Play(Node film)
    {
        var (picture, skip) = (film.Part("RawImage_Video"), film.Part<Button>("SkipButton"));
        var player = picture.GetOrAdd<Animator>();
        var chime = 0;
        (player.InRealTime, picture.Alpha, skip.Node.Active) = (true, 0, false);
        player.OnEvent(player, "Chime", () => LanternChime.Ring(chime++));
        player.OnEvent(player, "FadeOut", () => FadeOut(picture, skip.Node));
        skip.OnClick(skip, OnBtnSkip);
        _ = player.Run(new CGSubtitleDisplayer(film.Part<Label>("Text1"), film.Part<Label>("Text2")).Begin);
        var end = player.Play(Clip);
        CallOnce(ref started);

        await Wait.Frame;
        _ = picture.FadeTo(1, FadeInSeconds).InRealTime();
        skip.Node.Active = true;
        AudioManager.PlayMusic(Music, goesOn: false);
        GameMain.App.WorldMgr.IsWatchedCGVideo = true;
        CallOnce(ref preloaded);

        await end;
        StopVideo();
    }

    static void FadeOut(Node picture, Node skip)
    {
        FocusHome();
        skip.Active = false;
        picture.FadeTo(0, FadeOutSeconds).With(Ease.SineInOut).InRealTime();
    }

    static void FocusHome() => GameMain.App.DecorationMgr.CurrentWorld?.PinchMap?.FocusInitPosition();

    public void OnBtnSkip()
    {
        DIZE.SendGameEvent(GameEventType.GameEventEntranceAnimationSkip);
        FocusHome();
        StopVideo();
    }

    /// <summary>Ends the film; it is not shown again.</summary>
    public void StopVideo()
    {
        WasSeen = true;
        isOver = true;
        Shutdown();
        CallOnce(ref preloaded);
        CallOnce(ref ended);
    }

    public void Shutdown()
    {
        var (flow, film) = (playing, window);
        (playing, window) = (null, null);
        flow?.End();
        film?.Destroy();
    }

    public void Clean() => Shutdown();

    /// <summary>Scales a picture so that it covers its parent.</summary>
    [NotUsed]
    public static void SetVideoAspect(Node picture)
    {
        var cover = picture.Parent!.WithRect().Size / picture.WithRect().Size;
        picture.SetScale(MathF.Max(cover.X, cover.Y));
    }

    static void CallOnce(ref Action? callback)
    {
        var action = callback;
        callback = null;
        action?.Invoke();
    }
}

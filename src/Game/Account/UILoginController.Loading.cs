/*
 * Takes the player from the login window to the world behind a progress bar. LoadGameResource
 * starts GoHome, which awaits LoadQueue: outdated resources first, then the map, then the pools
 * and windows. Each stage writes its own progress field, RefreshProgress blends them into
 * overallProgress, and OnUpdate alone draws the result. FindLoadingParts must have run before the
 * bar is shown or updated. The scene changes once the film has begun, isn't due, or has kept the
 * player waiting too long.
 */
namespace Dwellory;

/// <summary>The way home: resources that have changed, the map, and what will be needed at once.</summary>
public sealed partial class UILoginController
{
    /// <summary>
    /// Also the divisor in OnUpdate, so it must stay above zero.
    /// </summary>
    const float ShortestLoading = 1; // seconds
    const float LongestWaitForFilm = 10;
    const int HomeWorld = 1;
    const int HomeArea = 100;

    Node loading = null!;
    Slider slider = null!;
    LocalizeTextLabel percent = null!;

    DownloadState downloadState;
    bool hasDownload, hasFilmBegun;
    float downloadProgress, decorationProgress, preloadProgress, overallProgress;
    double loadingSince;

    /// <summary>
    /// Only Retry makes DownloadResource go round again; Skip means that nothing was outdated or
    /// that the player declined another try.
    /// </summary>
    enum DownloadState { Skip, Downloading, Finished, Retry }

    /// <summary>Copies of a template that will be needed soon.</summary>
    sealed record PreloadTask(string Path, int Count);

    /// <summary>
    /// Built anew from the shop's configuration at each read, so PreloadResource keeps one copy for
    /// its whole run.
    /// </summary>
    static PreloadTask[] PreloadTasks =>
    [
        new("UI/UIStore/StoreUIBundlesGroup", Products(ProductType.Bundle)),
        new("UI/UIStore/StoreUIBaseCommodityCell", Products(ProductType.Diamonds) + Products(ProductType.SpinEnergy)),
        new("UI/UIStore/StoreUIDailyDealGroup", 1),
        new("UI/UIStore/StoreUI", 1),
        new("UI/Spin/UISpin", 1),
    ];

    /// <summary>
    /// Three fixed groups and one for each configured area; an AreaId of 100 gives "Area100".
    /// </summary>
    static IEnumerable<string> ResourceGroups =>
        ["CommonRes", "ConfigRes", "AreaDefault", .. Config.Decoration.AreaConfigs.Select(area => $"Area{area.AreaId}")];

    /// <summary>The opening film was never seen.</summary>
    static bool ShouldShowCGVideo =>
        !Tutorial.IsSkipped && !DeviceHelper.IsEmulator && !CGVideoManager.WasSeen;

    static int Products(ProductType type) => Config.Common.ShopConfigs.Count(product => product.ProductType == (int)type);

    void FindLoadingParts()
    {
        loading = this.Part("LoadingGroup");
        slider = this.Part<Slider>("LoadingGroup/Slider");
        percent = this.Part<LocalizeTextLabel>("LoadingGroup/Slider/progressinfo");
    }

    void ShowButtons(bool isShown)
    {
        buttons.Active = isShown;
        loading.Active = !isShown;
    }

    void LoadGameResource()
    {
        DIZE.SendGameEvent(GameEventType.GameEventEnterGameLoadingStart);
        RefreshLoadingProgress(0);
        ShowButtons(false);
        Run(GoHome);
    }

    async Task GoHome()
    {
        loadingSince = Time.Now;
        await LoadQueue();
        await Wait.Until(() => Time.Now >= loadingSince + ShortestLoading);

        var map = GameMain.App.DecorationMgr;
        map.EnableUpdate = true;
        map.RefreshWorld(HomeWorld, UserDataMoudule.RequireStorageCookWorld(HomeWorld), true);
        map.CurrentWorld?.PinchMap?.FocusVisitPosition(HomeArea);
        try
        {
            // A failure here is only logged. If it keeps the film from starting, the wait below
            // runs out and the player goes to the world.
            InitModule();
            GameMain.App.CGVideoMgr.PlayVideo();
        }
        catch (Exception error)
        {
            Log.Error("LoadingDisplay error", error);
        }

        // A film that doesn't play must not keep anybody from the game.
        var latest = Time.RealNow + LongestWaitForFilm;
        await Wait.Until(() => hasFilmBegun || Time.RealNow > latest);
        // Both checks are needed: hasFilmBegun is also set when no film is due, and a due film may
        // have missed its time.
        SceneFsm.mInstance.ChangeScene(hasFilmBegun && ShouldShowCGVideo ? SceneType.CG : SceneType.World);
        // The screen fades before the home with all that shows there, not behind its buttons.
        UIRoot.Instance.SetCanvasOrder(Node);
        CloseWindowWithinUIMgr(false);
    }

    static void InitModule()
    {
        JobModule.Instance.InitAllJob();
        GameMain.App.DailyTaskManager.Init();
        GameMain.App.MainTaskManager.Init();
        LocalizationManager.Instance.MatchLanguage();
        CommonSetModel.Instance.Init();
    }

    async Task LoadQueue()
    {
        (hasDownload, downloadProgress, decorationProgress, preloadProgress) = (false, 0, 0, 0);
        if (AssetConfigController.Instance.UseAssetBundle && AssetManager.Instance.VersionFileLoadFinished)
            await DownloadResource();
        await GameMain.App.DecorationMgr.LoadDecorationWorld(progress =>
        {
            // Keeps the bar from running backwards or past its share: reports of 0.4, 0.3 and 1.2
            // give 0.4, 0.4 and 1.
            decorationProgress = Math.Max(decorationProgress, Math.Min(progress, 1));
            RefreshProgress();
        });
        await PreloadResource();
        await Wait.Frame;
    }

    // ---- resources that have a newer version

    async Task DownloadResource()
    {
        do
        {
            RefreshProgress();
            await Wait.Frame;
            await DownloadOnce();
        }
        while (downloadState == DownloadState.Retry);
        // Counts as done even if the player gave up. Left at 0.5, the bar would end at 0.3 + 0.3 +
        // 0.1 = 0.7.
        downloadProgress = 1;
    }

    async Task DownloadOnce()
    {
        // Looked up on every try, so a retry asks only for groups that are still outdated.
        var outdated = ResourceGroups.Where(group => AssetManager.Instance.GetGroupTask(group).IsOutdated).ToList();
        hasDownload = outdated.Count > 0;
        downloadState = hasDownload ? DownloadState.Downloading : DownloadState.Skip;
        if (!hasDownload)
            return;
        var tasks = AssetManager.Instance.DownloadGroupList(outdated, OnDownloaded);
        while (downloadState == DownloadState.Downloading)
        {
            downloadProgress = tasks.Select(task => task.DownloadProgress).DefaultIfEmpty(1).Average();
            RefreshProgress();
            // Full progress ends the wait even if OnDownloaded hasn't come; the state is then
            // still Downloading, which doesn't cause a retry.
            if (downloadProgress >= 1)
                return;
            await Wait.Seconds(0.1);
        }
    }

    void OnDownloaded(AssetManager.DownloadResultCode result)
    {
        if (result == AssetManager.DownloadResultCode.Success)
        {
            downloadState = DownloadState.Finished;
            return;
        }
        DebugUtil.LogError("DownloadGroupList failed, result code: " + result);
        // The state stays Downloading until the player has answered, and that keeps DownloadOnce
        // waiting for the answer.
        Run(async () => downloadState = await DownloadQuestion.Ask(this) ? DownloadState.Retry : DownloadState.Skip);
    }

    // ---- what will be needed at once

    async Task PreloadResource()
    {
        var tasks = PreloadTasks;
        for (var i = 0; i < tasks.Length; i++)
        {
            Show(i);
            // Gives the bar a frame to show the step before the pool is filled.
            await Wait.Frame;
            GameMain.App.ObjectPoolMgr.GetSceneObjectPool(tasks[i].Path, tasks[i].Count);
        }
        Show(tasks.Length);
        await Wait.Frame;
        UIManager.Instance.PreloadWindow(StoreUIController.Path, clearExcept: true);
        UIRoot.Instance.CreateMaskLoading();
        Show(tasks.Length + 1);
        DebugUtil.Log("preload resource finished");

        if (ShouldShowCGVideo)
            GameMain.App.CGVideoMgr.PreloadVideo(UIRoot.Instance.mRoot, OnCGVideoStartPlay);
        else
            hasFilmBegun = true;

        void Show(int done)
        {
            // The extra step stands for the store window and the loading mask: with five tasks the
            // bar's share goes from 0/6 through 5/6 to 1.
            preloadProgress = done / (tasks.Length + 1f);
            RefreshProgress();
        }
    }

    void OnCGVideoStartPlay()
    {
        hasFilmBegun = true;
        DIZE.SendGameEvent(GameEventType.GameEventEntranceAnimationStart);
    }

    // ---- bar

    void RefreshProgress() => RefreshLoadingProgress(hasDownload
        ? 0.3f * decorationProgress + 0.6f * downloadProgress + 0.1f * preloadProgress
        : 0.82f * decorationProgress + 0.18f * preloadProgress);

    void RefreshLoadingProgress(float progress) => overallProgress = Math.Clamp(progress, 0, 1);

    // A bar that is full before anybody has seen it run looks stuck.
    protected override void OnUpdate(float seconds)
    {
        // Time caps the bar during the first second: after 0.4 seconds it shows 40.0% at most,
        // even if everything is loaded.
        var progress = MathF.Min(overallProgress, (float)(Time.Now - loadingSince) / ShortestLoading);
        slider.Value = progress;
        percent.SetText((progress * 100).ToString("#0.0") + "%");
    }
}

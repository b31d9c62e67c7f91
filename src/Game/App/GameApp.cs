namespace Dwellory;

/// <summary>
/// The running game: it owns the managers and moves them on. Ask it anew at each use, since a restart replaces most of
/// them.
/// </summary>
public sealed class GameApp
{
    const float UPDATE_INTERVAL = 1 / 30f;

    float m_Elapsed;

    public SceneObjectPoolManager ObjectPoolMgr { get; } = new();
    [NotUsed] public ClientHelper ClientHelper { get; } = new();
    public BackgroundTaskManager BackgroundTaskMgr { get; private set; } = null!;
    public AnnouncementManager AnnouncementMgr { get; private set; } = null!;
    public ModuleManager ModuleMgr { get; private set; } = null!;
    public WorldManager WorldMgr { get; private set; } = null!;
    public DecorationManager DecorationMgr { get; private set; } = null!;
    public SpinManager SpinMgr { get; private set; } = null!;
    public VisitFriendManager VisitMgr { get; private set; } = null!;
    public StealManager StealMgr { get; private set; } = null!;
    public StoryManager StoryMgr { get; private set; } = null!;
    public MainTaskManager MainTaskManager { get; private set; } = null!;
    public DailyTaskManager DailyTaskManager { get; private set; } = null!;
    public WorldGuideManager WorldGuideMgr { get; private set; } = null!;
    public WorldGuideBIManager WorldGuideBIMgr { get; private set; } = null!;
    public ServerPushManager ServerPushMgr { get; private set; } = null!;
    public CGVideoManager CGVideoMgr { get; private set; } = null!;
    public BadWordFilterManager BadWordFilterMgr { get; private set; } = null!;
    public LotteryManager LotteryMgr { get; private set; } = null!;

    /// <summary>Makes all managers. The save and the tables are read by then.</summary>
    public void Init()
    {
        BackgroundTaskMgr = new();
        AnnouncementMgr = new();
        ModuleMgr = new();
        ModuleMgr.RegisterAllMoudule();
        ConvertProfileManager.Instance.Map = DecorationMgr = new();
        CreateManagersOfRun();
        WorldGuideBIMgr = new();
        BadWordFilterMgr = new();
        LotteryMgr = new();
        InitModels();
    }

    /// <summary>Gives a new player what they start with, once.</summary>
    public void InitStorage() => StorageManager.Instance.RunOnce(NewPlayer.Begin);

    /// <summary>One frame. Scene and map move in each; the rest 30 times a second, with all the time that has gathered.</summary>
    public void Update(float elapsed)
    {
        SceneFsm.mInstance.UpdateCurrFSM(elapsed);
        DecorationMgr?.Update();
        m_Elapsed += elapsed;
        if (m_Elapsed < UPDATE_INTERVAL)
            return;
        ModuleMgr?.Update(m_Elapsed);
        WorldGuideMgr?.Update(m_Elapsed);
        ServerPushMgr?.Update(m_Elapsed);
        StoryMgr?.Update(m_Elapsed);
        WorldMgr?.Update(m_Elapsed);
        m_Elapsed = 0;
    }

    /// <summary>Opens the channel to the server after the login.</summary>
    public void InitSocket()
    {
        APIManager.Instance.InitWebsocket();
        GameSocketReceiver.Instance.Init();
        PlayerPropertiesManager.Instance.Init(null);
    }

    /// <summary>Begins the game anew at the login, behind the curtains.</summary>
    public void Restart() =>
        UIRoot.Instance.ShowCookingLoading(
            new CurtainsLoadingParm { m_NextSceneType = SceneType.Login, m_IsNextSceneResPreloaded = true }, InnerRestart, null);

    void InnerRestart()
    {
        UIManager.Instance.ForgetLastRun();
        WorldMgr.Clean();
        DecorationMgr.Clean();
        SpinMgr.Clean();
        VisitMgr.Clean();
        StealMgr.Clean();
        StoryMgr.Clean();
        MainTaskManager.Clean();
        DailyTaskManager.Clean();
        SaleModel.Instance.ResetUserGroup();
        WorldGuideMgr.Clean();
        ServerPushMgr.Clean();
        CGVideoMgr.Clean();
        ModuleMgr.Clean();
        RedPointCenter.Instance.ClearState();
        StoreActivityManager.Instance.Clean();
        ActivityModel.Instance.Clean();

        ModuleMgr.RegisterAllMoudule();
        CreateManagersOfRun();
        InitModels();
        UIRoot.Instance.Run(async () =>
        {
            await Wait.Frame;
            SceneFsm.mInstance.ForceChangeToState(SceneType.Login);
        });
    }

    /// <summary>The managers that hold one player's run and are made anew for the next.</summary>
    void CreateManagersOfRun()
    {
        WorldMgr = new();
        SpinMgr = new();
        VisitMgr = new();
        StealMgr = new();
        StoryMgr = new();
        MainTaskManager = new();
        DailyTaskManager = new();
        WorldGuideMgr = new();
        ServerPushMgr = new();
        CGVideoMgr = new();
    }

    static void InitModels()
    {
        CommonSetModel.Instance.Init();
        StarterPackModel.Instance.Init();
    }
}

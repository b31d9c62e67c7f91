/*
 * Runs one cooking level as a state of the scene machine. Enter builds the level's data and starts
 * Load, which waits for assets over several frames, hangs the desk, customers, combos, window and
 * robot on the shared LevelCollection, and then sets IsReady. Until then Update moves only the
 * base state, and Pause and Resume do nothing. Afterwards Update hands one scaled time step to
 * those parts in a fixed order. Exit can come before the load is done, so it ends the load and
 * takes down what is there.
 */
using System.Numerics;

namespace Dwellory;

/// <summary>A cooking level: loaded behind the curtains, moved on frame by frame, and taken down when the player leaves.</summary>
public sealed partial class SceneFsmGame : FsmState<SceneFsm>
{
    /// <summary>
    /// Null until Enter. Its desk, customers, window and combos are set only in Load, so Update,
    /// Pause and Resume check IsReady before they touch them.
    /// </summary>
    LevelCollection lvCollection = null!;
    RobotController? robotController;
    Node? kitchen;
    Flow? loading;

    /// <summary>Seconds that the level has lasted.</summary>
    public float SceneTotalElapseTime { get; set; }

    public bool IsPause { get; private set; }

    /// <summary>How fast the level runs. For the developers.</summary>
    public float GameSpeedRatio { get; private set; } = 1;

    /// <summary>The level is loaded.</summary>
    public bool IsReady { get; private set; }

    [NotUsed] public LevelCollection Level => lvCollection;
    public RobotController? Robot => robotController;

    public void SetSpeedRatio(float ratio)
    {
        // Zero, negative values and NaN are ignored and the old ratio stays; stopping the level is
        // left to Pause.
        if (ratio > 0)
            GameSpeedRatio = ratio;
    }

    [NotUsed] public float GetSpeedRatio() => GameSpeedRatio;
    public void ResetSceneTotalElapseTime() => SceneTotalElapseTime = 0;

    public override void Enter(object[] objs)
    {
        base.Enter(objs);
        var parm = (EnterGameParm)objs[0];
        (IsReady, IsPause, GameSpeedRatio) = (false, false, 1);
        AvatarConfig.ResetRandomNames();
        // Has to stand before Run, since Load reads the map from this object and writes its parts
        // into it.
        lvCollection = new LevelCollection(parm.LevelID, parm.BoostIds, parm.ActivityType, parm.AdBoosts);
        loading = UIRoot.Instance.Run(() => Load(parm.loadingParm));
        CostEnergy();
        GameStartHelper.EnterGameFSMLogic(lvCollection);
    }

    async Task Load(CurtainsLoadingParm curtains)
    {
        kitchen = await LoadKitchen();
        var desk = kitchen.Add<DeskController>();
        await Loaded<Template>("UI/" + CookGameUIPath.UICookingMain);
        var display = UIManager.Instance.OpenWindow<UICookingMainController>();

        lvCollection.DeskCtr = desk;
        desk.Init(lvCollection);
        lvCollection.SceneFsmGame = this;
        lvCollection.CustomerMgr = new CustomerManager();
        lvCollection.CustomerMgr.Init(lvCollection);
        lvCollection.ComboMgr = new ComboManager { LevelCollection = lvCollection };
        lvCollection.GameUICtr = display!;
        lvCollection.GameUICtr.Init(lvCollection);

        await GameItemPool.Instance.TryInitAsync();
        await GameItemPool.Instance.PrewarmAnimatorGameAsync(lvCollection.MapId);
        await GameItemPool.Instance.PreloadGameAsync(lvCollection);
        PlayMusic();

        robotController = new RobotController { Running = GameMain.App.WorldMgr.AutoLevel };
        robotController.Init(lvCollection);
        // No await lies between here and IsReady, so Exit can take IsReady as the sign that the
        // listeners were added.
        GameEventDispatcher.Instance.AddListeners(Listeners);
        SendBiEvent(lvCollection.LevelId);
        GameGuideManager.Instance.LevelCollection = lvCollection;
        GameGuideManager.Instance.ResetSpecialGuide(lvCollection.LevelId);

        (SceneTotalElapseTime, IsReady, IsPause) = (0, true, false);
        lvCollection.GameUICtr.ShowGameTargetUI();
        curtains.m_IsNextSceneResPreloaded = true;
    }

    async Task<Node> LoadKitchen()
    {
        var map = lvCollection.MapId;
        var path = $"{CookGameUIPath.MapFolderPrefix}{map}/map{map}";
        var template = await Loaded<Template>(path)
            ?? throw new InvalidOperationException($"Restaurant {map} has no kitchen: '{path}' is missing.");
        var node = template.Create(UIRoot.Instance.mRoot);
        node.Position = Vector3.Zero;
        node.MoveToBack();
        return node;
    }

    static async Task<T?> Loaded<T>(string path) where T : class
    {
        T? asset = null;
        // A flag of its own marks the end of the load, because null is a possible answer too;
        // waiting for a non-null asset would then never end.
        var isThere = false;
        ResourcesManager.Instance.LoadResourceAsync<T>(path, loaded => (asset, isThere) = (loaded, true));
        await Wait.Until(() => isThere);
        return asset;
    }

    void PlayMusic()
    {
        if (lvCollection.WorldMapConfig is not { MapMusic: { Length: > 0 } music })
            return;
        // In an activity's restaurant the folder lacks the underscores but the file keeps them:
        // a_b is played from ab/a_b, elsewhere from a_b/a_b.
        var folder = lvCollection.IsActivityRestaurant ? music.Replace("_", "") : music;
        AudioManager.PlayMusic(folder + "/" + music);
    }

    /// <summary>Tells the developers that a new player has come as far as the first level.</summary>
    public void SendBiEvent(int levelId)
    {
        if (levelId == LevelIds.First && GameHelper.Instance.GetLevelEnterTime(levelId) < 2)
            DIZE.SendGameEvent(GameEventType.GameEventFteEnterLevel11);
    }

    void CostEnergy()
    {
        GameStaticMemberManager.Instance.IsFreeLevel = EnergyModel.Instance.IsEnergyUnlimited();
        EnergyModel.Instance.CostEnergy(1, GameStartHelper.PlayReason(lvCollection.LevelId));
    }

    public override void Update(float deltaTime)
    {
        // With a ratio of 2, a frame of 0.02 seconds counts as 0.04 for the clock and for the
        // parts below.
        var dt = deltaTime * GameSpeedRatio;
        base.Update(dt);
        if (!IsReady || IsPause)
            return;
        var lesson = GameGuideManager.Instance;
        // The clock stands still under a guide's mask, or while a guide runs whose group has
        // IsNeedResetTime. Desk, customers and window are ticked all the same; combos wait only
        // for the mask to go.
        if (lesson is not ({ HasMask: true } or { IsRunning: true, CurrentGuideGroup.IsNeedResetTime: true }))
            SceneTotalElapseTime += dt;
        lvCollection.DeskCtr.Tick(dt);
        lvCollection.CustomerMgr.Tick(dt);
        lvCollection.GameUICtr.Tick(dt);
        if (!lesson.HasMask)
            lvCollection.ComboMgr.Tick(dt);
        robotController?.Tick(dt);
    }

    public void Pause()
    {
        // Parts may still be null during the load, and Load clears IsPause at its end anyway.
        if (!IsReady)
            return;
        IsPause = true;
        lvCollection.DeskCtr.Pause();
        lvCollection.CustomerMgr.Pause();
        lvCollection.GameUICtr.Pause();
        lvCollection.ComboMgr.Pause();
    }

    public void Resume()
    {
        if (!IsReady)
            return;
        IsPause = false;
        lvCollection.DeskCtr.Resume();
        lvCollection.CustomerMgr.Resume();
        lvCollection.GameUICtr.Resume();
        lvCollection.ComboMgr.Resume();
    }

    public override void Exit()
    {
        base.Exit();
        // Who leaves while the level loads leaves nothing half made.
        loading?.End();
        Tween.KillAll();
        // Must be asked before IsReady is cleared: a load that was cut short at one of its waits
        // has added no listeners.
        if (IsReady)
            GameEventDispatcher.Instance.RemoveListeners(Listeners);
        IsReady = false;
        UIManager.Instance.ClearAllWindows();
        if (kitchen.Alive())
        {
            kitchen.Get<DeskController>()?.ResetSound();
            kitchen.Destroy();
        }
        robotController?.Exit();
        robotController = null;
        GameGuideManager.Instance.OnGuideEnded();
        GameStartHelper.ExitGameFSMLogic(lvCollection);
    }
}

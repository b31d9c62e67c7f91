namespace Dwellory;

/// <summary>Enters and leaves the world, owns its build mode, and remembers for the way what isn't worth saving.</summary>
public sealed partial class WorldManager
{
    /// <summary>The home's tunes take turns from one homecoming to the next.</summary>
    static readonly string[] tunes = ["bgm_world1/bgm_world1", "bgm_world2/bgm_world2"];

    readonly Subscriptions subscriptions = new();
    LongPressArrowComponent? longPressArrow;
    int tune;

    /// <summary>The main screen opens the start window of a level as soon as it shows.</summary>
    public bool AutoOpenCookingStart { get; set; }

    /// <summary>The restaurant whose level that will be; below 1 for the newest one.</summary>
    public int StartMapId { get; set; }

    /// <summary>The film has been watched in this run.</summary>
    public bool IsWatchedCGVideo { get; set; }

    public BuildUIMode BuildUIMode { get; private set; }

    bool IsShown => BuildUIMode != BuildUIMode.Non;

    static DecorationManager Map => GameMain.App.DecorationMgr;

    public void EnterWorld(int worldId)
    {
        var from = SceneFsm.mInstance.GetPreSceneType();
        // The main screen clears this flag as it opens.
        var opensLevel = AutoOpenCookingStart;
        PlayBgMusic();
        ShowMap(worldId, wasForeign: from is SceneType.Visit or SceneType.Steal);
        SetMode(BuildUIMode.Normal, isLongPressTrigger: false, refreshBuildSign: true, defaultShowBuildingId: -1);
        EventDispatcher.Instance.DispatchEvent(new EnterWorldEvent());
        RegisterEvent();
        Device.Instance.AddBackButtonCallback(BackButtonCallback);
        GameMain.App.StoryMgr.SubStoryOccupy();

        var resumed = from is SceneType.Login or SceneType.CG && Resume();
        if (!ReturnToWheel() && !opensLevel && !resumed && !IsLevelStartUIOpened())
            Greet();
        MailModel.Instance.RequestMailList();
        DeepLinkModel.Instance.TryClaimCoupon();
        GameMain.App.SpinMgr.RequestTopPlayerInfo();
    }

    public void ExitWorld()
    {
        greeting?.End();
        GameMain.App.StoryMgr.AddStoryOccupy();
        Map.EnableUpdate = false;
        Map.CurrentWorld?.PinchMap?.SaveInitPosition();
        Map.CurrentWorld?.Hide();
        UnregisterEvent();
        Device.Instance.RemoveBackButtonCallback(BackButtonCallback);
        longPressArrow?.Hide();
        BuildUIMode = BuildUIMode.Non;
        tune = (tune + 1) % tunes.Length;
    }

    public void PlayBgMusic() => AudioManager.PlayMusic(tunes[tune]);

    public void Clean()
    {
        greeting?.End();
        UnregisterEvent();
        Device.Instance.RemoveBackButtonCallback(BackButtonCallback);
        SceneObjectPoolManager.Return(longPressArrow?.Node);
        (AutoOpenCookingStart, m_isBackFromUpgrade, BuildUIMode) = (false, false, BuildUIMode.Non);
    }

    /// <summary>The only way in which the mode changes; the main screen follows. Away from the world it does nothing.</summary>
    /// <param name="isLongPressTrigger">Cancelling the choice then leads back to <see cref="BuildUIMode.Normal"/>.</param>
    /// <param name="defaultShowBuildingId">The building whose card is chosen first; -1 for the one that stands.</param>
    public void SwitchBuildUIMode(
        BuildUIMode mode, bool isLongPressTrigger = false, bool refreshBuildSign = true, int defaultShowBuildingId = -1)
    {
        if (IsShown && mode != BuildUIMode)
            SetMode(mode, isLongPressTrigger, refreshBuildSign, defaultShowBuildingId);
    }

    /// <summary>Tells the map whether to mark the points that can be built on.</summary>
    public void RefreshBuildSign() =>
        EventDispatcher.Instance.DispatchEvent(new ShowBuildPointEvent(BuildUIMode == BuildUIMode.ShowBuildPoint));

    void SetMode(BuildUIMode mode, bool isLongPressTrigger, bool refreshBuildSign, int defaultShowBuildingId)
    {
        if (BuildUIMode == BuildUIMode.Decoration)
            EventDispatcher.Instance.DispatchEvent(new RemoveBuildingInfoEvent());
        BuildUIMode = mode;
        if (mode is BuildUIMode.ShowBuildPoint or BuildUIMode.Decoration)
            GameMain.App.DecorationMgr.CurrentWorld?.Evening?.Break();
        if (refreshBuildSign)
            RefreshBuildSign();
        // One that a full-screen window hides stays below it.
        var screen = UIManager.Instance.GetUIWindow<UIWorldMainController>() ?? UIManager.Instance.OpenWindow<UIWorldMainController>();
        screen?.SwitchMode(mode, isLongPressTrigger, defaultShowBuildingId);
        // After the opening: an event that nobody listens to yet is dropped.
        if (mode is BuildUIMode.Normal or BuildUIMode.ShowBuildPoint)
            EventDispatcher.Instance.DispatchEvent(new TaskButtonGuideEvent(showGuide: mode == BuildUIMode.Normal));
    }

    /// <param name="wasForeign">The map last showed another player's home.</param>
    static void ShowMap(int worldId, bool wasForeign)
    {
        if (wasForeign)
            Map.RefreshWorld(worldId, UserDataMoudule.RequireStorageCookWorld(worldId), fromLogin: false);
        else
        {
            Map.CurrentWorld?.Show();
            CandyMakerModule.Instance.RefreshShow();
        }
        Map.EnableUpdate = true;
        ActivityModel.Instance.TryPullActivityRes();
        SaleModel.Instance.TryPullBundleRes();
        GameMain.App.BackgroundTaskMgr.StartDownload();
        FriendTreeModule.Instance.CheckUnlock();
        Map.CurrentWorld?.PinchMap?.FocusInitPosition();
        Map.CurrentWorld?.PinchMap?.ForceClearMoveLockCount();
    }

    /// <summary>The world's, not the main screen's: the wheel and conversations hide that.</summary>
    void BackButtonCallback() => QuitQuestion.Ask();

    /// <summary>Takes up what the last run left unfinished; true when something goes on.</summary>
    static bool Resume()
    {
        FirstPayModel.Instance.CheckFirstPayOpen();
        return Map.CheckResumeEvent() || GameMain.App.StoryMgr.CheckResume() || GameMain.App.WorldGuideMgr.CheckResume()
            || GameMain.App.SpinMgr.CheckResume();
    }

    /// <summary>Whether the wheel had sent the player away, and now has them back.</summary>
    static bool ReturnToWheel()
    {
        var wheel = SpinModule.Instance;
        if (wheel.IsGuided)
        {
            // The visit was the guided wheel's last prize.
            if (wheel.LastSpinRewardType == SpinRewardType.Visit)
            {
                wheel.OfflineSpinEnegyOffset = 0;
                wheel.AddGuideSpinTimes();
                wheel.LeaveGuided();
            }
            return true;
        }
        if (!wheel.m_IsAutoSpinState && wheel.LastSpinRewardType is not (SpinRewardType.Visit or SpinRewardType.Steal))
            return false;
        var window = UIManager.Instance.OpenWindow<UISpinController>();
        wheel.LastSpinRewardType = SpinRewardType.Non;
        if (!CollectionActivities.FlyCollectedItems())
            window?.ResumeAutoSpin(0);
        return true;
    }

    // ---- the arrow that fills during a long press on the map

    public void RegisterEvent() => subscriptions.Listen<LongPressArrowEvent>(OnLongPressArrowEvent);

    public void UnregisterEvent() => subscriptions.Clear();

    public void OnLongPressArrowEvent(LongPressArrowEvent press)
    {
        if (BuildUIMode != BuildUIMode.Normal)
            return;
        if (!press.m_Show)
        {
            longPressArrow?.Hide();
            return;
        }
        longPressArrow ??= GameMain.App.ObjectPoolMgr.SpawnSceneObject(LongPressArrowComponent.Template, UIRoot.Instance.mRoot)
            ?.GetOrAdd<LongPressArrowComponent>();
        longPressArrow?.Show(press.m_PointPos);
    }
}

/// <summary>The world has been entered and its main screen is open.</summary>
public sealed class EnterWorldEvent() : BaseEvent("ENTER_WORLD");

/// <summary>The choice of a building is over: its bubble goes.</summary>
public sealed class RemoveBuildingInfoEvent() : BaseEvent("REMOVE_BUILDING_INFO");

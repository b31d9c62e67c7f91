namespace Dwellory;

/// <summary>Brings the player home and lets them out again, and remembers for the way what isn't worth saving.</summary>
public sealed partial class WorldManager
{
    const string Music = "bgm_world1/bgm_world1";

    readonly HomeView home = new();

    /// <summary>The main screen opens the start window of a level as soon as it shows.</summary>
    public bool AutoOpenCookingStart { get; set; }

    /// <summary>The restaurant whose level that will be; below 1 for the newest one.</summary>
    public int StartMapId { get; set; }

    /// <summary>The film has been watched in this run.</summary>
    public bool IsWatchedCGVideo { get; set; }

    public BuildUIMode BuildUIMode { get; private set; }

    public void EnterWorld(int worldId)
    {
        PlayBgMusic();
        home.Show();
        SwitchBuildUIMode(BuildUIMode.Normal);
        EventDispatcher.Instance.DispatchEvent(new BaseEvent("ENTER_WORLD"));
        GameMain.App.StoryMgr.SubStoryOccupy();
    }

    public void ExitWorld()
    {
        GameMain.App.StoryMgr.AddStoryOccupy();
        home.Hide();
        BuildUIMode = BuildUIMode.Non;
    }

    /// <summary>The only way in which the mode changes; the main screen follows.</summary>
    /// <param name="isLongPressTrigger">Cancelling the choice then leads back to <see cref="BuildUIMode.Normal"/>.</param>
    /// <param name="defaultShowBuildingId">The building whose card is chosen first; -1 for the one that stands.</param>
    public void SwitchBuildUIMode(BuildUIMode mode, bool isLongPressTrigger = false, bool refreshBuildSign = true, int defaultShowBuildingId = -1)
    {
        if (mode == BuildUIMode)
            return;
        BuildUIMode = mode;
        if (refreshBuildSign)
            RefreshBuildSign();
        UIManager.Instance.OpenWindow<UIWorldMainController>(UIWorldMainController.Path)?.SwitchMode(mode, isLongPressTrigger, defaultShowBuildingId);
    }

    /// <summary>Tells the map whether to mark the points that can be built on.</summary>
    public void RefreshBuildSign() { }

    public void PlayBgMusic() => AudioManager.PlayMusic(Music);

    public void Clean() => (AutoOpenCookingStart, m_isBackFromUpgrade, BuildUIMode) = (false, false, BuildUIMode.Non);
}

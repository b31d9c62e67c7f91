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

    public bool IsBackFromUpgrade { get; set; }

    public void EnterWorld(int worldId)
    {
        PlayBgMusic();
        home.Show();
        UIManager.Instance.OpenWindow<UIWorldMainController>();
        EventDispatcher.Instance.DispatchEvent(new BaseEvent("ENTER_WORLD"));
        GameMain.App.StoryMgr.SubStoryOccupy();
    }

    public void ExitWorld()
    {
        GameMain.App.StoryMgr.AddStoryOccupy();
        home.Hide();
    }

    public void PlayBgMusic() => AudioManager.PlayMusic(Music);

    public void Clean() => (AutoOpenCookingStart, IsBackFromUpgrade) = (false, false);
}

using Game.Tests.App;

namespace Game.Tests.Plugins;

/// <summary>The game at home of a player who may see videos, with one loaded.</summary>
public abstract class VideoGame : HomeGame
{
    protected VideoGame()
    {
        Player.PassLevel(1, LevelIds.Of(1, 22));
        WaitForLoad();
    }

    protected static UserDataMoudule Player => UserDataMoudule.Instance;
    protected static AdLogicManager Rules => AdLogicManager.Instance;
    protected static AdLogicModel Model => AdLogicModel.Instance;
    protected static StorageCommon Account => StorageManager.Instance.GetStorage<StorageCommon>();

    protected static bool IsOpen<T>() where T : UIWindow => Windows.GetOpenWindow<T>() is not null;

    protected static void WaitForLoad() => PlayUntil(static () => AdsManager.Instance.IsRewardReady() && AdsManager.Instance.IsInterstitialReady());

    /// <summary>Taps a button that starts a video, and watches that to its end.</summary>
    protected static void Watch(string button, string? picture = null)
    {
        if (picture is not null)
        {
            PlayUntil(() => Aim.At(button) is not null);
            Shoot(picture);
        }
        Tap(button);
        PlayUntil(static () => Sheet.Shown is BreakSheet);
        PlayUntil(static () => Sheet.Shown is null);
        Play(3);
    }

    /// <summary>Lets the server answer the game's settings with this document.</summary>
    protected void Serve(string json) => Server.Change<SGetConfig>(answer => answer.Config = new() { Json = json });
}

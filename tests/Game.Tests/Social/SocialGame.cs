using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Social;

/// <summary>A player whose menu is open to them, with a browser that only notes its pages.</summary>
public abstract class SocialGame : HomeGame
{
    protected SocialGame()
    {
        HomeMap.BuildUpTo(3101620);
        HomeMap.TakeRewards();
        StorageManager.Instance.SaveToLocal();
        Machine.Settings.Browser = page =>
        {
            Pages.Add(page);
            return true;
        };
    }

    protected List<string> Pages { get; } = [];

    protected static UserDataMoudule Player => UserDataMoudule.Instance;
    protected static StorageCook Cook => StorageManager.Instance.GetStorage<StorageCook>();
    protected static StorageCommon Common => StorageManager.Instance.GetStorage<StorageCommon>();

    protected static bool Shows<T>() where T : UIWindow => Windows.GetOpenWindow<T>() is not null;

    /// <summary>Goes through the settings, once the popups of the arrival are out of the way.</summary>
    protected static void OpenFromMenu(string button)
    {
        CloseAll();
        Tap("MenuButton/ButtonBg");
        Tap("CommonSet/" + button);
        PlaySeconds(0.5f);
    }

    protected static void CloseAll()
    {
        PlaySeconds(0.5f);
        foreach (var window in Windows.AllUIWindows.Values.ToList())
            if (window is { IsAlive: true, IsWindowOpened: true } and not (UIWorldMainController or UIWaitingController))
                window.Close();
    }

    protected static void DoubleTap(string path)
    {
        Tap(path);
        Play(2);
        Pointer.Tap(Pointer.Position);
        PlaySeconds(1);
    }

    protected static void TapLink()
    {
        Assert.True(Finger.TapLink(UIRoot.Instance.mRoot));
        PlaySeconds(0.5f);
    }

    /// <summary>Waits for what comes over the web, which takes real time, and leaves a picture.</summary>
    protected static void ShootLoaded(string name, Func<bool> isLoaded)
    {
        PlayUntil(isLoaded);
        Shoot(name);
    }
}

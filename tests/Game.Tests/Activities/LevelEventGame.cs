using Dwellory.Tools;
using Game.Tests.App;
using Game.Tests.Samples;

namespace Game.Tests.Activities;

/// <summary>A player whom all events that are fed by levels admit, with the ways through calendar and kitchen.</summary>
public abstract class LevelEventGame : HomeGame
{
    protected const int Round = 42;

    static readonly DateTime FirstDay = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    protected LevelEventGame() => LevelEventSamples.Qualify();

    protected static UserDataMoudule Player => UserDataMoudule.Instance;
    protected static PiggyBankActivityModel Piggy => PiggyBankActivityModel.Instance;
    protected static WinStreakActivityModel Streak => WinStreakActivityModel.Instance;
    protected static LevelRushActivityModel Rush => LevelRushActivityModel.Instance;
    protected static ActivityRestaurantModel Kitchen => ActivityRestaurantModel.Instance;
    protected static BeachPartyActivityModel Beach => BeachPartyActivityModel.Instance;
    protected static PropsRushActivityModel Props => PropsRushActivityModel.Instance;

    protected static bool IsOpen<T>() where T : UIWindow => Windows.GetOpenWindow<T>() is not null;
    protected static bool Shows<T>() where T : Component => UIRoot.Instance.mRoot.GetAllInTree<T>(hidden: false).Count > 0;

    /// <summary>Closes the game and starts it again on a day of the calendar.</summary>
    protected void ComeBackOn(double day)
    {
        PlaySeconds(1.2f); // the save
        ComeBack(FirstDay.AddDays(day) - Server.Now);
        Settle();
    }

    /// <summary>Lets time pass while the game runs.</summary>
    protected void SkipTo(double day)
    {
        Server.Skip(FirstDay.AddDays(day) - Server.Now);
        APIManager.Instance.HeartBeat();
        PlaySeconds(1.2f);
    }

    protected static void Settle()
    {
        PlayUntil(static () => Scene == SceneType.World && !UIRoot.Instance.IsShowingCookingLoading());
        PlaySeconds(1.2f);
    }

    /// <summary>Takes away whatever greets the player, such as offers. One may lead to the next.</summary>
    protected static void ClosePopups()
    {
        for (; Habits.OpenWindows.LastOrDefault(static window => window is not UIWorldMainController) is { } popup; PlaySeconds(0.5f))
            popup.Close();
    }

    /// <summary>Runs one step of the popup chain on a clear screen.</summary>
    protected static bool Greet(string step)
    {
        ClosePopups();
        return GameMain.App.WorldMgr.PopupSteps.Single(row => row.Name == step).Run().Result;
    }

    /// <summary>Taps Play on the start window that is open, and waits until the level runs.</summary>
    protected static LevelCollection StartLevel(Action? meanwhile = null)
    {
        PlaySeconds(0.8f);
        Tap("ButtonGroup/PlayButton");
        PlayUntil(static () => Scene == SceneType.Game && !UIRoot.Instance.IsShowingCookingLoading());
        meanwhile?.Invoke();
        var level = GameGuideManager.Instance.LevelCollection!;
        PlayUntil(() => !level.SceneFsmGame.IsPause);
        return level;
    }

    /// <summary>
    /// Ends a level as won and goes home. With a name it leaves a picture of the reward; without, it doesn't wait for the
    /// events.
    /// </summary>
    /// <param name="shows">What the reward must show of the event by then.</param>
    protected static void Win(LevelCollection level, string? picture = null, Func<bool>? shows = null)
    {
        level.SceneFsmGame.OnGameWin();
        PlayUntil(IsOpen<UICookingCompleteRewardController>);
        if (picture is not null)
        {
            PlaySeconds(1.6f);
            Assert.NotEqual(false, shows?.Invoke());
            Shoot(picture);
        }
        Tap("ConfirmButton");
        Settle();
    }

    /// <summary>Changes one event in all lists that the server sends from now on.</summary>
    protected void ChangeList(string name, Action<ResActivity> change) => Server.Change<SGetResActivities>(list =>
        change(list.Activities.Single(activity => activity.ActivityId.StartsWith(name, StringComparison.Ordinal))));

    /// <summary>Takes the fairground's art away: a button then asks for it, and does its work at the second tap.</summary>
    protected static void FetchesArtFirst(string button, string picture)
    {
        var area = HomeMap.Point(3300110).Area;
        area.SetAreaActivityResourceWaitDownload();
        HomeMap.Map.FindAreaGroupTask(area.Id)!.Status = AssetManager.GroupTaskStatus.None;
        Tap(button);
        Confirm("UI_activity_building_download_txt", picture);
        PlayUntil(() => area.ActivityResourceLoaded);
        Tap(button);
        PlaySeconds(1.5f);
    }

    protected static void Confirm(string noticeKey, string picture)
    {
        Shoot(picture);
        Assert.Equal(
            LocalizationManager.Instance.GetLocalizedString("&key." + noticeKey),
            Assert.IsType<NoticeController>(Habits.TopWindow).DescText.GetText());
        Tap("ButtonObject/RetryButton");
    }

    protected static void OpenNextLevel()
    {
        ClosePopups();
        GameMain.App.WorldMgr.OpenNextStartUI();
    }
}

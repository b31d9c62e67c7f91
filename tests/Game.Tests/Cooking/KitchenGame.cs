using Game.Tests.Ui;

namespace Game.Tests.Cooking;

/// <summary>The running game in a cooking level.</summary>
public abstract class KitchenGame : ShownGame
{
    protected static UserDataMoudule Player => UserDataMoudule.Instance;

    /// <summary>Enters a level of the first restaurant as somebody who has just reached it, and waits until it runs.</summary>
    protected static LevelCollection Enter(int number)
    {
        var id = LevelIds.Of(1, number);
        Player.PassLevel(1, id - 1);
        GameBIManager.Instance.EnterLevel(id, isRetry: false);
        var parm = new CurtainsLoadingParm { m_NextSceneType = SceneType.Game, m_Parm1 = 1 };
        UIRoot.Instance.ShowCookingLoading(parm, () => SceneFsm.mInstance.ChangeScene(SceneType.Game, new EnterGameParm { LevelID = id, loadingParm = parm }), null);
        PlayUntil(() => parm.m_IsNextSceneResPreloaded);
        var level = Windows.GetUIWindow<UICookingMainController>()!.LevelCollection;
        PlaySeconds(0.1f);
        PlayUntil(() => !level.SceneFsmGame.IsPause);
        return level;
    }

    protected static bool IsOpen<T>() where T : UIWindow => Windows.GetUIWindow<T>() is { IsWindowOpened: true };

    protected static string TextOf<T>(string path) where T : UIWindow => Windows.GetUIWindow<T>()!.Node.Get<Label>(path)!.Text;
}

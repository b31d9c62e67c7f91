using Dwellory.Tools;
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
        return GameRun.Enter(id);
    }

    protected static bool IsOpen<T>() where T : UIWindow => Windows.GetUIWindow<T>() is { IsWindowOpened: true };

    protected static string TextOf<T>(string path) where T : UIWindow => Windows.GetUIWindow<T>()!.Node.Get<Label>(path)!.Text;
}

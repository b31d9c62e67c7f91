using System.Numerics;
using Game.Tests.App;

namespace Game.Tests.Ui;

/// <summary>The running game after its start, with what a test needs to look at windows and touch them.</summary>
public abstract class ShownGame : BuiltGame
{
    protected ShownGame() => PlayUntilHome();

    protected static UIManager Windows => UIManager.Instance;

    protected static void Tap(Node node) => Pointer.Tap(node.LocalToScreen(node.WithRect().Area.Center));

    /// <summary>Waits until an object whose path ends so can be reached, and taps it as a person would.</summary>
    protected static void Tap(string path) => Dwellory.Tools.GameRun.Tap(path);

    /// <summary>Leaves a picture of the screen in artifacts/windows, once it has come to rest.</summary>
    protected static void Shoot(string name)
    {
        PlaySeconds(0.7f);
        SavePicture(name);
    }

    protected static void SavePicture(string name)
    {
        var folder = Directory.CreateDirectory(Path.GetFullPath("../../../windows", AppContext.BaseDirectory)).FullName;
        File.WriteAllBytes(Path.Combine(folder, name + ".png"), Snapshot.OfStage().ToPng());
    }

    protected static void PlaySeconds(float seconds) => Play((int)MathF.Ceiling(seconds * 60));

    protected static Vector2 Place(Node node) => node.WorldPosition.AsVector2();
}

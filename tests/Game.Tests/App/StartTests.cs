using Dwellory.Desktop;

namespace Game.Tests.App;

public sealed class StartTests : BuiltGame
{
    [Fact]
    public void What_keeps_the_game_from_starting_is_told_in_its_window_and_can_be_tried_again()
    {
        var inTheWay = Directory.CreateDirectory(Path.Combine(Folder, "server", "server.json.new"));
        using var foundation = new Foundation(Options.Parse(["--data", Folder]));
        var obstacle = foundation.FindObstacle();
        Assert.NotNull(obstacle);

        var triesAgain = false;
        Stage.Reset();
        GameMain.Start(async () => triesAgain = await StartTrouble.Ask(obstacle));
        PlayUntil(static () => Aim.At("notice/ButtonObject/MapButton") is not null);
        Assert.Equal(SceneType.Launch, Scene);
        Click("RetryButton");
        PlayUntil(() => triesAgain);

        inTheWay.Delete();
        foundation.TryAgain();
        Assert.Null(foundation.FindObstacle());
    }
}

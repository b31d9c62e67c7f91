/*
 * Checks what can stop the game before it starts: options that are refused and a data folder that
 * can't be used. The second test finds an obstacle through Foundation, shows it with StartTrouble
 * and taps the button to retry. Only then does it remove the cause and ask the foundation again.
 */
using Dwellory.Desktop;

namespace Game.Tests.App;

public sealed class StartTests : BuiltGame
{
    [Fact]
    public void A_server_without_its_secret_is_refused_and_the_help_tells_where_the_secret_belongs()
    {
        var refusal = Assert.Throws<UsageException>(static () => Options.Parse(["--server", "http://127.0.0.1:4567"]));
        // The refusal has to end with the name of what is missing, since its last word, without
        // the full stop, is looked up in the help.
        Assert.Contains(refusal.Message.Split(' ')[^1].TrimEnd('.'), Options.Usage);
    }

    [Fact]
    public void What_keeps_the_game_from_starting_is_told_in_its_window_and_can_be_tried_again()
    {
        var inTheWay = Machine.DataFolder = Path.Combine(Folder, "hill");
        // A file of this name keeps a folder from being made at the same path.
        File.WriteAllText(inTheWay, "not a folder");
        using var foundation = new Foundation(Options.Parse(["--data", inTheWay]));
        var obstacle = foundation.FindObstacle();
        Assert.NotNull(obstacle);

        var triesAgain = false;
        Stage.Reset();
        GameMain.Start(async () => triesAgain = await StartTrouble.Ask(obstacle));
        PlayUntil(static () => Aim.At("notice/ButtonObject/MapButton") is not null);
        Assert.Equal(SceneType.Launch, Scene);
        Click("RetryButton");
        PlayUntil(() => triesAgain);

        File.Delete(inTheWay);
        foundation.TryAgain();
        Assert.Null(foundation.FindObstacle());
    }
}

using TorvikSDK.Network.API.Protocol;

namespace Game.Tests.Player;

public sealed class ChooseProgressTests : PlayedGame
{
    [Theory]
    [InlineData("""{"1":1000030,"2":2000004}""", 1, 40, 2, 2000004, 40, 100)]
    [InlineData("{}", 2, 130, 1, 1000001, 30, 50)]
    [InlineData("null", 99, 500, 1, 1000001, 500, 500)]
    public void A_save_is_summed_up_for_the_choice(string passed, int homeLevel, int homeExp, int map, int level, int exp, int needed)
    {
        var data = new ChooseProgressData(
            $"{{\"StorageCommon\":{{\"updatedAt\":1700000000000}},\"StorageCook\":{{\"maxPassedLevelId\":{passed},\"homeLevel\":{homeLevel},\"homeExp\":{homeExp}}}}}");
        Assert.Equal((map, level, exp, needed, 1.7e12), (data.MapIndex, data.Level, data.HomeExp, data.HomeNeedExp, data.Time));
    }

    [Theory]
    [InlineData("Progress1", """{"StorageCook":{"homeLevel":20}}""", 20)]
    [InlineData("Progress2", """{"StorageCook":{"homeLevel":20}}""", 1)]
    [InlineData("Progress1", "<html>", 1)]
    public void The_game_that_was_tapped_goes_on(string tapped, string serverSave, int homeLevel)
    {
        var profile = new Profile { Version = 5000, Json = serverSave };
        Save.OnServerProfileConfict(profile, null);
        var window = Stage.Root.AddChild("ChooseProgress").Add<ChooseProgressController>();
        window.SetData(profile);
        Assert.True(ChooseProgressController.IsOpenWindow);

        var button = window.Node.Find($"ChooseProgress/{tapped}/Button")!.Get<Button>()!;
        button.Click();
        button.Click();
        Play(1);
        Assert.Equal(homeLevel, Cook.HomeLevel);
        Assert.Equal(serverSave == "<html>", Save.InConflict);
        Assert.Equal(!Save.InConflict, button.Interactable);
    }
}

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

    [Fact]
    public void An_unreadable_save_shows_as_one_without_progress() => Assert.Equal(1000001, new ChooseProgressData("<html>").Level);
}

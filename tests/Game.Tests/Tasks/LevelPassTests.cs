/*
 * Plays the level pass, which starts at level 5 and gives its four gifts at levels 10, 20, 30 and
 * 40. Win reports a level, CalculateSingleProgress tells the way to the next gift, and
 * CheckAutoReward pays one waiting gift per call and returns whether it did. StateOf gives 0 for a
 * gift out of reach, 1 for one that waits and 2 for one that is paid.
 */
using Game.Tests.App;

namespace Game.Tests.Tasks;

public sealed class LevelPassTests : HomeGame
{
    static LevelPassGuideModel Pass => LevelPassGuideModel.Instance;
    static UserDataMoudule Player => UserDataMoudule.Instance;

    /// <summary>
    /// Tells both the pass and the player's record. Levels may be skipped, because progress follows
    /// the level reached and not the number of wins.
    /// </summary>
    static void Win(int level)
    {
        Pass.OnCompleteLevel(1, LevelIds.Of(1, level));
        Player.PassLevel(1, LevelIds.Of(1, level));
    }

    [Fact]
    public void Each_arrival_pays_one_reward_however_its_window_closes_and_the_last_ends_the_pass()
    {
        var (diamonds, arrivals) = (Player.Gem, 0);
        Win(4);
        Assert.False(Pass.IsRunning);
        Win(5);
        Assert.False(Pass.CheckAutoReward(() => arrivals++));
        // Level 9 is 4 of the 5 steps from 5 to 10, and level 25 is 5 of the 10 from 20 to 30.
        // Level 44 lies past the last gift, so its progress stays at 10 of 10.
        foreach (var (level, progress) in ((int, (int, int, int))[])[(9, (4, 5, 0)), (10, (0, 10, 1)), (25, (5, 10, 2)), (44, (10, 10, 3))])
        {
            Win(level);
            Pass.CalculateSingleProgress(out var won, out var needed, out var next);
            Assert.Equal(progress, (won, needed, next));
        }

        // The reward is in the account before its window closes. Gifts 1 and 3 bring 30 and 60
        // diamonds, gifts 2 and 4 none.
        for (var paid = 1; paid <= 4; paid++)
        {
            Assert.True(Pass.CheckAutoReward(() => arrivals++));
            Assert.Equal(diamonds + (paid < 3 ? 30 : 90), Player.Gem);
            // Destroying the window must call the arrival callback just as the button does.
            if (paid == 2)
                Windows.CloseWindow(UILevelPassGuideRewardController.Path, destroy: true);
            else
            {
                PlaySeconds(2);
                SavePicture("UILevelPassGuideReward_Open");
                Tap("BottomGroup/OkayButton");
                Pointer.Tap(Pointer.Position);
            }
            PlaySeconds(0.5f);
            Assert.Equal((paid, paid < 4), (arrivals, Pass.IsRunning));
            Win(44); // what was paid doesn't wait again
        }
    }

    [Fact]
    public void Tile_and_start_window_lead_to_the_pass_and_a_waiting_reward_outlives_it()
    {
        Win(5);
        Win(7);
        Shoot("UILevelPassGuideButton");
        Tap("UILevelPassGuideButton/Root");
        Tap("BottomGroup/PlayButton");
        Shoot("UILevelPassGuideFloatingObject");
        Tap("ActivityGroup/UILevelPassGuideFloatingObject/Root");
        Assert.Null(Windows.GetOpenWindow<CookingLevelStartUIController>());
        Tap("GiftCell4");
        Shoot("UILevelPassGuideMainUI_Later");
        var window = Windows.GetUIWindow<UILevelPassGuideMainUIController>()!.Node;
        // The fourth gift needs level 40 and the player stands at 7, which leaves 33.
        Assert.StartsWith("33 ", window.FindDeep("DescriptionText")!.Get<Label>()!.Text);
        Assert.Equal(3, window.FindDeep("ContentsGroup")!.Children.Count);
        Tap("TopGroup/CloseButton");
        Assert.NotNull(Windows.GetOpenWindow<CookingLevelStartUIController>());

        // Gift 1 is reached but not collected when the week runs out. Winning level 5 again must
        // not restart the pass, and the gift is still paid, once.
        Win(10);
        Server.Skip(TimeSpan.FromDays(7));
        APIManager.Instance.HeartBeat();
        PlaySeconds(2);
        Win(5);
        Assert.False(Pass.IsRunning);
        Assert.True(Pass.CheckAutoReward(null));
        Assert.False(Pass.CheckAutoReward(null));
    }

    [Fact]
    public void A_win_in_a_later_restaurant_unlocks_all_and_the_pass_says_so()
    {
        Win(5);
        Win(16);
        Pass.OnCompleteLevel(2, LevelIds.Of(2, 1));
        for (var next = 0; next < 3; next++)
        {
            Pass.CalculateSingleProgress(out var won, out var needed, out var index);
            // The index starts at 1 because level 16 had already passed the first gift, and it is
            // still 1 once that gift is paid. The win in restaurant 2 shows the bar full at every
            // step.
            Assert.Equal((needed, Math.Max(next, 1)), (won, index));
            Assert.True(Pass.CheckAutoReward(null));
        }
    }

    [Fact]
    public void Who_left_while_the_last_reward_showed_finds_the_pass_over()
    {
        Win(5);
        Win(44);
        // Claims directly, without the windows that would end the pass. The next CheckAutoReward
        // finds nothing to pay, returns false and closes the pass.
        Assert.All(LevelPassGuideModel.Track.RewardIdList, static id => Assert.True(Pass.ClaimReward(id)));
        Assert.True(Pass.IsRunning);
        Assert.False(Pass.CheckAutoReward(null));
        Assert.False(Pass.IsRunning);
    }

    /// <summary>
    /// Only the pass hears of this win, so the gifts must open from its own record of restaurant
    /// and level.
    /// </summary>
    [Fact]
    public void A_level_of_a_later_restaurant_lies_beyond_every_gift()
    {
        Win(5);
        Pass.OnCompleteLevel(2, LevelIds.Of(2, 1));
        Assert.All(LevelPassGuideModel.Track.RewardIdList, static id => Assert.Equal(1, LevelPassGuideModel.StateOf(id)));
    }

    [Fact]
    public void A_reward_without_a_row_counts_as_paid_and_the_next_one_shows()
    {
        TestLog.Expect("The level pass has no reward 1");
        Config.Common.LevelPassGuideRewardConfigs.RemoveAt(0);
        Win(5);
        Win(20);

        // One call passes over gift 1, whose row is gone, marks it as paid and goes on to pay gift
        // 2.
        Assert.True(Pass.CheckAutoReward(null));
        Assert.Equal([2, 2, 0, 0], LevelPassGuideModel.Track.RewardIdList.Select(LevelPassGuideModel.StateOf));
    }
}

/*
 * Pauses cooking levels by taps, by a loss of focus and by a question on the Escape key, then
 * checks what stands still, what goes on and what is charged. The TapOn helpers find a node inside
 * an open window, tap it and let the game run for a moment, so that the next line sees the result.
 * Pause builds on them: it stocks the boosts, enters a level and stops it with its own button.
 * SceneFsmGame.IsPause tells whether the level waits; LevelResult and the player's resource counts
 * tell which boosts joined and were paid for.
 */
namespace Game.Tests.Cooking;

public sealed class PauseTests : KitchenGame
{
    const string Window = "UICookingLevelPause/";

    static void TapOn<T>(string path) where T : UIWindow
    {
        Tap(Windows.GetUIWindow<T>()!.Node.Find(path)!);
        PlaySeconds(0.5f);
    }

    static void TapOn(string path) => TapOn<UICookingLevelPauseController>(Window + path);

    /// <summary>
    /// Leaves the level paused with the pause window open, and exactly two of each boost in stock,
    /// so that a test can read 1 as spent and 2 as untouched.
    /// </summary>
    LevelCollection Pause(int number)
    {
        foreach (var boost in (int[])[1, 2, 3, 9])
            Player.SetResourceAmount(boost, 2, dispathEvent: false);
        var level = Enter(number);
        TapOn<UICookingMainController>("PauseButton");
        Assert.True(level.SceneFsmGame.IsPause);
        return level;
    }

    [Fact]
    public void A_level_waits_for_a_player_who_turns_to_another_window_and_then_goes_on_where_it_was()
    {
        var level = Enter(2);
        // The guest has to be on the move: one who stands still anyway would prove nothing about
        // the pause.
        PlayUntil(() => level.CustomerMgr.CustomerBornList.Exists(static guest => guest.IsWalking));
        Stage.TellFocusLost();
        Assert.True(level.SceneFsmGame.IsPause && IsOpen<UICookingLevelPauseController>());
        var guest = level.CustomerMgr.CustomerBornList[0];
        var place = guest.GetPosition(local: true);
        PlaySeconds(3);
        Assert.Equal(place, guest.GetPosition(local: true));
        TapOn("Button/ContinueButton");
        // The same guest must arrive after the pause, so the walk is taken up again and not merely
        // stopped.
        PlayUntil(() => guest.IsWaiting);
    }

    [Fact]
    public void The_tap_that_ends_a_pause_touches_nothing_in_the_kitchen()
    {
        Player.PassLevel(2, LevelIds.Of(2, 2));
        var level = Dwellory.Tools.GameRun.Enter(LevelIds.Of(2, 3));
        TapOn<UICookingMainController>("PauseButton");
        TapOn("Button/ContinueButton"); // which lies over the buns
        // A tap that fell through the closing window would have put food on a plate, and its
        // CurrentFoodId would no longer be 0.
        Assert.All(level.DeskCtr.PlateComponents, static plate => Assert.Equal(0, plate.CurrentFoodId));
    }

    [Fact]
    public void A_level_begins_when_the_question_from_behind_the_curtains_is_answered()
    {
        var level = Enter(2);
        level.GameUICtr.ShowGameTargetUI();
        Play(2);
        level.DeskCtr.Node.AddChild("Curtains").Add<QuitQuestion>();
        Press(Key.Escape);
        PlaySeconds(10);
        // The level has had ten seconds to begin by itself, so only the unanswered question still
        // holds it.
        Assert.True(level.SceneFsmGame.IsPause);
        Tap("MapButton");
        PlayUntil(() => !level.SceneFsmGame.IsPause);
    }

    [Fact]
    public void A_level_that_would_begin_without_its_player_waits_in_a_pause()
    {
        var level = Enter(2);
        level.GameUICtr.ShowGameTargetUI();
        Play(2);
        Stage.TellFocusLost();
        PlaySeconds(10);
        Assert.True(level.SceneFsmGame.IsPause && IsOpen<UICookingLevelPauseController>());
    }

    [Fact]
    public void Boosts_join_a_level_that_waits_but_not_when_the_player_thinks_better_of_it()
    {
        var level = Pause(25);
        TapOn("Boost/Boost1");
        // This button closes the window without taking the chosen boost: the flag stays false and
        // the stock stays at 2.
        TapOn("Title/Button");
        Assert.False(level.SceneFsmGame.IsPause);
        Assert.Equal((false, 2), (level.LevelResult.UseSuperCookBoost, Player.GetResourceAmount(1)));

        TapOn<UICookingMainController>("PauseButton");
        TapOn("Boost/Boost1");
        TapOn("Boost/Boost3");
        Shoot("pause");
        TapOn("Button/ContinueButton");
        Assert.False(level.SceneFsmGame.IsPause);
        Assert.Equal((true, false, true, false), (level.LevelResult.UseSuperCookBoost, level.LevelResult.UseDoubleCoinBoost, level.LevelResult.UseInstantBoost, level.LevelResult.UseAutoServeBoost));
        // Choices are paid for on continuing: boosts 1 and 3 go from 2 to 1, and boost 2, which
        // wasn't chosen, stays at 2.
        Assert.Equal((1, 2, 1), (Player.GetResourceAmount(1), Player.GetResourceAmount(2), Player.GetResourceAmount(3)));

        // A second pause in the same level can add the remaining boosts. Those already in use
        // aren't charged again, so all four counts end at 1.
        TapOn<UICookingMainController>("PauseButton");
        TapOn("Boost/Boost2");
        TapOn("Boost/Boost4");
        TapOn("Button/ContinueButton");
        Assert.Equal((true, true), (level.LevelResult.UseDoubleCoinBoost, level.LevelResult.UseAutoServeBoost));
        Assert.Equal([1, 1, 1, 1], ((int[])[1, 2, 3, 9]).Select(Player.GetResourceAmount));
    }

    [Fact]
    public void A_boost_that_is_bought_while_a_level_waits_takes_the_place_of_all_other_choices()
    {
        var level = Pause(23);
        // Has to follow Pause, which sets this boost to 2. With none left, the tap on Boost3 opens
        // the window that sells it, and the gems set next pay for it.
        Player.SetResourceAmount((int)BoostTypeEnum.E_InstantCook, 0, dispathEvent: false);
        Player.SetResourceAmount(ConstDefine.RESOURCE_GEM_ID, 500, dispathEvent: false);
        TapOn("Boost/Boost4");
        TapOn("Boost/Boost3");
        TapOn<UICookingNoticeGetPropsController>("NoticeGetProps/RechargeShowGroup/PropsItem/GetButton");
        TapOn("Button/ContinueButton");
        Assert.Equal((false, true), (level.LevelResult.UseAutoServeBoost, level.LevelResult.UseInstantBoost));
    }

    [Fact]
    public void The_candy_switch_turns_with_each_tap()
    {
        var guests = Pause(12).CustomerMgr;
        // Read first, so that the test holds whichever way the switch stands at the start.
        var before = guests.useSmallFoodAutomatically;
        TapOn("AutomaticUseCandy/SwitchGroup/SwitchToggle");
        Assert.Equal(!before, guests.useSmallFoodAutomatically);
        TapOn("AutomaticUseCandy/SwitchGroup/SwitchToggle");
        Assert.Equal(before, guests.useSmallFoodAutomatically);
    }

    [Fact]
    public void Whoever_leaves_comes_home_and_can_cook_again()
    {
        EnergyModel.Instance.SetEnergyUnlimitedTimeDirectly(3_600_000); // the question has no cost to tell
        var level = Pause(3);
        TapOn("Button/ExitButton");
        TapOn<UICookingExitController>("Exit/close");
        // Closing the question about leaving goes back to the pause and doesn't resume the level.
        Assert.True(level.SceneFsmGame.IsPause);
        TapOn("Button/ExitButton");
        TapOn<UICookingExitController>("Exit/Button");
        PlayUntil(() => Scene == SceneType.World && !UIRoot.Instance.IsShowingCookingLoading());
        Assert.True(IsOpen<UIWorldMainController>());
        // The level that was left is still the next one to play, though leaving it counts as a
        // failure.
        Assert.Equal(LevelIds.Of(1, 3), Player.GetNextLevelId(1));
        Assert.Equal(1, TimelineManager.Instance.getStorageTimelineState(1).FailCount); // the next try may be easier
    }
}

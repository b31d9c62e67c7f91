/*
 * Brings up the windows around a cooking level. Samples with a Level need that level to be
 * running, and they reach it through the Level property; the others open from the home. The end of
 * a level is forced through its result and its state machine, so no sample has to play a level
 * through. SampleTests leaves out the check of countdowns wherever a Level is set.
 */
namespace Game.Tests.Samples;

/// <summary>Windows before, in and after a cooking level.</summary>
static class CookingSamples
{
    const int DoubleCoins = ConstDefine.RESOURCE_DOUBLE_PRICE_ID;

    public static readonly WindowSample[] All =
    [
        new("UICooking/CookingLevelStartUI", static () => GameMain.App.WorldMgr.OpenStartUIWithMapId(1, -1)),
        new("UICooking/UICookingNoticeGetProps", static () => Open<UICookingNoticeGetPropsController>().SetData(DoubleCoins, new(), null)),
        new("UICooking/UICookingBoostRecommendNotice", static () => Open<UICookingBoostRecommendNoticeController>().InitWindow(DoubleCoins, LevelIds.Of(1, 17), null)),
        new("UICooking/UICookingMain", Burn, Level: 20),
        new("UICooking/UICookingGameTarget", static () => Open<UICookingGameTargetController>().Init(Level, null), Level: 12),
        new("UICooking/UICookingLevelPause", static () => Open<UICookingLevelPauseController>().Init(Level, false), Level: 23),
        new("UICooking/UICookingExit", static () => Open<UICookingExitController>().Init(Level), Level: 12),
        new("UICooking/UICookingBigMagicPuddingStore", static () => Open<UICookingBigMagicPuddingStoreController>().Init(Level), Level: 15),
        new("UICooking/UICookingMoreguest", static () => LoseByFewCoins(Level), Level: 12),
        new("UICooking/UICookingLevelFailedUI", static () => GameEndHelper.ShowGameFailUI(Level), Level: 12),
        new("UICooking/UICookingLevelCompletedNotice", Win, Level: 12),
        new("UICooking/UICookingCompleteReward", static () =>
        {
            Win();
            GameEndHelper.ShowGameRewardUI(Level);
        }, Level: 12),
    ];

    /// <summary>The last customer has left, and only some coins are missing.</summary>
    public static void LoseByFewCoins(LevelCollection level)
    {
        // Stops at the first score that is at most 10 short. With a goal of 300 it goes on up to
        // 289 and stops from 290, so the level stays lost only while a combo adds no more than 10
        // at that point.
        while (level.LevelResult.CurrentScore < level.LevelResult.NeedScore - 10)
            level.LevelResult.OnCombo(5);
        level.SceneFsmGame.OnGameEnd();
    }

    /// <summary>
    /// Read at each use and not kept, since it belongs to the level that runs now; without one it
    /// is null.
    /// </summary>
    static LevelCollection Level => GameGuideManager.Instance.LevelCollection!;

    /// <summary>Everything is put on the stove and left there.</summary>
    static void Burn()
    {
        Level.DeskCtr.FoodComponents.ForEach(static bowl => bowl.OnBtnClick(doScale: false));
        // That is 840 frames, or 14 seconds at 60 frames a second, in which the food stays on the
        // stove.
        Dwellory.Tools.GameRun.Play(14 * 60);
    }

    static void Win()
    {
        // The result must be a success before the state machine is told of the win, as the windows
        // that follow are drawn from it.
        Level.LevelResult.DebugForceSuccess();
        Level.SceneFsmGame.OnGameWin();
    }

    static T Open<T>() where T : UIWindow => UIManager.Instance.OpenWindow<T>()!;
}

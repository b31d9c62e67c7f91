/*
 * Turns the end of a level into records, rewards and a window. A win takes one of two recording
 * paths, for event restaurants or for ordinary levels, and both then share the piggy bank, energy,
 * spin reward and completion window. A loss only closes the result and opens the failed window.
 * The LevelCollection carries the state: values set on it here go along to the window's Init.
 */
namespace Dwellory;

/// <summary>What follows when a level is won or lost.</summary>
public static class GameEndHelper
{
    /// <summary>Writes down all that the win brings, then celebrates it: the windows only show what has happened here.</summary>
    public static void GameWinLogic(LevelCollection collection)
    {
        // An event level skips the streak, the starter pack, the pass guide and
        // UserDataMoudule.PassLevel, which RecordLevel alone calls.
        if (collection.IsActivityRestaurant)
            RecordEventLevel(collection);
        else
            RecordLevel(collection);
        collection.PiggyBankDrop = PiggyBankActivityModel.Instance.DropForLevel(collection.LevelId);
        GiveEnergyBack(collection.LevelId);
        collection.SpinReward = LevelSpinReward.Of(collection);
        // Granted before the window opens, so the reward doesn't depend on it: if OpenWindow gives
        // null, only Init is skipped.
        collection.SpinReward.Grant(collection, isAd: false);
        collection.LevelResult.Close();
        EventDispatcher.Instance.DispatchEvent(new GuideGameEvent(GGEventTypeEnum.LevelSuccess, collection.LevelId));
        UIManager.Instance.OpenWindow<UICookingLevelCompletedNoticeController>()?.Init(collection);
    }

    public static void GameFailLogic(LevelCollection collection) => ShowGameFailUI(collection);

    /// <summary>The level is lost for good: the player has no second chance or wants none.</summary>
    public static void ShowGameFailUI(LevelCollection collection)
    {
        collection.LevelResult.Close();
        UIManager.Instance.OpenWindow<UICookingLevelFailedUIController>(FailedPath(collection))?.Init(collection);
    }

    public static void ShowGameRewardUI(LevelCollection collection) =>
        UIManager.Instance.OpenWindow<UICookingCompleteRewardController>(
            collection.IsActivityRestaurant
                ? CookGameUIPath.CompleteRewardActivityRestaurant
                : CookGameUIPath.CompleteReward)?.Init(collection);

    public static void CloseGameFailUI(LevelCollection collection) =>
        UIManager.Instance.GetUIWindow<UICookingLevelFailedUIController>(FailedPath(collection))?.CloseWindowWithinUIMgr(true);

    /// <summary>
    /// Opening and closing both take the path from here, so that CloseGameFailUI looks for the
    /// window that ShowGameFailUI opened.
    /// </summary>
    static string FailedPath(LevelCollection collection) =>
        collection.IsActivityRestaurant ? CookGameUIPath.FailedActivityRestaurant : CookGameUIPath.Failed;

    static void RecordEventLevel(LevelCollection collection)
    {
        ActivityRestaurantModel.Instance.PassLevel(collection.LevelId);
        LevelRushActivityModel.Instance.CompleteLevel();
        PropsRushActivityModel.Instance.AddPropsProgress(collection.LevelResult);
    }

    static void RecordLevel(LevelCollection collection)
    {
        var streak = WinStreakActivityModel.Instance;
        streak.RecoveryWinCount();
        LevelRushActivityModel.Instance.CompleteLevel();
        StarterPackModel.Instance.OnCompleteLevel(collection.MapId, collection.LevelId);
        LevelPassGuideModel.Instance.OnCompleteLevel(collection.MapId, collection.LevelId);
        // Kept on the collection, which the completion window receives at the end of GameWinLogic.
        collection.IsWinStreakEnable = streak.IsActivityOpened();
        UserDataMoudule.Instance.PassLevel(collection.MapId, collection.LevelId);
        if (collection.LevelId == LevelIds.First)
            DIZE.SendGameEvent(GameEventType.GameEventFtePassLevel11);
    }

    /// <summary>A level that is won costs no energy.</summary>
    static void GiveEnergyBack(int levelId)
    {
        // With unlimited energy nothing is added; otherwise it is one point, for event levels too,
        // with the level id as text in the reason.
        if (!EnergyModel.Instance.IsEnergyUnlimited())
            EnergyModel.Instance.AddEnergy(1, new(ItemChangeReason.PassLevel) { data1 = levelId.ToString() });
    }
}

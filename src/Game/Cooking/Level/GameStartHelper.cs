namespace Dwellory;

/// <summary>What happens around a level when it is entered and left.</summary>
public static class GameStartHelper
{
    /// <summary>Boosts that work through a whole level.</summary>
    public static IReadOnlyList<BoostTypeEnum> LastingBoosts { get; } =
        [BoostTypeEnum.E_SupperCook, BoostTypeEnum.E_DoubleProfit, BoostTypeEnum.E_InstantCook, BoostTypeEnum.E_AutoServe];

    /// <summary>A win streak is put aside while the level runs: who breaks off has lost it.</summary>
    public static void EnterGameFSMLogic(LevelCollection collection)
    {
        if (collection.IsActivityRestaurant)
            return;
        var streak = WinStreakActivityModel.Instance;
        var given = LastingBoosts.LastOrDefault(boost => streak.IsHaveBuff((int)boost));
        GameBIManager.Instance.LevelInfo.WinStreakBoost = (uint)given;
        streak.SaveCurrentWinCount();
    }

    public static void ExitGameFSMLogic(LevelCollection collection)
    {
        if (!collection.IsActivityRestaurant)
            WinStreakActivityModel.Instance.ResetSaveWinCount();
    }

    /// <summary>Takes the chosen boosts from the player's stock, but for those that a video or a win streak has given.</summary>
    public static void InitLevelResultBI(LevelCollection collection)
    {
        foreach (var boost in LastingBoosts)
            if (collection.BoostIds.Contains(boost) && !collection.AdBoosts.Contains(boost) && !IsGiven(boost))
                StoreUIModel.Instance.UseBoost((int)boost, 1, PlayReason(collection.LevelId), disEvent: true);
        collection.AdBoosts.ForEach(BoostVideo.TakeAlong);
        GameBIManager.Instance.LevelInfo.LevelStartTime = (ulong)Time.UtcMilliseconds;

        bool IsGiven(BoostTypeEnum boost) => !collection.IsActivityRestaurant && WinStreakActivityModel.Instance.IsHaveBuff((int)boost);
    }

    /// <summary>Why something is spent in a level.</summary>
    public static DIZE.ItemChangeReasonArgs PlayReason(int levelId) =>
        new(ItemChangeReason.PlayLevel) { data1 = levelId.ToString() };
}

namespace Dwellory;

/// <summary>What the world asks of the collection activities when the player comes home.</summary>
public static class CollectionActivities
{
    public static bool IsOpenOrInReward(this IActivity activity) => activity.IsActivityOpened() || activity.IsActivityInReward();

    /// <summary>An activity's step of the popup chain.</summary>
    public static bool TryPopNotice(this ICollectionActivity activity)
    {
        if (!activity.ShouldPopMainPage())
            return false;
        activity.SaveLastPopTime();
        activity.ReportOpening(isAuto: true);
        UIManager.Instance.OpenWindow(activity.GreetingWindow);
        return true;
    }

    public static void ReportOpening(this ICollectionActivity activity, bool isAuto)
    {
        if (activity.ReportedStep is { } step)
            activity.SendBI(OpsEventAction.PopMain, $"{step}", "lobby", isAuto);
    }

    /// <summary>
    /// Pays what was earned but not yet taken when a run ended, and builds the nests for which its eggs suffice.
    /// </summary>
    public static void PayLeftRewards()
    {
        Tell(SpringChallengeModel.Instance.PayLeftRewards(), "&key.UI_petal_title");
        Tell(LanternFestivalModel.Instance.PayLeftRewards(), "&key.UI_lantern_title");
        Tell(GreenbackTreasureModel.Instance.PayLeftRewards(), "&key.UI_clover_title");
        if (EasterChallengeModel.Instance.BuildLeftBuildings() is { } gifts)
            Dues.Add(new RewardDue([.. gifts], Reason: null, Text: "&key.UI_egg_left"));

        static void Tell(List<Proceeds> paid, string title)
        {
            if (paid.Count > 0)
                Dues.Add(new RewardDue([.. paid], Reason: null, Title: title));
        }
    }

    /// <summary>What a visit or steal brings that ends like this, as the events stand now.</summary>
    public static EventDrop[] DropsFrom(SpinActivityTargetItemFromType fromType) =>
        [.. new[] { SpringChallengeModel.Instance.DropFrom(fromType), LanternFestivalModel.Instance.DropFrom(fromType) }.OfType<EventDrop>()];

    /// <summary>
    /// Flies what a visit or steal has brought into the bar under the wheel, which then goes on; false when it brought nothing.
    /// </summary>
    public static bool FlyCollectedItems()
    {
        var isSpring = SpringChallengeModel.Instance.IsActivityOpened();
        IStepCollection activity = isSpring ? SpringChallengeModel.Instance : LanternFestivalModel.Instance;
        if (!activity.IsActivityOpened() || activity.LastCollectItemAmount < 1)
            return false;
        if (isSpring)
            UIManager.Instance.OpenWindow<SpringChallengeFlyCurrencyAnimController>()?.FlyBell(
                activity.LastCollectItemAmount, MoveBar);
        else
            UIManager.Instance.OpenWindow<UILanternFestivalFlyLanternAnimController>()?.FlyLantern(
                activity.LastCollectItemAmount, MoveBar);
        return true;
    }

    /// <summary>Lets the bar under the wheel catch up, and open the next reward or resume auto-spin.</summary>
    public static void MoveBar() => UISpinController.Shown?.RefreshActivityBarProgress();
}

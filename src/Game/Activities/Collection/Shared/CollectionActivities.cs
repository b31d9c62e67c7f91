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
            activity.SendBI(BiEventQZR.Types.OpsEventAction.PopMain, $"{step}", "lobby", isAuto);
    }

    /// <summary>Hands out what was earned but not yet taken when a run ended; false when there is nothing.</summary>
    public static bool PayLeftRewards(Action closed)
    {
        List<Proceeds> paid =
        [
            .. SpringChallengeModel.Instance.PayLeftRewards(), .. LanternFestivalModel.Instance.PayLeftRewards(),
            .. GreenbackTreasureModel.Instance.PayLeftRewards(),
        ];
        if (paid.Count > 0)
            Show(paid, closed);
        return paid.Count > 0;
    }

    /// <summary>Builds what the eggs of a run that is over suffice for, and says so; false when they suffice for nothing.</summary>
    public static bool BuildLeftNests(Action closed)
    {
        if (EasterChallengeModel.Instance.BuildLeftBuildings() is not { } gifts)
            return false;
        NoticeController.Tell("&key.UI_egg_left", () => Show(gifts, closed));
        return true;
    }

    static void Show(List<Proceeds> paid, Action closed)
    {
        var sums = paid.GroupBy(
            static line => line.m_ResourceId, static (id, lines) => new Proceeds(id, lines.Sum(line => line.m_Amount)));
        if (paid.Count > 0)
            GameMain.App.ClientHelper.PopupGetRewardWindow([.. sums], closed);
        else
            closed();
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

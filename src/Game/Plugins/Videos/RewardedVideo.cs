namespace Dwellory;

/// <summary>A video that earns something at one place of the game, and what analytics hears of it.</summary>
sealed class RewardedVideo(RewardedVideoPositionEnum place)
{
    string PlaceName => ((int)place).ToString();

    /// <summary>Whether it may be offered now. For a display, which asks often.</summary>
    public bool IsReady => AdLogicManager.Instance.ShouldShowRV(place, withBI: false);

    /// <summary>The same, and analytics hears of a refusal.</summary>
    public bool IsOffered() => AdLogicManager.Instance.ShouldShowRV(place, withBI: true);

    /// <summary>The player sees the offer.</summary>
    public void TellShown() => DIZE.SendGameEvent(GameEventType.GameEventRewardVideoShow, PlaceName);

    public void TellTapped() => DIZE.SendGameEvent(GameEventType.GameEventRewardVideoTap, PlaceName);

    /// <summary>Plays it and then tells whether it has earned its reward. False: there is none, and nobody will be called.</summary>
    public bool Play(Action<bool> ended)
    {
        TellTapped();
        return AdLogicManager.Instance.TryShowRewardedVideo(place, (isEarned, _) => ended(isEarned));
    }

    public void TellEarned() => TellEarned(new MonetizationAdEvent());
    public void TellEarned(BoostTypeEnum boost) => TellEarned(new MonetizationAdEvent { Data1 = boost.ToString() });
    public void TellEarned(Item item, int amount, string data1 = "") =>
        TellEarned(new MonetizationAdEvent { RewardItemType = item, RewardAmount = amount, Data1 = data1 });

    void TellEarned(MonetizationAdEvent report)
    {
        report.MonetizationEventType = MonetizationAdEventType.MonetizationEventRewardVideoDidReward;
        report.Reason = MonetizationAdEventReason.MonetizationEventReasonAdNone;
        report.Placement = AdLogicManager.RewardedVideoPositionToMonetizationAdEventPlacement(place);
        DIZE.SendEvent(report);
    }
}

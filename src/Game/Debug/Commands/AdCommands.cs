/*
 * Builds the debug commands for rewarded videos, ad counters, the ad group and the
 * cross-promotion. Those that act on a place read it through PlaceOf. ResetCounters changes the
 * local save and also sends a debug request to the server.
 */
namespace Dwellory;

/// <summary>Cheats for videos, interstitials and the cross-promotion.</summary>
static class AdCommands
{
    public static Comand ClearPendingBonuses => new("Drop pending bonuses\n(place, or 0)", Needs.Nothing, Closes: false,
        input => AdShowModel.Instance.SetRewardTimes(PlaceOf(input), 0));

    public static Comand ClaimBonus => new("Claim an ad bonus\n(0 home, 9 store)", Needs.World, Closes: false,
        input => AdShowModel.Instance.ClaimAdReward(PlaceOf(input), null, canOneMore: true));

    public static Comand ResetCounters => new("Reset ad counts and cool-downs", Needs.Nothing, Closes: true, _ =>
    {
        var save = UserDataMoudule.Instance.StorageCook;
        save.AdCountDay = Countdown.OfDay(Time.UtcMilliseconds);
        // The keys are copied first, so that writing the values can't disturb the walk over them.
        foreach (var place in save.AdVideoWatchCount.Keys.ToList())
            save.AdVideoWatchCount[place] = 0;
        foreach (var place in save.AdVideoWatchTime.Keys.ToList())
            save.AdVideoWatchTime[place] = default;
        save.AdSettingWatchCount = 0;
        AdLogicManager.Instance.ResetAdCD();
        GameNetConnection.Instance.RequestDebug(DebugType.ClearAdBonus, 0);
    });

    public static Comand Promote => new("Cross-promotion", Needs.World, Closes: true, _ =>
    {
        // The cool-down is ignored. Only when no promotion comes up is the config requested.
        if (!PromotionManager.Instance.TryPopPromotion(ignoreCD: true))
            PromotionManager.Instance.RequestPromotionConfig();
    });

    public static Comand SetGroup => new("Set the ad group\n(group)", Needs.First, Closes: true,
        input => AdLogicModel.Instance.SetDebugUserGroup(input.X));

    /// <summary>
    /// An empty field counts as 0, so the commands using this don't need First. Text that isn't a
    /// number ends the command before anything is changed.
    /// </summary>
    static RewardedVideoPositionEnum PlaceOf(CommandInput input) => (RewardedVideoPositionEnum)input.XOr(0);
}

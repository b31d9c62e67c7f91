/*
 * Builds the samples for the windows of four dated events. Nothing happens while the table is
 * built: each entry only keeps its steps, and they run against the models' singletons once the
 * sample is shown. Every entry goes through Of, which qualifies the player, runs the entry's own
 * preparation and then opens the window by its path. SampleTests finds a sample by that path with
 * Single, so a path must not be listed twice.
 */
using static Dwellory.Tools.CollectionRun;

namespace Game.Tests.Samples;

/// <summary>Petal Week, Lantern Week, the Egg Hunt and the clover chests.</summary>
static class CollectionSamples
{
    public static readonly WindowSample[] All =
    [
        Of(UISpringChallengeMainController.Path, PetalWeek, static () =>
        {
            Give(21130001, 5);
            Give(21130002, 3);
            BuffModel.Instance.AddBuff(BuffModel.BuffType.Buff_Flower_Double, 1_800_000);
        }),
        Of(UISpringChallengeMainNoticeController.Path, PetalWeek,
            static () => SpringChallengeModel.Instance.CollectItem(7, default, "")),
        Of(UISpringChallengeNoticeController.Path, PetalWeek,
            static () => BuffModel.Instance.AddBuff(BuffModel.BuffType.Buff_Flower_Double, 1_800_000)),
        Of(UISpringChallengePreviewController.Path, PetalWeek),
        Of(UISpringChallengeGetBoxController.Path, PetalWeek, static () =>
        {
            // The target is read from the model instead of being written as a number, so the whole
            // amount is collected whatever the target is. This has to come before PopCurrChest,
            // which works on the chest that this fills.
            SpringChallengeModel.Instance.CollectItem(SpringChallengeModel.Instance.GetItemTargetAmount(), default, "");
            SpringChallengeModel.Instance.PopCurrChest();
        }),
        Of(UISpringChallengeRewardController.Path, PetalWeek + 7, static () => Give(21130002, 3)),
        Of(SpringChallengeFlyCurrencyAnimController.Path, PetalWeek),

        Of(UILanternFestivalNoticeController.Path, LanternWeek,
            static () => LanternFestivalModel.Instance.CollectItem(9, default, "")),
        Of(UILanternFestivalRewardController.Path, LanternWeek, static () =>
        {
            LanternFestivalModel.Instance.CollectItem(LanternFestivalModel.Instance.GetItemTargetAmount(), default, "");
            LanternFestivalModel.Instance.PopReward();
        }),
        Of(UILanternFestivalFlyLanternAnimController.Path, LanternWeek),

        Of(UIEasterChallengeMainUIController.Path, EggHunt, static () =>
        {
            var eggs = EasterChallengeModel.Instance;
            eggs.GetStorageActivityData().EggCount += 240;
            // Take(1) buys one building at most and does nothing if no cell is locked. ToList ends
            // the query before the purchase, so buying can't disturb the cells while they are
            // still being read.
            eggs.GetLockedBuildingCells().Take(1).ToList().ForEach(eggs.BuyActivityBuilding);
            // Without an unclaimed box the claim is skipped, and the window opens all the same.
            if (eggs.GetUnclaimedGiftBox() is { } box)
                eggs.ClaimGiftBox(box);
        }),
        Of(UIEasterChallengeNoticeController.Path, EggHunt + 2),
        Of(UIEasterChallengeLackOfCurrencyNoticeController.Path, EggHunt),
        Of(UIEasterChallengeBuildPanelController.Path, EggHunt, static () =>
            UIManager.Instance.OpenWindow<UIEasterChallengeBuildPanelController>()!.SetData(new(33003206, 180))),
        Of(UIEasterChallengeBuildFinishIncreaseEXPController.Path, EggHunt),
        Of(UIEasterChallengeGiftRewardController.Path, EggHunt, static () =>
            UIManager.Instance.OpenWindow<UIEasterChallengeGiftRewardController>()!.ShowRewards(
                EasterChallengeModel.Instance.GetGiftBox(2)!)),

        Of(UIOpenTreasureBoxActivityMainController.Path, CloverChests, static () => Give(21130023, 2)),
        Of(UIOpenTreasureBoxTimesController.Path, CloverChests, static () =>
        {
            // Adds to the count that is stored, and does so before the claim below, which asks for
            // the reward at index 0.
            GreenbackTreasureModel.Instance.GetStorageActivityData().OpenChestTimes += 21;
            GreenbackTreasureModel.Instance.ClaimProgressReward(0);
        }),
        Of(UIOpenTreasureBoxActivityNoticeController.Path, CloverChests),
        Of(UIOpenBoxSpinDoubleGreenNoticeController.Path, CloverChests + 2),
        Of(UIOpenTreasureBoxActivityPreviewController.Path, CloverChests),
        Of(UIOpenTreasureBoxActivityRewardController.Path, CloverChests + 7, static () => Give(ConstDefine.RESOURCE_GREEN, 7)),
    ];

    /// <summary>
    /// The day is a day of the game, often the start of an event plus an offset: PetalWeek + 7
    /// shows the reward window a week after the others.
    /// </summary>
    static WindowSample Of(string window, int day, Action? prepare = null) => new(window, () =>
    {
        Qualify();
        prepare?.Invoke();
        // Some preparations have already opened this window to hand it data; for them this is a
        // second call with the same path.
        UIManager.Instance.OpenWindow(window);
    }, Day: day);
}

/*
 * Picks the guide for an opening of the wheel and nudges a player who idles at a guided one.
 * CheckSpinGuide runs when no owed trip starts instead; StartGuider then tries visit, auto-spin
 * and steal in that order, and the shield guide waits until no guide runs. OnUpdate works apart
 * from this, on the idle time that spins set back to zero.
 */
namespace Dwellory;

/// <summary>The guides that teach the wheel.</summary>
public sealed partial class UISpinController
{
    const int SpinButtonGuideId = 1005202, VisitOpenGuideId = 1015002;
    const int ReelOfAutoSpinGuide = 101020, ReelOfStealGuide = 101030;
    const float SpinOpenAnimationTime = 2.2f, GuideWaitTime = 5; // seconds

    float stoppedTime;

    static WorldGuideManager Guides => GameMain.App.WorldGuideMgr;

    /// <summary>Starts the guide that is due: one at each opening.</summary>
    public void CheckSpinGuide()
    {
        Guides.TriggerWorldGuide(WorldGuideStartActionType.SPIN_BET, $"{Module.GetMaxBetNum()}", "", null, null);
        Run(StartGuider);
    }

    public void OnGuideSpinOnce()
    {
        stoppedTime = 0;
        spinButton.GuideButtonDown();
    }

    async Task StartGuider()
    {
        var ids = Config.Common.GlobalConfig;
        if (Guides.IsRunning && Guides.OriginGuideId == ids.WorldGuideSpinVisit)
        {
            await Wait.Seconds(SpinOpenAnimationTime);
            PointAt(SpinRewardType.Visit);
        }
        else if (StartGuide(ids.WorldGuideSpinAuto, ReelOfAutoSpinGuide))
        {
            await Wait.Seconds(SpinOpenAnimationTime);
            spinButton.FadeAutoSpinLabel();
        }
        else if (StartGuide(ids.WorldGuideSpinSteal, ReelOfStealGuide))
        {
            // Runs beside this flow, because it waits for the steal guide just started to end.
            // Both need the same reel, so the shield guide can follow within one opening.
            _ = Run(WaitForShieldGuide);
            await Wait.Seconds(SpinOpenAnimationTime);
            PointAt(SpinRewardType.Steal);
        }
        else
            await WaitForShieldGuide();
    }

    async Task WaitForShieldGuide()
    {
        await Wait.Until(static () => !Guides.IsRunning);
        if (StartGuide(Config.Common.GlobalConfig.WorldGuideSpinShield, ReelOfStealGuide))
            PointAt(SpinRewardType.Shield);
    }

    /// <summary>Starts a guide that is not finished, once the wheel has come to a reel; false when it is not due.</summary>
    static bool StartGuide(int id, int fromReel)
    {
        // The reel itself counts: with 101020, a wheel at 101019 is refused and one at 101020
        // passes.
        if (Module.SpinId_Bet1 < fromReel || Guides.IsFinishedGuide(id))
            return false;
        Guides.StartGuide(id, repeat: false);
        return true;
    }

    void PointAt(SpinRewardType kind) => wheel.GetSpinItem(kind)?.ShowGuideAnimation();

    // Who waits at a guided wheel is shown its button.
    protected override void OnUpdate(float seconds)
    {
        if (IsSpinning || !TakesTaps || !Module.IsGuided || Module.IsCurrSpinGuideOver())
            return;
        stoppedTime += seconds;
        // Time keeps counting while these two guides run, so if one ends after more than five idle
        // seconds, the button's guide starts on the next update.
        if (stoppedTime <= GuideWaitTime || Guides is { IsRunning: true, CurrentGuideId: SpinButtonGuideId or VisitOpenGuideId })
            return;
        stoppedTime = 0;
        Guides.StartGuide(SpinButtonGuideId, repeat: true);
    }
}

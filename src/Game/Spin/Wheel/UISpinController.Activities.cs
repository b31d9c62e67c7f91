using static TorvikSDK.Network.API.Protocol.Reel.Types;

namespace Dwellory;

/// <summary>The places of live events and offers around the wheel.</summary>
public sealed partial class UISpinController
{
    SpinMissionTargetController? missionTarget;

    Node CurrencyGroup => this.Part("SpinMain/ActivityCurrencyGroup");

    SpinActivityButtonListController Offers =>
        this.Part<SpinActivityButtonListController>("SpinMain/RightGroup/FunctionGroup/ActivityGroup");

    void InitActivity()
    {
        this.Part<WatchMainSceneRewardButtonController>("SpinMain/RightGroup/FunctionGroup/VideoButtonPoint");
        var activities = Manager.Activities;
        SpinWidget.Keep(this.Part("SpinMain/LeftGroup/ActivityGroup"), activities.SelectMany(static activity => activity.Buttons));
        SpinWidget.Keep(CurrencyGroup, activities.Select(static activity => activity.Counter).OfType<SpinWidget>());
        Offers.Reload();

        var host = this.Part("SpinMain/MainGroup/ActivityGroup");
        SpinWidget.Keep(host, []);
        missionTarget = WithMissionTarget?.MissionTarget!.Under(host)?.Get<SpinMissionTargetController>();
        missionTarget?.RefreshStatus();
        missionTarget?.RefreshProgress(null);
    }

    static SpinActivity? WithMissionTarget => Manager.Activities.Find(static activity => activity.MissionTarget is not null);

    /// <summary>Moves the event's bar on. Auto-spin goes on once no reward is left to claim.</summary>
    public void RefreshActivityBarProgress()
    {
        if (missionTarget is null)
            ResumeAutoSpin(0);
        else
            missionTarget.RefreshProgress(() =>
            {
                if (IsWindowOpened && WithMissionTarget?.OpenDueReward() != true)
                    ResumeAutoSpin(0);
            });
    }

    void TellActivities(ReelElement prize)
    {
        foreach (var activity in Manager.Activities)
            activity.OnSpinResult(
                Module.m_SpinResult, prize, Module.SpinBet, activity.Counter?.Under(CurrencyGroup) ?? CurrencyGroup);
    }

    void DestroyActivityButtons() => Offers.Clear();
}

/// <summary>The column of offers beside the wheel.</summary>
public sealed class SpinActivityButtonListController : Component
{
    protected override void OnCreated()
    {
        this.ListenWhileShown<ActivityUpdateEvent>(_ => Reload());
        this.ListenWhileShown<DownloadFinishEvent>(_ => Reload());
    }

    public void Reload() =>
        SpinWidget.Keep(Node, GameMain.App.SpinMgr.Activities.SelectMany(static activity => activity.OfferButtons));

    public void Clear() => SpinWidget.Keep(Node, []);
}

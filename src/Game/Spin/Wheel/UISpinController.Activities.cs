namespace Dwellory;

/// <summary>The places of live events and offers around the wheel.</summary>
public sealed partial class UISpinController
{
    const float WheelMiddle = -28, LanternHeight = 362; // as in the template
    const float OverBar = 0.94f;

    SpinMissionTargetController? missionTarget;

    Node CurrencyGroup => this.Part("SpinMain/ActivityCurrencyGroup");

    Node MissionGroup => this.Part("SpinMain/MainGroup/ActivityGroup");

    SpinActivityButtonListController Offers =>
        this.Part<SpinActivityButtonListController>("SpinMain/RightGroup/FunctionGroup/ActivityGroup");

    void InitActivity()
    {
        this.Part<WatchMainSceneRewardButtonController>("SpinMain/RightGroup/FunctionGroup/VideoButtonPoint");
        SpinWidget.Keep(MissionGroup, []);
        missionTarget = null;
        ShowActivities();
    }

    void ShowActivities()
    {
        var activities = Manager.Activities;
        SpinWidget.Keep(this.Part("SpinMain/LeftGroup/ActivityGroup"), activities.SelectMany(static activity => activity.Buttons));
        SpinWidget.Keep(CurrencyGroup, activities.Select(static activity => activity.Counter).OfType<SpinWidget>());
        Offers.Reload();
        if (missionTarget.Alive())
            return;
        missionTarget = WithMissionTarget?.MissionTarget!.Under(MissionGroup)?.Get<SpinMissionTargetController>();
        HangWheel(missionTarget is null ? 1 : OverBar);
        missionTarget?.RefreshStatus();
        missionTarget?.RefreshProgress(null);
    }

    /// <summary>A smaller wheel hangs from the same lantern, and leaves room for the bar below it.</summary>
    void HangWheel(float scale)
    {
        foreach (var part in (string[])["WheelBack", "MainBodyGroup", "WheelFront"])
        {
            var wheelPart = this.Part("SpinMain/MainGroup/" + part);
            wheelPart.Move(wheelPart.Position.X, WheelMiddle + LanternHeight * (1 - scale));
            wheelPart.Scale = new(scale);
        }
    }

    static SpinActivity? WithMissionTarget => Manager.Activities.Find(static activity => activity.MissionTarget is not null);

    /// <summary>Moves the event's bar on. Auto-spin goes on once no reward is left to claim.</summary>
    public void RefreshActivityBarProgress()
    {
        if (missionTarget is null)
            ResumeAutoSpin(0);
        else
            missionTarget.RefreshProgress(() => GoOn(0));
    }

    /// <summary>
    /// Opens the reward that is due, or else goes on with auto-spin. A turning wheel may lead away from the reward's window, so it
    /// comes to rest first and then asks itself.
    /// </summary>
    void GoOn(float delay) => Run(async () =>
    {
        await Wait.Seconds(delay);
        if (IsWindowOpened && !IsSpinning && (Guides.IsRunning || WithMissionTarget?.OpenDueReward() != true))
            ResumeAutoSpin(0);
    });

    void ShowDrops()
    {
        foreach (var activity in Manager.Activities)
            if (activity.DropOn(Module.m_SpinResult) is { } drop && Module.Dropped.TryGetValue(drop.Event, out var amount))
                activity.ShowDrop(amount, activity.Counter?.Under(CurrencyGroup) ?? CurrencyGroup);
    }

    void DestroyActivityButtons() => Offers.Clear();
}

/// <summary>The column of offers beside the wheel.</summary>
public sealed class SpinActivityButtonListController : Component
{
    public void Reload() =>
        SpinWidget.Keep(Node, GameMain.App.SpinMgr.Activities.SelectMany(static activity => activity.OfferButtons));

    public void Clear() => SpinWidget.Keep(Node, []);
}

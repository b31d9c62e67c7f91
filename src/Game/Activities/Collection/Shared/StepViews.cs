namespace Dwellory;

/// <summary>The bar under the wheel that shows how far the current step is filled.</summary>
public abstract class StepBar : SpinMissionTargetController
{
    const float FillSeconds = 1, BeforeReward = 0.5f;

    Tween? filling;

    protected abstract IStepCollection Activity { get; }

    // What still flies there comes with the next fill.
    int Held => Math.Max(0, Activity.GetItemCollectedAmount() - Activity.LastCollectItemAmount);

    public override void RefreshProgress(Action? callback)
    {
        Tween.KillAll(this);
        if (!(Node.Active = Activity.IsActivityOpened()))
        {
            callback?.Invoke();
            return;
        }
        var (before, held, need) = (Held, Activity.GetItemCollectedAmount(), Activity.GetItemTargetAmount());
        Show(before, need);
        if (callback is null)
            return;
        Activity.LastCollectItemAmount = 0;
        filling = Tween.Number(before, held, FillSeconds, count => Show(count, need), this).InRealTime();
        Tween.Later(BeforeReward, callback, ignoreTimeScale: true);
    }

    /// <summary>Shows what runs out. It is called while the activity is open.</summary>
    protected abstract void UpdateTimer();

    protected override void OnCreated()
    {
        (m_ProgressSlider, m_ProgressText) = (this.Part<Slider>("Slider"), this.Part<LocalizeTextLabel>("Slider/ProgressText"));
        this.Follow(() =>
        {
            if (filling is not { IsDone: false })
                Show(Held, Activity.GetItemTargetAmount());
            if (Node.Active = Activity.IsActivityOpened())
                UpdateTimer();
        });
    }

    // What came in while the wheel was closed shows now, and a step that was filled before doesn't wait for the next visit.
    protected override void OnStarted()
    {
        if (!StepItemFlight.IsUnderWay && !GameMain.App.WorldGuideMgr.IsRunning
            && (Activity.LastCollectItemAmount > 0 || Activity.GetItemCollectedAmount() >= Activity.GetItemTargetAmount()))
            CollectionActivities.MoveBar();
    }

    protected override void OnDisabled() => Tween.KillAll(this);

    void Show(float count, int need)
    {
        m_ProgressSlider!.Value = float.Lerp(MIN_SLIDER_VALUE, MAX_SLIDER_VALUE, need > 0 ? count / need : 1);
        m_ProgressText!.SetText($"{MathF.Round(count)}/{need}");
    }
}

/// <summary>Tells what the current step asks for, and what visits and steals bring.</summary>
public abstract class StepNotice : CollectionWindow
{
    protected const string Sheet = "Root/Background/MainGroup/SubBackground/";

    protected abstract IStepCollection Steps { get; }

    protected override IActivity Activity => Steps;
    protected override int? Step => Steps.GetCurrStepIdx();

    protected override void PrivateAwake()
    {
        BindStage();
        this.Follow(UpdateCollectProgressInfo);
    }

    public void UpdateCollectProgressInfo()
    {
        const string Bar = Sheet + "ProgressBarGroup/Slider";
        var need = Steps.GetItemTargetAmount();
        this.Part<LocalizeTextLabel>(Sheet + "MiddleTextGroup/NumberText").SetText(need);
        FragmentCard.SetBarPercent(
            this.Part<LocalizeTextLabel>(Bar + "/ScheduleText"), this.Part<Slider>(Bar), Steps.GetItemCollectedAmount(), need);
        Tell("Background1/1", Steps.GetItemAmount_FromSteal());
        Tell("Background1/2", Steps.GetItemAmount_FromStealBlocked());
        Tell("Background2/1", Steps.GetItemAmount_FromVisit());
        Tell("Background2/2", Steps.GetItemAmount_FromVisitPerfect());

        void Tell(string line, int amount) =>
            this.Part<LocalizeTextLabel>($"{Sheet}ChallengeLayoutGroup/ActivityDescriptionGroup/{line}/NumberiText")
                .SetText("+" + amount);
    }
}

/// <summary>Shows what a visit or steal has brought, once the curtains are open, and flies it into the bar.</summary>
public abstract class StepItemFlight(string root, IStepCollection activity) : UIWindow
{
    const float BeforeShowing = 2, InSight = 3, AfterLanding = 0.5f; // seconds

    public static bool IsUnderWay => UIManager.Instance.AllUIWindows.Values.Any(static window => window is StepItemFlight { IsWindowOpened: true });

    protected override void PrivateAwake() => isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;

    protected override void OnOpenWindow(object[] objs) => this.Part(root).Active = false;

    protected void Fly(int amount, Action? callback) => Run(async () =>
    {
        await Wait.RealSeconds(BeforeShowing);
        // The player may have left the wheel already.
        if (this.Part(root).Active = UISpinController.Shown is not null)
            AudioManager.PlaySound("sfx_spin_activity_get_reward");
        this.Part<LocalizeTextLabel>(root + "/TextBackground/Text").SetText("+" + amount);
        await Wait.RealSeconds(InSight);
        callback?.Invoke();
        await Wait.RealSeconds(AfterLanding);
        Close();
    });

    protected override void OnReloadWindow() => Close();

    // When the wheel was left before the landing, its next bar shows all that is held.
    protected override void OnCloseWindow(bool destroy) => activity.LastCollectItemAmount = 0;
}

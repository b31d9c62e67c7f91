namespace Dwellory;

/// <summary>
/// Spin energy against its limit, and what lies above it or when more comes. While it shows it also runs the refill.
/// </summary>
public sealed class UISpinEnergyBar : Component
{
    CountdownText countdown = null!;

    static SpinModule Module => SpinModule.Instance;
    static JobModule Jobs => JobModule.Instance;
    static int Limit => Module.SpinEnergyLimitForDisplay;

    Node Spark => this.Part("Background/Energy_Particle");

    protected override void OnCreated()
    {
        countdown = new CountdownText(this.Part<LocalizeTextLabel>("TimerGroup/TimerText"));
        this.ListenWhileShown<JobUpdateEvent>(_ => EnergyRefillJobUpdate());
        this.ListenWhileShown<JobCompleteEvent>(EnergyRefillJobComplete);
    }

    protected override void OnDisabled() => Tween.KillAll(this);

    public void InitEnergyBar()
    {
        Spark.Active = false;
        Tween.KillAll(this);
        Show(Module.GetLocalSpinEnergy());
        RefreshSpinBarInfo();
    }

    /// <summary>Moves the bar from what it has shown to what the player has.</summary>
    public void RefreshSpinBarInfo()
    {
        var (from, to) = (Module.GetLocalSpinEnergy(), Module.GetServerSpinEnergy());
        if (from != to)
        {
            Tween.KillAll(this);
            Show(from);
            Tween.Number(from, to, 1, Show, this);
            if (to < Math.Min(from, Limit))
                ShowEnergyCostParticle(from);
        }
        var isOnline = !Module.IsOfflineMode;
        this.Part("ExtraGroup").Active = isOnline && to > Limit;
        this.Part("FullGroup").Active = isOnline && to == Limit;
        this.Part("TimerGroup").Active = isOnline && to < Limit;
        if (!isOnline)
            return;
        Module.LocalSpinEnergy = to;
        if (to >= Limit)
            Jobs.StopJob(JobType.Spin);
        else if (Jobs.GetJob(JobType.Spin)?.IsRuning() != true)
            Jobs.UpdateJob(JobType.Spin, (ulong)Module.SpinEnergyRefillInterval * 1000);
        EnergyRefillJobUpdate();
    }

    void Show(float energy)
    {
        this.Part<Label>("ScheduleText").Text = $"{Math.Min((int)energy, Limit)} / {Limit}";
        this.Part<Panel>("SpinEnergyBar").FillAmount = Share(energy);
        this.Part<Label>("ExtraGroup/ExtraText").Text = $"+{Math.Max(0, (int)energy - Limit)}";
    }

    static float Share(float energy) => Limit > 0 ? Math.Clamp(energy / Limit, 0, 1) : 0;

    void ShowEnergyCostParticle(int start)
    {
        Spark.Active = false;
        Spark.Move((Share(start) - 0.5f) * this.Part("SpinEnergyBar").WithRect().Width, 0);
        Spark.Active = true;
    }

    void EnergyRefillJobUpdate()
    {
        if (Jobs.GetJob(JobType.Spin) is not { } job)
            return;
        this.Part<Label>("TimerGroup/WillGetRewardText").Text = $"+{Module.SpinEnergyRefillAmount}";
        countdown.Show((long)job.RemainingTime * 1000);
    }

    void EnergyRefillJobComplete(JobCompleteEvent complete)
    {
        if (complete.Job.JobType != JobType.Spin || Module.IsOfflineMode)
            return;
        Module.LocalRecoverySpinEnergyOnce();
        Show(Module.GetLocalSpinEnergy());
        UISpinController.Shown?.ShowEnergyNumber(Module.SpinEnergyRefillAmount);
    }
}

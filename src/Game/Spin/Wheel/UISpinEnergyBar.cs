namespace Dwellory;

/// <summary>
/// Spin energy against its limit, and what lies above it or when more comes. While it shows it also runs the refill.
/// </summary>
public sealed class UISpinEnergyBar : Component
{
    CountdownText countdown = null!;
    int shown;
    float position; // on the way to what is shown next

    static SpinModule Module => SpinModule.Instance;
    static JobModule Jobs => JobModule.Instance;
    static int Limit => Module.SpinEnergyLimitForDisplay;

    Node Spark => this.Part("Background/Energy_Particle");

    protected override void OnCreated()
    {
        countdown = new CountdownText(this.Part<LocalizeTextLabel>("TimerGroup/TimerText"));
        this.ListenWhileShown<JobCompleteEvent>(EnergyRefillJobComplete);
        this.Follow(RefreshSpinBarInfo);
    }

    protected override void OnDisabled() => Tween.KillAll(this);

    /// <summary>Begins with what the player had when the bar was last seen.</summary>
    public void InitEnergyBar()
    {
        Spark.Active = false;
        Tween.KillAll(this);
        Show(shown = Module.GetLocalSpinEnergy());
    }

    /// <summary>Moves the bar from what it has shown to what the player has, and keeps the refill running below the limit.</summary>
    public void RefreshSpinBarInfo()
    {
        var energy = Module.LandedSpinEnergy;
        if (energy != shown)
        {
            Tween.KillAll(this);
            Tween.Number(position, energy, 1, Show, this);
            if (energy < Math.Min(shown, Limit))
                ShowEnergyCostParticle(shown);
            shown = energy;
        }
        var isOnline = !Module.IsGuided;
        this.Part("ExtraGroup").Active = isOnline && energy > Limit;
        this.Part("FullGroup").Active = isOnline && energy == Limit;
        this.Part("TimerGroup").Active = isOnline && energy < Limit;
        if (!isOnline)
            return;
        Module.LocalSpinEnergy = energy;
        var isRefilling = Jobs.GetJob(JobType.Spin)?.IsAwaited == true; // one that has just ended still brings its step
        if (energy >= Limit && isRefilling)
            Jobs.StopJob(JobType.Spin);
        else if (energy < Limit && !isRefilling)
            Jobs.UpdateJob(JobType.Spin, (ulong)Module.SpinEnergyRefillInterval * 1000);
        EnergyRefillJobUpdate();
    }

    /// <summary>Shows when the next energy comes, and how much.</summary>
    public void EnergyRefillJobUpdate()
    {
        this.Part<Label>("TimerGroup/WillGetRewardText").Text = $"+{Module.SpinEnergyRefillAmount}";
        countdown.Show((long)(Jobs.GetJob(JobType.Spin)?.RemainingTime ?? 0) * 1000);
    }

    void Show(float energy)
    {
        position = energy;
        this.Part<Label>("ScheduleText").Text = $"{Math.Min((int)energy, Limit)} / {Limit}";
        this.Part<Panel>("SpinEnergyBar").FillAmount = Share(energy);
        this.Part<Label>("ExtraGroup/ExtraText").Text = "+" + Utils.FormatNumber(Math.Max(0, (int)energy - Limit));
    }

    static float Share(float energy) => Limit > 0 ? Math.Clamp(energy / Limit, 0, 1) : 0;

    void ShowEnergyCostParticle(int start)
    {
        Spark.Active = false;
        Spark.Move((Share(start) - 0.5f) * this.Part("SpinEnergyBar").WithRect().Width, 0);
        Spark.Active = true;
    }

    public void EnergyRefillJobComplete(JobCompleteEvent complete)
    {
        if (complete.Job.JobType != JobType.Spin || Module.IsGuided)
            return;
        Module.LocalRecoverySpinEnergyOnce();
        UISpinController.Shown?.ShowEnergyNumber(Module.SpinEnergyRefillAmount);
    }
}

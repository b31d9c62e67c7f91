namespace Dwellory;

/// <summary>A window of an activity: it counts down, closes once, and reports in the activity's name.</summary>
public abstract class ActivityWindow : UIWindow
{
    const float TipSeconds = 2;
    const string Over = "&key.UI_event_is_over";

    string run = "", clockPath = "";
    bool hasDeadline;

    protected abstract IActivity Activity { get; }

    /// <summary>What the timer counts down, in milliseconds.</summary>
    protected virtual long TimeLeft => (long)Activity.GetActivityLeftTime();

    /// <summary>The run that the window tells of goes on.</summary>
    protected bool IsSameRun => run == Activity.ActivityId;

    protected override bool IsDue => !hasDeadline || IsInTime;

    bool IsInTime => IsSameRun && Activity.IsActivityOpened() && TimeLeft > 0;

    /// <summary>What to say when the timer ends before the event does.</summary>
    protected virtual string EarlyEnd => Over;

    public static void TellOver() => Tell(Over);

    /// <summary>Lets a clock show <see cref="TimeLeft"/>, from now on. The window goes with the last second.</summary>
    protected void BindTimer(string path)
    {
        clockPath = path;
        this.Follow(UpdateTimer);
        EndWithRun();
    }

    public void UpdateTimer()
    {
        this.Part<LocalizeTextLabel>(clockPath + "/Background/TimerText").SetText(CountdownText.Of(TimeLeft));
        this.Part(clockPath).Active = TimeLeft > 0;
    }

    /// <summary>
    /// For a window without a timer that has nothing to offer after the event's end. One that is opened later was asked for all
    /// the same, and stays.
    /// </summary>
    protected void EndWithRun()
    {
        run = Activity.ActivityId;
        hasDeadline = IsInTime;
    }

    protected void BindClose(string path) => this.Bind(path, OnBtnClose);

    protected virtual void OnBtnClose() => Close();

    protected override void Dismiss()
    {
        var isEarly = IsSameRun && Activity.GetActivityLeftTime() > 0;
        OnBtnClose();
        Tell(isEarly ? EarlyEnd : Activity.HasNothingLeft ? "&key.UI_event_is_done" : Over);
    }

    protected void Report(OpsEventAction action, string data1 = "", string data2 = "", bool isAuto = false) =>
        Activity.SendBI(action, data1, data2, isAuto);

    /// <summary>Says shortly why a window has gone.</summary>
    internal static void Tell(string key) =>
        TipTextNoticeController.Show(LocalizationManager.Instance.GetLocalizedString(key), TipSeconds);
}

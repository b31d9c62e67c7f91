using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

namespace Dwellory;

/// <summary>A window of an activity: it counts down, closes once, and reports in the activity's name.</summary>
public abstract class ActivityWindow : UIWindow
{
    const float TipSeconds = 2;

    LocalizeTextLabel? timer;
    string timedRun = "";
    SecondTick tick;

    protected abstract IActivity Activity { get; }

    /// <summary>What the timer reads.</summary>
    protected virtual string TimeLeft => Activity.GetActivityLeftTimeString();

    public static void TellOver() =>
        TipTextNoticeController.Show(LocalizationManager.Instance.GetLocalizedString("&key.UI_event_is_over"), TipSeconds);

    /// <summary>Lets a label show <see cref="TimeLeft"/>, from now on. The window then goes when the server names the next run.</summary>
    protected void BindTimer(string path)
    {
        (timer, timedRun) = (this.Part<LocalizeTextLabel>(path), Activity.ActivityId);
        timer.SetText(TimeLeft);
    }

    protected void BindClose(string path) => this.Bind(path, OnBtnClose);

    protected virtual void OnBtnClose() => Close();

    protected void Report(OpsEventAction action, string data1 = "", string data2 = "", bool isAuto = false) =>
        Activity.SendBI(action, data1, data2, isAuto);

    /// <summary>In the window's first frame and then once a second.</summary>
    protected virtual void OnSecond() { }

    protected override void OnUpdate(float seconds)
    {
        if (timedRun != "" && timedRun != Activity.ActivityId)
        {
            Close();
            TellOver();
        }
        else if (tick.Passes(seconds))
        {
            timer?.SetText(TimeLeft);
            OnSecond();
        }
    }
}

/// <summary>Picks one frame a second, beginning with the first.</summary>
public struct SecondTick
{
    float TickTime;

    public bool Passes(float seconds)
    {
        if ((TickTime -= seconds) >= 0)
            return false;
        TickTime = 1;
        return true;
    }
}

/*
 * Init fills the board with the goal, the limit and the time, hands over the callback for closing
 * and starts a countdown of 3.95 seconds. The window closes when the countdown ends, or earlier by
 * a tap once the animation has sent its "close" event. Both ways lead through Finish.
 */
namespace Dwellory;

/// <summary>Tells what the level wants before it begins. It goes by itself, or with a tap once it has been seen.</summary>
public sealed class UICookingGameTargetController : UIWindow
{
    public const string Path = CookGameUIPath.GameTarget;

    const string Board = "UICookingGameTarget/TargetGroup/TargetGroup/BgImage/TargeteLayout/";
    const string Words = "UICookingGameTarget/TargetGroup/Words/";
    const float Seconds = 3.95f;

    Flow? closing;
    /// <summary>
    /// Init and Finish set it back to false, so a further tap during closing does nothing.
    /// </summary>
    bool canManuallyClose;

    protected override void PrivateAwake()
    {
        Node.GetOrAdd<TouchArea>().OnClick(this, OnPointerClick);
        Node.Get<Animator>()?.OnEvent(this, "close", close);
    }

    /// <param name="cb">Called once, when the window closes.</param>
    public void Init(LevelCollection levelCollection, Action? cb)
    {
        canManuallyClose = false;
        WhenClosed(cb);
        var level = levelCollection.CopyConfig;
        this.Part<Image>(Board + "RewardGroup/RewardImage").Sprite = LevelSigns.GoalOf(levelCollection);
        this.Part<LocalizeTextLabel>(Board + "RewardGroup/RewardText").SetText(level.LevelPassValue);
        LevelSigns.ShowLimit(this.Part(Board + "GameTargetGroup"), level, "GameLimit");
        // A TimeOut of 0 means that there is no such time: the whole group is hidden, whatever its
        // text says.
        this.Part(Board + "GameModeGroup").Active = level.TimeOut != 0;
        this.Part(Board + "GameModeGroup/GameModeTimer").Active = level.TimeOut != 0;
        this.Part<LocalizeTextLabel>(Board + "GameModeGroup/Seconds").SetText(level.TimeOut);
        this.Part(Board + "GameModeGroup/GameModeCustomerNum").Active = false;
        this.Part<LocalizeTextLabel>(Words + "Goal").SetText(LevelSigns.GoalTextOf(level));
        // A limit type other than 0 has its own text. With type 0 and a TimeOut the general
        // sentence about times is used; with both at 0 the line is hidden below, so the text
        // doesn't matter.
        this.Part<LocalizeTextLabel>(Words + "Limit").SetText(level.LevelFailType != 0
            ? LevelSigns.LimitTextOf(level)
            : LocalizationManager.Instance.GetLocalizedString("&key.UI_target_goal_times"));
        this.Part(Words + "Limit").Active = level.LevelFailType != 0 || level.TimeOut != 0;
        // Without this, the countdown of an earlier Init would go on: called again after 3
        // seconds, the window would close 0.95 seconds later.
        closing?.End();
        closing = Run(async () =>
        {
            await Wait.Seconds(Seconds);
            Finish();
        });
    }

    /// <summary>The window's motion tells that a tap may close it.</summary>
    public void close() => canManuallyClose = true;

    void OnPointerClick()
    {
        if (canManuallyClose)
            Finish();
    }

    void Finish()
    {
        canManuallyClose = false;
        CloseWindowWithinUIMgr(false);
    }
}

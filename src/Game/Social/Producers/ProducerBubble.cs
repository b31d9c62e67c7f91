namespace Dwellory;

/// <summary>The bubble over the friend tree or the candy maker: what waits there, or how long until something does.</summary>
public abstract class ProducerBubble : FollowTargetBase
{
    public const string Template = "UI/UICommon/UICommonBubbleNotice";

    Node bubble = null!, timerGroup = null!, numberGroup = null!;
    LocalizeTextLabel timer = null!, number = null!;
    Tween? coming;
    bool isShown = true;

    /// <summary>Which of the template's two pictures shows.</summary>
    protected abstract string Picture { get; }

    protected abstract bool IsUnlocked { get; }

    /// <summary>How many wait to be collected; null while the clock runs.</summary>
    protected abstract int? Waiting { get; }

    /// <summary>The time until the next refill; null when there is no clock.</summary>
    protected virtual string? TimeLeft => null;

    /// <summary>Seconds between <see cref="Show"/> and the bubble.</summary>
    protected virtual float Delay => 0;

    public virtual void ClickThis() { }

    protected override void OnCreated()
    {
        bubble = this.Part("UICommonBubbleNotice");
        (timerGroup, numberGroup) = (bubble.Part("TimerGroup"), bubble.Part("TargetObjectGroup"));
        (timer, number) = (timerGroup.Part<LocalizeTextLabel>("TimerText"), numberGroup.Part<LocalizeTextLabel>("NumberText"));
        foreach (var picture in (string[])["FriendImage", "CandyImage"])
            numberGroup.Part(picture).Active = picture == Picture;
        this.Bind("UICommonBubbleNotice", () =>
        {
            if (isShown && GameMain.App.WorldMgr.BuildUIMode == BuildUIMode.Normal)
                ClickThis();
        });
        this.Follow(UpdateStatus);
    }

    public void FollowTarget(Node target) => FollowTarget(Node, target);

    public void Show()
    {
        if (isShown)
            return;
        if (Delay > 0)
            coming ??= Tween.Later(Delay, Appear, ignoreTimeScale: true);
        else
            Appear();
    }

    public void Hide()
    {
        coming?.Kill();
        coming = null;
        if (isShown)
            this.Part<Animator>("").Trigger("UICommonBubbleNotice_disappear");
        isShown = false;
    }

    /// <summary>Shows the newest state. A hidden bubble keeps what it said until it shows again.</summary>
    public void UpdateStatus()
    {
        if (!isShown)
            return;
        bubble.Active = IsUnlocked && !GameMain.App.StoryMgr.IsRunning;
        numberGroup.Active = Waiting is not null;
        timerGroup.Active = Waiting is null;
        if (Waiting is { } count)
            number.SetText(count);
        else
            timer.SetText(TimeLeft);
    }

    /// <summary>The rest of a job in a format of <see cref="Utils.GetTimeString"/>; null when there is no such job.</summary>
    public static string? TimeOf(JobType job, string format) =>
        JobModule.Instance.GetJob(job) is { } known ? Utils.GetTimeString(format, (int)known.RemainingTime) : null;

    void Appear()
    {
        (isShown, coming) = (true, null);
        UpdateStatus();
        this.Part<Animator>("").Trigger("UICommonBubbleNotice_appear");
    }
}

public sealed class UIFriendTreeNoticeController : ProducerBubble
{
    protected override string Picture => "FriendImage";
    protected override bool IsUnlocked => FriendTreeModule.Instance.IsUnlock();
    protected override int? Waiting => FriendTreeModule.Instance.FriendTreeCoinsNum is > 0 and var coins ? coins : null;
    protected override string? TimeLeft => TimeOf(JobType.FriendTreeCoin, "%mm:%ss");

    [NotUsed] public void UpdateTime(BaseEvent? evt) => UpdateStatus();

    public override void ClickThis() => FriendTreeModule.Instance.Collect(fly: true);
}

public sealed class UICandyMakerNoticeController : ProducerBubble
{
    /// <summary>The time until the next batch.</summary>
    public static string? Countdown => TimeOf(JobType.Candy, "%hh:%mm:%ss");

    protected override string Picture => "CandyImage";
    protected override bool IsUnlocked => CandyMakerModule.Instance.EnableShow;
    protected override int? Waiting => CandyMakerModule.Instance.CurrentCandyMakerNum is > 0 and var candies ? candies : null;
    protected override string? TimeLeft => Countdown;
    protected override float Delay => 1;

    [NotUsed] public void JobUpdate(BaseEvent? evt) => UpdateStatus();
    [NotUsed] public void JobComplete(BaseEvent? evt) => UpdateStatus();

    public override void ClickThis() => CandyMakerModule.Instance.CheckCollect();
}

/// <summary>Shows over a building how many friend coins the player has.</summary>
[NotUsed]
public sealed class UIFriendCoinDepotNoticeController : ProducerBubble
{
    protected override string Picture => "FriendImage";
    protected override bool IsUnlocked => true;
    protected override int? Waiting => EffectManager.Instance.Landed(ConstDefine.RESOURCE_FRIEND_COIN_ID);

    public void BindBuilding(DecorationBuilding building)
    {
        if (building.TipTransform is { } tip)
            FollowTarget(tip);
    }
}

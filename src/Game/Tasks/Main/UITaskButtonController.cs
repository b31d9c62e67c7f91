/*
 * CheckGuide starts a wait when the button is enabled or an event asks for it, provided that the
 * configured building point exists and is unbuilt. When the wait ends, ShowGuideHand checks the
 * conditions again and places the hand. StopGuide ends both wait and hand; a click, disabling the
 * button, a hiding event, or a guide or story that starts while the hand is up all lead there.
 */
using System.Numerics;

namespace Dwellory;

/// <summary>The main screen's task button. While the player is new and idle, a hand points at it.</summary>
public sealed class UITaskButtonController : Component
{
    static readonly Vector2 handPlace = new(-50, 90), handSwing = new(30, -40);

    Flow? waiting;
    Node? hand;

    static bool IsPlayerLed => GameMain.App.WorldGuideMgr.IsRunning || GameMain.App.StoryMgr.IsRunning;

    protected override void OnCreated()
    {
        this.Bind("ButtonBg", OnTaskClicked);
        this.Part<RedPointController>("TaskFinishState").SetData("task");
        this.Listen<TaskButtonGuideEvent>(CheckTaskButtonGuide);
    }

    protected override void OnEnabled() => CheckGuide();
    protected override void OnDisabled() => StopGuide();

    public void OnTaskClicked()
    {
        StopGuide();
        UIManager.Instance.OpenWindow<UITaskController>();
    }

    public void CheckTaskButtonGuide(TaskButtonGuideEvent wish)
    {
        if (wish.ShowGuide)
            CheckGuide();
        else
            StopGuide();
    }

    public void CheckGuide()
    {
        // A running wait or a visible hand blocks a second one, so repeated calls do no harm.
        if (waiting is { IsDone: false } || hand is not null || !IsAwake || IsPlayerLed)
            return;
        // An unknown point gives null, which doesn't match, so no hand comes then either.
        if (GameMain.App.DecorationMgr.FindBuildingPoint(Config.Common.GlobalConfig.MainUINewbieGuide) is { HasBuilding: false })
            waiting = Run(WaitForIdleness);
    }

    async Task WaitForIdleness()
    {
        var due = Time.Now + Config.Common.GlobalConfig.MainUINewbieGuideTime;
        // A guide or story ends the wait early, and ShowGuideHand then returns without a hand. The
        // next try needs a new CheckGuide.
        await Wait.Until(() => Time.Now > due || IsPlayerLed);
        ShowGuideHand();
    }

    public void ShowGuideHand()
    {
        // Asked again because the state may have changed during the wait.
        if (hand is not null || !IsAwake || IsPlayerLed)
            return;
        var arrow = GuideArrow.Create(Node);
        hand = arrow.Node;
        var place = Node.WithRect().Area.Center + handPlace;
        hand.Move(place.X, place.Y);
        arrow.fingerImg.Rotation = -180;
        // The hand swings between place and place + (30, -40): with the centre at (0, 0), from
        // (-50, 90) to (-20, 50) and back.
        hand.MoveTo(place + handSwing, 0.6f).With(Ease.Linear).Loop(yoyo: true);
    }

    // One hand at a time: a guide or a story that begins later takes over.
    protected override void OnUpdate(float seconds)
    {
        if (hand is not null && IsPlayerLed)
            StopGuide();
    }

    public void StopGuide()
    {
        waiting?.End();
        // Clearing both fields lets a later CheckGuide start afresh.
        waiting = null;
        DestoryGuideArrowObj();
    }

    public void DestoryGuideArrowObj()
    {
        hand?.Destroy();
        hand = null;
    }

    /// <summary>For the button's clips: ends the wait that covered them.</summary>
    [NotUsed] public void StartAnim() => WaitingManager.Instance.CloseWindow();
}

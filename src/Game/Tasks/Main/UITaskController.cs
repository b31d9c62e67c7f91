using System.Numerics;

namespace Dwellory;

/// <summary>The task window: the main tasks, the daily task, and the gift box in which either shows what it has paid.</summary>
public sealed class UITaskController : UIWindow
{
    public const string Path = "UITask/UITask";

    /// <summary>The values of <see cref="BoxButtonState"/>.</summary>
    public const int MainLineBox = 1, DailyBox = 2;

    const float SecondsOfFlight = 2.1f;

    MainTaskController mainTasks = null!;
    DailyTaskController dailyTask = null!;
    List<UITaskRewardItemUIController> slots = [];
    Node box = null!;
    List<Proceeds> inBox = [];

    /// <summary>Lets the counters have what has not flown out of the box.</summary>
    Action? boxIsEmpty;

    /// <summary>Who has filled the box.</summary>
    public int BoxButtonState { get; set; } = MainLineBox;

    public bool IsFlyingReward => slots.Exists(static slot => slot.FlyRewarding);

    static MainTaskManager Tasks => GameMain.App.MainTaskManager;

    /// <summary>Opens the bubble that tells what a box will hold.</summary>
    public static void ShowContent(Node boxButton, string rewards)
    {
        var at = UIRoot.Instance.mUICamera.WorldToScreen(boxButton.WorldPosition) - new Vector2(0, 10);
        UIManager.Instance.OpenWindow<TipRewardBubbleController>()?.SetData(at.X, at.Y, rewards);
    }

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        this.Bind("UITask/BGUI/TopGroup/CloseButton", OnCloseClicked);
        this.Bind("Task_Open/ButtonGroup/OkayButton", OnBoxRewardClicked);
        this.ListenWhileShown<TaskUICloseEvent>(_ => OnClose());
        this.AllowGuide(GoMainTaskForGuide);
        this.AllowGuide(OnGuideBtnTodo);
        dailyTask = new(this, this.Part("UITask/BGUI/TaskGroup/DailyTaskCell"));
        mainTasks = new(this, this.Part("UITask/BGUI/TaskGroup/MainTaskCell"));
        box = this.Part("Task_Open");
        slots = [.. box.Numbered("Reward_Ui/Reward").Select(static slot => slot.GetOrAdd<UITaskRewardItemUIController>())];
        if (DeviceHelper.IsTablet)
            this.Part("UITask/BGUI").SetScale(0.85f);
        this.Part<Animator>("").Speed = 1.5f;
    }

    protected override void OnOpenWindow(object[] objs)
    {
        box.Active = false;
        RefreshState();
        mainTasks.OnOpenWindow();
        EventDispatcher.Instance.DispatchEvent(new TaskButtonGuideEvent(false));
    }

    public void RefreshState()
    {
        mainTasks.RefreshState();
        dailyTask.OnOpenWindow();
    }

    /// <param name="index">The row, counted from 1.</param>
    public void GoMainTaskForGuide(int index) => mainTasks.GoTaskForGuide(index);

    public void OnGuideBtnTodo() => dailyTask.OnBtnClaimSubReward();

    // ---- the gift box

    /// <summary>Tells of a box that is paid. It stands in the save until the player has seen that box and put it away.</summary>
    public static RewardDue WordOf(IEnumerable<Proceeds> rewards) => new([.. rewards], Reason: null, Title: "&key.UI_task_title");

    /// <summary>Puts rewards into the box. It has room for three.</summary>
    public void SetRewardListData(List<Proceeds> rewards)
    {
        inBox = rewards;
        ResetBoxUiState();
        boxIsEmpty = EffectManager.Instance.Expect(rewards);
        foreach (var (slot, reward) in slots.Zip(rewards)
            .Where(static pair => Config.Common.GetResourceConfig(pair.Second.m_ResourceId) is not null))
        {
            slot.Node.Active = true;
            slot.Show(reward);
        }
    }

    /// <summary>Empties the box. What has not flown is on the counters at once.</summary>
    public void ResetBoxUiState()
    {
        foreach (var slot in slots)
        {
            slot.Clear();
            slot.Node.Active = false;
        }
        boxIsEmpty?.Invoke();
        boxIsEmpty = null;
    }

    /// <summary>Lets the filled box burst open.</summary>
    public void OpenBox()
    {
        box.Active = true;
        var gift = box.Part<Figure>("Box");
        gift.Skin = BoxButtonState == MainLineBox ? "main" : "daily";
        gift.Restart(loop: false);
        var animator = box.Part<Animator>("");
        animator.OnEvent(this, "Burst", static () => AudioManager.PlaySound("sfx_visit_lootbox"));
        animator.Play("Task_Open_" + BoxButtonState);
    }

    public void FlyReward()
    {
        foreach (var slot in slots)
            slot.FlyReward();
    }

    public void OnBoxRewardClicked()
    {
        Dues.Remove(WordOf(inBox));
        FlyReward();
        if (BoxButtonState != MainLineBox)
        {
            box.Active = false;
            dailyTask.Refresh(isRunPlayAnim: true);
            return;
        }
        // The box fades with the window, which would flash up behind it otherwise.
        OnClose();
        GameMain.App.WorldGuideBIMgr.SendBIOnce(GameEventType.GameEventFteTaskRewardClaim);
    }

    // ---- closing

    public void OnCloseClicked() => OnClose();

    public void OnClose() => CloseWindowWithinUIMgr(false);

    // However the window closes, a build that has waited for the box goes on: at once, or when the rewards have arrived.
    protected override void OnCloseWindow(bool destroy)
    {
        EndFlows();
        var isFlying = IsFlyingReward;
        ResetBoxUiState();
        if (!isFlying)
            Tasks.ReleaseParkedBuild();
        else if (Tasks.ButtonAnimationEndCallback is not null)
            ReleaseAfterFlight(Tasks);
    }

    static void ReleaseAfterFlight(MainTaskManager tasks)
    {
        WaitingManager.Instance.OpenWindow(timeOut: 3, delayTime: 4);
        Tween.Later(SecondsOfFlight, ignoreTimeScale: true, action: () =>
        {
            tasks.ReleaseParkedBuild();
            WaitingManager.Instance.CloseWindow();
            EventDispatcher.Instance.DispatchEvent(new StoryCommonTriggerEvent(StoryTriggerType.TASKLINE_REWARD));
        });
    }
}

/// <summary>One of the three rewards of the gift box.</summary>
public sealed class UITaskRewardItemUIController() : RewardView("Image", "Text", AmountStyle.Plain)
{
    [NotUsed] public void SetRewardData(Proceeds proceeds) => Show(proceeds);
    [NotUsed] public void ResetBoxRewardUi() => Clear();
}

namespace Dwellory;

/// <summary>Announces a new task on the main screen. Its clip says when a tap may break it off and when it is over.</summary>
public sealed class UITaskNoticeController : Component
{
    public const string Template = "UI/UITask/UITaskNotice";

    const int DinerTask = 200001;
    const float AboveShelf = 210;

    Action<bool>? onEnd;
    bool isLeaving, isAboveShelf;

    public bool AllowQuickClose { get; private set; }

    static string Clip => GameMain.App.WorldMgr.BuildUIMode == BuildUIMode.ShowBuildPoint ? "UITaskNotice_3" : "UITaskNotice_2";

    Animator Animator => this.Part<Animator>("");

    /// <summary>Writes a new task on a notice.</summary>
    public static void Describe(Node notice, TaskConfig task)
    {
        notice.Part("TaskState/NewState").Active = true;
        notice.Part("TaskState/FinishState").Active = false;
        MainTaskCellController.Describe(notice.Part("MainTask/MainTaskState"), task);
    }

    /// <param name="completeCallback">Runs once; true when the notice was broken off.</param>
    public void Notice(TaskConfig config, Action<bool>? completeCallback)
    {
        onEnd = completeCallback;
        Node.Add<HiddenWhenCovered>();
        Describe(Node, config);
        Animator.OnEvent(this, nameof(Taskappear), Taskappear);
        Animator.OnEvent(this, nameof(TaskEndStart), TaskEndStart);
        Animator.OnEvent(this, nameof(TaskEnd), TaskEnd);
        LeaveShelfFree();
        Animator.Play(Clip);
        AudioManager.PlaySound("sfx_order_show");
        if (config.Id == DinerTask)
            GameMain.App.WorldGuideBIMgr.SendBIOnce(GameEventType.GameEventFteRestaurant1Task);
    }

    /// <summary>Rises when the task button is away and the cards with their price lie where the notice would.</summary>
    void LeaveShelfFree()
    {
        if (isAboveShelf || GameMain.App.WorldMgr.BuildUIMode != BuildUIMode.Decoration)
            return;
        isAboveShelf = true;
        Node.Position += new System.Numerics.Vector3(0, AboveShelf, 0);
        Node.FindDeep("Tail")?.Active = false;
    }

    public void Taskappear() => AllowQuickClose = true;
    public void TaskEndStart() => AllowQuickClose = false;

    public void TaskEnd()
    {
        Finish(isBreak: false);
        Node.Destroy();
    }

    // Any touch counts, one on the notice too.
    protected override void OnUpdate(float seconds)
    {
        if (Pointer.WentDown)
            QuickClose();
        LeaveShelfFree();
    }

    public void QuickClose()
    {
        if (!AllowQuickClose || isLeaving)
            return;
        isLeaving = true;
        var isBoxNext = GameMain.App.MainTaskManager.CurTaskLineIsOnFinish();
        Animator.Play(Clip + "_disappear");
        Finish(isBreak: true);
        if (isBoxNext)
            Node.Destroy();
    }

    protected override void OnDisabled()
    {
        Finish(isBreak: true);
        Node.Destroy();
    }

    void Finish(bool isBreak)
    {
        var callback = onEnd;
        onEnd = null;
        callback?.Invoke(isBreak);
    }
}

/// <summary>The same notice inside a story, where it stays until the player goes on.</summary>
public sealed class UITaskNoticeComponent : Component
{
    public void SetData(int taskId)
    {
        if (GameMain.App.MainTaskManager.GetOneTaskConfig(taskId) is { } task)
            Notice(task);
        else
            Log.Error("Task Config nor found , task id : " + taskId);
        var animator = this.Part<Animator>("");
        animator.OnEvent(this, nameof(TaskEnd), TaskEnd);
        animator.Play("UITaskNotice_1");
    }

    public void Notice(TaskConfig config) => UITaskNoticeController.Describe(Node, config);

    public void Disappear() => this.Part<Animator>("").Play("UITaskNotice_1_disappear");

    public void TaskEnd() => Node.Destroy();
}

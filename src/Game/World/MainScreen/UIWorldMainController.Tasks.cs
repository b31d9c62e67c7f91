namespace Dwellory;

/// <summary>The task button, and the notices of main tasks that begin, one after the other.</summary>
public sealed partial class UIWorldMainController
{
    readonly Queue<int> noticeTaskIds = new();
    Node taskNoticeNode = null!;
    bool inNoticeTask;

    public UITaskButtonController UITaskButtonController { get; private set; } = null!;

    void BindTasks()
    {
        UITaskButtonController = this.Part<UITaskButtonController>("MainGroup/TaskButton");
        taskNoticeNode = this.Part("Task");
        this.AllowGuide(OnBtnTask);
        this.ListenWhileShown<TaskStartEvent>(OnStartMainTask);
    }

    public void OnBtnTask() => UITaskButtonController.OnTaskClicked();

    [NotUsed] public void OnFinishMainTaskBuildEvent(BaseEvent? evt) { }

    public void OnStartMainTask(TaskStartEvent started)
    {
        noticeTaskIds.Enqueue(started.TaskId);
        if (!inNoticeTask)
            OnNextTaskNotice(isBreak: false);
    }

    /// <param name="isBreak">The player has tapped the last notice away, and with it those that wait.</param>
    void OnNextTaskNotice(bool isBreak)
    {
        var tasks = GameMain.App.MainTaskManager;
        // A guide that is about to show the list would cover the notices with its mask.
        inNoticeTask = !isBreak && noticeTaskIds.Count > 0 && !GameMain.App.WorldGuideMgr.LeadsToTasks;
        if (!inNoticeTask)
        {
            noticeTaskIds.Clear();
            Run(OpenFullLine);
        }
        else if (tasks.GetOneTaskConfig(noticeTaskIds.Dequeue()) is { } task
            && ResourcesManager.Instance.LoadResource<Template>(UITaskNoticeController.Template) is { } notice)
            notice.Create(taskNoticeNode).Add<UITaskNoticeController>().Notice(task, OnNextTaskNotice);
        else
            OnNextTaskNotice(isBreak: false);
    }

    /// <summary>The apple cart fills a line, and its guide ends in the tree's window: that is read to the end first.</summary>
    static async Task OpenFullLine()
    {
        while (UIManager.Instance.GetOpenWindow<UIFriendTreeController>() is not null)
            await Wait.Frame;
        GameMain.App.MainTaskManager.OpenTaskWindow(check: true);
    }

    void DropTaskNotices()
    {
        noticeTaskIds.Clear();
        inNoticeTask = false;
        taskNoticeNode.DestroyChildren();
    }
}

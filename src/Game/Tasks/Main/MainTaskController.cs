/*
 * The constructor builds the rows once, and RefreshState fills them from MainTaskManager after
 * bringing the task states up to date. On opening, AutoReward checks for a full, unpaid line and
 * starts PlayMainTask, which pays it at once and only then plays the bar, the gift and the box.
 * The box itself belongs to the window, which takes the rewards through SetRewardListData and
 * shows them in OpenBox.
 */
namespace Dwellory;

/// <summary>The main half of the task window: the tasks in progress, and the line's bar with its gift.</summary>
public sealed class MainTaskController
{
    const int Rows = 3;

    readonly UITaskController window;
    readonly List<MainTaskCellController> rows = [];
    readonly Node allDone, content, picture, gift;
    readonly Slider bar;
    readonly QZSlider progress;
    readonly OtherLooks looks;

    public MainTaskController(UITaskController window, Node root)
    {
        this.window = window;
        allDone = root.Part("AllMainTaskFinishState");
        looks = new(window, allDone.Part("Looks"));
        content = root.Part("MainContentGroup");
        picture = root.Part("Picture");
        bar = content.Part<Slider>("TaskGiftScheduleGroup/TaskSlider");
        gift = window.Bind(content.Part<Button>("TaskGiftScheduleGroup/TaskBoxButton"), OnRewardClicked).Node;
        progress = root.GetOrAdd<QZSlider>();
        progress.InitData(bar, bar.Part<LocalizeTextLabel>("ScheduleText"), percentText: false);

        var list = content.Part("MainTaskListGroup/MainTaskList");
        // A pooled window still has the rows of its last controller, and guides find a row by its name.
        foreach (var old in list.Children.ToArray())
            old.DestroyNow();
        var template = ResourcesManager.Instance.LoadResource<Template>("UI/UITask/MainTaskCell");
        // A template that is missing or creates nothing ends the loop, leaving fewer rows. Names
        // count from 0: MainTaskCell0 to MainTaskCell2.
        while (rows.Count < Rows && template?.Create(list) is { } row)
        {
            row.Name = "MainTaskCell" + rows.Count;
            rows.Add(new(window, row));
        }
    }

    static MainTaskManager Tasks => GameMain.App.MainTaskManager;

    public void RefreshState()
    {
        // Comes first, since the finished check, the rows and the bar below read what it updates.
        Tasks.RefreshTaskState();
        allDone.Active = Tasks.IsFinishAllTask();
        content.Active = !allDone.Active;
        (picture.Part("House").Active, picture.Part("Finished").Active) = (!allDone.Active, allDone.Active);
        if (allDone.Active)
            looks.Show(allDone.Part<LocalizeTextLabel>("Words"));
        foreach (var (i, row) in rows.Index())
        {
            // Tasks in progress beyond the last row are not shown, and rows without a task are
            // hidden.
            row.SetVisible(i < Tasks.DoingTaskList.Count);
            if (i < Tasks.DoingTaskList.Count)
                row.Refresh(Tasks.DoingTaskList[i]);
        }
        // The count leaves out the tasks that filled earlier lines: with 7 tasks done and 5 needed
        // by the lines before, the bar shows 2.
        progress.SetSliderValue(Tasks.GetTaskLineFinishCount(), Tasks.GetOneTaskLineConfig()?.Num ?? 0, 0);
    }

    public void OnOpenWindow()
    {
        // PlayMainTask leaves the gift hidden, so each opening has to bring it back.
        gift.Active = true;
        gift.Part<Animator>("").Play("UITaskBoxButton_normal");
        AutoReward();
    }

    /// <summary>Pays a full line and opens its box.</summary>
    public void AutoReward()
    {
        if (!Tasks.CurTaskLineIsOnFinish() || Tasks.GetOneTaskLineConfig() is not { } line)
            return;
        WaitingManager.Instance.OpenWindow(timeOut: 3, delayTime: 4);
        window.Run(() => PlayMainTask(line));
    }

    /// <summary>
    /// The line is passed in because paying raises FinishTaskLineNum, after which
    /// GetOneTaskLineConfig may give the next line.
    /// </summary>
    async Task PlayMainTask(TaskLineConfig line)
    {
        var rewards = UserDataMoudule.Useful(line.rewards);
        // Noting the box and paying it both happen before the first await. If the window closes
        // during the animation, the reward is already granted and the note still tells of the
        // unseen box.
        Dues.Add(UITaskController.WordOf(rewards));
        Tasks.GetTaskLineReward(dispatchEvent: false);
        window.SetRewardListData(rewards);
        // Selects the box's skin and clip in OpenBox, and makes the window close once the reward
        // is taken.
        window.BoxButtonState = UITaskController.MainLineBox;
        // The bar is set back one task so that the last step can be seen: for a line of 5 it goes
        // from 4 to 5.
        progress.SetSliderValue(line.Num - 1, line.Num, 0);
        await Wait.Seconds(1);

        progress.SetSliderValue(line.Num, line.Num, 1);
        _ = bar.Part<Animator>("").Play("UITaskSlider_Light");
        AudioManager.PlaySound("sfx_home_add_exp");
        await Wait.Seconds(1);

        _ = gift.Part<Animator>("").Play("UITaskBoxButton_Loop");
        await Wait.Seconds(0.5);

        gift.Active = false;
        window.OpenBox();
    }

    public void OnRewardClicked()
    {
        // Only shows what the current line holds; paying is left to AutoReward.
        if (!Tasks.IsFinishAllTask() && Tasks.GetOneTaskLineConfig() is { } line)
            UITaskController.ShowContent(gift, line.rewards);
    }

    /// <param name="index">The row, counted from 1.</param>
    public void GoTaskForGuide(int index) => rows.ElementAtOrDefault(index - 1)?.OnToDoClicked();
}

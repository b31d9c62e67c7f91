namespace Dwellory;

/// <summary>A row of the task window: a task in progress and the way to its building point.</summary>
public sealed class MainTaskCellController
{
    const int BuildTask = 1;

    readonly Node root;
    TaskConfig? task;

    public MainTaskCellController(UITaskController window, Node root)
    {
        this.root = root;
        window.Bind(root.Part<Button>("MainTaskCell/ToDoButton"), OnToDoClicked);
    }

    /// <summary>Writes a task on a card, be it a row or a notice.</summary>
    public static void Describe(Node card, TaskConfig task)
    {
        card.Part<LocalizeTextLabel>("TaskDescriptionText").SetTerm(task.Name);
        card.Part<Image>("TaskCircleImage/TaskContentImage").Sprite = Icons.OfBuilding(task.TaskIcon);
    }

    public void Refresh(int taskId) => Describe(root.Part("MainTaskCell"), task = Config.Tasks.TaskDict[taskId]);

    public void SetVisible(bool visible)
    {
        root.Active = visible;
        if (!visible)
            task = null;
    }

    public void OnToDoClicked()
    {
        if (task is { Type: BuildTask, Para: var pointId })
            GoTo(pointId);
    }

    /// <summary>Leads from the task window to the shelf of a building point.</summary>
    /// <param name="buildingId">The building whose card is chosen first; -1 for the one that stands.</param>
    public static void GoTo(int pointId, int buildingId = -1)
    {
        EventDispatcher.Instance.DispatchEvent(new TaskUICloseEvent());
        GameMain.App.DecorationMgr.CurrentWorld?.FocusBuildingPoint(pointId, () =>
        {
            GameMain.App.WorldMgr.SwitchBuildUIMode(BuildUIMode.Decoration, defaultShowBuildingId: buildingId);
            EventDispatcher.Instance.DispatchEvent(new SelectBuildingPointEvent(pointId, true));
        });
    }
}

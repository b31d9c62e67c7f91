/*
 * Holds the main tasks, their lines, the daily tasks and the daily bonus, all taken from one
 * table. InitConfigs passes Read on as a callback, and Read fills the properties from the file it
 * is given.
 */
namespace Dwellory.Tables;

/// <summary>The main tasks with their lines, and the tasks for each day.</summary>
public sealed class TaskConfigManager(GameTables tables)
{
    public const string Path = "Configs/TaskConfig/task";

    public List<TaskLineConfig> TaskLineList { get; private set; } = [];
    public Dictionary<int, TaskLineConfig> TaskLineDic { get; private set; } = [];
    public List<TaskConfig> TaskList { get; private set; } = [];
    public Dictionary<int, TaskConfig> TaskDict { get; private set; } = [];
    public Dictionary<int, DailyTaskConfig> DailyTaskDict { get; private set; } = [];
    public Dictionary<int, DailyTaskBonusConfig> DailyTaskBonusConfig { get; private set; } = [];

    public void InitConfigs() => tables.ReadReplaceable(Path, "task", Read);

    void Read(TableFile file)
    {
        var lines = file.Rows<TaskLineConfig>(ConfigConst.C_TaskLineTableName);
        var tasks = file.Rows<TaskConfig>(ConfigConst.C_TaskTableName);
        var daily = file.Rows<DailyTaskConfig>(ConfigConst.C_DailyTaskTableName);
        var bonus = file.Rows<DailyTaskBonusConfig>(ConfigConst.C_DailyTaskBonusTableName);

        // "3#7" becomes [3, 7], and an empty text an empty list. An entry that is no whole number
        // throws here, before the first property is set, so the earlier tables then stay in place
        // together.
        foreach (var task in tasks)
        {
            task.PreviousTaskIdList = PackedText.Numbers(task.PreviousTaskIds);
            // From here on only the list holds the ids; parsing the same row again would empty it.
            task.PreviousTaskIds = "";
        }

        TaskLineList = lines;
        TaskLineDic = lines.ByKey(l => l.Id);
        TaskList = tasks;
        TaskDict = tasks.ByKey(t => t.Id);
        DailyTaskDict = daily.ByKey(t => t.Id);
        DailyTaskBonusConfig = bonus.ByKey(b => b.Id);
    }
}

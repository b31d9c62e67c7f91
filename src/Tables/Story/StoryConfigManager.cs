/*
 * Reads the steps of stories and their speakers from one table file into two dictionaries, keyed
 * by Id and by Npc. Both are empty until InitConfigs has run, and stay unchanged when opening
 * yields no file.
 */
namespace Dwellory.Tables;

/// <summary>The stories and those who speak in them.</summary>
public sealed class StoryConfigManager(GameTables tables)
{
    public const string Path = "Configs/StoryConfig/story";

    public Dictionary<int, StoryConfig> StoryConfigDict { get; private set; } = [];
    public Dictionary<string, StoryNpcConfig> StoryNpcConfigDict { get; private set; } = [];

    public void InitConfigs()
    {
        using var file = TableFile.Open(tables.Texts, Path, "story");
        if (file == null)
            return;

        StoryConfigDict = file.Rows<StoryConfig>(ConfigConst.C_StoryTableName).ByKey(step => step.Id);
        StoryNpcConfigDict = file.Rows<StoryNpcConfig>(ConfigConst.C_StoryNpcTableName).ByKey(npc => npc.Npc);
    }

    /// <summary>
    /// Null when no step has this id.
    /// </summary>
    public StoryConfig? GetStoryConfig(int id) => StoryConfigDict.GetValueOrDefault(id);
}

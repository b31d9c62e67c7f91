/*
 * Loads three tables from one file that say how an old save is carried over; the lists are empty
 * until InitConfigs has run.
 */
namespace Dwellory.Tables;

/// <summary>What becomes of the things in an old save.</summary>
public sealed class ConvertProfileConfigManager(GameTables tables)
{
    public const string Path = "Configs/CommonConfig/convertprofile";

    public List<FragmentConvertConfig> FragmentConvertConfigs { get; private set; } = [];
    public List<BuildingConvertConfig> BuildingConvertConfigs { get; private set; } = [];
    public List<CheckPointConfig> CheckPointConfigs { get; private set; } = [];

    public void InitConfigs()
    {
        using var file = TableFile.Open(tables.Texts, Path, "convertprofile");
        // Without the file the lists stay as they were: empty at first, later the rows of an
        // earlier load.
        if (file == null)
            return;

        FragmentConvertConfigs = file.Rows<FragmentConvertConfig>(ConfigConst.C_ConvertFragmentTableName);
        BuildingConvertConfigs = file.Rows<BuildingConvertConfig>(ConfigConst.C_ConvertBuildingTableName);
        CheckPointConfigs = file.Rows<CheckPointConfig>(ConfigConst.C_CheckPointTableName);
    }
}

/*
 * Loads the rows of the wheel and of its guided variant from two table files and answers lookups
 * in them. Both managers start with empty lists, so InitConfigs or ReadData has to run before a
 * lookup can find anything. When opening yields no file, the lists stay as they were.
 */
namespace Dwellory.Tables;

/// <summary>The rewards of the wheel.</summary>
public sealed class SpinConfigManager(GameTables tables)
{
    public const string Path = "Configs/SpinConfig/spin";

    public List<SpinRewardConfig> spinList { get; private set; } = [];

    public void InitConfigs()
    {
        using var file = TableFile.Open(tables.Texts, Path, "game");
        if (file != null)
            spinList = file.Rows<SpinRewardConfig>(ConfigConst.C_SpinTableName);
    }

    /// <summary>
    /// Null when no row has this id; of several rows with the same id, the first in the list wins.
    /// </summary>
    public SpinRewardConfig? GetRewardItem(int id) => spinList.Find(s => s.Spinid == id);
}

/// <summary>The two guided wheels and the visit that ends them.</summary>
public sealed class SpinGuideConfigManager(GameTables tables)
{
    public const string Path = "Configs/GuideConfig/spinguide";

    public List<SpinGuideRewardItem> GuideSpin100 { get; private set; } = [];
    public List<SpinGuideRewardItem> GuideSpin101 { get; private set; } = [];
    public List<SpinGuideBoxItem> GuideSpinVisit { get; private set; } = [];
    public List<SpinGuideResult> GuideSpinResult { get; private set; } = [];

    public void ReadData()
    {
        using var file = TableFile.Open(tables.Texts, Path, "spinguide");
        if (file == null)
            return;

        GuideSpin100 = file.Rows<SpinGuideRewardItem>("spin_100");
        GuideSpin101 = file.Rows<SpinGuideRewardItem>("spin_101");
        GuideSpinVisit = file.Rows<SpinGuideBoxItem>("box_list");
        GuideSpinResult = file.Rows<SpinGuideResult>("result");
    }

    /// <summary>Where guided wheel 1 or 2 stops the next time; 0 when its guide is over.</summary>
    public int GetRewardId(int spinIndex, int time) => ResultsOf(spinIndex).ElementAtOrDefault(time);

    /// <summary>How often a guided wheel turns.</summary>
    public int GetSpinGuideMaxNum(int spinIndex) => ResultsOf(spinIndex).Count;

    /// <summary>
    /// SpinName is text, so the index is compared as "1" or "2". With the results [3, 5],
    /// GetRewardId gives 3 for time 0, 5 for time 1 and 0 from time 2 on. An unknown wheel gets an
    /// empty list, hence 0 from both callers.
    /// </summary>
    List<int> ResultsOf(int spinIndex)
    {
        var name = spinIndex.ToString();
        return GuideSpinResult.Find(r => r.SpinName == name)?.ResultList ?? [];
    }
}

namespace Dwellory;

/// <summary>Who comes to eat, and what each of them can do.</summary>
public static class AvatarConfig
{
    static readonly List<string> bag = [];

    public static IReadOnlyList<string> Names => NPCConfigManager.AllNames;

    public static Dictionary<string, AvatarJsonData> Datas { get; } = [];

    /// <summary>Prepares the figures of the character tables.</summary>
    public static void Init()
    {
        ResetRandomNames();
        foreach (var name in Names)
            Datas[name] = new AvatarJsonData(Config.Npcs.NPCActionConfigsMap.GetValueOrDefault(name, []), 0, 0, 0);
    }

    public static AvatarJsonData GetConfig(string name) => Datas[name];

    /// <summary>Draws who comes next. Nobody comes a second time before everybody had a turn.</summary>
    public static string RandomGetName(IReadOnlyCollection<string>? blackList)
    {
        // One full bag holds everybody who may come. If nobody may, somebody comes all the same.
        for (var left = bag.Count + Names.Count; ; left--)
        {
            if (bag.Count == 0)
                bag.AddRange(Names.Mixed());
            var name = bag[0];
            bag.RemoveAt(0);
            if (blackList?.Contains(name) != true || left <= 1)
                return name;
            DebugUtil.Log("Passed over the figure " + name);
        }
    }

    public static void ResetRandomNames() => bag.Clear();
}

/// <summary>The measures and actions of a figure.</summary>
public sealed record AvatarJsonData(List<ActionConfig> JsonData, float Width, float Height, float HeadMarginHeight);

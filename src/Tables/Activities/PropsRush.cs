using System.Text.Json.Serialization;

namespace Dwellory.Tables;

/// <summary>The prop rush: one row for each day of a cycle, the first with id 0.</summary>
public sealed class PropsRushConfigManager() : ServerConfig<PropsRushConfig>("PropsRushConfigManager activity config error!", "config")
{
    public List<PropsRushConfig> PropRushConfigs => Rows;

    public PropsRushConfig? GetPropsRushConfig(int dayNum)
    {
        if (Rows.Count == 0)
        {
            TableLog.Debug("PropsRushConfigManager::GetPropsRushConfig error!");
            return null;
        }

        var row = Rows.Find(r => r.Id == dayNum % Rows.Count);
        row?.ParseData();
        return row;
    }
}

/// <summary>One day of the prop rush. Its sections stand in two texts of the same length: what to collect, and what that brings.</summary>
public sealed class PropsRushConfig
{
    public int Id { get; set; }
    public List<int> OpenType { get; set; } = [];
    public List<int> OpenTypeParam { get; set; } = [];
    public string PropsTarget { get; set; } = "";
    public string RewardList { get; set; } = "";

    [JsonIgnore] public bool IsInited { get; private set; }
    [JsonIgnore] public Dictionary<int, Proceeds> m_SectionPropsDict { get; private set; } = [];
    [JsonIgnore] public Dictionary<int, Proceeds> m_SectionRewardDict { get; private set; } = [];
    [JsonIgnore] public int MaxSection => m_SectionPropsDict.Count;

    /// <summary>Reads both texts, once. A row with a fault in either has no sections.</summary>
    public void ParseData()
    {
        if (IsInited)
            return;

        if (PropsTarget == "" || RewardList == "")
            TableLog.Debug("### PropsRushConfig Error 1 ###");
        else if (Sections(PropsTarget) is not { } props)
            TableLog.Debug("### PropsRushConfig Error 2 ###");
        else if (Sections(RewardList) is not { } rewards)
            TableLog.Debug("### PropsRushConfig Error 3 ###");
        else
            (m_SectionPropsDict, m_SectionRewardDict, IsInited) = (props, rewards, true);
    }

    public Proceeds? GetSectionProps(int sectionId) => m_SectionPropsDict.GetValueOrDefault(sectionId);
    public Proceeds? GetSectionReward(int sectionId) => m_SectionRewardDict.GetValueOrDefault(sectionId);
    public Proceeds? GetLastReward() => GetSectionReward(m_SectionRewardDict.Count - 1);

    static Dictionary<int, Proceeds>? Sections(string text)
    {
        Dictionary<int, Proceeds> sections = [];
        foreach (var entry in text.Split('#'))
        {
            if (Proceeds.ParseLine(entry) is not { } line)
                return null;
            sections[sections.Count] = line;
        }
        return sections;
    }
}

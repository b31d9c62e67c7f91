namespace Dwellory;

/// <summary>What the latest cooking level left to say. Each piece of news is read once.</summary>
public sealed partial class WorldManager
{
    bool m_isLastLevelSuccess, m_isDoubleCoin, m_isFinishLevelJustNow;

    /// <summary>For the makers: levels play by themselves.</summary>
    public bool AutoLevel { get; set; }

    public bool IsLastLevelSuccess { get => ReadOnce(ref m_isLastLevelSuccess); set => m_isLastLevelSuccess = value; }

    /// <summary>A video has doubled the reward.</summary>
    public bool IsDoubleCoin { get => ReadOnce(ref m_isDoubleCoin); set => m_isDoubleCoin = value; }

    public bool IsFinishLevelJustNow { get => ReadOnce(ref m_isFinishLevelJustNow); set => m_isFinishLevelJustNow = value; }

    static bool ReadOnce(ref bool news)
    {
        var value = news;
        news = false;
        return value;
    }
}

namespace Dwellory;

/// <summary>What the latest cooking level left to say. Each piece of news is read once.</summary>
public sealed partial class WorldManager
{
    bool m_isLastLevelSuccess, m_isDoubleCoin, m_isFinishLevelJustNow, m_isBackFromUpgrade;
    bool isSuccessTaken;

    /// <summary>For the developers: levels play by themselves.</summary>
    public bool AutoLevel { get; set; }

    /// <summary>Who reads true here must set it again. To look without taking it away, ask <see cref="WasLastLevelWon"/>.</summary>
    public bool IsLastLevelSuccess
    {
        get
        {
            if (isSuccessTaken)
                DebugUtil.LogError("IsLastLevelSuccess was read as true and not set again.");
            isSuccessTaken |= m_isLastLevelSuccess;
            return ReadOnce(ref m_isLastLevelSuccess);
        }
        set => (m_isLastLevelSuccess, isSuccessTaken) = (value, false);
    }

    public bool WasLastLevelWon => m_isLastLevelSuccess;

    public bool IsBackFromUpgrade { get => ReadOnce(ref m_isBackFromUpgrade); set => m_isBackFromUpgrade = value; }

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

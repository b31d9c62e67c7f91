namespace Nuvlet;

/// <summary>Stops the game's time while a service's own screen covers it.</summary>
sealed class CoveredGame
{
    float? m_LastTimeScale;

    public void Set(bool isGameShown)
    {
        if (isGameShown)
            (Time.Scale, m_LastTimeScale) = (m_LastTimeScale ?? Time.Scale, null);
        else
            (m_LastTimeScale, Time.Scale) = (m_LastTimeScale ?? Time.Scale, 0);
    }
}

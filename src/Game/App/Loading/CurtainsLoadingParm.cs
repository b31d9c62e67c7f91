namespace Dwellory;

/// <summary>A change of scene behind the curtains. The caller makes it and shares it with the next scene.</summary>
public sealed class CurtainsLoadingParm
{
    public SceneType m_NextSceneType { get; set; }

    /// <summary>The event whose level is entered; none for an ordinary level.</summary>
    public EActivityType m_ActivityType { get; set; }

    /// <summary>The restaurant whose bundles are needed, for a level or its kitchen shop.</summary>
    public int m_Parm1 { get; set; }

    /// <summary>The next scene has what it needs: only then the curtains open.</summary>
    public bool m_IsNextSceneResPreloaded { get; set; }
}

namespace Dwellory;

/// <summary>Which lessons may start.</summary>
public enum GameGuideActionType
{
    /// <summary>Each once; those about a lost level again and again.</summary>
    Normal,

    /// <summary>All, finished or not.</summary>
    Unlimit,

    /// <summary>Only those about a lost level.</summary>
    Ignore,
}

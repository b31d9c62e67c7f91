namespace Dwellory;

/// <summary>From which level the player comes home.</summary>
public sealed class SceneWorldPara
{
    public int LastLevelId { get; set; }
    public bool LastLevelSuccess { get; set; }
}

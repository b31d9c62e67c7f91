namespace Dwellory;

/// <summary>Plays a level by itself.</summary>
public sealed class RobotController
{
    /// <summary>It acts only while this is set.</summary>
    public bool Running { get; set; }

    public void Init(LevelCollection collection) { }
    public void Exit() { }
    public void Tick(float deltaTime) { }
}

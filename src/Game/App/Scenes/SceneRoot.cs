namespace Dwellory;

/// <summary>Where the world map hangs and the camera that looks at it. It comes with the object "GameRoot".</summary>
public sealed class SceneRoot : Manager<SceneRoot>
{
    public Node mRoot { get; set; } = null!;
    public Camera mSceneCamera { get; set; } = null!;
}

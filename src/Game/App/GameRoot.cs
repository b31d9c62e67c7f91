namespace Dwellory;

/// <summary>The objects that stay through all scenes: the scenes' machine, the home map with its camera, and the interface.</summary>
static class GameRoot
{
    public static Node Create()
    {
        var root = Stage.Root.AddChild("GameRoot");
        AddSceneRoot(root);
        UIRoot.Create(root);
        root.Add<SceneFsm>();
        return root;
    }

    static void AddSceneRoot(Node root)
    {
        var scene = root.AddChild("SceneRoot");
        var map = scene.AddChild("Map");
        var camera = scene.AddChild("SceneCamera").Add<Camera>();
        camera.Shows = map;
        var sceneRoot = scene.Add<SceneRoot>();
        (sceneRoot.mRoot, sceneRoot.mSceneCamera) = (map, camera);
    }
}

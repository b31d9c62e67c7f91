using System.Numerics;

namespace Dwellory;

/// <summary>What all things on the map need: objects from the pool, and their places as the interface sees them.</summary>
public static class MapNodes
{
    /// <summary>The point of the interface that lies over a place of the map.</summary>
    public static Vector3 ToUIPosition(Vector3 onMap) =>
        new(UIRoot.Instance.mUICamera.ScreenToWorld(SceneRoot.Instance.mSceneCamera.WorldToScreen(onMap)), 0);

    /// <summary>A copy of a template that keeps the place and size which the template gives it.</summary>
    internal static Node? Spawn(string path, Node parent)
    {
        var node = GameMain.App.ObjectPoolMgr.SpawnSceneObject(path);
        node?.SetParent(parent, keepWorldPlace: false);
        if (node is null)
            Log.Error($"The home map lacks its template '{path}'.");
        else
            AddTaggedComponents(node);
        return node;
    }

    /// <summary>A template can't hold the game's components; it names them by tags.</summary>
    internal static void AddTaggedComponents(Node node)
    {
        _ = node.Tag switch
        {
            "Tiles" => node.GetOrAdd<TileMapComponent>(),
            "Sea" => node.GetOrAdd<Sea>(),
            "River" => node.GetOrAdd<RiverWater>(),
            _ => (Component?)null,
        };
        foreach (var child in node.Children)
            AddTaggedComponents(child);
    }

    /// <summary>A piece of the interface that hovers over the map.</summary>
    internal static T? SpawnWidget<T>(string path) where T : Component, new() =>
        Spawn(path, UIRoot.Instance.mWorldUIRoot)?.GetOrAdd<T>();

    /// <summary>Shows an effect on a thing of the map for some seconds of real time.</summary>
    internal static Node? PlayEffect(string path, Node on, float seconds, Action? then)
    {
        var effect = Spawn(path, on);
        Tween.Later(seconds, () =>
        {
            SceneObjectPoolManager.Return(effect);
            then?.Invoke();
        }, ignoreTimeScale: true);
        return effect;
    }
}

/// <summary>Dims all pictures in an object and gives them their own colours back.</summary>
public sealed class Tint(IEnumerable<Image> images)
{
    readonly (Image Image, Color Own)[] pictures = [.. images.Select(image => (image, image.Color))];

    /// <param name="brightness">1 is the picture as it was made.</param>
    public void Set(float brightness)
    {
        foreach (var (image, own) in pictures)
            image.Color = own * new Color(brightness, brightness, brightness);
    }
}

/// <summary>Tells to which point the things in an object belong.</summary>
public sealed class DecorationBuildingPointComponent : Component
{
    public int buildPointId { get; set; }
}

/*
 * Builds a large scene once, in the constructor, and then only moves the camera: Pan and Zoom
 * derive its state from the frame number alone, so each run repeats the same path.
 */
using System.Numerics;

namespace Dwellory.Tools;

/// <summary>A map of 1,500 of the game's own sprites, sorted by depth, over which a camera pans and zooms.</summary>
sealed class BusyMap
{
    const int Count = 1500;
    const float Width = 3840, Height = 2880, UsualSize = 3.6f;

    readonly Camera camera;

    public BusyMap()
    {
        // Comes before the first use of Stage.Random, so that the places are the same each time.
        Stage.Reset(seed: 1);
        var content = BundleFolder.Use(GameRun.Content);
        var sprites = content.Find(".atlas").Where(path => path.Contains("/homeatlas_1") && path.Contains("/hd/"))
            .SelectMany(path => content.Load<SpriteAtlas>(path)!.Sprites).Where(sprite => sprite.Size.X < 400).ToList();
        // Children are placed in screen units; the scale brings them down to world units.
        var map = Stage.Root.AddChild("Map");
        map.SetScale(1 / Screen.UnitsPerWorld);
        map.Add<DepthSorted>();
        for (var i = 0; i < Count; i++)
        {
            var at = new Vector2(Stage.Random.NextSingle() - 0.5f, Stage.Random.NextSingle() - 0.5f) * new Vector2(Width, Height);
            var thing = map.AddChild("Thing");
            // Depth repeats y, which gives the sorting an order from top to bottom.
            thing.Position = new Vector3(at, at.Y);
            thing.Add(new Image { Sprite = sprites[i % sprites.Count] });
        }
        camera = Stage.Root.AddChild("Camera").Add<Camera>();
        camera.Shows = map;
    }

    /// <summary>
    /// Sets a place rather than adding a step: frame 0 is the middle, and x turns back near frame
    /// 141.
    /// </summary>
    public void Pan(int frame) => camera.Node.Move(MathF.Sin(frame / 90f) * 10, MathF.Sin(frame / 140f) * 6);

    /// <summary>Between 0.6 and 2 times the usual size.</summary>
    public void Zoom(int frame) => camera.Size = UsualSize / (1.3f + 0.7f * MathF.Sin(frame / 40f));
}

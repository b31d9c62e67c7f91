using System.Numerics;
using SkiaSharp;

namespace Dwellory.Tools;

/// <summary>A thing on the screen: the object that the engine draws, and the same picture for drawing it by hand.</summary>
sealed class Thing(Node node, SKImage image)
{
    public SKImage Image => image;

    /// <summary>Units a frame.</summary>
    public Vector2 Speed { get; init; }

    /// <summary>Degrees a frame.</summary>
    public float Spin { get; init; }

    /// <summary>Number of the clipped list in which it stands; -1 for none.</summary>
    public int List { get; init; } = -1;

    /// <summary>Middle of the picture on the screen, y up.</summary>
    public Vector2 Middle { get; private set; } = Vector2.Transform(
        new Vector2(node.WorldPosition.X, node.WorldPosition.Y) * Screen.UnitsPerWorld, Matrix3x2.CreateTranslation(Screen.Center));

    public float Turn { get; private set; }

    public void MoveOn(Area within)
    {
        if (Speed != Vector2.Zero)
        {
            var to = Middle + Speed;
            to.X = to.X > within.Right ? within.X : to.X;
            to.Y = to.Y > within.Top ? within.Y : to.Y;
            var step = to - Middle;
            node.Move(node.Position.X + step.X, node.Position.Y + step.Y);
            Middle = to;
        }
        if (Spin != 0)
            node.Rotation = Turn += Spin;
    }
}

/// <summary>A screen that is fuller than any of the game, with much of it on the move.</summary>
sealed class BusyScreen
{
    static readonly int[] Sizes = [64, 80, 96, 112, 128];
    static readonly string[] Faces = ["green", "orange", "red", "blue", "purple", "card"];

    readonly Node root = Studio.OpenScreen();
    readonly Random random = new(1);
    readonly Dictionary<string, (Sprite Sprite, SKImage Image)> sprites = [];

    public List<Thing> Things { get; } = [];

    /// <summary>Places of the clipped lists on the screen, y up.</summary>
    public List<Area> Lists { get; } = [];

    public const float ListRadius = 24;

    /// <summary>260 upright and 40 turning sprites, 60 texts, 10 panels with shadows, two clipped lists.</summary>
    /// <param name="turns">Without it all 300 sprites stand upright.</param>
    public static BusyScreen Create(bool turns = true)
    {
        var screen = new BusyScreen();
        for (var i = 0; i < 10; i++)
            screen.AddPanel(i % 5 * 250 + 140, i / 5 * 320 + 200);
        for (var i = 0; i < 220; i++)
            screen.AddSprite(spin: 0);
        for (var i = 0; i < 40; i++)
            screen.AddSprite(spin: turns ? 1 + i % 3 : 0);
        for (var i = 0; i < 40; i++)
            screen.AddText(screen.root, i % 5 * 250 + 140, i / 5 * 86 + 50, $"Number {i}");
        for (var i = 0; i < 2; i++)
            screen.AddList(i * 640 + 320);
        return screen;
    }

    /// <summary>Only sprites, a tenth of them turning.</summary>
    public static BusyScreen CreateSprites(int count)
    {
        var screen = new BusyScreen();
        for (var i = 0; i < count; i++)
            screen.AddSprite(spin: i % 10 == 0 ? 1 + i % 3 : 0);
        return screen;
    }

    public void MoveOn()
    {
        foreach (var thing in Things)
            thing.MoveOn(thing.List < 0 ? new Area(0, 0, Screen.Width, Screen.Height) : Lists[thing.List].Grow(40));
    }

    void AddPanel(float x, float y)
    {
        // The picture is larger than the panel, since its shadow is.
        var node = Place(root, x, y, 320, 260);
        var panel = node.AddChild("Panel");
        panel.WithRect().Size = new Vector2(220, 160);
        panel.Add(new Panel { Style = "dialog" });
        Things.Add(new Thing(node, Photograph(node)));
    }

    void AddSprite(float spin)
    {
        var node = Place(root, random.Next((int)Screen.Width), random.Next((int)Screen.Height), 0, 0);
        Things.Add(new Thing(node, Show(node)) { Spin = spin, Speed = new Vector2(random.Next(3), random.Next(1, 3)) });
    }

    void AddText(Node parent, float x, float y, string text, int list = -1, Vector2 speed = default)
    {
        var node = Place(parent, x, y, 180, 48);
        node.Add(new Label { Style = "green", Text = text });
        Things.Add(new Thing(node, Photograph(node)) { List = list, Speed = speed });
    }

    void AddList(float x)
    {
        var list = Place(root, x, 360, 300, 400);
        list.Add(new Mask { Radius = ListRadius });
        Lists.Add(new Area(x - 150, 160, 300, 400));
        for (var i = 0; i < 10; i++)
        {
            var node = Place(list, x - 100, 140 + i * 44, 0, 0);
            Things.Add(new Thing(node, Show(node)) { List = Lists.Count - 1, Speed = new Vector2(0, 1) });
            node = Place(list, x + 60, 140 + i * 44, 0, 0);
            Things.Add(new Thing(node, Show(node)) { List = Lists.Count - 1, Speed = new Vector2(0, 1) });
            AddText(list, x, 140 + i * 44, $"Row {i}", Lists.Count - 1, new Vector2(0, 1));
        }
    }

    Node Place(Node parent, float x, float y, float width, float height)
    {
        var node = parent.AddChild("Thing");
        if (width > 0)
            node.WithRect().Size = new Vector2(width, height);
        node.WorldPosition = new Vector3((x - Screen.Center.X) / Screen.UnitsPerWorld, (y - Screen.Center.Y) / Screen.UnitsPerWorld, 0);
        return node;
    }

    /// <summary>Gives an object one of the sprites and returns its picture.</summary>
    SKImage Show(Node node)
    {
        var size = Sizes[random.Next(Sizes.Length)];
        var face = Faces[random.Next(Faces.Length)];
        if (!sprites.TryGetValue(face + size, out var made))
        {
            var model = Place(root, 0, 0, size, size);
            var panel = model.AddChild("Panel");
            panel.WithRect().Size = new Vector2(size - 20, size - 30);
            panel.Add(new Panel { Style = face });
            sprites[face + size] = made = (Snapshot.Of(model).ToSprite(), Photograph(model));
            model.DestroyNow();
        }
        node.Add(new Image { Sprite = made.Sprite });
        return made.Image;
    }

    static SKImage Photograph(Node node)
    {
        var picture = Snapshot.Of(node);
        return SKImage.FromPixelCopy(
            new SKImageInfo(picture.Width, picture.Height, SKColorType.Bgra8888, SKAlphaType.Premul), picture.ToPixels());
    }
}

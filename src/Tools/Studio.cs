/*
 * Renders content off screen for review: a single template or window, or a sheet with many of them
 * in a grid. A path with a window sample is played in a real game on a local server, while any
 * other path is built on an empty stage with texts and a painted ground. Both ways put their
 * result on the one shared Stage, so each picture has to be taken before the next is set up. The
 * caller disposes the object at the end, which stops the last server, resets the stage and deletes
 * the temporary folder.
 */
using System.IO.Enumeration;
using System.Numerics;
using Game.Tests.Samples;

namespace Dwellory.Tools;

/// <summary>Takes pictures of templates on an empty stage, and of windows in the running game.</summary>
sealed class Studio : IDisposable
{
    const float ThumbWidth = 480;
    const int Columns = 4;

    readonly string folder = Directory.CreateTempSubdirectory("dwellory-render").FullName;
    /// <summary>
    /// Runs on after a window has opened, because the picture is taken later; the next sample or
    /// Dispose ends it.
    /// </summary>
    LocalServer? server;

    /// <summary>The resource paths that a name or pattern stands for.</summary>
    public IReadOnlyList<string> Find(string name)
    {
        // An exact path wins, whatever its case. Otherwise the name is a pattern for the whole
        // path or for what follows a slash: "Shop*" finds "UI/ShopWindow". The list is empty if
        // nothing fits.
        var all = new BundleFolder(GameRun.Content).Find(".template").ToList();
        var exact = all.Where(path => path.Equals(name, StringComparison.OrdinalIgnoreCase)).ToList();
        return exact.Count > 0
            ? exact
            : [.. all.Where(path => FileSystemName.MatchesSimpleExpression(name, path)
                || FileSystemName.MatchesSimpleExpression("*/" + name, path))];
    }

    public Snapshot Shoot(string path, string? clip, float at, float scale)
    {
        // A figure that has the clip comes first, then an animator; with neither, the clip is
        // ignored and the picture shows the node as it is.
        var node = OpenSample(path) ?? CreateTemplate(path);
        if (clip is not null && node.GetInTree<Figure>() is { } figure && figure.Has(clip))
            figure.Play(clip, loop: true);
        else if (clip is not null && node.GetInTree<Animator>() is { } animator)
            animator.Play(clip);
        // The last step is cut so that the time ends at the wished moment: 0.05 seconds become
        // steps of 0.033 and 0.017.
        for (var time = 0f; time < at; time += 1 / 30f)
            Frame(Math.Min(1 / 30f, at - time));
        // Even at time 0 one frame passes before the picture.
        Frame(0);
        return Snapshot.OfStage(scale);
    }

    /// <summary>Opens a window in a game of its own; null for a template without a sample.</summary>
    Node? OpenSample(string path)
    {
        if (WindowSample.All.FirstOrDefault(sample =>
            path.Equals("UI/" + sample.Window, StringComparison.OrdinalIgnoreCase)) is not { } sample)
            return null;
        var own = Path.Combine(folder, sample.Window);
        // The old server has to go before the next game starts; each window keeps its data in a
        // folder of its own.
        server?.Dispose();
        server = new LocalServer(own);
        server.StartGame(new KeyValueStore());
        GameRun.PlayUntilHome();
        sample.Show();
        // Some ask the server first.
        GameRun.PlayUntil(() => UIManager.Instance.GetUIWindow<UIWindow>(sample.Window) is not null, $"{sample.Window} doesn't open");
        return UIManager.Instance.GetUIWindow<UIWindow>(sample.Window)!.Node;
    }

    static Node CreateTemplate(string path)
    {
        var screen = SetUp();
        return Template.Find(path)!.Create(screen, sample: true);
    }

    public Snapshot ShootSheet(IReadOnlyList<string> paths, string? clip, float at)
    {
        var scale = ThumbWidth / Screen.Width;
        // All pictures are finished here, because every shot replaces what is on the stage, and
        // the sheet needs the stage last.
        var pictures = paths.Select(path => Shoot(path, clip, at, scale).ToSprite()).ToList();
        SetUp();
        var sheet = new Node("Sheet");
        var grid = sheet.Add<Grid>();
        (grid.Columns, grid.Gap, grid.Padding) = (Columns, 12, new Insets(12, 12, 12, 12));
        sheet.Add<FitContent>();
        for (var i = 0; i < paths.Count; i++)
        {
            var cell = sheet.AddChild(paths[i]);
            // The 30 units below the picture hold the name: the picture moves up by half of that,
            // and the label is centred on the picture's former lower edge.
            cell.WithRect().Size = new Vector2(ThumbWidth, Screen.Height * scale + 30);
            var picture = cell.AddChild("Picture").Add<Image>();
            picture.Sprite = pictures[i];
            picture.Node.WithRect().Size = new Vector2(ThumbWidth, Screen.Height * scale);
            picture.Node.Move(0, 15);
            var label = cell.AddChild("Name").Add<Label>();
            (label.Text, label.Style, label.Wraps) = (paths[i], "label", false);
            label.Node.WithRect().Size = new Vector2(ThumbWidth, 30);
            label.Node.Move(0, -Screen.Height * scale / 2);
        }
        sheet.LayoutNow();
        sheet.SetParent(Stage.Root, keepWorldPlace: false);
        return Snapshot.Of(sheet);
    }

    /// <summary>
    /// Starts an empty stage with the game's looks and the interface's camera, and returns the object that fills the screen.
    /// </summary>
    public static Node OpenScreen()
    {
        Stage.Reset(seed: 1);
        BundleFolder.Use(GameRun.Content);
        var screen = Stage.Root.AddChild("Screen");
        screen.WithRect().Size = new Vector2(Screen.Width, Screen.Height);
        screen.SetScale(1 / Screen.UnitsPerWorld);
        Stage.Root.AddChild("Camera").Add<Camera>().Shows = screen;
        return screen;
    }

    /// <summary>An empty screen with texts and a quiet ground.</summary>
    static Node SetUp()
    {
        var screen = OpenScreen();
        // The texts are read once for each set-up, and the lookup keeps that dictionary. An
        // unknown key gives null.
        Texts.Resolve = ReadTexts().GetValueOrDefault;
        var ground = screen.AddChild("Ground");
        ground.WithRect().Stretch();
        ground.Add<Ground>();
        return screen;
    }

    /// <summary>
    /// Rows bound to a situation are left out. Two remaining rows with the same key would make
    /// ToDictionary throw.
    /// </summary>
    static Dictionary<string, string> ReadTexts() =>
        Stage.Assets.Load<string>(LocaleConfigManager.Path + "en") is { } file
            ? TableFile.ParseRows<LocaleItemConfig>("texts", file)!.Where(static text => text.If == Situation.None).ToDictionary(text => text.Key, text => text.Value)
            : [];

    public void Dispose()
    {
        // The server works inside the folder, so it stops before the folder is deleted.
        server?.Dispose();
        Stage.Reset();
        Directory.Delete(folder, recursive: true);
    }

    static void Frame(float seconds)
    {
        Stage.Step(seconds);
        Stage.EndFrame();
    }

    /// <summary>Sky and meadow, as behind most windows.</summary>
    sealed class Ground : Component
    {
        static readonly Color Sky = Color.Parse("#A8D4E6"), Meadow = Color.Parse("#B5DE8C");

        protected override void Draw(Painter painter)
        {
            // The sky fills the whole area and the meadow is painted over its lower 55 percent, so
            // the order matters.
            var area = Node.WithRect().Area;
            painter.DrawRect(area, Sky);
            painter.DrawRect(area with { Height = area.Height * 0.55f }, Meadow);
        }
    }
}

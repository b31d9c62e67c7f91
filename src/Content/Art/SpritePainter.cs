using System.Xml.Linq;
using Dwellory.Engine;
using SkiaSharp;
using Svg.Skia;

namespace Dwellory.Content.Art;

/// <summary>
/// Paints sprites by their recipes. As in templates, x points right, y points up and angles turn counter-clockwise,
/// all measured from the sprite's anchor.
/// </summary>
/// <param name="onlyLights">Paints what of the sprites gives light by itself, with a glow around it, and leaves the rest clear.</param>
sealed class SpritePainter(ContentBuild build, bool onlyLights = false)
{
    /// <summary>Raise the first number when the same recipes give another picture.</summary>
    public static readonly string Version = $"3 {AtlasFile.Format}";

    /// <summary>Pixels in one interface unit in the HD variant, unless a recipe asks for fewer; the SD variant has one at most.</summary>
    const float HdPixels = 2;

    /// <summary>Each pixel is the mean of this many by this many painted ones.</summary>
    const int Detail = 2;

    readonly Pictures pictures = new(build, onlyLights);
    readonly Palettes palettes = new(build);
    readonly Lazy<Drawing> shared = new(() => new(build.File("art/shared.svg")));
    readonly Dictionary<string, SKPicture> recorded = [];

    /// <summary>One layer, drawn in its own units: its box there and the way into the sprite.</summary>
    /// <param name="Ingredients">A text that differs whenever the layer's picture would.</param>
    sealed record Layer(SKRect Box, SKMatrix Place, SKPaint? Look, bool IsLoosePart, string Ingredients, Action<SKCanvas, float> Draw);

    /// <summary>Reads and checks a recipe, and returns what paints it, on any thread.</summary>
    public Func<PaintedSprite> Prepare(string name, XElement recipe)
    {
        var layer = Read(recipe);
        var box = Canvas(recipe) ?? layer.Place.MapRect(layer.Box);
        box = new SKRect(MathF.Floor(box.Left), MathF.Floor(box.Top), MathF.Ceiling(box.Right), MathF.Ceiling(box.Bottom));
        if (onlyLights)
        {
            box.Inflate(3 * Lights.Glow, 3 * Lights.Glow);
            return () => SpriteCache.Find($"{Version} lights {layer.Ingredients}", () => PaintLights(layer, box)).Named(name);
        }
        var (pixels, slices) = (recipe.Number("pixels", HdPixels), Slices(recipe));
        if (pixels is not (HdPixels or > 0 and <= 1))
            throw recipe.Wrong($"A sprite can't have {pixels} pixels a unit.",
                "Write pixels=\"1\" or less for a large soft picture, or leave it out.");
        return () => SpriteCache.Find($"{Version} {layer.Ingredients}", () => Paint(layer, box, pixels, slices)).Named(name);
    }

    /// <summary>A recipe as strokes around its anchor, to be drawn into a larger picture; y counts down.</summary>
    public SKPicture Record(XElement recipe)
    {
        var key = recipe.ToString(SaveOptions.DisableFormatting);
        if (recorded.TryGetValue(key, out var picture))
            return picture;
        var layer = Read(SpriteRecipes.Complete(build, recipe));
        using var recorder = new SKPictureRecorder();
        Draw(recorder.BeginRecording(layer.Place.MapRect(layer.Box)), layer, HdPixels);
        return recorded[key] = recorder.EndRecording();
    }

    static PaintedSprite Paint(Layer layer, SKRect box, float pixels, Insets slices)
    {
        var (coarse, times) = pixels > 1 ? (1, (int)pixels) : (pixels, 1);
        var (width, height) = ((int)MathF.Ceiling(box.Width * coarse), (int)MathF.Ceiling(box.Height * coarse));
        using var large = new SKBitmap(width * times * Detail, height * times * Detail, SKColorType.Bgra8888, SKAlphaType.Premul);
        using (var canvas = new SKCanvas(large))
        {
            canvas.Clear();
            canvas.Scale(large.Width / box.Width, large.Height / box.Height);
            canvas.Translate(-box.Left, -box.Top);
            Draw(canvas, layer, pixels * Detail);
        }
        using var hd = Pictures.Halve(large);
        using var sd = times > 1 ? Pictures.Halve(hd) : null;
        return PaintedSprite.Cut(hd, sd ?? hd, box, slices, layer.IsLoosePart);
    }

    static PaintedSprite PaintLights(Layer layer, SKRect box)
    {
        using var large = new SKBitmap((int)box.Width * Detail, (int)box.Height * Detail, SKColorType.Bgra8888, SKAlphaType.Premul);
        using (var canvas = new SKCanvas(large))
        {
            canvas.Clear();
            canvas.Scale(Detail);
            canvas.Translate(-box.Left, -box.Top);
            Draw(canvas, layer, Detail);
        }
        using var black = Pictures.Halve(large);
        using var lights = new SKBitmap(black.Info);
        using (var canvas = new SKCanvas(lights))
        {
            canvas.Clear();
            Lights.Draw(canvas, black, 1);
        }
        return PaintedSprite.Cut(lights, lights, box, default, isLoosePart: false);
    }

    static string Settings(XElement recipe) => string.Join(' ', recipe.Attributes().Where(attribute => attribute.Name != "name"));

    static void Draw(SKCanvas canvas, Layer layer, float detail)
    {
        var before = canvas.Save();
        if (layer.Look is not null)
            canvas.SaveLayer(layer.Look);
        canvas.Concat(layer.Place);
        layer.Draw(canvas, detail * MathF.Sqrt(MathF.Abs(layer.Place.ScaleX * layer.Place.ScaleY - layer.Place.SkewX * layer.Place.SkewY)));
        canvas.RestoreToCount(before);
    }

    SKPaint? LookOf(XElement recipe) => onlyLights ? null : Look.Read(recipe);

    Layer Read(XElement recipe) =>
        recipe.HasElements ? ReadLayers(recipe)
        : recipe.Attribute("art") is { } art ? ReadPicture(recipe, art.Value)
        : recipe.Attribute("svg") is { } svg ? ReadDrawing(recipe, svg.Value)
        : throw recipe.Wrong($"<{recipe.Name}> shows nothing.", "Give it art=\"…\" (an emoji) or svg=\"…\" (a drawing).");

    /// <summary>Several layers on one point; they are placed and coloured together.</summary>
    Layer ReadLayers(XElement recipe)
    {
        var layers = recipe.Elements().Select(part => Read(SpriteRecipes.Complete(build, part))).ToList();
        var box = layers.Select(layer => layer.Place.MapRect(layer.Box)).Aggregate(SKRect.Union);
        var ingredients = $"{Settings(recipe)} [{string.Join("][", layers.Select(layer => layer.Ingredients))}]";
        return new Layer(box, Place(recipe, box), LookOf(recipe), false, ingredients, (canvas, detail) =>
        {
            foreach (var layer in layers)
                Draw(canvas, layer, detail);
        });
    }

    Layer ReadPicture(XElement recipe, string emoji)
    {
        var box = new SKRect(-0.5f, -0.5f, 0.5f, 0.5f);
        return new Layer(box, Place(recipe, box), LookOf(recipe), false, Settings(recipe) + StampOf(recipe, emoji), (canvas, detail) =>
        {
            var side = (int)MathF.Round(detail);
            using var picture = pictures.Resize(emoji, side, side);
            using var image = SKImage.FromBitmap(picture);
            canvas.DrawImage(image, box, new SKSamplingOptions(SKFilterMode.Linear));
        });
    }

    string StampOf(XElement recipe, string emoji) =>
        pictures.Stamp(emoji) ?? throw recipe.Wrong($"The art package has no picture for {emoji}.", "Choose another emoji.");

    Layer ReadDrawing(XElement recipe, string path)
    {
        var file = path.Split('#');
        var drawing = new Drawing(build.File($"art/{file[0]}"));
        try
        {
            foreach (var part in recipe.Words("show"))
                drawing.Show(part);
            foreach (var part in recipe.Words("hide"))
                drawing.Hide(part);
            if (file.Length > 1)
                drawing.Keep(file[1]);
            drawing.Borrow(shared);
        }
        catch (PartMissingException missing)
        {
            throw recipe.Wrong(missing.Message, "Name one that is there.");
        }
        var swaps = palettes.Read(recipe, drawing.Colours);
        if (onlyLights)
            drawing.KeepLights();
        drawing.Swap(swaps);
        if (recipe.Words("fill") is { Length: > 0 } emoji)
            drawing.Fill(emoji, pictures.FootOf);

        var ingredients = Settings(recipe) + drawing.ToSvg() + string.Concat(drawing.Emoji.Select(emoji => StampOf(recipe, emoji)));
        var side = (string?)recipe.Attribute("view") == "side" ? new SideView(drawing.Form) : null;
        return new Layer(drawing.Box, Place(recipe, drawing.Box), LookOf(recipe), drawing.IsLoosePart, ingredients + side,
            side is null ? Draw : (canvas, detail) => side.Draw(canvas, drawing.Box, detail, Draw));

        void Draw(SKCanvas canvas, float detail)
        {
            drawing.Embed((emoji, size) =>
                pictures.ToDataAddress(emoji, (int)MathF.Ceiling(size.Width * detail), (int)MathF.Ceiling(size.Height * detail)));
            using var svg = new SKSvg();
            svg.FromSvg(drawing.ToSvg());
            canvas.DrawPicture(svg.Picture, drawing.Box.Left, drawing.Box.Top);
        }
    }

    /// <summary>From a layer's own units, in which y counts down, to the sprite's.</summary>
    static SKMatrix Place(XElement recipe, SKRect box)
    {
        var at = recipe.Numbers("at", 2) ?? [0, 0];
        var scale = Scale(recipe, box);
        var mirror = (string?)recipe.Attribute("mirror") == "x" ? -1 : 1;
        // What lies flat on the hill is seen half as high as wide.
        var height = recipe.Attribute("flat") is null ? 1 : 0.5f;
        return SKMatrix.CreateScale(scale * mirror, scale * height)
            .PostConcat(SKMatrix.CreateRotationDegrees(-(recipe.Number("turn", 0))))
            .PostConcat(SKMatrix.CreateTranslation(at[0], -at[1]));
    }

    /// <summary>"size" is the longer side of the finished picture, "scale" a factor; a drawing keeps its own size without them.</summary>
    static float Scale(XElement recipe, SKRect box) =>
        recipe.Numbers("size", 1) is { } size ? size[0] / Math.Max(box.Width, box.Height) : recipe.Number("scale", 1);

    /// <summary>A canvas of a fixed size with the anchor in its middle, so that all icons of a kind sit alike.</summary>
    static SKRect? Canvas(XElement recipe) =>
        recipe.Numbers("canvas", 2) is { } size ? SKRect.Create(-size[0] / 2, -size[1] / 2, size[0], size[1]) : null;

    static Insets Slices(XElement recipe) =>
        recipe.Numbers("slices", 4) is { } slices ? new(slices[0], slices[1], slices[2], slices[3]) : default;
}

using SkiaSharp;

namespace Dwellory.Content.Art;

/// <summary>The package's emoji pictures, shrunk with care: a sampler that only looks at single pixels makes them jagged.</summary>
sealed class Pictures(ContentBuild build)
{
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    static readonly SKSamplingOptions Sharp = new(SKCubicResampler.CatmullRom);
    static readonly SKPngEncoderOptions Quick = new(SKPngEncoderFilterFlags.Sub, 1);

    readonly Dictionary<string, SKBitmap> whole = [];

    /// <summary>The picture in its full size, or null when the package has none for this text.</summary>
    public SKBitmap? Find(string emoji)
    {
        if (whole.TryGetValue(emoji, out var known))
            return known;
        return NodePackages.FindPicture(build, emoji) is { } file ? whole[emoji] = SKBitmap.Decode(file) : null;
    }

    public SKBitmap Resize(SKBitmap picture, int width, int height)
    {
        // Halving takes the mean of four pixels; the rest of the way is short enough for the sharper sampler.
        var half = picture;
        while (half.Width >= 2 * width && half.Height >= 2 * height)
            half = half.Resize(half.Info.WithSize(half.Width / 2, half.Height / 2), Smooth);
        return half.Resize(half.Info.WithSize(width, height), Sharp);
    }

    public string ToDataAddress(SKBitmap picture)
    {
        using var pixels = picture.PeekPixels();
        using var png = pixels.Encode(Quick)!;
        return "data:image/png;base64," + Convert.ToBase64String(png.AsSpan());
    }

    /// <summary>How far down the picture its lowest visible row lies, as a share of its height.</summary>
    public float FootOf(string emoji)
    {
        if (Find(emoji) is not { } picture)
            return 1;
        var row = picture.Height - 1;
        while (row > 0 && !Enumerable.Range(0, picture.Width).Any(x => picture.GetPixel(x, row).Alpha > 128))
            row--;
        return (row + 1f) / picture.Height;
    }
}

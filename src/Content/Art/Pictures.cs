using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Dwellory.Content.Art;

/// <summary>The package's emoji pictures, shrunk with care: a sampler that only looks at single pixels makes them jagged.</summary>
/// <param name="black">Gives their outlines, filled with black.</param>
sealed class Pictures(ContentBuild build, bool black = false)
{
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    static readonly SKSamplingOptions Sharp = new(SKCubicResampler.CatmullRom);
    static readonly SKPngEncoderOptions Quick = new(SKPngEncoderFilterFlags.Sub, 1);

    readonly ConcurrentDictionary<string, Lazy<SKBitmap>> whole = [];

    /// <summary>What tells an emoji's picture from any other; null when the package has none. Then any thread may resize it.</summary>
    public string? Stamp(string emoji)
    {
        if (NodePackages.FindPicture(build, emoji) is not { } file)
            return null;
        whole.TryAdd(emoji, new Lazy<SKBitmap>(() => SKBitmap.Decode(file)));
        return $" {emoji} {new FileInfo(file).Length}";
    }

    public SKBitmap Resize(string emoji, int width, int height)
    {
        // Halving takes the mean of four pixels; the rest of the way is short enough for the sharper sampler.
        var half = whole[emoji].Value;
        while (half.Width >= 2 * width && half.Height >= 2 * height)
            half = Halve(half);
        var picture = half.Resize(half.Info.WithSize(width, height), Sharp);
        if (black)
            foreach (ref var pixel in MemoryMarshal.Cast<byte, uint>(picture.GetPixelSpan()))
                pixel &= 0xFF000000;
        return picture;
    }

    public static SKBitmap Halve(SKBitmap picture) => picture.Resize(picture.Info.WithSize(picture.Width / 2, picture.Height / 2), Smooth);

    public string ToDataAddress(string emoji, int width, int height)
    {
        using var picture = Resize(emoji, width, height);
        using var pixels = picture.PeekPixels();
        using var png = pixels.Encode(Quick)!;
        return "data:image/png;base64," + Convert.ToBase64String(png.AsSpan());
    }

    /// <summary>How far down the picture its lowest visible row lies, as a share of its height.</summary>
    public float FootOf(string emoji)
    {
        if (Stamp(emoji) is null)
            return 1;
        var picture = whole[emoji].Value;
        var row = picture.Height - 1;
        while (row > 0 && !Enumerable.Range(0, picture.Width).Any(x => picture.GetPixel(x, row).Alpha > 128))
            row--;
        return (row + 1f) / picture.Height;
    }
}

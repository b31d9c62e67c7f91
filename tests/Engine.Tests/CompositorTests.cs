/*
 * Runs the same list of steps twice, once through FrameArtist.Draw, which gets the raw pixels, and
 * once through DrawSteps on a plain Skia canvas, and compares the two surfaces. The steps are an
 * opaque ground, a piece of the noise picture under some matrix, and a shade over everything. The
 * cases cover plain, faded, scaled, mirrored and turned pictures.
 */
using System.Numerics;
using Dwellory.Engine;
using SkiaSharp;

namespace Engine.Tests;

/// <summary>The engine's own way of laying pictures over each other gives what Skia gives for the same steps.</summary>
public sealed class CompositorTests
{
    const int Side = 160;

    static readonly SKImageInfo info = new(Side, Side, SKColorType.Bgra8888, SKAlphaType.Opaque);

    /// <summary>No pixel is like its neighbours, so that taking a wrong one shows.</summary>
    static readonly Picture noise = Noise(61, 47);

    static Picture Noise(int width, int height)
    {
        // The fixed seed gives the same noise in every run.
        var random = new Random(1);
        var pixels = new byte[width * height * 4];
        for (var i = 0; i < pixels.Length; i += 4)
        {
            // About two thirds of the pixels are opaque, the others get a random alpha. The colour
            // parts stay at or below alpha, as the premultiplied format demands.
            var alpha = pixels[i + 3] = (byte)(random.Next(3) == 0 ? random.Next(256) : 255);
            for (var part = 0; part < 3; part++)
                pixels[i + part] = (byte)random.Next(alpha + 1);
        }
        return new Picture(SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul), pixels), default);
    }

    [Theory]
    [InlineData(0, 1, 1, 0xFFFFFFFF)]
    [InlineData(0, 1, 1, 0x80FFFFFF)]
    [InlineData(0, 1.7f, 1.3f, 0xFFFFFFFF)]
    [InlineData(0, 0.6f, 0.9f, 0xFFFFFFFF)]
    [InlineData(0, -1.5f, 1.5f, 0x60FFFFFF)]
    [InlineData(30, 1, 1, 0xFFFFFFFF)]
    [InlineData(200, 1.4f, -0.8f, 0xC0FFFFFF)]
    public void A_picture_looks_as_Skia_draws_it(float turn, float scaleX, float scaleY, uint color)
    {
        // The whole picture, and an inner piece of 33 by 26 whose neighbouring pixels must not
        // leak in.
        foreach (var piece in (SKRect[])[new(0, 0, noise.Width, noise.Height), new(7, 5, 40, 31)])
        {
            // Applied from left to right: the picture's middle goes to the origin, is scaled and
            // turned there, and then goes to the middle of the surface.
            var matrix = Matrix3x2.CreateTranslation(-30, -23) * Matrix3x2.CreateScale(scaleX, scaleY)
                * Matrix3x2.CreateRotation(turn * MathF.PI / 180) * Matrix3x2.CreateTranslation(80, 80);
            // True just for the cases without scale or turn. Their offset is (50, 57), so the
            // whole picture has the extent 50, 57 to 111, 104; the other cases give the full
            // surface as extent.
            var isUpright = matrix is { M11: 1, M22: 1, M12: 0 };
            Step[] steps =
            [
                new() { Act = Act.Rect, IsUpright = true, Color = new SKColor(0xFF3060A0), Piece = info.Rect, Extent = info.Rect, Matrix = Matrix3x2.Identity },
                new()
                {
                    Act = Act.Image, Picture = noise, Piece = piece, IsWhole = piece.Left == 0, Matrix = matrix, IsUpright = isUpright,
                    Color = new SKColor(color), Extent = isUpright ? SKRectI.Round(SKRect.Create(piece.Left + matrix.M31, piece.Top + matrix.M32, piece.Width, piece.Height)) : info.Rect,
                },
                new() { Act = Act.Shade, IsUpright = true, Color = new SKColor(0xFFE0C0A0), Piece = info.Rect, Extent = info.Rect, Matrix = Matrix3x2.Identity },
            ];
            using var artist = new FrameArtist();
            using var own = SKSurface.Create(info);
            using var skia = SKSurface.Create(info);
            using var ownPixels = own.PeekPixels();
            using var skiaPixels = skia.PeekPixels();
            artist.Draw(steps, -1, own.Canvas, new Pixels(ownPixels.GetPixels(), ownPixels.RowBytes), info.Rect);
            artist.DrawSteps(steps, skia.Canvas);

            // The inverse leads from the middle of a screen pixel back into the picture, where the
            // piece, made smaller by one pixel on each side, decides whether it is compared.
            Matrix3x2.Invert(matrix, out var back);
            var inside = SKRect.Inflate(piece, -1, -1);
            var (worst, count) = (0, 0);
            for (var y = 0; y < Side; y++)
                for (var x = 0; x < Side; x++)
                    // The last pixels at an edge may end softly or not.
                    if (Vector2.Transform(new Vector2(x + 0.5f, y + 0.5f), back) is var at && inside.Contains(at.X, at.Y))
                    {
                        var (one, other) = (ownPixels.GetPixelColor(x, y), skiaPixels.GetPixelColor(x, y));
                        worst = Math.Max(worst, Math.Max(Math.Abs(one.Red - other.Red), Math.Max(Math.Abs(one.Green - other.Green), Math.Abs(one.Blue - other.Blue))));
                        count++;
                    }
            // Guards against a comparison of nothing. The smallest case is the inner piece at 0.6
            // by 0.9: 31 * 24 * 0.54 is about 400 pixels.
            Assert.True(count > 300);
            Assert.InRange(worst, 0, 20);
        }
    }
}

using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>The typefaces that texts are set in, one for each weight. A language may bring its own under another name.</summary>
public static class Fonts
{
    static readonly List<(string Name, int Weight, Typeface Face)> all = [];

    /// <param name="file">A TrueType or OpenType font.</param>
    /// <param name="name">Empty for the usual typeface.</param>
    public static void Add(int weight, byte[] file, string name = "")
    {
        // The shaper never lets go of a font's bytes.
        if (all.Exists(known => known.Name == name && known.Weight == weight && known.Face.File.AsSpan().SequenceEqual(file)))
            return;
        var face = SKTypeface.FromData(SKData.CreateCopy(file))
            ?? throw new InvalidDataException($"The font of weight {weight} can't be read.");
        all.RemoveAll(known => known.Name == name && known.Weight == weight);
        all.Add((name, weight, new Typeface(face, file)));
    }

    public static bool Has(string name) => all.Exists(known => known.Name == name);

    /// <summary>The typeface whose weight is nearest; null while there is none at all.</summary>
    internal static Typeface? Find(string name, int weight)
    {
        Typeface? nearest = null;
        var distance = int.MaxValue;
        foreach (var (other, itsWeight, face) in all)
            if (other == name && Math.Abs(itsWeight - weight) < distance)
                (nearest, distance) = (face, Math.Abs(itsWeight - weight));
        if (nearest is null)
            Log.Once("There is no typeface: texts stay empty. Add one with Fonts.Add.");
        return nearest;
    }
}

/// <summary>A typeface to draw with, and the same one to shape with: kerning and ligatures come from HarfBuzz.</summary>
sealed class Typeface
{
    readonly Font shaper;

    public Typeface(SKTypeface face, byte[] file)
    {
        (Face, File) = (face, file);
        var memory = GCHandle.Alloc(file, GCHandleType.Pinned);
        var blob = new Blob(memory.AddrOfPinnedObject(), file.Length, MemoryMode.ReadOnly, memory.Free);
        var shape = new Face(blob, 0);
        UnitsPerEm = shape.UnitsPerEm;
        shaper = new Font(shape);
        shaper.SetScale(UnitsPerEm, UnitsPerEm);
        shaper.SetFunctionsOpenType();
        using var font = new SKFont(face, 1);
        CapHeight = font.Metrics.CapHeight;
    }

    public SKTypeface Face { get; }
    public byte[] File { get; }
    public int UnitsPerEm { get; }

    /// <summary>Height of a capital letter at size 1.</summary>
    public float CapHeight { get; }

    public void Shape(HarfBuzzSharp.Buffer text) => shaper.Shape(text);

    public SKFont AtSize(float size) => new(Face, size)
    {
        Subpixel = true,
        Edging = SKFontEdging.Antialias,
        Hinting = SKFontHinting.None,
    };
}

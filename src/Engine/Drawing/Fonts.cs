using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>The typefaces that texts are set in, one for each weight. A language may bring its own under another name.</summary>
public static class Fonts
{
    const int Regular = 400;

    static readonly List<(string Name, int Weight, byte[] File, Typeface Face)> all = [];

    /// <param name="file">A TrueType or OpenType font.</param>
    /// <param name="name">Empty for the usual typeface.</param>
    public static void Add(int weight, byte[] file, string name = "")
    {
        // The shaper never lets go of a font's bytes.
        if (all.Exists(known => known.Name == name && known.Weight == weight && known.File.AsSpan().SequenceEqual(file)))
            return;
        var face = Typeface.Read(file) ?? throw new InvalidDataException($"The font of weight {weight} can't be read.");
        all.RemoveAll(known => known.Name == name && known.Weight == weight);
        all.Add((name, weight, file, face));
    }

    public static bool Has(string name) => all.Exists(known => known.Name == name);

    /// <summary>Whether a letter can be shown, in the usual typeface or another of this computer.</summary>
    public static bool CanShow(string letter) =>
        Find("", Regular)?.Has(letter) != false || Machine.Settings.Fonts.Find(letter, Regular) is not null;

    /// <summary>The typeface whose weight is nearest; null while there is none at all.</summary>
    internal static Typeface? Find(string name, int weight)
    {
        Typeface? nearest = null;
        var distance = int.MaxValue;
        foreach (var (other, itsWeight, _, face) in all)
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
    readonly Dictionary<string, bool>.AlternateLookup<ReadOnlySpan<char>> letters =
        new Dictionary<string, bool>().GetAlternateLookup<ReadOnlySpan<char>>();

    public Typeface(SKTypeface drawn, Face shaped)
    {
        Drawn = drawn;
        UnitsPerEm = shaped.UnitsPerEm;
        shaper = new Font(shaped);
        shaper.SetScale(UnitsPerEm, UnitsPerEm);
        shaper.SetFunctionsOpenType();
        using var font = new SKFont(drawn, 1);
        CapHeight = font.Metrics.CapHeight;
    }

    public SKTypeface Drawn { get; }
    public int UnitsPerEm { get; }

    /// <summary>Height of a capital letter at size 1.</summary>
    public float CapHeight { get; }

    /// <summary>Draws the letters bolder than they are.</summary>
    public bool IsThickened { get; init; }

    /// <summary>The typeface in a file's bytes, or null when it can't be read.</summary>
    public static Typeface? Read(byte[] file)
    {
        if (SKTypeface.FromData(SKData.CreateCopy(file)) is not { } drawn)
            return null;
        var memory = GCHandle.Alloc(file, GCHandleType.Pinned);
        return new Typeface(drawn, new Face(new Blob(memory.AddrOfPinnedObject(), file.Length, MemoryMode.ReadOnly, memory.Free), 0));
    }

    /// <summary>Whether it can show a letter with all its parts.</summary>
    public bool Has(ReadOnlySpan<char> letter)
    {
        if (letters.TryGetValue(letter, out var isKnown))
            return isKnown;
        using var buffer = new HarfBuzzSharp.Buffer();
        buffer.AddUtf16(letter);
        buffer.GuessSegmentProperties();
        Shape(buffer);
        var glyphs = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        var shows = true;
        for (var i = 0; i < glyphs.Length; i++)
            shows &= glyphs[i].Codepoint != 0
                // An accent that the font can only put behind its letter.
                && (i == 0 || letter.Length > 1 || places[i] is not { XAdvance: 0, XOffset: 0, YOffset: 0 });
        return letters[letter] = shows;
    }

    public void Shape(HarfBuzzSharp.Buffer text) => shaper.Shape(text);

    public SKFont AtSize(float size) => new(Drawn, size)
    {
        Subpixel = true,
        Edging = SKFontEdging.Antialias,
        Hinting = SKFontHinting.None,
        Embolden = IsThickened,
    };
}

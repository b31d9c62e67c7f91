using System.Buffers.Binary;
using System.IO.MemoryMappedFiles;
using HarfBuzzSharp;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>The computer's own fonts, for letters that the game's typefaces lack: other scripts, and emoji.</summary>
sealed class SystemFonts(params string[] folders)
{
    /// <summary>The folders of all systems, of which only one's exist.</summary>
    public static readonly SystemFonts Usual = new(
        Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "fonts"),
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Microsoft/Windows/Fonts"),
        "/usr/share/fonts", "/usr/local/share/fonts", "/run/current-system/sw/share/X11/fonts",
        "/System/Library/Fonts", "/Library/Fonts");

    readonly Lazy<List<FontFile>> all = new(() => [.. FilesIn(folders).SelectMany(FontFile.Open)]);
    readonly Dictionary<(string Letter, int Weight), Typeface?> known = [];

    /// <summary>The typeface that suits a letter best and has it whole, or null.</summary>
    public Typeface? Find(string letter, int weight)
    {
        if (!known.TryGetValue((letter, weight), out var face))
            known[(letter, weight)] = face = Search(letter, weight);
        return face;
    }

    Typeface? Search(string letter, int weight)
    {
        var first = letter.EnumerateRunes().First().Value;
        var isPicture = first >= 0x1F000 || letter.Contains('\uFE0F');
        return all.Value.Where(font => font.Has(first)).OrderBy(font => font.Distance(weight, isPicture))
            .Select(font => font.ToTypeface(weight)).FirstOrDefault(face => face is not null && face.Has(letter));
    }

    static IEnumerable<string> FilesIn(IEnumerable<string> folders)
    {
        var everywhere = new EnumerationOptions { RecurseSubdirectories = true, MaxRecursionDepth = 5 };
        return folders.Where(Directory.Exists).Distinct().SelectMany(folder => Directory.EnumerateFiles(folder, "*", everywhere))
            .Where(static file => Path.GetExtension(file).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc" or ".otc")
            .Order(StringComparer.Ordinal);
    }

    /// <summary>A font in a file, of which only the tables are read that somebody asks for.</summary>
    sealed class FontFile
    {
        const int Regular = 400, UsualWidth = 5, Bolder = 200;

        readonly string path;
        readonly int index;
        readonly Face face;
        readonly Font font;
        readonly int weight = Regular;
        readonly int strangeness;
        readonly bool isColored;
        readonly Dictionary<bool, Typeface?> typefaces = [];

        FontFile(string path, int index, Face face)
        {
            (this.path, this.index, this.face, font) = (path, index, face, new Font(face));
            font.SetFunctionsOpenType();
            isColored = HasTable("COLR") || HasTable("CBDT") || HasTable("sbix");
            using var table = face.ReferenceTable(Tag.Parse("OS/2"));
            if (table.AsSpan() is not { Length: >= 64 } look)
                return;
            weight = BinaryPrimitives.ReadUInt16BigEndian(look[4..]);
            // The game's letters are upright, have no serifs, and are neither narrow nor all equally wide.
            bool[] strange = [look[6..8] is not [0, UsualWidth], look[33] is < 11 or > 15, look[35] == 9, (look[63] & 1) != 0];
            strangeness = strange.Count(static one => one);
        }

        /// <summary>All fonts of a file: some hold several.</summary>
        public static FontFile[] Open(string path)
        {
            try
            {
                using var file = Map(path);
                return [.. Enumerable.Range(0, file.FaceCount).Select(index => new FontFile(path, index, new Face(file, index)))];
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
            {
                return []; // empty, or not for everybody
            }
        }

        // There may be hundreds, some of a hundred megabytes.
        static unsafe Blob Map(string path)
        {
            using var file = MemoryMappedFile.CreateFromFile(path, FileMode.Open, null, 0, MemoryMappedFileAccess.Read);
            var view = file.CreateViewAccessor(0, 0, MemoryMappedFileAccess.Read);
            byte* start = null;
            view.SafeMemoryMappedViewHandle.AcquirePointer(ref start);
            return new Blob((nint)start, (int)new FileInfo(path).Length, MemoryMode.ReadOnly, view.Dispose);
        }

        public bool Has(int letter) => font.TryGetNominalGlyph(letter, out _);

        public int Distance(int weight, bool isPicture) =>
            (isPicture == isColored ? 0 : 100_000) + 1000 * strangeness + Math.Abs(weight - this.weight);

        /// <summary>The typeface to draw with, thickened if the text is to be much bolder; null when the file is damaged.</summary>
        public Typeface? ToTypeface(int weight)
        {
            var isThickened = weight - this.weight >= Bolder && !isColored;
            if (!typefaces.TryGetValue(isThickened, out var typeface))
                typefaces[isThickened] = typeface =
                    SKTypeface.FromFile(path, index) is { } drawn ? new Typeface(drawn, face) { IsThickened = isThickened } : null;
            return typeface;
        }

        bool HasTable(string name)
        {
            using var table = face.ReferenceTable(Tag.Parse(name));
            return table.Length > 0;
        }
    }
}

/*
 * Turns a set of clips into bytes and back, as a format number, the name of the first clip and
 * then the clips. The layout has no field names or offsets: each Read method must take the same
 * fields, in the same order and types, as its Write twin puts down. Both sides descend from clip
 * to track to curve and share two building blocks, a flag before what may be missing and a count
 * before a list. A change on one side needs the same change on the other and a new format number.
 */
namespace Dwellory.Engine;

/// <summary>Clips as the content build writes them (ending ".clips").</summary>
public static class ClipFile
{
    /// <summary>Raised when the layout of the file changes.</summary>
    const int Format = 2;

    /// <summary>
    /// Closes the given stream at the end, as the reader owns it. A stream that ends too early
    /// throws EndOfStreamException.
    /// </summary>
    public static ClipSet Read(Stream stream)
    {
        using var reader = new BinaryReader(stream);
        if (reader.ReadInt32() != Format)
            throw new InvalidDataException("The clips were built for another version of the engine. Build the content again.");
        // Read ahead of the clips because it stands before them in the file, though the
        // constructor takes it second. A name of length zero stands for null.
        var first = reader.ReadString();
        return new ClipSet(ReadList(reader, ReadClip), first.Length == 0 ? null : first);
    }

    public static byte[] Write(ClipSet clips)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(Format);
        writer.Write(clips.First ?? "");
        WriteList(writer, clips.Clips, WriteClip);
        // ToArray copies only what has reached the stream, so the writer is flushed first.
        writer.Flush();
        return stream.ToArray();
    }

    /// <summary>
    /// Initializers run from top to bottom, so the order of these lines is the order in the file;
    /// sorting them would break reading.
    /// </summary>
    static Clip ReadClip(BinaryReader reader) => new()
    {
        Name = reader.ReadString(),
        Length = reader.ReadSingle(),
        Loops = reader.ReadBoolean(),
        Stride = reader.ReadSingle(),
        Next = ReadOptional(reader, static r => r.ReadString()),
        Events = ReadList(reader, static r => new ClipEvent(r.ReadSingle(), r.ReadString())),
        Tracks = ReadList(reader, ReadTrack),
    };

    static void WriteClip(BinaryWriter writer, Clip clip)
    {
        writer.Write(clip.Name);
        writer.Write(clip.Length);
        writer.Write(clip.Loops);
        writer.Write(clip.Stride);
        WriteOptional(writer, clip.Next, static (w, next) => w.Write(next));
        WriteList(writer, clip.Events, static (w, what) => { w.Write(what.Time); w.Write(what.Name); });
        WriteList(writer, clip.Tracks, WriteTrack);
    }

    static ClipTrack ReadTrack(BinaryReader reader) => new()
    {
        Path = reader.ReadString(),
        X = ReadOptional(reader, ReadCurve),
        Y = ReadOptional(reader, ReadCurve),
        Turn = ReadOptional(reader, ReadCurve),
        ScaleX = ReadOptional(reader, ReadCurve),
        ScaleY = ReadOptional(reader, ReadCurve),
        Alpha = ReadOptional(reader, ReadCurve),
        Color = ReadOptional(reader, static r => new ColorCurve(ReadCurve(r), ReadCurve(r), ReadCurve(r), ReadCurve(r))),
        Sprite = ReadOptional(reader, static r => new Steps<string>(ReadList(r, static k => (k.ReadSingle(), k.ReadString())))),
        Active = ReadOptional(reader, static r => new Steps<bool>(ReadList(r, static k => (k.ReadSingle(), k.ReadBoolean())))),
    };

    static void WriteTrack(BinaryWriter writer, ClipTrack track)
    {
        writer.Write(track.Path);
        // Must keep the order in which ReadTrack takes the curves: all six look alike in the file,
        // so a swap would go unnoticed.
        foreach (var curve in (ReadOnlySpan<Curve?>)[track.X, track.Y, track.Turn, track.ScaleX, track.ScaleY, track.Alpha])
            WriteOptional(writer, curve, WriteCurve);
        // One flag covers the whole colour; its four curves follow without a count, red first and
        // alpha last.
        WriteOptional(writer, track.Color, static (w, color) =>
        {
            foreach (var part in color.Parts)
                WriteCurve(w, part);
        });
        WriteOptional(writer, track.Sprite,
            static (w, steps) => WriteList(w, steps.Keys, static (k, key) => { k.Write(key.Time); k.Write(key.Value); }));
        WriteOptional(writer, track.Active,
            static (w, steps) => WriteList(w, steps.Keys, static (k, key) => { k.Write(key.Time); k.Write(key.Value); }));
    }

    static Curve ReadCurve(BinaryReader reader) =>
        new(ReadList(reader, static r => new CurveKey(r.ReadSingle(), r.ReadSingle(), (Ease)r.ReadByte())));

    /// <summary>
    /// A key takes 9 bytes: two floats and the ease as its number. A curve of two keys is thus 2 +
    /// 2 * 9 = 20 bytes. Renumbering Ease would change the meaning of files already built.
    /// </summary>
    static void WriteCurve(BinaryWriter writer, Curve curve) => WriteList(writer, curve.Keys, static (w, key) =>
    {
        w.Write(key.Time);
        w.Write(key.Value);
        w.Write((byte)key.Ease);
    });

    /// <summary>
    /// A missing value costs one byte, false, and comes back as null.
    /// </summary>
    static T? ReadOptional<T>(BinaryReader reader, Func<BinaryReader, T> read) where T : class =>
        reader.ReadBoolean() ? read(reader) : null;

    static void WriteOptional<T>(BinaryWriter writer, T? value, Action<BinaryWriter, T> write) where T : class
    {
        writer.Write(value is not null);
        if (value is not null)
            write(writer, value);
    }

    static T[] ReadList<T>(BinaryReader reader, Func<BinaryReader, T> read)
    {
        var list = new T[reader.ReadUInt16()];
        for (var i = 0; i < list.Length; i++)
            list[i] = read(reader);
        return list;
    }

    /// <summary>
    /// The count has two bytes, so a list may hold up to 65535 items.
    /// </summary>
    static void WriteList<T>(BinaryWriter writer, IReadOnlyList<T> list, Action<BinaryWriter, T> write)
    {
        writer.Write((ushort)list.Count);
        foreach (var item in list)
            write(writer, item);
    }
}

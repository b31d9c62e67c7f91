/*
 * Turns a tree of template nodes into bytes and back, depth first: a format number, then for each
 * node its kind, name, samples, settings and children, with a count before each list. ReadNode and
 * ReadSetting must take the fields in the order and widths in which WriteNode puts them, since
 * nothing in the stream marks where a field begins. Kinds and attributes are stored by name and
 * looked up on reading, so renaming one makes built files fail, while reordering their tables does
 * not.
 */
namespace Dwellory.Engine;

/// <summary>Templates as the content build writes them (ending ".template").</summary>
public static class TemplateFile
{
    /// <summary>Raised when the layout of the file changes.</summary>
    const int Format = 1;

    public static Template Read(string name, Stream stream)
    {
        // Disposing the reader closes the caller's stream too.
        using var reader = new BinaryReader(stream);
        if (reader.ReadInt32() != Format)
            throw new InvalidDataException($"The template '{name}' was built for another version of the engine. Build the content again.");
        return new Template(ReadNode(reader));
    }

    public static byte[] Write(TemplateNode root)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(Format);
        WriteNode(writer, root);
        writer.Flush();
        return stream.ToArray();
    }

    static TemplateNode ReadNode(BinaryReader reader)
    {
        var kindName = reader.ReadString();
        var kind = TemplateKind.Find(kindName)
            ?? throw new InvalidDataException($"The template has an object of the unknown kind '{kindName}'. Build the content again.");
        var (name, samples) = (reader.ReadString(), reader.ReadByte());
        var settings = new TemplateSetting[reader.ReadByte()];
        for (var i = 0; i < settings.Length; i++)
            settings[i] = ReadSetting(reader);
        var children = new TemplateNode[reader.ReadUInt16()];
        for (var i = 0; i < children.Length; i++)
            children[i] = ReadNode(reader);
        return new TemplateNode(kind, name, settings, children, samples);
    }

    static TemplateSetting ReadSetting(BinaryReader reader)
    {
        var name = reader.ReadString();
        var word = TemplateWord.Find(name)
            ?? throw new InvalidDataException($"The template has the unknown attribute '{name}'. Build the content again.");
        var numbers = new float[reader.ReadByte()];
        for (var i = 0; i < numbers.Length; i++)
            numbers[i] = reader.ReadSingle();
        return new TemplateSetting(word, numbers, reader.ReadString());
    }

    /// <summary>
    /// A childless Node named Box without settings takes 13 bytes: 5 and 4 for the two strings with
    /// their length prefixes, 1 for the samples, 1 for the count of settings and 2 for the count of
    /// children.
    /// </summary>
    static void WriteNode(BinaryWriter writer, TemplateNode node)
    {
        writer.Write(node.Kind.Name);
        writer.Write(node.Name);
        // One byte holds the samples and one the count of settings, so each goes up to 255; the
        // count of children has two bytes and goes up to 65535.
        writer.Write((byte)node.Samples);
        writer.Write((byte)node.Settings.Count);
        foreach (var setting in node.Settings)
        {
            writer.Write(setting.Word.Name);
            writer.Write((byte)setting.Numbers.Length);
            foreach (var number in setting.Numbers)
                writer.Write(number);
            writer.Write(setting.Text);
        }
        writer.Write((ushort)node.Children.Count);
        foreach (var child in node.Children)
            WriteNode(writer, child);
    }
}

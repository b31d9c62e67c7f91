using System.Xml;
using System.Xml.Linq;

namespace Dwellory.Content;

/// <summary>Ends a maker's work on a source that can't be used. The build reports the problem and goes on with the others.</summary>
public sealed class ContentException(Problem problem) : Exception(problem.ToString())
{
    public Problem Problem { get; } = problem;
}

/// <summary>Reads XML sources so that every complaint names its file and line.</summary>
public static class ContentXml
{
    public static XElement Load(string file)
    {
        try
        {
            return XDocument.Load(file, LoadOptions.SetLineInfo | LoadOptions.SetBaseUri).Root!;
        }
        catch (XmlException error)
        {
            throw new ContentException(new Problem(file, error.LineNumber, error.Message, "Mend the XML."));
        }
        catch (IOException error) when (error is FileNotFoundException or DirectoryNotFoundException)
        {
            throw new ContentException(new Problem(file, 0, "The file is missing.", "Put it there."));
        }
    }

    public static string Need(this XElement element, string attribute) =>
        (string?)element.Attribute(attribute)
        ?? throw element.Wrong($"<{element.Name}> has no {attribute}.", $"Add {attribute}=\"…\".");

    /// <summary>The words of an attribute, none when it is absent.</summary>
    public static string[] Words(this XElement element, string attribute) =>
        ((string?)element.Attribute(attribute) ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>One number, or what holds when the attribute is absent.</summary>
    public static float Number(this XElement element, string attribute, float otherwise) => element.Numbers(attribute, 1)?[0] ?? otherwise;

    /// <summary>The numbers of an attribute, null when it is absent.</summary>
    public static float[]? Numbers(this XElement element, string attribute, int count)
    {
        if (element.Attribute(attribute) is not { } text)
            return null;
        var numbers = element.Words(attribute).Select(word => float.TryParse(word, out var number) ? number : float.NaN).ToArray();
        return numbers.Length == count && !numbers.Any(float.IsNaN)
            ? numbers
            : throw element.Wrong($"{attribute}=\"{text.Value}\" can't be read.", count == 1
                ? "Write a number such as 0.5."
                : $"Write {count} numbers with blanks between them.");
    }

    public static ContentException Wrong(this XElement element, string what, string remedy)
    {
        // An element that was made from another one remembers it, for what stands in it, too.
        var source = element.AncestorsAndSelf().Select(static part => part.Annotation<XElement>() ?? part)
            .FirstOrDefault(static part => ((IXmlLineInfo)part).HasLineInfo()) ?? element;
        return new(new Problem(
            source.BaseUri is "" ? "" : new Uri(source.BaseUri).LocalPath, ((IXmlLineInfo)source).LineNumber, what, remedy));
    }
}

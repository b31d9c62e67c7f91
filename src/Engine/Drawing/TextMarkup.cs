/*
 * Splits marked text into plain text and a list of spans, in one pass from left to right. Parse
 * copies ordinary letters, while its local Read turns known tags into spans or open marks, with
 * positions that count letters of the plain text, not of the raw one. ColorAt, SpriteAt and LinkAt
 * take such a plain position and search the spans in list order.
 */
using System.Text;

namespace Dwellory.Engine;

/// <summary>
/// A text without its marks, and what the marks said: "&lt;color=#E94B45&gt;", "&lt;sprite=Atlas#Name&gt;" and
/// "&lt;a href=address&gt;". Whatever else stands between angle brackets is ordinary text.
/// </summary>
sealed class TextMarkup
{
    /// <summary>Stands in the text where a sprite does.</summary>
    public const char SpriteLetter = '\uFFFC';

    public readonly record struct Span(int Start, int End, Color? Color, Sprite? Sprite, string? Link);

    public string Text { get; private init; } = "";
    public IReadOnlyList<Span> Spans { get; private init; } = [];
    public bool HasSprites => Text.Contains(SpriteLetter);

    public static TextMarkup Parse(string text)
    {
        if (!text.Contains('<'))
            return new TextMarkup { Text = text };
        var plain = new StringBuilder();
        var spans = new List<Span>();
        var colors = new Stack<(int Start, Color Color)>();
        (int Start, string Address)? link = null;
        for (var at = 0; at < text.Length;)
        {
            var end = text[at] == '<' ? text.IndexOf('>', at) : -1;
            // When Read refuses a tag, only its '<' is copied and the search goes on one letter
            // later. So "<<color=#E94B45>" leaves one '<' in the text and still opens the colour.
            if (end < 0 || !Read(text[(at + 1)..end]))
                plain.Append(text[at++]);
            else
                at = end + 1;
        }
        // A colour that is never closed reaches to the end of the text, while a link left open
        // yields no span.
        while (colors.Count > 0)
            CloseColor();
        return new TextMarkup { Text = plain.ToString(), Spans = spans };

        bool Read(string tag)
        {
            if (tag.StartsWith("color=") && Color.TryParse(tag[6..].Trim('"'), out var color))
                colors.Push((plain.Length, color));
            else if (tag == "/color" && colors.Count > 0)
                CloseColor();
            else if (tag.StartsWith("sprite="))
            {
                // Even if Find gives null, the letter is appended below, and SpriteAt then returns
                // null there.
                spans.Add(new Span(plain.Length, plain.Length + 1, null, Sprites.Find(tag[7..]), null));
                plain.Append(SpriteLetter);
            }
            else if (tag.StartsWith("a href="))
                link = (plain.Length, tag[7..].Trim('"'));
            else if (tag == "/a" && link is { } open)
            {
                // End is exclusive: "<a href=x>go</a>" at the start of a text gives a span from 0
                // to 2.
                spans.Add(new Span(open.Start, plain.Length, null, null, open.Address));
                link = null;
            }
            else
                return false;
            return true;
        }

        // Inner colours close first and so stand first: the first colour found for a letter is the right one.
        void CloseColor()
        {
            var (start, color) = colors.Pop();
            spans.Add(new Span(start, plain.Length, color, null, null));
        }
    }

    public Color? ColorAt(int letter)
    {
        foreach (var span in Spans)
            if (span.Color is { } color && letter >= span.Start && letter < span.End)
                return color;
        return null;
    }

    public Sprite? SpriteAt(int letter)
    {
        foreach (var span in Spans)
            if (span.Sprite is { } sprite && letter == span.Start)
                return sprite;
        return null;
    }

    public string? LinkAt(int letter)
    {
        foreach (var span in Spans)
            if (span.Link is { } link && letter >= span.Start && letter < span.End)
                return link;
        return null;
    }
}

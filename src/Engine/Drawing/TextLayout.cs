using System.Numerics;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>
/// A text, shaped and broken into lines, ready to be drawn. Parts of it may have colours of their own
/// ("Only &lt;color=#E94B45&gt;3&lt;/color&gt; left"), pictures ("&lt;sprite=CommonIconsAtlas#Coin&gt;") and links.
/// </summary>
public sealed class TextLayout : IPictured
{
    /// <summary>A sprite in a text is this much higher than the text's size.</summary>
    const float SpriteHeight = 1.2f;

    /// <summary>In such steps a paragraph is narrowed while it needs no further line.</summary>
    const float EvenStep = 0.97f;

    /// <summary>Up to so many lines a paragraph that is not centred is made even, too.</summary>
    const int EvenLines = 3;

    readonly record struct Glyph(TextRun Run, ushort Id, int Letter, float X, float Advance, float RiseX, float RiseY);

    readonly record struct Line(int First, int End, float X, float Width);

    readonly TextMarkup markup;
    readonly Typeface? face;
    readonly List<Glyph> glyphs = [];
    readonly List<Line> lines = [];

    /// <param name="width">Lines are broken at this width and aligned within it; without it within the longest line.</param>
    /// <param name="isEven">The lines of a short text are made about equally long.</param>
    public TextLayout(string text, TextStyle style, float width = float.PositiveInfinity, bool isEven = true)
    {
        Style = style;
        markup = TextMarkup.Parse(text);
        face = Fonts.Find(style.Font, style.Weight);
        foreach (var part in markup.Text.AsSpan().Split('\n'))
            AddParagraph(part.Start.Value, part.End.Value, width, isEven);
        var longest = 0f;
        foreach (var line in lines)
            longest = MathF.Max(longest, line.Width);
        Size = new Vector2(longest, lines.Count * style.LineHeight);
        Width = float.IsInfinity(width) ? longest : width;
        for (var i = 0; i < lines.Count; i++)
            lines[i] = lines[i] with { X = (Width - lines[i].Width) * (float)style.Align / 2 };
    }

    public TextStyle Style { get; }

    /// <summary>Width of the longest line and height of all lines.</summary>
    public Vector2 Size { get; }

    public int LineCount => lines.Count;

    /// <summary>A word is longer than the lines and goes on in the next one.</summary>
    internal bool CutsWords { get; private set; }

    /// <summary>Letters that can show, marks left out.</summary>
    public int LetterCount => markup.Text.Length;

    /// <summary>The width in which the lines are aligned.</summary>
    internal float Width { get; }

    /// <summary>
    /// Fits a text into a box: it shrinks to 80 % at most, then breaks into lines, then shrinks on. Words are cut last of all.
    /// Without <paramref name="wraps"/> its own lines shrink as far as they must.
    /// </summary>
    public static TextLayout Fit(string text, TextStyle style, Vector2 box, bool wraps = true)
    {
        var line = new TextLayout(text, style);
        if (line.Size.X <= box.X && line.Size.Y <= box.Y + 1)
            return new TextLayout(text, style, box.X);
        var room = Math.Min(box.X / line.Size.X, box.Y / line.Size.Y);
        if (!wraps || line.LineCount == 1 && room >= 0.8f)
            return new TextLayout(text, style.Scaled(room * 0.995f), box.X);
        for (var scale = 1f; ; scale -= 0.05f)
        {
            var broken = new TextLayout(text, style.Scaled(scale), box.X);
            if (scale < 0.4f || !broken.CutsWords && broken.Size.X <= box.X && broken.Size.Y <= box.Y + 1)
                return broken;
        }
    }

    /// <summary>The address of the link at a point, measured from the upper left corner of the text's box, y down.</summary>
    public string? LinkAt(Vector2 point)
    {
        var at = (int)MathF.Floor(point.Y / Style.LineHeight);
        if (at < 0 || at >= lines.Count)
            return null;
        for (var i = lines[at].First; i < lines[at].End; i++)
            if (point.X - lines[at].X is var x && x >= glyphs[i].X && x < glyphs[i].X + glyphs[i].Advance)
                return markup.LinkAt(glyphs[i].Letter);
        return null;
    }

    /// <summary>How far the first letters reach: whole lines above, and the width of the line that is being written.</summary>
    internal (int FullLines, float Width) Reach(int letters)
    {
        for (var at = 0; at < lines.Count; at++)
            for (var i = lines[at].First; i < lines[at].End; i++)
                if (glyphs[i].Letter >= letters)
                    return (at, lines[at].X + glyphs[i].X);
        return (lines.Count, 0);
    }

    /// <summary>
    /// Where a letter begins, in the direction in which it is read. Measured from the upper left corner of the text's box, y
    /// down, in the middle of its line. Behind the last letter it is <see cref="EndOf"/>.
    /// </summary>
    internal Vector2 PlaceOf(int letter, float gap)
    {
        if (letter >= markup.Text.Length)
            return EndOf(gap);
        for (var at = 0; at < lines.Count; at++)
            for (var i = lines[at].First; i < lines[at].End; i++)
                if (glyphs[i].Letter == letter)
                    return new Vector2(
                        lines[at].X + glyphs[i].X + (glyphs[i].Run.IsFromRight ? glyphs[i].Advance : 0), (at + 0.5f) * Style.LineHeight);
        // Several characters may share a glyph.
        return PlaceOf(letter + 1, gap);
    }

    /// <summary>
    /// Where the next letter would begin: so far behind the last one, in the direction in which that is read. Measured from the
    /// upper left corner of the text's box, y down, in the middle of the last line.
    /// </summary>
    internal Vector2 EndOf(float gap)
    {
        var letters = glyphs[lines[^1].First..lines[^1].End];
        var last = letters.OrderBy(static glyph => glyph.Letter).LastOrDefault();
        var seen = letters.FindLastIndex(glyph => markup.Text[glyph.Letter] != ' ') + 1;
        // Spaces at the end stand behind the whole line, wherever its last word does.
        var before = seen < letters.Count ? letters[..seen] : letters.FindAll(glyph => glyph.Letter == last.Letter);
        var behind = gap + letters[seen..].Sum(static glyph => glyph.Advance);
        var x = before.Count == 0 ? behind
            : last.Run.IsFromRight ? before.Min(static glyph => glyph.X) - behind
            : before.Max(static glyph => glyph.X + glyph.Advance) + behind;
        return new Vector2(lines[^1].X + x, (lines.Count - 0.5f) * Style.LineHeight);
    }

    // ---- shaping

    void AddParagraph(int start, int end, float width, bool isEven)
    {
        var first = glyphs.Count;
        if (face is not null && end > start)
            Shape(face, start, end);
        var starts = LineStarts(first, width, width);
        // Lines are made about equally long, so that no word stands alone under a full line. Whoever reads a letter expects
        // full lines.
        if (isEven && starts.Count > 1 && (Style.Align == TextAlign.Center || starts.Count <= EvenLines))
            for (var narrower = width * EvenStep; narrower > width / 2; narrower *= EvenStep)
                if (LineStarts(first, narrower, width) is var even && even.Count == starts.Count)
                    starts = even;
        for (var i = 0; i < starts.Count; i++)
            AddLine(starts[i], i + 1 < starts.Count ? starts[i + 1] : glyphs.Count);
    }

    /// <summary>Where the last paragraph breaks: between words, and between letters where a word is longer than the edge allows.</summary>
    List<int> LineStarts(int first, float width, float edge)
    {
        List<int> starts = [first];
        var (breakAt, x) = (first, 0f);
        for (var i = first; i < glyphs.Count; i++)
        {
            var letter = markup.Text[glyphs[i].Letter];
            var isNext = i > first && glyphs[i].Letter != glyphs[i - 1].Letter;
            if (isNext && EndsWord(markup.Text[glyphs[i - 1].Letter]))
                breakAt = i;
            if (x + glyphs[i].Advance > width + 0.01f && letter != ' ' && breakAt > starts[^1])
            {
                starts.Add(breakAt);
                x = 0;
                for (var moved = breakAt; moved < i; moved++)
                    x += glyphs[moved].Advance;
            }
            if (x + glyphs[i].Advance > edge + 0.01f && letter != ' ' && isNext && i > starts[^1])
            {
                starts.Add(i);
                (breakAt, x, CutsWords) = (i, 0, true);
            }
            x += glyphs[i].Advance;
        }
        return starts;
    }

    // Chinese and Japanese are written without spaces.
    static bool EndsWord(char letter) => letter is ' ' or '-' or >= '\u2E80' and < '\uFB00';

    void Shape(Typeface own, int start, int end)
    {
        foreach (var run in TextRun.Split(markup.Text, start, end, own, Style.Weight))
        {
            using var buffer = new HarfBuzzSharp.Buffer();
            buffer.AddUtf16(markup.Text.AsSpan(), run.Start, run.End - run.Start);
            if (run.IsFromRight)
                buffer.Direction = HarfBuzzSharp.Direction.RightToLeft;
            buffer.GuessSegmentProperties();
            run.Face.Shape(buffer);
            var unit = Style.Size / run.Face.UnitsPerEm;
            var infos = buffer.GetGlyphInfoSpan();
            var places = buffer.GetGlyphPositionSpan();
            var first = glyphs.Count;
            for (var i = 0; i < infos.Length; i++)
            {
                var letter = (int)infos[i].Cluster;
                glyphs.Add(markup.Text[letter] == TextMarkup.SpriteLetter
                    ? new Glyph(run, 0, letter, 0, SpriteWidth(markup.SpriteAt(letter)), 0, 0)
                    : new Glyph(run, (ushort)infos[i].Codepoint, letter, 0, places[i].XAdvance * unit, places[i].XOffset * unit,
                        places[i].YOffset * unit));
            }
            // Lines are broken in the order of reading; only then each gets the order in which it is seen.
            if (run.IsFromRight)
                glyphs.Reverse(first, glyphs.Count - first);
        }
    }

    float SpriteWidth(Sprite? sprite) => Style.Size * SpriteHeight * (sprite is null ? 1 : sprite.Size.X / sprite.Size.Y);

    void AddLine(int first, int end)
    {
        var last = end;
        while (last > first && markup.Text[glyphs[last - 1].Letter] == ' ')
            last--;
        TurnRuns(first, last);
        var (x, width) = (0f, 0f);
        for (var i = first; i < end; i++)
        {
            glyphs[i] = glyphs[i] with { X = x };
            x += glyphs[i].Advance;
            if (i < last)
                width = x;
        }
        lines.Add(new Line(first, end, 0, width));
    }

    /// <summary>Brings glyphs from the order of reading into that of seeing: the deepest runs turn first, then what holds them.</summary>
    void TurnRuns(int first, int end)
    {
        for (var level = TextRun.Deepest; level > 0; level--)
            for (int i = first, start = first; i <= end; i++)
                if (i == end || glyphs[i].Run.Level < level)
                {
                    glyphs.Reverse(start, i - start);
                    start = i + 1;
                }
    }

    // ---- drawing

    Insets IPictured.Margins(Vector2 size)
    {
        var around = Style.Size * (Style.Outline is null ? 0.25f : 0.4f);
        return new Insets(around, around, around, around);
    }

    bool IPictured.IsForAnyThread => !markup.HasSprites;

    void IPictured.Paint(SKCanvas canvas, Vector2 size)
    {
        if (face is null)
            return;
        using var paint = new SKPaint { IsAntialias = true };
        if (Style.Outline is { } outline)
        {
            using var letters = Build(null);
            paint.Style = SKPaintStyle.Stroke;
            paint.StrokeWidth = Style.Size * 0.24f;
            paint.StrokeJoin = SKStrokeJoin.Round;
            paint.Color = outline.ToSkia();
            if (letters is not null)
            {
                canvas.DrawText(letters, 0, Style.Size * 0.07f, paint);
                canvas.DrawText(letters, 0, 0, paint);
            }
            paint.Style = SKPaintStyle.Fill;
        }
        var colors = new HashSet<Color> { Style.Color };
        foreach (var span in markup.Spans)
            if (span.Color is { } color)
                colors.Add(color);
        foreach (var color in colors)
        {
            using var letters = Build(color);
            paint.Color = color.ToSkia();
            if (letters is not null)
                canvas.DrawText(letters, 0, 0, paint);
        }
        PaintSprites(canvas, paint);
    }

    /// <summary>The letters of one colour, or of all.</summary>
    SKTextBlob? Build(Color? only)
    {
        var runs = new Dictionary<Typeface, (List<ushort> Ids, List<SKPoint> Places)>();
        for (var at = 0; at < lines.Count; at++)
            for (var i = lines[at].First; i < lines[at].End; i++)
            {
                var glyph = glyphs[i];
                if (markup.Text[glyph.Letter] == TextMarkup.SpriteLetter
                    || only is { } color && (markup.ColorAt(glyph.Letter) ?? Style.Color) != color)
                    continue;
                if (!runs.TryGetValue(glyph.Run.Face, out var run))
                    runs[glyph.Run.Face] = run = ([], []);
                run.Ids.Add(glyph.Id);
                run.Places.Add(new SKPoint(lines[at].X + glyph.X + glyph.RiseX, Baseline(at) - glyph.RiseY));
            }
        if (runs.Count == 0)
            return null;
        using var builder = new SKTextBlobBuilder();
        foreach (var (face, (ids, places)) in runs)
        {
            using var font = face.AtSize(Style.Size);
            builder.AddPositionedRun(ids.ToArray(), font, places.ToArray());
        }
        return builder.Build();
    }

    void PaintSprites(SKCanvas canvas, SKPaint paint)
    {
        for (var at = 0; at < lines.Count; at++)
            for (var i = lines[at].First; i < lines[at].End; i++)
                if (markup.SpriteAt(glyphs[i].Letter) is { } sprite)
                {
                    var height = Style.Size * SpriteHeight;
                    var top = (at + 0.5f) * Style.LineHeight - height / 2;
                    sprite.Paint(canvas, SKRect.Create(lines[at].X + glyphs[i].X, top, glyphs[i].Advance, height), paint);
                }
    }

    /// <summary>Capital letters stand in the middle of their line.</summary>
    float Baseline(int line) => MathF.Round((line + 0.5f) * Style.LineHeight + face!.CapHeight * Style.Size / 2);
}

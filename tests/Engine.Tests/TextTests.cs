/*
 * Measures what TextLayout makes of a text: its lines, its size, the links under a point and the
 * place of the next letter, and also what an InputField accepts and where a click puts its caret.
 * The constructor runs before each test, resets the stage, loads the content folder and sets fresh
 * machine settings, so a font folder chosen by one test does not reach the next. Expected widths
 * are mostly shares of a width measured on the unbroken text, so they do not depend on the exact
 * measures of the typeface.
 */
using System.Buffers.Binary;
using System.Numerics;
using Dwellory.Engine;

namespace Engine.Tests;

/// <summary>How texts are set, with the game's own typeface, which the content build has fetched.</summary>
public sealed class TextTests
{
    static readonly string content = Path.Combine(AppContext.BaseDirectory, "../../../content");

    /// <summary>
    /// With this line height a layout is 40 high for each of its lines, and the middle of the first
    /// is at 20.
    /// </summary>
    static readonly TextStyle style = new() { Size = 30, Weight = 700, LineHeight = 40 };

    public TextTests()
    {
        Stage.Reset(seed: 1);
        // Without the font files the tests are skipped, not failed. The check precedes the use of
        // the folder.
        Assert.SkipUnless(Directory.Exists(Path.Combine(content, "builtin/Export/Fonts")), "The typeface is missing: run tools/content first.");
        BundleFolder.Use(content);
        Machine.Settings = new MachineSettings { Fonts = new SystemFonts() };
    }

    [Fact]
    public void Lines_break_between_words_and_in_one_that_is_too_long_between_letters()
    {
        var line = new TextLayout("The lantern is lit", style);
        Assert.Equal((1, 40f), (line.LineCount, line.Size.Y));
        var broken = new TextLayout("The lantern is lit", style, line.Size.X * 0.8f);
        Assert.Equal(2, broken.LineCount);
        Assert.InRange(broken.Size.X, 1, line.Size.X * 0.8f);
        Assert.Equal(3, new TextLayout("One\n\nthree", style, 500).LineCount);

        // The word alone is wider than 60, so it is broken between letters after the A has taken a
        // line. The count is a range because it depends on the widths of the letters.
        var word = new TextLayout("A Lanternlight", style, 60);
        Assert.InRange(word.LineCount, 3, 6);
        Assert.InRange(word.Size.X, 1, 60);
        // An accent has no line of its own.
        Assert.Equal(3, new TextLayout("o\u0308o\u0308o\u0308", style, 1).LineCount);
    }

    [Fact]
    public void Letters_that_the_typeface_lacks_come_from_the_computers_fonts_or_are_refused()
    {
        var field = Stage.Root.AddChild("Field").Add<InputField>();
        var refusals = 0;
        InputField.Refused = () => refusals++;
        field.Type("Ada \u0448");
        Assert.Equal(("Ada ", 1), (field.Text, refusals));
        // The thumb with its skin tone is four UTF-16 units, so with the four before it the text
        // would need 8 where 5 are allowed. It is dropped whole, and the count checked further
        // down shows that setting Text reports no refusal.
        field.Limit = 5;
        field.Text = "Ada \U0001F44D\U0001F3FD";
        Assert.Equal("Ada ", field.Text);
        field.Limit = 16;

        var folder = Directory.CreateTempSubdirectory("fonts");
        File.WriteAllBytes(Path.Combine(folder.FullName, "cyrillic.ttf"), MoveLetters(Path.Combine(content, "builtin/Export/Fonts/Fredoka_700.ttf")));
        Machine.Settings.Fonts = new SystemFonts(folder.FullName);
        field.Type("\u0448\u0448");
        Assert.Equal(("Ada \u0448\u0448", 1), (field.Text, refusals));
        // The made font draws this letter with the shape of H, so both texts must measure the
        // same.
        Assert.Equal(new TextLayout("Ada HH", style).Size, new TextLayout(field.Text, style).Size);
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// The share runs along the written text from 0 at its left edge to 1 at its right. Values
    /// beyond either end put the caret at that end. Hebrew begins at the right, so a click at 0.95
    /// inserts before its first letter.
    /// </summary>
    [Theory]
    [InlineData("Rsa", 0.36f, "Rosa")]
    [InlineData("Rsa", -1, "oRsa")]
    [InlineData("Rsa", 2, "Rsao")]
    [InlineData("\u05E9\u05DC\u05D5\u05DD", 0.95f, "o\u05E9\u05DC\u05D5\u05DD")]
    public void A_click_into_a_written_line_goes_on_there(string text, float share, string result)
    {
        var field = Stage.Root.AddChild("Field").Add<InputField>();
        field.Node.WithRect().Size = new Vector2(600, 60);
        Stage.Root.Add<Camera>().Shows = Stage.Root;
        var label = field.Node.AddChild("Text").Add<Label>();
        label.Node.WithRect().Size = new Vector2(600, 60);
        field.Text = text;
        Snapshot.OfStage();
        Pointer.Tap(label.Node.LocalToScreen(new Vector2(label.TextArea.X + share * label.TextArea.Width, 0)));
        Pointer.Push(new InputEvent(InputKind.Text, Text: "o"));
        Stage.Step(0.1f);
        Assert.Equal(result, field.Text);
    }

    /// <summary>A font in which each letter stands for the one 400 (hexadecimal) later: H for the Cyrillic sh.</summary>
    static byte[] MoveLetters(string file)
    {
        var font = File.ReadAllBytes(file);
        int Word(int at) => BinaryPrimitives.ReadUInt16BigEndian(font.AsSpan(at));
        // The sum is cut to 16 bits, so a negative value wraps: 0x0100 less 0x400 becomes 0xFD00.
        // Glyph numbers in this table are reckoned the same way.
        void Add(int at, int value) => BinaryPrimitives.WriteUInt16BigEndian(font.AsSpan(at), (ushort)(Word(at) + value));
        // The number of tables is at byte 4. Their records begin at byte 12, take 16 bytes each
        // and hold the table's place at 8.
        var tables = Enumerable.Range(0, Word(4)).Select(static i => 12 + 16 * i);
        var map = BinaryPrimitives.ReadInt32BigEndian(font.AsSpan(tables.Single(at => font.AsSpan(at, 4).SequenceEqual("cmap"u8)) + 8));
        // Two encoding records may point to the same subtable. Without Distinct its letters would
        // be moved twice. Only subtables of format 4 have the layout used below.
        foreach (var at in Enumerable.Range(0, Word(map + 2)).Select(i => map + Word(map + 4 + 8 * i + 6)).Distinct().Where(at => Word(at) == 4))
            for (int i = 0, size = Word(at + 6); i < size - 2; i += 2)
            {
                // The end and the start of a segment move together. The loop stops before the last
                // segment, which must stay at 0xFFFF to close the list.
                Add(at + 14 + i, 0x400);
                Add(at + 16 + size + i, 0x400);
                // With no range offset the glyph is code plus delta, so the delta falls by what
                // the code has gained. Otherwise the glyph is found by its distance from the
                // segment's start, which has not changed.
                if (Word(at + 16 + 3 * size + i) == 0)
                    Add(at + 16 + 2 * size + i, -0x400);
            }
        return font;
    }

    [Fact]
    public void Hebrew_is_read_from_right_to_left_line_by_line_and_numbers_in_it_are_not()
    {
        // Written in reading order, the first letter ends up rightmost and the number leftmost,
        // with its 4 still before its 2. So the link "first" is sought at 0.97 and "four" at 0.03.
        const string name = "<a href=first>\u05E9</a>\u05DC\u05D5\u05DD <a href=four>4</a>2";
        string? Link(TextLayout text, float x, int line) => text.LinkAt(new Vector2(x * text.Size.X, (line + 0.5f) * style.LineHeight));

        var whole = new TextLayout(name, style with { Align = TextAlign.Left });
        Assert.Equal(("first", "four"), (Link(whole, 0.97f, 0), Link(whole, 0.03f, 0)));
        var broken = new TextLayout(name, style with { Align = TextAlign.Left }, whole.Size.X * 0.8f);
        Assert.Equal((2, "first", "four"), (broken.LineCount, Link(broken, 0.97f, 0), Link(broken, 0.03f, 1)));
        var mixed = new TextLayout("Ada <a href=first>\u05D0</a>\u05D1", style with { Align = TextAlign.Left });
        Assert.Equal("first", Link(mixed, 0.97f, 0));
    }

    /// <summary>
    /// EndOf is given a tenth of the width as its distance from the text, hence 1.1 after Latin and
    /// -0.1 before Hebrew. Hebrew within a Latin line grows leftwards, so the place lies between
    /// the two words, until a space at the end moves it to the right of both.
    /// </summary>
    [Theory]
    [InlineData("Ada", 1.1f)]
    [InlineData("\u05E9\u05DC\u05D5\u05DD", -0.1f)]
    [InlineData("\u05E9\u05DC\u05D5\u05DD ", -0.2f)]
    [InlineData("\u05E9\u05DC\u05D5\u05DD Ada", 1.1f)]
    [InlineData("Ada \u05E9\u05DC\u05D5\u05DD", 0.4f)]
    [InlineData("Ada \u05E9\u05DC\u05D5\u05DD ", 1.2f)]
    public void The_next_letter_is_awaited_where_it_will_stand(string text, float share)
    {
        var layout = new TextLayout(text, style with { Align = TextAlign.Left });
        Assert.Equal(share, layout.EndOf(layout.Size.X / 10).X / layout.Size.X, 0.06f);
    }

    [Fact]
    public void Lines_are_about_equally_long_unless_somebody_writes_them()
    {
        const string text = "One more lantern burns on my hill";
        var whole = new TextLayout(text, style).Size.X;
        // One unit less than the whole width forces a break. The result is the longest line's
        // share of the unbroken text: about half if the lines are even, nearly all if the first is
        // filled up.
        float Longest(TextAlign align, bool isEven) => new TextLayout(text, style with { Align = align }, whole - 1, isEven).Size.X / whole;
        Assert.InRange(Longest(TextAlign.Center, isEven: true), 0.4f, 0.6f);
        Assert.InRange(Longest(TextAlign.Left, isEven: true), 0.4f, 0.6f);
        Assert.InRange(Longest(TextAlign.Left, isEven: false), 0.8f, 1);
    }

    /// <summary>
    /// The box is two lines high. At 0.85 of the width the size falls from 30 to about 25.4, but
    /// 0.6 would need about 18, so the text keeps its size and takes two lines.
    /// </summary>
    [Theory]
    [InlineData(1.1f, 1, 30)]
    [InlineData(0.85f, 1, 25.4f)]
    [InlineData(0.6f, 2, 30)]
    public void A_text_shrinks_a_little_then_breaks(float share, int lines, float size)
    {
        const string text = "Collect all rewards";
        var box = new Vector2(new TextLayout(text, style).Size.X * share, 80);
        var fitted = TextLayout.Fit(text, style, box);
        Assert.Equal(lines, fitted.LineCount);
        Assert.Equal(size, fitted.Style.Size, 0.1f);
        Assert.InRange(fitted.Size.X, 1, box.X);

        // With room for one line only it shrinks as far as it must.
        Assert.InRange(TextLayout.Fit(text, style, new Vector2(box.X, 40)).Size.Y, 1, 41);
    }

    [Fact]
    public void A_link_is_found_where_it_stands()
    {
        var text = new TextLayout("Write to <a href=http://x.y>us</a>.\nSoon!", style with { Align = TextAlign.Left });
        var before = new TextLayout("Write to ", style).Size.X + 10;
        Assert.Equal("http://x.y", text.LinkAt(new Vector2(before + 10, 20)));
        Assert.Null(text.LinkAt(new Vector2(20, 20)));
        Assert.Null(text.LinkAt(new Vector2(before + 10, 60)));
        Assert.Null(text.LinkAt(new Vector2(before + 10, 500)));
    }
}

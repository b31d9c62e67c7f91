using System.Numerics;
using Dwellory.Engine;

namespace Engine.Tests;

/// <summary>How texts are set, with the game's own typeface, which the content build has fetched.</summary>
public sealed class TextTests
{
    static readonly string content = Path.Combine(AppContext.BaseDirectory, "../../../content");

    static readonly TextStyle style = new() { Size = 30, Weight = 700, LineHeight = 40 };

    public TextTests()
    {
        Stage.Reset(seed: 1);
        Assert.SkipUnless(Directory.Exists(Path.Combine(content, "builtin/Export/Fonts")), "The typeface is missing: run tools/content first.");
        BundleFolder.Use(content);
    }

    [Fact]
    public void Lines_break_between_words_and_a_long_word_stays_whole()
    {
        var line = new TextLayout("The lantern is lit", style);
        Assert.Equal((1, 40f), (line.LineCount, line.Size.Y));
        var broken = new TextLayout("The lantern is lit", style, line.Size.X * 0.8f);
        Assert.Equal(2, broken.LineCount);
        Assert.InRange(broken.Size.X, 1, line.Size.X * 0.8f);
        Assert.Equal(3, new TextLayout("One\n\nthree", style, 500).LineCount);

        var word = new TextLayout("Lanternlight", style);
        Assert.Equal((1, word.Size), (new TextLayout("Lanternlight", style, 40).LineCount, word.Size));
    }

    [Fact]
    public void Lines_are_about_equally_long_unless_somebody_writes_them()
    {
        const string text = "One more lantern burns on my hill";
        var whole = new TextLayout(text, style).Size.X;
        float Longest(TextAlign align, bool isEven) => new TextLayout(text, style with { Align = align }, whole - 1, isEven).Size.X / whole;
        Assert.InRange(Longest(TextAlign.Center, isEven: true), 0.4f, 0.6f);
        Assert.InRange(Longest(TextAlign.Left, isEven: true), 0.4f, 0.6f);
        Assert.InRange(Longest(TextAlign.Left, isEven: false), 0.8f, 1);
    }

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

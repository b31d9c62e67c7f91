using System.Numerics;

namespace Dwellory.Engine;

/// <summary>
/// Shows a text in the object's rectangle. Parts of it may have colours: "Only &lt;color=#E94B45&gt;3&lt;/color&gt; left".
/// </summary>
public sealed class Label : Component, IColored, IMeasured
{
    string text = "";
    string? key;
    int language;
    string style = "body";
    string? font;
    float? fontSize;
    TextAlign? align;
    bool wraps = true;
    bool fits;

    TextStyle? look;
    StyleSheet? sheet;
    TextLayout? layout;
    Vector2 laidOutFor;
    Vector2 drawnAt;

    public string Text
    {
        get { FollowLanguage(); return text; }
        set
        {
            key = null;
            Change(ref text, value);
        }
    }

    /// <summary>The key of a text in the player's language; the label follows when the language changes.</summary>
    public string? Key
    {
        get => key;
        set
        {
            if (value is not null)
                Text = Texts.Get(value);
            (key, language) = (value, Texts.Language);
        }
    }

    /// <summary>The name of the text style: "body", "title", "green" for the text on a green button.</summary>
    public string Style { get => style; set => Change(ref style, value); }

    /// <summary>Colours the text on top of its style.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Overrides the style's typeface.</summary>
    public string? Font { get => font; set => Change(ref font, value); }

    /// <summary>Overrides the style's size.</summary>
    public float? FontSize { get => fontSize; set => Change(ref fontSize, value); }

    /// <summary>Overrides the style's alignment.</summary>
    public TextAlign? Align { get => align; set => Change(ref align, value); }

    /// <summary>Where the lines stand in a higher rectangle: 0 at its lower edge, 1 at its upper one.</summary>
    public float Height { get; set; } = 0.5f;

    /// <summary>Breaks lines at the rectangle's width.</summary>
    public bool Wraps { get => wraps; set => Change(ref wraps, value); }

    /// <summary>Makes a text smaller that would not fit into the rectangle.</summary>
    public bool Fits { get => fits; set => Change(ref fits, value); }

    /// <summary>Lines are about equally long. Without it no word moves to another line while the player writes on.</summary>
    internal bool HasEvenLines { get; set; } = true;

    /// <summary>Shows only the first letters, for a text that is being typed; -1 shows all.</summary>
    public int VisibleCharacters { get; set; } = -1;

    /// <summary>The size the text takes without breaking lines.</summary>
    public Vector2 PreferredSize => Measure(float.PositiveInfinity);

    /// <summary>The height the text takes within the rectangle's width.</summary>
    public float PreferredHeight => Measure(Node.WithRect().Width).Y;

    public Vector2 Measure(float width) => Text.Length == 0 ? new Vector2(0, Look.LineHeight) : new TextLayout(text, Look, width).Size;

    protected internal override void Draw(Painter painter)
    {
        if (Text.Length == 0 || Color.A <= 0)
            return;
        var area = Node.WithRect().Area;
        var look = Look;
        if (layout is null || laidOutFor != area.Size)
            (layout, laidOutFor) = (LayOut(look, area.Size), area.Size);
        var spare = area.Size - layout.Size;
        var x = spare.X * (look.Align switch { TextAlign.Left => 0, TextAlign.Right => 1, _ => 0.5f });
        drawnAt = new Vector2(area.X + (wraps || fits ? 0 : x), area.Top - spare.Y * (1 - Height));
        TextArea = new Area(area.X + x, drawnAt.Y - layout.Size.Y, layout.Size.X, layout.Size.Y);
        painter.DrawText(layout, drawnAt, Color, VisibleCharacters < 0 ? int.MaxValue : VisibleCharacters);
    }

    /// <summary>Where the letters stand, as they were drawn last.</summary>
    public Area TextArea { get; private set; }

    /// <summary>The address of the link under a point of the label's own space, or null.</summary>
    public string? LinkAt(Vector2 point) => layout?.LinkAt(new Vector2(point.X - drawnAt.X, drawnAt.Y - point.Y));

    /// <summary>
    /// Where a letter begins, or the next one would, so far behind the last one: in the label's own space and within its width.
    /// </summary>
    internal Vector2 PlaceOf(int letter, float gap)
    {
        var area = Node.WithRect().Area;
        if (text.Length == 0 || layout is null)
            return new Vector2(
                area.X + area.Width * (float)Look.Align / 2, float.Lerp(area.Y, area.Top, Height) + Look.LineHeight * (0.5f - Height));
        var place = layout.PlaceOf(letter, gap);
        return new Vector2(Math.Clamp(drawnAt.X + place.X, area.X, area.Right + gap), drawnAt.Y - place.Y);
    }

    TextLayout LayOut(TextStyle look, Vector2 size) =>
        size.X <= 0 ? new TextLayout(text, look)
        : fits ? TextLayout.Fit(text, look, size, wraps)
        : wraps ? new TextLayout(text, look, size.X, HasEvenLines)
        : new TextLayout(text, look);

    /// <summary>The style as the sheet has it, with this label's own size and alignment.</summary>
    TextStyle Look
    {
        get
        {
            if (look is not null && sheet == Stage.Styles)
                return look;
            (sheet, layout) = (Stage.Styles, null);
            look = sheet.Text(style);
            if (fontSize is { } size && size != look.Size)
                look = look with { Size = size, LineHeight = look.LineHeight * size / look.Size };
            if (font is not null)
                look = look with { Font = font };
            return look = align is { } side ? look with { Align = side } : look;
        }
    }

    void FollowLanguage()
    {
        if (key is not null && language != Texts.Language)
            Key = key;
    }

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        (look, layout) = (null, null);
        Node?.ContentChanged();
    }
}

namespace Dwellory.Engine;

/// <summary>Draws a panel, a plate or a button's face of the style sheet in the object's rectangle.</summary>
public sealed class Panel : Component, IColored
{
    string style = "";
    string state = "";
    PanelStyle? look;
    StyleSheet? sheet;

    /// <summary>The name of the style: "dialog", "well", "green".</summary>
    public string Style
    {
        get => style;
        set { style = value; look = null; }
    }

    /// <summary>A state of the style, such as "pressed" or "disabled"; empty for its usual look.</summary>
    public string State
    {
        get => state;
        set { state = value; look = null; }
    }

    public Color Color { get; set; } = Color.White;

    /// <summary>How much of its width shows, from 0 to 1, for a bar that fills from the left. Both ends keep their look.</summary>
    public float FillAmount { get; set; } = 1;

    /// <summary>How far what stands on the face lies below its usual place in this state.</summary>
    public float Sink => Look.Sink;

    protected internal override void Draw(Painter painter)
    {
        if (Color.A > 0)
            painter.DrawPanel(Look, Node.WithRect().Area, Color, FillAmount);
    }

    PanelStyle Look
    {
        get
        {
            if (look is not null && sheet == Stage.Styles)
                return look;
            sheet = Stage.Styles;
            if (style == PanelStyle.Missing.Name)
                return look = PanelStyle.Missing;
            return look = state.Length == 0 ? sheet.Panel(style) : sheet.Panel(style).State(state);
        }
    }
}

using System.Numerics;

namespace Dwellory.Engine;

/// <summary>
/// What components draw with, in their object's own space. The picture's order is the order of the calls.
/// </summary>
public sealed class Painter
{
    /// <summary>Sets where the next things are drawn: from the object's space to the screen, and how opaque they are.</summary>
    public void Place(in Matrix3x2 toScreen, float alpha) => throw new NotImplementedException();

    public void DrawSprite(Sprite sprite, Area area, Color color) => throw new NotImplementedException();

    /// <summary>Draws a sprite whose edges keep their size while its middle stretches.</summary>
    public void DrawSliced(Sprite sprite, Area area, Color color) => throw new NotImplementedException();

    /// <summary>Draws the part of a sprite that a bar or a ring has filled.</summary>
    public void DrawFilled(Sprite sprite, Area area, Fill fill, float share, Color color) => throw new NotImplementedException();

    /// <summary>Draws a text whose box has its upper left corner at a point. The colour tints the text's own.</summary>
    /// <param name="letters">How many letters show, for a text that types itself.</param>
    public void DrawText(TextLayout text, Vector2 at, Color color, int letters = int.MaxValue) => throw new NotImplementedException();

    public void DrawPanel(PanelStyle style, Area area, Color color) => throw new NotImplementedException();

    /// <summary>Fills a rectangle with one colour.</summary>
    public void DrawRect(Area area, Color color) => throw new NotImplementedException();

    public void PushClip(Area area, float radius = 0) => throw new NotImplementedException();
    public void PopClip() => throw new NotImplementedException();
}

/// <summary>The way a sprite fills up.</summary>
public enum Fill { Right, Left, Up, Down, Clockwise, CounterClockwise }

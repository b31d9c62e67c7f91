namespace Dwellory.Engine;

/// <summary>Shows what stands in the object only inside its rectangle, whose corners may be round.</summary>
public sealed class Mask : Component
{
    public float Radius { get; set; }

    protected internal override void Draw(Painter painter) => painter.PushClip(Node.WithRect().Area, Radius);
    protected internal override void DrawOver(Painter painter) => painter.PopClip();
}

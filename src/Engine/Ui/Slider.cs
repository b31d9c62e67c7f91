using System.Numerics;

namespace Dwellory.Engine;

/// <summary>
/// A bar from 0 to 1. What is called "Fill" in it is as wide as the value, a "Handle" stands at its end; only a slider
/// with a handle can be dragged.
/// </summary>
public sealed class Slider : TouchArea
{
    float value;

    event Action<float>? Changed;

    /// <summary>From 0 to 1; what lies outside is brought back into it.</summary>
    public float Value
    {
        get => value;
        set
        {
            var to = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            if (this.value == to)
                return;
            SetQuietly(to);
            if (Changed is not null)
                Stage.Tell(Changed, to);
        }
    }

    // Looked for once: bars are set in every frame.
    (Node? Fill, Node? Handle)? parts;

    (Node? Fill, Node? Handle) Parts => parts ??= (Node.FindDeep("Fill"), Node.FindDeep("Handle"));

    /// <summary>Sets the value without telling anybody.</summary>
    public void SetQuietly(float value)
    {
        this.value = Math.Clamp(value, 0, 1);
        Show();
    }

    public void OnChanged(Component owner, Action<float> handler) => owner.Bind(() => Changed += handler, () => Changed -= handler);

    protected override bool TakesDrags => true;

    protected internal override bool Hits(Vector2 local, Vector2 screen) => Parts.Handle is not null && base.Hits(local, screen);

    protected override void OnDragBegin(Vector2 screen) => Follow(screen);
    protected override void OnDrag(Vector2 screen, Vector2 step) => Follow(screen);

    protected override void OnCreated() => Show();
    protected override void OnContentChanged() => parts = null;

    void Follow(Vector2 screen)
    {
        var area = Node.WithRect().Area;
        Value = (Node.ScreenToLocal(screen).X - area.X) / area.Width;
    }

    void Show()
    {
        if (Parts.Fill is { } fill)
        {
            if (fill.Get<Image>() is { Fill: not null } image)
                image.FillAmount = value;
            else if (fill.Children.Count == 0 && fill.Get<Panel>() is { } panel)
                panel.FillAmount = value;
            else
                fill.WithRect().AnchorMax = new Vector2(value, fill.Rect!.AnchorMax.Y); // what stands in it moves along
        }
        if (Parts.Handle?.WithRect() is { } handle)
        {
            handle.AnchorMin = new Vector2(value, handle.AnchorMin.Y);
            handle.AnchorMax = new Vector2(value, handle.AnchorMax.Y);
        }
    }
}

using System.Numerics;

namespace Dwellory.Engine;

/// <summary>A bar from 0 to 1. What is called "Fill" in it is as wide as the value.</summary>
public sealed class Slider : Component
{
    float value;

    /// <summary>From 0 to 1; what lies outside is brought back into it.</summary>
    public float Value
    {
        get => value;
        set
        {
            var to = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            if (this.value != to)
                Set(to);
        }
    }

    // Looked for once: bars are set in every frame.
    Node? fillPart;

    /// <summary>Shows a value, also one that it has already.</summary>
    public void Set(float value)
    {
        this.value = Math.Clamp(value, 0, 1);
        Show();
    }

    protected override void OnCreated() => Show();
    protected override void OnContentChanged() => fillPart = null;

    void Show()
    {
        if ((fillPart ??= Node.FindDeep("Fill")) is { } fill)
        {
            if (fill.Get<Image>() is { Fill: not null } image)
                image.FillAmount = value;
            else if (fill.Children.Count == 0 && fill.Get<Panel>() is { } panel)
                panel.FillAmount = value;
            else
                fill.WithRect().AnchorMax = new Vector2(value, fill.Rect!.AnchorMax.Y); // what stands in it moves along
        }
    }
}

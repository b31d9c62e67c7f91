namespace Dwellory;

/// <summary>Gives a text the largest size at which it fits the height of its rectangle.</summary>
[NotUsed]
public sealed class BMFontScale : Component
{
    const int Largest = 300;

    public int min_size { get; set; } = 10;
    public int max_size { get; set; } = 40;

    protected override void OnStarted() => ScaleBMFont();

    public void ScaleBMFont()
    {
        if (Node.Get<Label>() is not { } text)
            return;
        min_size = Math.Max(min_size, 0);
        max_size = Math.Max(Math.Min(max_size, Largest), min_size);
        var room = Node.WithRect().Height;
        var size = max_size;
        for (text.FontSize = size; size > min_size && text.PreferredHeight > room; text.FontSize = size)
            size--;
    }
}

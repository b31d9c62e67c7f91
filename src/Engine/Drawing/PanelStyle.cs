using System.Numerics;
using System.Xml.Linq;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>
/// A vector panel or button face for any size: layers of gradients, lips, lines, glows and shadows. It is drawn once for
/// each size and kept.
/// </summary>
public sealed class PanelStyle : IPictured
{
    readonly Dictionary<string, PanelStyle> states = [];

    /// <summary>Shown where a style is missing.</summary>
    public static readonly PanelStyle Missing = new("missing", [new PanelLayer { Fill = [new(1, 0, 1, 0.5f)] }]);

    PanelStyle(string name, IReadOnlyList<PanelLayer> layers) => (Name, Layers) = (name, [.. layers]);

    public string Name { get; }

    /// <summary>How far the face, and what stands on it, lies below its usual place.</summary>
    public float Sink { get; private init; }

    internal PanelLayer[] Layers { get; }

    /// <summary>The look of a state such as "pressed", "hover" or "disabled"; the style itself where the sheet has none.</summary>
    public PanelStyle State(string name) => states.GetValueOrDefault(name, this);

    Insets IPictured.Margins(Vector2 size) => PanelArtist.Margins(size, this);
    void IPictured.Paint(SKCanvas canvas, Vector2 size) => PanelArtist.Paint(canvas, size, this);
    bool IPictured.IsForAnyThread => true;

    internal static PanelStyle Parse(string name, IReadOnlyDictionary<string, string> colors, IReadOnlyList<XElement> lineage)
    {
        var layers = lineage.Last(element => element == lineage[0] || element.Elements("Layer").Any()).Elements("Layer").ToList();
        var style = Build(name, lineage);
        foreach (var group in lineage.SelectMany(element => element.Elements("State"))
            .GroupBy(state => (string?)state.Attribute("name") ?? ""))
            style.states[group.Key] = Build($"{name}.{group.Key}", [.. lineage, .. group]);
        return style;

        PanelStyle Build(string title, IReadOnlyList<XElement> elements)
        {
            var values = new StyleValues(colors, elements);
            return new PanelStyle(title, [.. layers.Select(layer => PanelLayer.Parse(values.For(layer)))]) { Sink = values.Number("sink") };
        }
    }
}

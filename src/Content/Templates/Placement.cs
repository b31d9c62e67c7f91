/*
 * Turns the placement attributes of an element into ten numbers for its box and two that tell
 * which axes fit the content. Read collects size, inset and margins and calls Axis once across and
 * once up, so both directions follow the same rules. Axis either stretches the box between the
 * parent's sides or hangs it on one point. Every number passes through ParseNumbers, which throws
 * on text it can't read.
 */
using System.Xml.Linq;

namespace Dwellory.Content.Templates;

/// <summary>How an element that has neither place nor size stands on one axis.</summary>
enum Rest { Fills, Fits }

/// <summary>
/// Reads where an element stands: anchor, x, y, size, width, height, left, top, right, bottom, inset and pivot. Each axis
/// is read alone.
/// </summary>
sealed class Placement
{
    /// <summary>
    /// HasRectangle goes through this list too, so a name added here also counts as a rectangle,
    /// unless it is left out there like x and y.
    /// </summary>
    static readonly string[] Names = ["anchor", "x", "y", "size", "width", "height", "left", "top", "right", "bottom", "inset",
        "pivot", "max-width"];

    /// <summary>
    /// Only tells errors where they happened; the values come from the attributes.
    /// </summary>
    readonly XElement element;
    readonly IReadOnlyDictionary<string, string> attributes;

    public Placement(XElement element, IReadOnlyDictionary<string, string> attributes) =>
        (this.element, this.attributes) = (element, attributes);

    public static bool Reads(string attribute) => Names.Contains(attribute);

    /// <summary>True when there is more than a point.</summary>
    public bool HasRectangle => Names.Any(name => name is not ("x" or "y") && attributes.ContainsKey(name));

    public (float X, float Y) Point => (Number("x") ?? 0, Number("y") ?? 0);

    /// <summary>Where the element's box lies and which of its sides take the size of the content.</summary>
    /// <param name="canFit">The element knows the size of its content.</param>
    /// <param name="isArranged">The element stands in a row, column or grid, which places it.</param>
    public (float[] Place, float[] Fit) Read((Rest X, Rest Y) rest, bool canFit, bool isArranged, (float Width, float Height)? usual)
    {
        var (width, height) = ReadSize(usual);
        var inset = ReadInset();
        // A margin of its own beats the inset on that side.
        var x = Axis("left", "right", Number("left") ?? inset?.Left, Number("right") ?? inset?.Right, Number("x") ?? 0, width,
            Pivot(0), rest.X, canFit, isArranged);
        // The low side is the bottom, so y counts upwards.
        var y = Axis("bottom", "top", Number("bottom") ?? inset?.Bottom, Number("top") ?? inset?.Top, Number("y") ?? 0, height,
            Pivot(1), rest.Y, canFit, isArranged);
        return ([x.Low, y.Low, x.High, y.High, x.Pivot, y.Pivot, x.At, y.At, x.Size, y.Size], [x.Fits
            ? Number("max-width") ?? 1
            : 0, y.Fits ? 1 : 0]);
    }

    /// <summary>
    /// Low and High are fractions of the parent, At is the way from there to the pivot. Size is
    /// added to the stretch between Low and High: it is the whole size when they are equal, and
    /// minus the margins when they are 0 and 1.
    /// </summary>
    readonly record struct Side(float Low, float High, float Pivot, float At, float Size, bool Fits);

    Side Axis(string low, string high, float? fromLow, float? fromHigh, float shift, float? size, float? pivot, Rest rest,
        bool canFit, bool isArranged)
    {
        var anchors = Anchors();
        // A side named on this axis beats "fill", so "fill bottom" fills the width but sits at the
        // bottom.
        var isWhole = anchors.Contains("fill") && !anchors.Contains(low) && !anchors.Contains(high);
        // A single margin pulls the element to its side only if its size is known or can come from
        // the content. Otherwise left="10" stretches it, with 0 on the right.
        var atLow = anchors.Contains(low) || fromLow is not null && fromHigh is null && (canFit || size is not null);
        var atHigh = anchors.Contains(high) || fromHigh is not null && fromLow is null && (canFit || size is not null);
        var isEdge = atLow || atHigh || anchors.Contains("center");

        if (!isEdge && size is null && (isWhole || fromLow is not null || fromHigh is not null || rest == Rest.Fills && !isArranged))
        {
            var (before, after) = (fromLow ?? 0, fromHigh ?? 0);
            var middle = pivot ?? 0.5f;
            // Margins of 10 and 30 with the pivot at 0.5 give At 10 - 40 * 0.5 = -10 and Size -40.
            // In a parent 200 wide the box is 160 wide around 90, so it runs from 10 to 170.
            return new Side(0, 1, middle, before - (before + after) * middle + shift, -before - after, false);
        }
        var at = atLow ? 0 : atHigh ? 1 : 0.5f;
        // Margins count inwards, so one from the high side is negative: right="20" gives -20.
        var way = atLow ? fromLow ?? 0 : atHigh ? -(fromHigh ?? 0) : 0;
        // Without a pivot the element's own edge lies on the anchor, so it grows inwards from a
        // side and both ways from the centre.
        return new Side(at, at, pivot ?? at, way + shift, size ?? 0, size is null);
    }

    string[] Anchors()
    {
        if (!attributes.TryGetValue("anchor", out var text))
            return [];
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.FirstOrDefault(word => word is not ("left" or "right" or "top" or "bottom" or "center" or "fill")) is { } odd)
            throw element.Wrong($"anchor=\"{text}\" has the unknown word \"{odd}\".",
                "Use left, right, top, bottom, center and fill, such as \"top right\" or \"fill bottom\".");
        return words;
    }

    (float? Width, float? Height) ReadSize((float Width, float Height)? usual)
    {
        // size="64" is width and height at once, as first and last are the same number; "64 32"
        // gives one to each. "width" and "height" go before it, the usual size comes last.
        var size = Numbers("size");
        return (Number("width") ?? size?[0] ?? usual?.Width, Number("height") ?? size?[^1] ?? usual?.Height);
    }

    (float Left, float Top, float Right, float Bottom)? ReadInset() => Numbers("inset") switch
    {
        null => null,
        [var all] => (all, all, all, all),
        [var across, var down] => (across, down, across, down),
        [var left, var top, var right, var bottom] => (left, top, right, bottom),
        _ => throw element.Wrong("inset takes one, two or four numbers.", "Write \"left top right bottom\"."),
    };

    /// <summary>
    /// A single number serves both axes.
    /// </summary>
    float? Pivot(int axis) => Numbers("pivot") is { } pivot ? pivot[Math.Min(axis, pivot.Length - 1)] : null;

    /// <summary>
    /// The first number exists whenever the attribute does, since ParseNumbers refuses blank text.
    /// </summary>
    float? Number(string name) => Numbers(name)?[0];

    float[]? Numbers(string name) => attributes.TryGetValue(name, out var text) ? ParseNumbers(element, name, text) : null;

    public static float[] ParseNumbers(XElement element, string name, string text)
    {
        var words = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[words.Length];
        for (var i = 0; i < words.Length; i++)
            if (!float.TryParse(words[i], out numbers[i]))
                throw element.Wrong($"{name}=\"{text}\" is no number.", "Write numbers in interface units, separated by spaces.");
        return numbers.Length > 0 ? numbers : throw element.Wrong($"{name} is empty.", "Write a number or delete the attribute.");
    }
}

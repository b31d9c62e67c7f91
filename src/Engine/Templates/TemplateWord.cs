/*
 * Defines the attributes of templates as a table that ties each name to the code that carries its
 * value over to a node. TemplateFile finds a word by its stored name, and TemplateNode.Create runs
 * it in two passes: Apply for each setting in the order of the list, before the children are made,
 * and Finish, where a word has one, after they stand. A word that only some kinds take expects its
 * component from the kind's Dress, while most common words add what they need themselves.
 */
using System.Numerics;

namespace Dwellory.Engine;

/// <summary>What an attribute's value is made of.</summary>
public enum TemplateValue { Text, Number, Pair, Sides, Flag, Color, Place }

/// <summary>An attribute of the template language: its name, the form of its value and what it does to an object.</summary>
public sealed record TemplateWord(string Name, TemplateValue Value, Action<Node, TemplateSetting> Apply, bool IsCommon = false)
{
    /// <summary>
    /// A word whose Apply is empty does its work in Finish, because it needs the children or must
    /// come after the other settings. Words that read Vector accept a single number for both axes:
    /// a scale of 2 gives (2, 2), since Vector takes the first and the last number. Those that
    /// index Numbers[1], such as "at", need two. A text for "filled" or "align" that names no enum
    /// value makes Enum.Parse throw while the object is being made.
    /// </summary>
    public static readonly IReadOnlyList<TemplateWord> All =
    [
        // What every object takes.
        new("place", TemplateValue.Place, Place, true),
        new("at", TemplateValue.Pair, (node, value) => node.Move(value.Numbers[0], value.Numbers[1]), true),
        new("z", TemplateValue.Number, (node, value) => node.Position = node.Position with { Z = value.Number }, true),
        new("turn", TemplateValue.Number, (node, value) => node.Rotation = value.Number, true),
        new("scale", TemplateValue.Pair, (node, value) => node.Scale = value.Vector, true),
        new("alpha", TemplateValue.Number, (node, value) => node.Alpha = value.Number, true),
        new("active", TemplateValue.Flag, (node, value) => node.Active = value.Flag, true),
        new("tag", TemplateValue.Text, (node, value) => node.Tag = value.Text, true),
        new("order", TemplateValue.Number, (node, value) => node.GetOrAdd<Canvas>().Order = (int)value.Number, true),
        new("style", TemplateValue.Text, (node, value) => node.GetOrAdd<Panel>().Style = value.Text, true),
        new("tint", TemplateValue.Color, (node, value) => node.GetOrAdd<Panel>().Color = value.Color, true),
        new("mask", TemplateValue.Number, (node, value) => node.GetOrAdd<Mask>().Radius = value.Number, true),
        new("clips", TemplateValue.Text, TakeClips, true),
        new("speed", TemplateValue.Number, SetSpeed, true),
        new("skins", TemplateValue.Text, (node, value) => node.Add<SkinPart>().Skins = value.Text.Split(' '), true),
        new("choice", TemplateValue.Text, (node, value) => node.GetOrAdd<ToggleGroup>().AllowsNone = value.Text == "none", true),
        new("fit", TemplateValue.Pair, Fit, true),

        // Pictures.
        new("sprite", TemplateValue.Text, ShowSprite) { Finish = TakeSpriteSize },
        new("color", TemplateValue.Color, (node, value) => node.Get<IColored>()!.Color = value.Color),
        new("filled", TemplateValue.Text, (node, value) => Image(node).Fill = Enum.Parse<Fill>(value.Text, ignoreCase: true)),
        new("amount", TemplateValue.Number, (node, value) => Image(node).FillAmount = value.Number),
        new("stretch", TemplateValue.Flag, (node, value) => Image(node).KeepsShape = !value.Flag),
        new("sliced", TemplateValue.Flag, (node, value) => Image(node).Sliced = value.Flag),
        new("effect", TemplateValue.Text, (node, value) => node.Get<Particles>()!.Style = value.Text),

        // Figures.
        new("play", TemplateValue.Text, (node, value) => node.Get<Figure>()!.StartClip = value.Text),
        new("loop", TemplateValue.Flag, (node, value) => node.Get<Figure>()!.StartLoops = value.Flag),
        new("leg", TemplateValue.Pair, (node, value) =>
        {
            // No kind's Dress adds a Leg, so this word, open to all kinds, makes it on first use.
            var leg = node.GetOrAdd<Leg>();
            (leg.Beat, leg.Knee) = (value.Numbers[0], value.Numbers[1]);
        }, true),
        new("skin", TemplateValue.Text, (_, _) => { }) { Finish = (node, value) => node.Get<Figure>()!.Skin = value.Text },

        // Texts.
        new("text", TemplateValue.Text, (node, value) => Label(node).Text = value.Text),
        new("key", TemplateValue.Text, (node, value) => Label(node).Key = value.Text),
        new("look", TemplateValue.Text, (node, value) => Label(node).Style = value.Text),
        new("font", TemplateValue.Number, (node, value) => Label(node).FontSize = value.Number),
        new("align", TemplateValue.Text, (node, value) => Label(node).Align = Enum.Parse<TextAlign>(value.Text, ignoreCase: true)),
        new("height-align", TemplateValue.Number, (node, value) => Label(node).Height = value.Number),
        new("wrap", TemplateValue.Flag, (node, value) => Label(node).Wraps = value.Flag),
        new("shrink", TemplateValue.Flag, (node, value) => Label(node).Fits = value.Flag),

        // What can be touched.
        new("sound", TemplateValue.Text, (node, value) => node.Get<Button>()!.Sound = value.Text),
        new("enabled", TemplateValue.Flag, (_, _) => { }) { Finish = (node, value) => node.Get<Button>()!.Interactable = value.Flag },
        new("reach", TemplateValue.Number, (node, value) => node.Get<TouchArea>()!.Reach = value.Number),
        new("shape", TemplateValue.Text, (node, value) => node.Get<TouchArea>()!.Shape = TouchShape.Parse(value.Text)),
        new("on", TemplateValue.Flag, (_, _) => { }) { Finish = (node, value) => node.Get<Toggle>()!.SetQuietly(value.Flag) },
        new("value", TemplateValue.Number, (_, _) => { }) { Finish = (node, value) => node.Get<Slider>()!.Set(value.Number) },
        new("across", TemplateValue.Flag, (node, value) => node.Get<ScrollView>()!.Horizontal = value.Flag),
        new("down", TemplateValue.Flag, (node, value) => node.Get<ScrollView>()!.Vertical = value.Flag),
        new("panel", TemplateValue.Number, (_, _) => { })
        {
            // The FitPanel goes on the parent of the scroll view's content, and so it can be added
            // only once that content hangs in the tree; without a parent this throws.
            Finish = (node, value) => node.Get<ScrollView>()!.Content.Parent!.Add<FitPanel>().EmptyHeight = value.Number,
        },
        new("limit", TemplateValue.Number, (node, value) => node.Get<InputField>()!.Limit = (int)value.Number),

        // Rows, columns and grids.
        new("gap", TemplateValue.Number, (node, value) => node.Get<Arrangement>()!.Gap = value.Number),
        new("padding", TemplateValue.Sides, (node, value) =>
            node.Get<Arrangement>()!.Padding = new Insets(value.Numbers[0], value.Numbers[1], value.Numbers[2], value.Numbers[3])),
        new("content", TemplateValue.Pair, (node, value) => node.Get<Arrangement>()!.Align = value.Vector),
        new("columns", TemplateValue.Number, (node, value) => node.Get<Grid>()!.Columns = (int)value.Number),
    ];

    /// <summary>
    /// Must stay below All, which it reads while the static fields are set in the order of the
    /// text. A name used twice in the table would throw here.
    /// </summary>
    static readonly Dictionary<string, TemplateWord> byName = All.ToDictionary(word => word.Name);

    /// <summary>Runs when the object's children stand.</summary>
    internal Action<Node, TemplateSetting>? Finish { get; init; }

    /// <summary>
    /// Matches the exact name, case included. An unknown name gives null, which
    /// TemplateFile.ReadSetting turns into an exception.
    /// </summary>
    public static TemplateWord? Find(string name) => byName.GetValueOrDefault(name);

    /// <summary>Numbers of a place: both anchors, the pivot, the way from the anchors to it, and the size.</summary>
    static void Place(Node node, TemplateSetting value)
    {
        // Ten numbers are needed; a shorter array throws part of the way through. Anchors of 0 0
        // and 1 1 differ, so the object counts as stretched: an Arrangement leaves it where it is,
        // and TakeSpriteSize does not touch its size.
        var n = value.Numbers;
        var rect = node.WithRect();
        rect.AnchorMin = new Vector2(n[0], n[1]);
        rect.AnchorMax = new Vector2(n[2], n[3]);
        rect.Pivot = new Vector2(n[4], n[5]);
        rect.AnchoredPosition = new Vector2(n[6], n[7]);
        rect.SizeDelta = new Vector2(n[8], n[9]);
    }

    /// <summary>
    /// Two numbers, for width and height: 0 keeps the size as it is, 1 fits it to the content, more is the most it may become.
    /// </summary>
    static void Fit(Node node, TemplateSetting value)
    {
        // TemplateNode.HasLayout looks for this word by its name "fit" to decide whether a new
        // object is laid out at once, so the name has to change in both places.
        var fit = node.Add<FitContent>();
        (fit.Width, fit.Height) = (value.Numbers[0] > 0, value.Numbers[1] > 0);
        // Only the width takes a limit. "300 1" fits both sides and caps the width at 300; "1 1"
        // fits both without a cap; a height of 200 does the same as 1.
        if (value.Numbers[0] > 1)
            fit.MaxWidth = value.Numbers[0];
    }

    /// <summary>
    /// Sets the source only. The size waits for TakeSpriteSize, because "place" and "stretch" may
    /// come later in the settings and both decide whether the picture takes its own size.
    /// </summary>
    static void ShowSprite(Node node, TemplateSetting value) => Image(node).Source = value.Text;

    /// <summary>A picture in the interface that was given no size has its own.</summary>
    static void TakeSpriteSize(Node node, TemplateSetting value)
    {
        // Three things must hold: the shape is kept, as the kind Image sets it unless "stretch"
        // turns it off; both sides of SizeDelta are 0, so 64 by 0 counts as a given size; and the
        // anchors coincide, since a stretched picture depends on its anchors.
        if (Image(node).KeepsShape && node.Rect is { SizeDelta: { X: 0, Y: 0 } } rect && rect.AnchorMin == rect.AnchorMax)
            Image(node).SetNativeSize();
    }

    static void TakeClips(Node node, TemplateSetting value)
    {
        // A missing set is logged and then assigned as null, so the object is still made, only
        // without clips.
        var clips = Stage.Assets.Load<ClipSet>(value.Text);
        if (clips is null)
            Log.Once($"The clips '{value.Text}' are missing.");
        // A Figure is there already if the kind is Figure, because Dress ran first; other objects
        // get an Animator. StartClip becomes the first clip here, so a "play" setting takes effect
        // only if it comes after "clips".
        if (node.Get<Figure>() is { } figure)
            (figure.Clips, figure.StartClip) = (clips, clips?.First);
        else
            node.GetOrAdd<Animator>().Clips = clips;
    }

    static void SetSpeed(Node node, TemplateSetting value)
    {
        // Makes the same choice as TakeClips. GetOrAdd lets "speed" and "clips" come in either
        // order and still share one Animator.
        if (node.Get<Figure>() is { } figure)
            figure.Speed = value.Number;
        else
            node.GetOrAdd<Animator>().Speed = value.Number;
    }

    /// <summary>
    /// The kinds Sprite and Image add this component in Dress. On a node without it the result is
    /// null despite the mark, and the caller's next access throws.
    /// </summary>
    static Image Image(Node node) => node.Get<Image>()!;
    /// <summary>
    /// Likewise relies on the kind Text, whose Dress adds the Label.
    /// </summary>
    static Label Label(Node node) => node.Get<Label>()!;
}

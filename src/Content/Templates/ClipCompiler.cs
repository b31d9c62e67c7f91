/*
 * Turns the XML of a clip file into a ClipSet. Compile gathers clips by name in one dictionary,
 * first those of the files listed in "use", which it compiles the same way, then its own from top
 * to bottom. Only when the dictionary is full does it check the names in "next" and "first".
 * ReadClip reads one element through ReadTrack, whose curves, colours and steps get their keys
 * from ReadKeys.
 */
using System.Xml.Linq;
using Dwellory.Engine;

namespace Dwellory.Content.Templates;

/// <summary>Reads clips: named movements of an object's parts, each value as "time:value time:value:ease …".</summary>
sealed class ClipCompiler(ContentBuild build, Vocabulary words)
{
    public ClipSet Compile(XElement root)
    {
        var clips = new Dictionary<string, Clip>();
        // Shared clips go in first, so that the file's own can build on them with "like" or
        // replace them by taking the same name. Only the clips are taken over, not the other
        // file's "first".
        foreach (var shared in root.Words("use"))
            foreach (var clip in Compile(ContentXml.Load(build.File($"clips/{shared}.xml"))).Clips)
                clips[clip.Name] = clip;
        // ReadClip sees the dictionary as filled so far, so "like" reaches shared clips and those
        // further up, but none below.
        foreach (var element in root.Elements("Clip"))
            foreach (var clip in ReadClip(element, clips))
                clips[clip.Name] = clip;
        // This needs a pass of its own, since "next" may name a clip further down. A "next"
        // inherited through "like" needs no check here: it was checked at the element that wrote
        // it, and names are not removed.
        foreach (var element in root.Elements("Clip"))
            foreach (var name in element.Words("next"))
                Need(element, name);
        var first = (string?)root.Attribute("first");
        if (first is not null)
            Need(root, first);
        return new ClipSet([.. clips.Values], first);

        void Need(XElement element, string name)
        {
            if (!clips.ContainsKey(name))
                throw element.Wrong($"There is no clip \"{name}\" here.", $"Choose one of {string.Join(", ", clips.Keys)}.");
        }
    }

    /// <summary>Reads a clip, which may have several names and may be like another one with movements of its own.</summary>
    IEnumerable<Clip> ReadClip(XElement element, Dictionary<string, Clip> known)
    {
        if (element.Elements().FirstOrDefault(child => child.Name != "Move" && child.Name != "Call") is { } odd)
            throw odd.Wrong($"<{odd.Name}> is unknown.", "A clip has <Move> and <Call>.");
        var model = (string?)element.Attribute("like") is not { } like ? null
            : known.GetValueOrDefault(like)
                ?? throw element.Wrong($"There is no clip \"{like}\" above.", $"Choose one of {string.Join(", ", known.Keys)}.");
        // The nearest ease wins: that of a key in a curve, then that of its <Move>, then this one.
        // It is not inherited through "like".
        var ease = ReadEase(element, (string?)element.Attribute("ease") ?? nameof(Ease.QuadOut));
        // The model's tracks stay and the clip's own follow them. A <Move> for the same part is
        // added, not merged.
        List<ClipTrack> tracks = [.. model?.Tracks ?? [], .. element.Elements("Move").Select(move => ReadTrack(move, ease))];
        var calls = element.Elements("Call").Select(call => new ClipEvent(ReadTime(call, call.Need("at")), call.Need("name")));
        // OrderBy is stable, so of two calls at the same time the model's comes before the clip's
        // own, and those of one clip keep their order in the file.
        var events = (model?.Events ?? []).Concat(calls).OrderBy(call => call.Time).ToList();
        // A written length wins, then the model's, and only then the last key or call counts:
        // moves that end at 0.4 with a call at 0.5 give 0.5. A clip with neither is 0 long.
        var length = element.Attribute("length") is { } given ? ReadTime(element, given.Value)
            : model?.Length ?? tracks.Select(End).Concat(events.Select(call => call.Time)).DefaultIfEmpty(0).Max();
        element.Need("name");
        // Makes one clip for each name, all given the same tracks and events. What the element
        // leaves out comes from the model; loop="false" is not left out, so it ends an inherited
        // loop.
        return element.Words("name").Select(name => new Clip
        {
            Name = name,
            Length = length,
            Loops = (bool?)element.Attribute("loop") ?? model?.Loops ?? false,
            Stride = element.Number("stride", model?.Stride ?? 0),
            Next = (string?)element.Attribute("next") ?? model?.Next,
            Tracks = tracks,
            Events = events,
        });
    }

    ClipTrack ReadTrack(XElement move, Ease ease)
    {
        // An attribute that is read below must also stand in this list, or else it is refused
        // before it is reached.
        string[] known = ["part", "ease", "x", "y", "turn", "scale", "scale-x", "scale-y", "alpha", "color", "sprite", "show"];
        if (move.Attributes().FirstOrDefault(attribute => !known.Contains(attribute.Name.LocalName)) is { } odd)
            throw move.Wrong($"<Move> has no attribute \"{odd.Name}\".", $"It takes {string.Join(", ", known)}.");
        if (move.Attribute("ease") is { } own)
            ease = ReadEase(move, own.Value);
        // An absent attribute gives null, which leaves that property out of the track. "scale"
        // serves both axes, but "scale-x" or "scale-y" takes its place on one of them.
        return new ClipTrack
        {
            Path = (string?)move.Attribute("part") ?? "",
            X = ReadCurve(move, "x", ease),
            Y = ReadCurve(move, "y", ease),
            Turn = ReadCurve(move, "turn", ease),
            ScaleX = ReadCurve(move, "scale-x", ease) ?? ReadCurve(move, "scale", ease),
            ScaleY = ReadCurve(move, "scale-y", ease) ?? ReadCurve(move, "scale", ease),
            Alpha = ReadCurve(move, "alpha", ease),
            Color = ReadColors(move, ease),
            Sprite = ReadSteps(move, "sprite", value => words.Check(move, "sprite", value)),
            Active = ReadSteps(move, "show", value => bool.TryParse(value, out var shows)
                ? shows
                : throw move.Wrong($"show has \"{value}\".", "Write true or false.")),
        };
    }

    /// <summary>
    /// Max skips the nulls of properties that don't move and is null itself when none does, hence
    /// the 0. A new kind of curve must be added here, or clips without a length could end before
    /// it.
    /// </summary>
    static float End(ClipTrack track) => new[]
    {
        track.X?.End, track.Y?.End, track.Turn?.End, track.ScaleX?.End, track.ScaleY?.End, track.Alpha?.End,
        track.Color?.End, track.Sprite?.End, track.Active?.End,
    }.Max() ?? 0;

    /// <summary>
    /// Splits "0:1 0.2:1.05:BackOut" into (0, "1", null) and (0.2, "1.05", "BackOut"). As an
    /// iterator it throws only while it is read, so callers put the keys into a list at once.
    /// </summary>
    static IEnumerable<(float Time, string Value, string? Ease)> ReadKeys(XElement move, string name)
    {
        var last = -1f;
        foreach (var key in move.Words(name))
        {
            var parts = key.Split(':');
            if (parts.Length is not (2 or 3))
                throw move.Wrong($"{name} has the key \"{key}\".", "Write time:value or time:value:ease, such as 0.2:1.05:BackOut.");
            var time = ReadTime(move, parts[0]);
            // Two keys may share a time; only a step back, such as 0.2 and then 0.1, is refused.
            if (time < last)
                throw move.Wrong($"{name} has the key \"{key}\" after a later one.", "Sort the keys by time.");
            last = time;
            yield return (time, parts[1], parts.ElementAtOrDefault(2));
        }
    }

    static Curve? ReadCurve(XElement move, string name, Ease ease)
    {
        if (move.Attribute(name) is null)
            return null;
        var keys = ReadKeys(move, name)
            .Select(key => new CurveKey(key.Time, ReadNumber(move, name, key.Value), key.Ease is null ? ease : ReadEase(move, key.Ease)))
            .ToList();
        // An absent attribute has already returned null, so an empty list means that the attribute
        // is there but blank.
        return keys.Count > 0 ? new Curve(keys) : throw move.Wrong($"{name} has no keys.", "Write time:value pairs or delete it.");
    }

    static ColorCurve? ReadColors(XElement move, Ease ease)
    {
        if (move.Attribute("color") is null)
            return null;
        var keys = ReadKeys(move, "color").Select(key => (key.Time, Color: Color.TryParse(key.Value, out var color)
            ? color
            : throw move.Wrong($"\"{key.Value}\" is no colour.", "Write #RRGGBB or #RRGGBBAA."))).ToList();
        return new ColorCurve(Part(color => color.R), Part(color => color.G), Part(color => color.B), Part(color => color.A));

        // Picks one channel out of the colours, so the four curves have the same times and ease.
        Curve Part(Func<Color, float> part) => new([.. keys.Select(key => new CurveKey(key.Time, part(key.Color), ease))]);
    }

    static Steps<T>? ReadSteps<T>(XElement move, string name, Func<string, T> read) =>
        move.Attribute(name) is null ? null : new Steps<T>([.. ReadKeys(move, name).Select(key => (key.Time, read(key.Value)))]);

    static float ReadTime(XElement element, string text) => ReadNumber(element, "A time", text);

    static float ReadNumber(XElement element, string name, string text) =>
        float.TryParse(text, out var number) ? number : throw element.Wrong($"{name} is \"{text}\".", "Write a number.");

    /// <summary>
    /// Upper and lower case count: "QuadOut" is found, "quadout" is not.
    /// </summary>
    static Ease ReadEase(XElement element, string text) =>
        Enum.TryParse<Ease>(text, out var ease)
            ? ease
            : throw element.Wrong($"There is no ease \"{text}\".", $"Choose one of {string.Join(", ", Enum.GetNames<Ease>())}.");
}

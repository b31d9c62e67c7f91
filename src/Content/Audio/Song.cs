using System.Xml.Linq;

namespace Dwellory.Content.Audio;

/// <summary>
/// A piece of music that goes round without end, "audio/music/{name}.xml". Its sections have chords; parts in a
/// section play there, parts beside the sections play in all of them.
/// </summary>
/// <remarks>
/// A part is written in bars: "C5 . E5 - | G5". The notes of a bar share its time evenly. "." rests, "-" holds on,
/// "+" joins notes, "!" is strong and "~" soft, "%" repeats the bar before. Numbers are steps of the chord, "x" and
/// "u" strum it down and up. A part that is shorter than its section begins again.
/// <para>
/// The tune of a section is made as loud as all that plays with it; its volume, at most 3 either way, moves it from there.
/// like="Home" plays the tune of that section on another instrument. A section rests="drums" without them.
/// </para>
/// </remarks>
sealed class Song(XElement score)
{
    readonly float beat = 60 / score.Number("tempo", 100);
    readonly int beats = (int)score.Number("beats", 4);
    readonly float swing = score.Number("swing", 0.5f);
    readonly Dictionary<string, IReadOnlyList<Part>> rehearsed = [];

    float Bar => beat * beats;

    public Clip Play()
    {
        var band = new Band();
        var bar = 0;
        foreach (var name in score.Words("play"))
        {
            var section = Section(name, score);
            var chords = ReadChords(section);
            if (!rehearsed.TryGetValue(name, out var parts))
                rehearsed[name] = parts = Rehearse(section, chords);
            Play(band, parts, chords, bar);
            bar += chords.Count;
        }
        var song = band.Finish();
        song.Loop(Clip.Samples(bar * Bar));
        return song;
    }

    XElement Section(string name, XElement wantedBy) =>
        score.Elements("Section").FirstOrDefault(section => section.Need("name") == name)
        ?? throw wantedBy.Wrong($"The song has no section \"{name}\".", "Add the section, or name another one.");

    /// <summary>The parts of a section. Each side has played alone, and the tune is level with the others.</summary>
    IReadOnlyList<Part> Rehearse(XElement section, IReadOnlyList<Chord[]> chords)
    {
        var rests = section.Words("rests");
        var inAll = score.Elements("Part").Where(part => !rests.Contains(part.Need("on")));
        List<Part> others = [.. section.Elements("Part").Concat(inAll).Select(static part => new Part(part))];
        if (section.Element("Tune") is not { } sheet)
            return others;
        var volume = sheet.Number("volume", 0);
        if (volume is < -3 or > 3)
            throw sheet.Wrong("The tune would drown, or drown the others.", "Write a volume from -3 to 3: 0 is as loud as all others together.");
        var tune = new Part(sheet, (string?)sheet.Attribute("like") is { } other ? Section(other, sheet).Element("Tune") : null);
        tune.Level *= Loudness.ToLevel(LoudnessOf(others) - LoudnessOf([tune]) + volume);
        return [.. others, tune];

        float LoudnessOf(IReadOnlyList<Part> parts)
        {
            var band = new Band();
            Play(band, parts, chords, 0);
            return Loudness.OfMusic(band.Finish());
        }
    }

    void Play(Band band, IReadOnlyList<Part> parts, IReadOnlyList<Chord[]> chords, int firstBar)
    {
        foreach (var part in parts)
            Play(band, part, chords, firstBar);
    }

    void Play(Band band, Part part, IReadOnlyList<Chord[]> chords, int firstBar)
    {
        for (var bar = 0; bar < chords.Count; bar++)
            foreach (var stroke in part.Bars[bar % part.Bars.Count])
            {
                var chord = chords[bar][(int)(stroke.Start * chords[bar].Length)];
                var (start, end) = (Swing(stroke.Start), Swing(stroke.End));
                band.Play(part, stroke, chord, (firstBar + bar + start) * Bar, (end - start) * Bar);
            }
    }

    /// <summary>Lengthens the first half of each beat, as dancers like it.</summary>
    float Swing(float share)
    {
        var whole = (int)(share * beats + 0.0001f);
        var half = share * beats - whole;
        return (whole + (half < 0.5f ? half * 2 * swing : swing + (half - 0.5f) * 2 * (1 - swing))) / beats;
    }

    static List<Chord[]> ReadChords(XElement section) =>
        [.. section.Words("chords").Select(bar => bar.Split(',').Select(chord => Chord.Parse(chord)
            ?? throw section.Wrong($"\"{chord}\" is no chord.", "Write it as C, Am, F7 or Gmaj7; two in a bar as C,G.")).ToArray())];
}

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
/// </remarks>
sealed class Song(XElement score)
{
    readonly float beat = 60 / score.Number("tempo", 100);
    readonly int beats = (int)score.Number("beats", 4);
    readonly float swing = score.Number("swing", 0.5f);

    float Bar => beat * beats;

    public Clip Play()
    {
        var band = new Band();
        var bar = 0;
        foreach (var name in score.Words("play"))
        {
            var section = score.Elements("Section").FirstOrDefault(section => section.Need("name") == name)
                ?? throw score.Wrong($"The song plays \"{name}\", which it doesn't have.", "Add the section or take it out of play.");
            var chords = ReadChords(section);
            foreach (var part in section.Elements("Part").Concat(score.Elements("Part")))
                Play(band, new Part(part), chords, bar);
            bar += chords.Count;
        }
        var song = band.Finish();
        song.Loop(Clip.Samples(bar * Bar));
        return song;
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

/*
 * Turns a part's XML element into playable bars and the settings they are played with. The
 * constructor reads the attributes and passes the text to ReadBars, which cuts it at "|"; ReadBar
 * gives each word its share of the bar, and Stroke.Read splits a word into notes and strength.
 * Song later lays these bars over a section's chords.
 */
using System.Xml.Linq;

namespace Dwellory.Content.Audio;

/// <summary>One stroke of a part: what is played together, from where to where in its bar (0 to 1).</summary>
sealed record Stroke(string[] Notes, float Start, float End, float Strength)
{
    /// <summary>Reads "C5+E5!": "+" joins notes, "!" is strong and "~" soft.</summary>
    public static (string[] Notes, float Strength) Read(string word) =>
        (word.TrimEnd('!', '~').Split('+'), word[^1] switch { '!' => 1, '~' => 0.5f, _ => 0.75f });
}

/// <summary>What one instrument plays, in bars.</summary>
sealed class Part
{
    /// <param name="notes">Another part whose notes this one plays.</param>
    public Part(XElement part, XElement? notes = null)
    {
        Source = part;
        IsDrums = part.Need("on") == Instruments.Drums;
        Instrument = IsDrums ? _ => [] : Instruments.Read(part);
        // A tune starts at 1 whatever its volume says: Song.Rehearse reads that volume and
        // multiplies it in after measuring the other parts.
        Level = part.Name == "Tune" ? 1 : Loudness.ToLevel(part.Number("volume", 0));
        Place = part.Number("place", 0);
        Room = part.Number("room", 0.25f);
        Low = Key.Parse((string?)part.Attribute("low") ?? "G3") ?? throw part.Wrong("The lowest key can't be read.", "Write it as G3.");
        Bars = ReadBars(notes ?? part);
    }

    public XElement Source { get; }
    public bool IsDrums { get; }
    public Func<Note, float[]> Instrument { get; }
    public float Level { get; set; }
    public float Place { get; }
    public float Room { get; }

    /// <summary>The key above which chords are laid.</summary>
    public int Low { get; }

    public IReadOnlyList<IReadOnlyList<Stroke>> Bars { get; }

    static List<IReadOnlyList<Stroke>> ReadBars(XElement part)
    {
        var bars = new List<IReadOnlyList<Stroke>>();
        foreach (var text in part.Value.Split('|'))
        {
            var words = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            // Text without any "|" still gives one piece, so a part without notes fails here and
            // Bars has at least one entry, which Song needs for its remainder by Bars.Count.
            if (words.Length == 0)
                throw part.Wrong($"Bar {bars.Count + 1} is empty.", "Write \".\" for a bar of rest.");
            // "%" adds the same list again, not a copy.
            bars.Add(words is ["%"] && bars.Count > 0 ? bars[^1] : ReadBar(words));
        }
        return bars;
    }

    static List<Stroke> ReadBar(string[] words)
    {
        var strokes = new List<Stroke>();
        for (var i = 0; i < words.Length; i++)
        {
            // In "C5 . E5 -", E5 is word 2 of 4 and gets 0.5 to 0.75; the "-" then moves its end
            // to 1.
            var (start, end) = (i / (float)words.Length, (i + 1) / (float)words.Length);
            if (words[i] == "-" && strokes.Count > 0)
                strokes[^1] = strokes[^1] with { End = end };
            else if (words[i] is not ("." or "-"))
            {
                var (notes, strength) = Stroke.Read(words[i]);
                strokes.Add(new Stroke(notes, start, end, strength));
            }
        }
        return strokes;
    }
}

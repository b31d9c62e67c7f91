/*
 * Turns subtitle text into timed blocks once, when the parser is made, then hands them out as
 * playback time moves on. Load walks the lines as a small state machine (number, times, words),
 * and GetForTime consumes the resulting list from its front, so one parser serves one forward run.
 */
using System.Globalization;

namespace Dwellory;

/// <summary>One subtitle. Times are seconds from the beginning of the film.</summary>
public sealed class SubtitleBlock(int index, double from, double to, string text)
{
    /// <summary>What shows between two subtitles.</summary>
    public static SubtitleBlock Blank { get; } = new(0, 0, 0, "");

    [NotUsed] public int Index => index;
    public double From => from;
    public double To => to;
    [NotUsed] public double Length => to - from;
    public string Text => text;
}

/// <summary>Reads subtitles: a number, a line "00:00:01,500 --> 00:00:04,000", lines of text and an empty line.</summary>
public sealed class CGSubtitleParser(string? text)
{
    readonly List<SubtitleBlock> m_Subtitles = Load(text) ?? [];

    public static CGSubtitleParser FromResource(string path) => new(BuiltInResources.Load<string>(path));

    public static List<SubtitleBlock>? Load(string? text)
    {
        if (text is null)
            return null;
        List<SubtitleBlock> blocks = [];
        var lines = text.Split(["\r\n", "\r", "\n"], StringSplitOptions.None);
        int? index = null;
        (double From, double To)? times = null;
        var words = "";
        foreach (var (i, line) in lines.Index())
        {
            // A line that does not fit the awaited state is skipped, and the same state is tried
            // on the next line.
            if (index is null)
                index = int.TryParse(line, out var number) ? number : null;
            else if (times is null)
                times = ReadTimes(line);
            else
            {
                words += (words == "" ? "" : "\r\n") + line;
                // The last line closes a block too, so a text without a final empty line keeps its
                // last subtitle.
                if (line != "" && i < lines.Length - 1)
                    continue;
                blocks.Add(new SubtitleBlock(index.Value, times.Value.From, times.Value.To, words));
                (index, times, words) = (null, null, "");
            }
        }
        return blocks;
    }

    /// <summary>
    /// The comma becomes a point for the invariant culture: "00:00:01,500" gives 1.5.
    /// </summary>
    static (double, double)? ReadTimes(string line) =>
        line.Replace(',', '.').Split("-->", StringSplitOptions.RemoveEmptyEntries) is [var first, var second]
        && TimeSpan.TryParse(first, CultureInfo.InvariantCulture, out var from)
        && TimeSpan.TryParse(second, CultureInfo.InvariantCulture, out var to)
            ? (from.TotalSeconds, to.TotalSeconds)
            : null;

    /// <summary>What shows at a time, or null when all subtitles are over. Time only goes forward.</summary>
    public SubtitleBlock? GetForTime(float time)
    {
        // Drops at most one subtitle per call. One from 1.5 to 4 shows at 1.5 and is over at
        // exactly 4.
        if (m_Subtitles is [var first, ..] && first.To <= time)
            m_Subtitles.RemoveAt(0);
        return m_Subtitles is not [var next, ..] ? null : time < next.From ? SubtitleBlock.Blank : next;
    }
}

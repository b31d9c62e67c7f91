/*
 * Turns the "on" name of a score part into the function that renders one note as samples. Effect
 * compares that name with Drums first, because drums are chosen by letter and take no Note; other
 * names go through Read, and the function it returns is called for each note.
 */
using System.Xml.Linq;

namespace Dwellory.Content.Audio;

/// <summary>All instruments by the names that scores use.</summary>
static class Instruments
{
    public const string Drums = "drums";

    /// <summary>
    /// The lookup minds case: "Marimba" is not found. Each entry is bound to one shared instance,
    /// so whatever Play kept there would carry over into later notes.
    /// </summary>
    static readonly Dictionary<string, Func<Note, float[]>> ByName = new()
    {
        ["marimba"] = Mallets.Marimba.Play,
        ["xylophone"] = Mallets.Xylophone.Play,
        ["vibraphone"] = Mallets.Vibraphone.Play,
        ["bells"] = Mallets.Bells.Play,
        ["celesta"] = Mallets.Celesta.Play,
        ["tines"] = Mallets.Tines.Play,
        ["kalimba"] = Mallets.Kalimba.Play,
        ["steeldrum"] = Mallets.SteelDrum.Play,
        ["glass"] = Mallets.Glass.Play,
        ["silver"] = Mallets.Silver.Play,
        ["ukulele"] = Strings.Ukulele.Play,
        ["guitar"] = Strings.Guitar.Play,
        ["koto"] = Strings.Koto.Play,
        ["pizzicato"] = Strings.Pizzicato.Play,
        ["bass"] = Strings.Bass.Play,
        ["flute"] = Winds.Flute.Play,
        ["ocarina"] = Winds.Ocarina.Play,
        ["whistle"] = Winds.Whistle.Play,
        ["clarinet"] = Winds.Clarinet.Play,
        ["accordion"] = Winds.Accordion.Play,
        ["harmonica"] = Winds.Harmonica.Play,
        ["fiddle"] = Winds.Fiddle.Play,
        ["panpipe"] = Winds.Panpipe.Play,
        ["bassoon"] = Winds.Bassoon.Play,
        ["pad"] = Winds.Pad.Play,
        ["choir"] = Winds.Choir.Play,
    };

    /// <summary>
    /// Without "drums", which has no entry in the table.
    /// </summary>
    public static IReadOnlyCollection<string> Names => ByName.Keys;

    /// <summary>
    /// A name missing from the table comes back as null and so throws; "drums" would too, so
    /// callers sort it out beforehand.
    /// </summary>
    public static Func<Note, float[]> Read(XElement part)
    {
        var name = part.Need("on");
        return ByName.GetValueOrDefault(name)
            ?? throw part.Wrong($"There is no instrument \"{name}\".", $"There are {Drums}, {string.Join(", ", ByName.Keys)}.");
    }
}

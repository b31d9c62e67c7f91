using System.Xml.Linq;

namespace Dwellory.Content.Audio;

/// <summary>
/// A short sound made of notes, voices and noises, each "at" its second, with its "volume" in decibels and its "place"
/// from -1 to 1. With loop="2" it goes round every two seconds.
/// </summary>
/// <remarks>
/// Its notes ring over any song, so they are D, E, G and A, which all songs have. key="free" lifts this where no music
/// plays, or where the sour note is the joke.
/// </remarks>
sealed class Effect(XElement score)
{
    const float LastHold = 0.25f;

    /// <summary>Half tones above C.</summary>
    static readonly int[] inAllSongs = [2, 4, 7, 9];

    readonly Clip clip = new();

    public Clip Play()
    {
        foreach (var part in score.Elements())
            Play(part);
        var room = score.Number("room", 0.18f);
        var loop = score.Number("loop", 0);
        if (room > 0)
            clip.Mix(Room.Answer(clip, echo: 0.7f), room);
        if (loop > 0)
            clip.Loop(Clip.Samples(loop));
        else
            clip.Trim();
        return clip;
    }

    void Play(XElement part)
    {
        float from = part.Number("from", 400), to = part.Number("to", from), seconds = part.Number("seconds", 0.2f),
            often = part.Number("often", 20);
        switch (part.Name.LocalName)
        {
            case "Notes": PlayNotes(part); break;
            case "Air": Mix(part, Things.Air(from, to, seconds, part.Number("width", 1))); break;
            case "Pop": Mix(part, Things.Pop(from, to, seconds)); break;
            case "Bubbles": Mix(part, Things.Bubbles(from, to, seconds, often)); break;
            case "Crackle": Mix(part, Things.Crackle(from, seconds, often)); break;
            case "Motor": Mix(part, Things.Motor(from, seconds, often)); break;
            case "Voice": Mix(part, Say(part, seconds)); break;
            default: throw part.Wrong($"<{part.Name}> makes no sound.", "There are Notes, Air, Pop, Bubbles, Crackle, Motor and Voice.");
        }
    }

    /// <summary>Notes follow each other "every" so many seconds; with slower="1.1" each waits a tenth longer than the one before.</summary>
    void PlayNotes(XElement part)
    {
        var instrument = part.Need("on") == Instruments.Drums ? null : Instruments.Read(part);
        var every = part.Number("every", 0.08f);
        var time = 0f;
        foreach (var word in part.Words("play"))
        {
            var (names, strength) = Stroke.Read(word);
            foreach (var name in names.Where(name => name != "."))
                Mix(part, instrument is null
                    ? Drums.Read(part, name).Play(strength)
                    : instrument(new Note(Pitch(part, name), part.Number("hold", LastHold), strength)), time);
            time += every;
            every *= part.Number("slower", 1);
        }
    }

    float Pitch(XElement part, string name)
    {
        var key = Key.Parse(name) ?? throw part.Wrong($"\"{name}\" is no note.", "Write it as C5 or F#4.");
        return inAllSongs.Contains(key % 12) || (string?)score.Attribute("key") == "free"
            ? Key.ToPitch(key)
            : throw part.Wrong($"\"{name}\" clashes with some of the songs.", "Take D, E, G or A, or write key=\"free\" if no music plays then.");
    }

    static float[] Say(XElement part, float seconds)
    {
        var sounds = part.Need("say");
        if (!Voice.Knows(sounds))
            throw part.Wrong($"The voice can't say \"{sounds}\".", "It knows a e i o u m h.");
        var tune = part.Numbers("tune", Math.Max(1, part.Words("tune").Length)) ?? [0];
        return Voice.Say(part.Number("pitch", 220), sounds, tune, seconds);
    }

    void Mix(XElement part, float[] sound, float later = 0) =>
        clip.Mix(sound, Clip.Samples(part.Number("at", 0) + later), Loudness.ToLevel(part.Number("volume", 0)), part.Number("place", 0));
}

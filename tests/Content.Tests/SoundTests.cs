/*
 * Plays instruments, songs and effects, and measures the samples that come out instead of
 * comparing them with stored recordings. Each test writes its music as inline XML, plays it, and
 * checks what an ear would notice: pitch, peak, clicks, length and loudness. The pitch test rests
 * on the two helpers at the end, where MiddleNear weighs 101 nearby pitches by the result of
 * Strength. One test also sends a clip through the Ogg writer and reads it back with NVorbis.
 */
using System.Xml.Linq;
using Dwellory.Content.Audio;

namespace Dwellory.Content.Tests;

public sealed class SoundTests
{
    /// <summary>
    /// The cases come from the list of instruments itself, so a name added there is tested without
    /// a change here.
    /// </summary>
    public static TheoryData<string> InstrumentNames => [.. Instruments.Names];

    /// <summary>A tone that is a twelfth of a half tone off already sounds wrong beside others.</summary>
    [Theory]
    [MemberData(nameof(InstrumentNames))]
    public void Instruments_are_in_tune_and_neither_click_nor_break_off(string name)
    {
        var play = Instruments.Read(new XElement("Part", new XAttribute("on", name)));
        foreach (var key in new[] { 48, 60, 69, 79 })
        {
            var pitch = Key.ToPitch(key);
            var sound = play(new Note(pitch, 0.8f));

            // The logarithm turns the ratio of two pitches into cents, 100 to a half tone, so the
            // limit of 8 is about a twelfth of one. With 440 wanted, 442 heard is 7.9 cents and
            // passes.
            Assert.InRange(1200 * MathF.Log2(MiddleNear(sound, pitch) / pitch), -8, 8);
            Assert.InRange(sound.Max(MathF.Abs), 0.05f, 3f);
            // Silence lies before and after a note, so a first or last sample far from zero would
            // be a sudden jump, heard as a click.
            Assert.InRange(MathF.Abs(sound[0]), 0, 0.01f);
            Assert.InRange(MathF.Abs(sound[^1]), 0, 0.01f);
        }
    }

    [Fact]
    public void A_song_lasts_exactly_its_bars_and_goes_round_without_a_jump()
    {
        var song = new Song(XElement.Parse("""
            <Song tempo="120" play="A A">
              <Part on="bass" low="E2">1 - 5 -</Part>
              <Section name="A" chords="C F,G"><Part on="marimba">E5 . G5 . | . . . C6!</Part></Section>
            </Song>
            """)).Play();

        // Section A has two bars and is played twice, which makes four bars of four beats. At
        // tempo 120 a beat lasts half a second, or Clip.Rate / 2 samples.
        Assert.Equal(4 * 4 * Clip.Rate / 2, song.Length);
        var steps = song.Left.AsSpan(0, song.Length).ToArray().Zip(song.Left.Skip(1)).Select(pair => MathF.Abs(pair.First - pair.Second));
        // When the song goes round, its first sample follows its last. That step may be as large
        // as the largest between neighbours within the song, but no larger.
        Assert.InRange(MathF.Abs(song.Left[0] - song.Left[song.Length - 1]), 0, steps.Max());
    }

    [Theory]
    [InlineData("accordion")]
    [InlineData("glass")]
    public void A_tune_is_as_loud_as_all_that_plays_with_it(string instrument)
    {
        var song = XElement.Parse($"""
            <Song tempo="120" play="A B">
              <Part on="ukulele">x . x u</Part>
              <Part on="drums">k . o .</Part>
              <Section name="A" chords="C F"><Tune on="{instrument}">E5 - G5 - | A5 - C6 -</Tune></Section>
              <Section name="B" chords="C F"><Tune on="whistle" like="A"/></Section>
            </Song>
            """);
        // This must be measured before the tunes are removed, because Remove changes the same
        // element that the second song is built from.
        var whole = Loudness.OfMusic(new Song(song).Play());
        song.Descendants("Tune").Remove();

        // Twice as much sound is three decibels more.
        Assert.InRange(whole - Loudness.OfMusic(new Song(song).Play()), 2, 4);
    }

    [Fact]
    public void An_effect_rings_in_the_key_of_every_song_unless_it_is_free()
    {
        // Without a key the F# is refused by name. The same element then plays once its key is
        // "free", so nothing but the key decides.
        var sour = XElement.Parse("""<Effect><Notes on="marimba" play="D5 F#5"/></Effect>""");
        Assert.Contains("F#5", Assert.Throws<ContentException>(() => new Effect(sour).Play()).Problem.What);
        sour.SetAttributeValue("key", "free");
        Assert.NotEqual(0, new Effect(sour).Play().Length);
    }

    [Fact]
    public void What_is_stored_has_the_length_and_the_level_of_what_was_played()
    {
        var clip = new Clip();
        clip.Mix(Mallets.Marimba.Play(new Note(440, 1)), 0, 0.5f);

        using var file = new NVorbis.VorbisReader(new MemoryStream(OggFile.Write(clip, 0.4f)));
        // Both channels lie interleaved, hence two floats for each sample of the clip. The spare
        // 4096 leave room for a file that is too long, so that the count shows it.
        var samples = new float[2 * clip.Length + 4096];
        var count = 0;
        while (file.ReadSamples(samples, count, 2048) is var read and > 0)
            count += read;

        Assert.Equal(2 * clip.Length, count);
        // Vorbis doesn't keep samples exactly, so the peak is compared with a tolerance.
        Assert.Equal(Loudness.Peak(clip), samples.Max(MathF.Abs), 0.03f);
    }

    [Theory]
    [InlineData("""<Part on="banjo">1</Part>""", "banjo")]
    [InlineData("""<Part on="marimba">H5</Part>""", "H5")]
    [InlineData("""<Part on="drums">k q</Part>""", "q")]
    [InlineData("""<Part on="marimba">C5 | | E5</Part>""", "Bar 2")]
    public void A_wrong_note_is_named(string part, string named)
    {
        // The three chords make three bars, which the last case needs: its second bar is the empty
        // one.
        var song = XElement.Parse($"""<Song play="A"><Section name="A" chords="C C C">{part}</Section></Song>""");

        Assert.Contains(named, Assert.Throws<ContentException>(() => new Song(song).Play()).Problem.What);
    }

    /// <summary>The middle of all that sounds within half a tone of the pitch: several players are never quite together.</summary>
    static float MiddleNear(float[] sound, float pitch)
    {
        // The first moment of a string or a breath has no clear pitch yet.
        var held = sound.AsSpan(Clip.Samples(0.08), Math.Min(sound.Length - Clip.Samples(0.08), Clip.Samples(0.5))).ToArray();
        // Tries each cent from 50 below to 50 above the pitch. The mean weighted by strength is
        // steadier than the strongest single one when several slightly different tones sound
        // together.
        var heard = Enumerable.Range(-50, 101).Select(cents => (Cents: cents, Strength: Strength(held, pitch * MathF.Pow(2, cents / 1200f)))).ToList();
        return pitch * MathF.Pow(2, (float)(heard.Sum(tone => tone.Cents * tone.Strength) / heard.Sum(tone => tone.Strength)) / 1200);
    }

    /// <summary>
    /// Measures how much of one pitch is in the sound, by multiplying it with a cosine and a sine
    /// of that pitch. Adding the squares of both sums makes the result independent of where in its
    /// swing the tone begins.
    /// </summary>
    static double Strength(float[] sound, float pitch)
    {
        double real = 0, imaginary = 0;
        for (var i = 0; i < sound.Length; i++)
        {
            // The weight rises from 0 to 2 in the middle and falls again, so that the cut ends of
            // the sound don't count as strength at pitches that aren't there.
            var window = 1 - Math.Cos(2 * Math.PI * i / sound.Length);
            var (sin, cos) = Math.SinCos(2 * Math.PI * pitch * i / Clip.Rate);
            real += window * sound[i] * cos;
            imaginary += window * sound[i] * sin;
        }
        return real * real + imaginary * imaginary;
    }
}

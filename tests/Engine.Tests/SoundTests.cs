/*
 * Encodes sine tones as Ogg Vorbis in memory, plays them through the engine and measures how long
 * the result is loud and how high it peaks. Two tests go through Record, which has SDL write the
 * device's output to a temporary file and returns 0.6 seconds of it as interleaved stereo samples.
 * The third hands frame times to a Recorder instead and reads the wave file it leaves in its
 * folder. A count of samples becomes seconds when divided by the two channels and by Rate.
 */
using System.Runtime.InteropServices;
using Dwellory.Engine;
using OggVorbisEncoder;
using static SDL.SDL3;

namespace Engine.Tests;

public sealed class SoundTests : IDisposable
{
    const int Rate = 44100;

    readonly string heard = Path.GetTempFileName();

    public void Dispose() => File.Delete(heard);

    /// <summary>
    /// The rows follow from their numbers: 0.40 seconds at pitch 2 last 0.20, 5.40 seconds entered
    /// at 5.1 leave 0.30, and a looped 0.15 fills the whole 0.60 that Record returns. The peak is
    /// the tone's own 0.5 times the volume.
    /// </summary>
    [Theory]
    //          seconds volume pitch   loop   from  heard for  as loud as
    [InlineData(0.40f, 0.5f, 1, false, 0, 0.40f, 0.25f)]
    [InlineData(0.40f, 1, 2, false, 0, 0.20f, 0.50f)]
    [InlineData(0.15f, 1, 1, true, 0, 0.60f, 0.50f)]
    [InlineData(5.40f, 1, 1, false, 5.1f, 0.30f, 0.50f)]
    public void Sounds_are_heard_as_they_are_played(
        float seconds, float volume, float pitch, bool loop, float from, float length, float peak)
    {
        var tone = new Sound("tone", Tone(seconds));
        Assert.Equal(seconds, tone.Seconds, 0.001);
        var samples = Record(() => tone.Play(volume, loop, pitch, from));
        Assert.Equal(length, samples.Count(IsLoud) / 2f / Rate, 0.05f);
        Assert.Equal(peak, samples.Max() / (float)short.MaxValue, 0.05f);
    }

    [Fact]
    public void A_damaged_sound_is_told_and_the_others_are_heard()
    {
        var broken = Tone(0.3f);
        // The first 100 and the last 200 bytes stay as they were, and what lies between becomes
        // zero.
        broken.AsSpan(100, broken.Length - 300).Clear();
        var samples = Record(() =>
        {
            // Record gets the voice of the second sound, so its check that a voice without a loop
            // has ended concerns the intact one.
            new Sound("scratch", broken).Play(loop: true);
            return new Sound("tone", Tone(0.3f)).Play();
        });
        Assert.Contains(TestLog.Lines, line => line.Contains("'scratch' is damaged"));
        Assert.Equal(0.3f, samples.Count(IsLoud) / 2f / Rate, 0.05f);
    }

    [Fact]
    public void A_recorder_hears_what_plays_in_the_game_s_own_time()
    {
        var folder = Directory.CreateTempSubdirectory("sound").FullName;
        Stage.Reset(seed: 1);
        using (var recorder = new Recorder(folder, static sound => sound.Name))
        {
            // 0.2 seconds pass before the tone starts and 30 frames of 1/30 follow, which gives
            // the 1.2 seconds with 0.2 of silence in front that are expected below.
            recorder.Listen(0.2f);
            new Sound("tone", Tone(0.4f)).Play(volume: 0.5f);
            for (var frame = 0; frame < 30; frame++)
                recorder.Listen(1 / 30f);
        }
        const int header = 46;
        var samples = MemoryMarshal.Cast<byte, float>(File.ReadAllBytes(Path.Combine(folder, "tone.wav")).AsSpan(header)).ToArray();
        Directory.Delete(folder, recursive: true);

        Assert.Equal(1.2f, samples.Length / 2f / Rate, 0.01f);
        Assert.Equal(0.2f, Array.FindIndex(samples, IsLoud) / 2f / Rate, 0.01f);
        Assert.Equal(0.4f, samples.Count(IsLoud) / 2f / Rate, 0.05f);
        Assert.Equal(0.25f, samples.Max(), 0.02f);
    }

    static bool IsLoud(float sample) => MathF.Abs(sample) > 0.01f;

    /// <summary>
    /// Widened to int first, because Math.Abs throws for short.MinValue.
    /// </summary>
    static bool IsLoud(short sample) => Math.Abs((int)sample) > 300;

    /// <summary>What the speakers get in 0.6 seconds from the sound's beginning.</summary>
    short[] Record(Func<Voice> play)
    {
        // In bytes: 26460 moments of two 16-bit samples make 105840.
        const int wanted = (int)(0.6f * Rate) * 2 * sizeof(short);
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "dummy"u8);
        // A driver named in the environment would win, and the file would never grow.
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "disk"u8, SDL.SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, heard);
        Stage.Reset(seed: 1);
        using (var window = new GameWindow("Test"))
        {
            // All that is to be heard waits in its stream before the device takes any, so a busy machine breaks nothing up.
            Speakers.Pause(true);
            var voice = play();
            Speakers.FeedAll();
            Speakers.Pause(false);
            // The wait is for the file to grow, not for the clock. Twice the wanted bytes leave
            // room for the quiet before the first loud sample, which is cut off below.
            var end = new FileInfo(heard).Length + 2 * wanted;
            Assert.True(SpinWait.SpinUntil(() => new FileInfo(heard).Length >= end, TimeSpan.FromMinutes(2)));
            window.Frame(0.6f);
            Assert.Equal(voice.Loop, voice.IsPlaying);
            voice.Stop();
        }
        return MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(heard)).ToArray().SkipWhile(sample => !IsLoud(sample)).Take(wanted / sizeof(short)).ToArray();
    }

    /// <summary>An Ogg Vorbis file of a tone at half the full loudness.</summary>
    static byte[] Tone(float seconds)
    {
        const int cutOff = 1024; // The encoder loses as many samples at the end.
        var samples = new float[(int)(seconds * Rate) + cutOff];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = 0.5f * MathF.Sin(i * 440 * MathF.Tau / Rate);
        var info = VorbisInfo.InitVariableBitRate(1, Rate, 0.5f);
        var stream = new OggStream(1);
        // A Vorbis stream opens with these three headers in this order. The forced flush after
        // them makes the audio begin on a new page.
        stream.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        stream.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(new Comments()));
        stream.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        var file = new MemoryStream();
        Flush(force: true);
        var state = ProcessingState.Create(info);
        state.WriteData([samples], samples.Length);
        state.WriteEndOfStream();
        while (!stream.Finished && state.PacketOut(out var packet))
        {
            stream.PacketIn(packet);
            Flush(force: false);
        }
        Flush(force: true);
        return file.ToArray();

        // Without force only filled pages come out. With it a partly filled one is written too, as
        // is needed after the headers and at the end.
        void Flush(bool force)
        {
            while (stream.PageOut(out var page, force))
            {
                file.Write(page.Header);
                file.Write(page.Body);
            }
        }
    }
}

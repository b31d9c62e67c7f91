namespace Dwellory.Content.Audio;

/// <summary>The room in which all plays: soft echoes from its walls, different for each ear.</summary>
static class Room
{
    /// <summary>Seconds for which a sound stays in the room.</summary>
    public const float Tail = 1.6f;

    // Lengths of the ways between walls, in samples. They share no factor, so their echoes never fall together.
    static readonly int[] Ways = [1557, 1617, 1491, 1422, 1277, 1356, 1188, 1116];
    static readonly int[] Corners = [556, 441, 341, 225];

    const int Apart = 23;
    const float Damping = 0.35f;

    /// <summary>What comes back from the room when the clip is played in it.</summary>
    public static Clip Answer(Clip clip, float echo = 0.8f)
    {
        var sent = new float[clip.Length + Clip.Samples(Tail)];
        for (var i = 0; i < clip.Length; i++)
            sent[i] = (clip.Left[i] + clip.Right[i]) / 2;
        var answer = new Clip();
        answer.Mix(Listen(sent, 0, echo), 0, 0.7f, -1);
        answer.Mix(Listen(sent, Apart, echo), 0, 0.7f, 1);
        return answer;
    }

    static float[] Listen(float[] sent, int shift, float echo)
    {
        var heard = new float[sent.Length];
        foreach (var way in Ways)
            AddWay(sent, heard, way + shift, echo);
        foreach (var corner in Corners)
            Scatter(heard, corner + shift);
        Filter.HighPass(220).Apply(heard);
        Envelope.FadeOut(heard, 0.3f);
        return heard;
    }

    static void AddWay(float[] sent, float[] heard, int length, float echo)
    {
        var line = new float[length];
        var dull = 0f;
        for (int i = 0, at = 0; i < sent.Length; i++, at = at + 1 == length ? 0 : at + 1)
        {
            var back = line[at];
            heard[i] += back * 0.125f;
            dull = back * (1 - Damping) + dull * Damping;
            line[at] = sent[i] + dull * echo;
        }
    }

    static void Scatter(float[] sound, int length)
    {
        var line = new float[length];
        for (int i = 0, at = 0; i < sound.Length; i++, at = at + 1 == length ? 0 : at + 1)
        {
            var back = line[at];
            line[at] = sound[i] + back * 0.5f;
            sound[i] = back - sound[i] * 0.5f;
        }
    }
}

namespace Dwellory.Content.Audio;

/// <summary>A stereo recording that sounds are mixed into. It grows as needed.</summary>
sealed class Clip
{
    /// <summary>Samples in a second.</summary>
    public const int Rate = 44100;

    public float[] Left { get; private set; } = [];
    public float[] Right { get; private set; } = [];

    public int Length { get; private set; }

    public static int Samples(double seconds) => (int)Math.Round(seconds * Rate);

    /// <param name="place">From -1 on the left to 1 on the right.</param>
    public void Mix(ReadOnlySpan<float> sound, int start, float level, float place = 0)
    {
        Need(start + sound.Length);
        const float root2 = 1.41421356f;
        var angle = (place + 1) * MathF.PI / 4;
        // In the middle each side gets the full level.
        var (left, right) = (level * MathF.Cos(angle) * root2, level * MathF.Sin(angle) * root2);
        for (var i = 0; i < sound.Length; i++)
        {
            Left[start + i] += left * sound[i];
            Right[start + i] += right * sound[i];
        }
    }

    public void Mix(Clip other, float level)
    {
        Need(other.Length);
        for (var i = 0; i < other.Length; i++)
        {
            Left[i] += level * other.Left[i];
            Right[i] += level * other.Right[i];
        }
    }

    /// <summary>Lays what stands after the end over the beginning, so that the clip goes round without a seam.</summary>
    public void Loop(int length)
    {
        Need(length);
        for (var i = length; i < Length; i++)
        {
            Left[i % length] += Left[i];
            Right[i % length] += Right[i];
        }
        Length = length;
    }

    /// <summary>Cuts off the silence at the end, and softens both ends.</summary>
    public void Trim()
    {
        const float silence = 0.0006f;
        var end = Length;
        while (end > 1 && MathF.Abs(Left[end - 1]) < silence && MathF.Abs(Right[end - 1]) < silence)
            end--;
        Length = end;
        foreach (var side in (ReadOnlySpan<float[]>)[Left, Right])
        {
            Envelope.FadeIn(side.AsSpan(0, end), 0.001f);
            Envelope.FadeOut(side.AsSpan(0, end), 0.02f);
        }
    }

    public void Scale(float factor)
    {
        for (var i = 0; i < Length; i++)
        {
            Left[i] *= factor;
            Right[i] *= factor;
        }
    }

    void Need(int length)
    {
        if (length > Left.Length)
        {
            var room = Math.Max(length, Left.Length * 2);
            (Left, Right) = (Grow(Left, room), Grow(Right, room));
        }
        Length = Math.Max(Length, length);
    }

    static float[] Grow(float[] samples, int length)
    {
        Array.Resize(ref samples, length);
        return samples;
    }
}

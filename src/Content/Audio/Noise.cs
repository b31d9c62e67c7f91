namespace Dwellory.Content.Audio;

/// <summary>Chance that is the same in each build.</summary>
struct Noise(uint seed)
{
    uint state = seed * 2654435761 + 1;

    /// <summary>A number from -1 to 1.</summary>
    public float Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return state / (float)uint.MaxValue * 2 - 1;
    }

    public float Next(float from, float to) => from + (Next() + 1) / 2 * (to - from);
}

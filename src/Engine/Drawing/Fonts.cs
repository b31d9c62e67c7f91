namespace Dwellory.Engine;

/// <summary>The typefaces that texts are set in, one for each weight.</summary>
public static class Fonts
{
    /// <param name="file">A TrueType or OpenType font.</param>
    public static void Add(int weight, byte[] file) => throw new NotImplementedException();
}

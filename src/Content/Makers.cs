namespace Dwellory.Content;

/// <summary>All that the content build can make.</summary>
public static class Makers
{
    public static IReadOnlyList<IContentMaker> For(string source) => [];
}

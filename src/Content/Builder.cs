using Dwellory.Content.Art;

namespace Dwellory.Content;

/// <summary>One run of the content build: makers make assets, assets become bundles, bundles get their version file.</summary>
public static class Builder
{
    /// <summary>Returns what is wrong in the content; the finished bundles then stay as they were.</summary>
    /// <param name="tell">Hears what a long run is doing.</param>
    public static IReadOnlyList<Problem> Run(
        IReadOnlyList<IContentMaker> makers, string source, string output, Action<string>? tell = null)
    {
        try
        {
            NodePackages.Restore(source, tell);
            var workshop = new Workshop(source, Path.Combine(output, "made"), tell);
            var assets = workshop.Run(makers);
            if (workshop.Problems.Count == 0)
                Finish(Release.Read(source), assets, output);
            return workshop.Problems;
        }
        catch (ContentException error)
        {
            return [error.Problem];
        }
    }

    static void Finish(Release release, IReadOnlyList<Asset> assets, string output)
    {
        var bundleFolder = Path.Combine(output, "android");
        var builtInFolder = Path.Combine(output, "builtin");
        var files = new ReleaseFiles(bundleFolder, builtInFolder);

        var bundles = new BundlePacker(bundleFolder).Pack(assets.Where(asset => !asset.IsBuiltIn), files.ReadBundles());
        foreach (var asset in assets.Where(asset => asset.IsBuiltIn))
        {
            var file = Path.Combine(builtInFolder, asset.Path[Asset.BuiltIn.Length..]);
            WholeFile.Make(file, next => File.Copy(asset.File, next, overwrite: true));
        }
        files.Write(release, bundles, assets);
    }
}

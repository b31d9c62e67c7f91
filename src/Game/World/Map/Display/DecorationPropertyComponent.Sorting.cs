namespace Dwellory;

/// <summary>Lists a map's pictures by depth, the nearest first, for those who pack atlases by it.</summary>
public sealed partial class DecorationPropertyComponent
{
    const double AtlasTolerance = 0.00001;

    [NotUsed]
    public static List<T> GenerateSortComponentList<T>(Node root) where T : Component =>
        [.. root.GetAllInTree<T>().OrderBy(component => component.Node.WorldZ, Comparer<float>.Create(CompareFloatZ))];

    [NotUsed] public static List<Image> GetSortSpriteRendererList(Node root) => GetSortSpriteRendererList(root.GetAllInTree<Image>());

    [NotUsed]
    public static List<Image> GetSortSpriteRendererList(IEnumerable<Image> images) =>
        [.. images.Where(image => image.Sprite is not null).OrderBy(image => image.Node.WorldZ)];

    /// <param name="defaults">Those that make up the later areas before anything is built there.</param>
    /// <exception cref="FormatException">A child of "Areas" is not named by an id.</exception>
    /// <exception cref="InvalidOperationException">An area has no art of its own name.</exception>
    [NotUsed]
    public static void GenerateSortSpriteRenderer(
        DecorationConfigManager config, Node mapRoot, out List<Image> all, out List<Image> defaults)
    {
        List<Image> found = [], marked = [];
        AddSpriteRenderer(mapRoot.Part("Surface"), found, null);
        foreach (var area in mapRoot.Part("Areas").Children)
        {
            if (InitialArea.Contains(int.Parse(area.Name)))
            {
                AddSpriteRenderer(area, found, null);
                continue;
            }
            var art = area.Find(area.Name) ?? throw new InvalidOperationException($"'{area}' has no art of its own name.");
            foreach (var part in area.Children.Where(part => part != art))
                AddSpriteRenderer(part, found, marked);
            foreach (var point in art.Children)
                if (config.GetBuildingPointsConfig(DecorationBuildingPoint.IdOf(point.Name)) is not { } row)
                    AddSpriteRenderer(point, found, marked);
                else
                    foreach (var building in point.Children)
                        AddSpriteRenderer(building, found, building.Name == row.DefaultBuilding.ToString() ? marked : null);
        }
        (all, defaults) = (GetSortSpriteRendererList(found), GetSortSpriteRendererList(marked));
    }

    [NotUsed]
    public static void AddSpriteRenderer(Node root, List<Image> list, List<Image>? defaults)
    {
        var shown = root.GetAllInTree<Image>().FindAll(image => image.Sprite is not null);
        list.AddRange(shown);
        defaults?.AddRange(shown);
    }

    /// <summary>The positions of the rows whose atlases hold a sprite at a depth.</summary>
    [NotUsed]
    public static List<int> CalculateAtlasNames(int areaId, string spriteName, List<DecorationAtlasConfig> atlases, float z)
    {
        var first = atlases.FindIndex(row => row.AreaId == areaId && z <= row.MaxZ + AtlasTolerance);
        if (first < 0)
            return [.. atlases.Index().Where(row => row.Item.AreaId == areaId && row.Item.Sprites.Contains(spriteName))
                .Select(row => row.Index)];
        return atlases.ElementAtOrDefault(first + 1) is { } next && next.AreaId == areaId && next.MinZ == atlases[first].MaxZ
            ? [first, first + 1]
            : [first];
    }

    [NotUsed] public static string GetPath(Node node) => node.PathText();
}

using System.Globalization;
using System.Numerics;

namespace Dwellory;

public enum TileMapCellLayout { Rectangle, Isometric }

public sealed class TileMapCell(string gridKey, Node sceneObject)
{
    [NotUsed] public string gridKey { get; } = gridKey;
    public Node sceneObject { get; } = sceneObject;
    public string spriteName { get; set; } = "";
}

/// <summary>
/// A layer of tiles on a grid. Sizes and positions are world units; grid positions are counted from the layer's own.
/// In a template: a group with tag="Tiles" that is as large as a cell, and a sprite "cell" in the middle of each.
/// </summary>
public sealed class TileMapComponent : Component
{
    public const string CellName = "cell", PreviewCellName = "previewCell";

    readonly OrderedDictionary<string, TileMapCell> cells = [];

    public SpriteAtlas? TileSpriteAtalas { get; set; }
    [NotUsed] public Sprite? CurrentSprite { get; set; }
    public TileMapCellLayout CellLayout { get; set; }
    public Vector2 CellSize { get; set; } = Vector2.One;

    /// <summary>The middle of the cell in which a position lies.</summary>
    public Vector3 WorldPositionToGridPosition(Vector3 position)
    {
        if (CellLayout == TileMapCellLayout.Rectangle)
            return position with
            {
                X = CellSize.X * (MathF.Floor(position.X / CellSize.X) + 0.5f),
                Y = CellSize.Y * (MathF.Floor(position.Y / CellSize.Y) + 0.5f),
            };

        // On a lattice of half cells, the middles are the points of which one coordinate is odd and the other even.
        var half = CellSize / 2;
        var at = position.AsVector2() / half;
        var (i, j) = ((int)MathF.Round(at.X), (int)MathF.Round(at.Y));
        var (across, up) = (at.X - i, at.Y - j);
        if ((i + j) % 2 == 0 && MathF.Abs(across) > MathF.Abs(up))
            i += across >= 0 ? 1 : -1;
        else if ((i + j) % 2 == 0)
            j += up >= 0 ? 1 : -1;
        return new Vector3(half * new Vector2(i, j), position.Z);
    }

    public static string GridPositionToGridKey(Vector3 gridPosition) =>
        FormattableString.Invariant($"{gridPosition.X:#0.00}#{gridPosition.Y:#0.00}");

    /// <exception cref="FormatException">It is no key.</exception>
    [NotUsed]
    public static Vector3 GridKeyToGridPosition(string gridKey) => gridKey.Split('#') is [var x, var y, ..]
        ? new Vector3(float.Parse(x, CultureInfo.InvariantCulture), float.Parse(y, CultureInfo.InvariantCulture), 0)
        : throw new FormatException($"'{gridKey}' is no key of a cell.");

    [NotUsed]
    public void AddCell(Vector3 position, Sprite sprite)
    {
        var key = GridPositionToGridKey(MiddleOf(position));
        if (!cells.TryGetValue(key, out var cell))
        {
            cells[key] = cell = new TileMapCell(key, Node.AddChild(CellName));
            cell.sceneObject.WorldPosition = MiddleOf(position) + Node.WorldPosition;
        }
        cell.sceneObject.GetOrAdd<Image>().Sprite = sprite;
        cell.spriteName = sprite.Name;
    }

    [NotUsed]
    public void RemoveCell(Vector3 position)
    {
        if (cells.Remove(GridPositionToGridKey(MiddleOf(position)), out var cell))
            cell.sceneObject.DestroyNow();
    }

    /// <summary>Shows faintly how a tile would lie.</summary>
    [NotUsed]
    public void ShowPreviewCell(Vector3 position, Sprite sprite)
    {
        var preview = Node.Find(PreviewCellName) ?? Node.AddChild(PreviewCellName);
        preview.WorldPosition = (MiddleOf(position) + Node.WorldPosition) with { Z = -1 };
        var image = preview.GetOrAdd<Image>();
        (image.Sprite, image.Color) = (sprite, Color.White.WithAlpha(0.6f));
    }

    public void RemovePreviewCell() => Node.Find(PreviewCellName)?.DestroyNow();

    /// <summary>Lets all layers in an object look their sprites up again.</summary>
    public static void RefreshAllIn(Node? root) => root?.GetAllInTree<TileMapComponent>().ForEach(layer => layer.RefreshAllTiles());

    protected override void OnCreated()
    {
        foreach (var stored in Node.Children.Where(child => child.Name == CellName))
            if (stored.Get<Image>()?.Source?.Split('#') is [var atlas, var sprite])
            {
                TileSpriteAtalas ??= ResourcesManager.Instance.LoadSpriteAtlasVariant(atlas);
                CellSize = Node.WithRect().Size / Screen.UnitsPerWorld;
                var key = GridPositionToGridKey(MiddleOf(stored.WorldPosition));
                cells[key] = new TileMapCell(key, stored) { spriteName = sprite };
            }
    }

    protected override void OnEnabled()
    {
        RemovePreviewCell();
        DebugUtil.Log(Node.Name + "_cellList: " + cells.Count);
        RefreshAllTiles();
    }

    void RefreshAllTiles()
    {
        foreach (var cell in cells.Values)
            cell.sceneObject.GetOrAdd<Image>().Sprite = TileSpriteAtalas?.Find(cell.spriteName);
    }

    Vector3 MiddleOf(Vector3 position) => WorldPositionToGridPosition(position - Node.WorldPosition) with { Z = 0 };
}

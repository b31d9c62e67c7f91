/*
 * Collects one cell for each level of a dish and for each sprite that is kept, then lays them out
 * in rows of fourteen and takes a picture. Shoot goes through the restaurants, gets dishes from
 * WishPicture and sprites from DrawSprite, and fills the last row of each restaurant with gaps.
 * Arrange relies on those whole rows when it works out the height. The name of a cell's node is
 * also its label, except for "Gap", which marks an empty place.
 */
using System.Numerics;
using Dwellory.Server;

namespace Dwellory.Tools;

/// <summary>
/// All that is eaten, and all it is made with, side by side: for each restaurant its dishes as customers wish for them,
/// then every sprite that it alone has.
/// </summary>
static class FoodSheet
{
    const int Columns = 14;
    const float Width = 140, Height = 150, Label = 16;

    /// <summary>How large the sprites are drawn, so that the highest machines keep off each other.</summary>
    const float Scale = 0.7f;

    /// <summary>What is wider is the room and no thing in it.</summary>
    const float Widest = 300;

    static readonly Color Ground = Color.Parse("#BFE6DC");

    /// <param name="restaurant">Its number; null for all.</param>
    public static Snapshot Shoot(string? restaurant, float scale)
    {
        Studio.OpenScreen();
        var kitchens = GameTables.Load(new BuiltContent(GameRun.Content)).Maps.MapConfigDict;
        var atlases = kitchens.Keys.Order().ToDictionary(map => map, map =>
            Stage.Assets.Load<SpriteAtlas>($"SpriteAtlas/Map{map}GameAtlas/Hd/Map{map}GameAtlas")!);
        // Compares all atlases even when one restaurant is asked for, since a single atlas would
        // share all its names with itself. A name that only some of them have is kept.
        var shared = atlases.Values.Select(atlas => atlas.Sprites.Select(sprite => sprite.Name))
            .Aggregate((all, more) => all.Intersect(more)).ToHashSet();
        var cells = new List<Node>();
        foreach (var (map, atlas) in atlases.Where(entry => restaurant is null || restaurant == $"{entry.Key}"))
        {
            foreach (var food in kitchens[map].FoodConfigs.Where(WishPicture.IsWish))
                for (var level = 0; level <= GameCommonConst.C_MaxUpgradeLevel; level++)
                    cells.Add(WishPicture.Draw(map, kitchens[map], food, level));
            cells.AddRange(atlas.Sprites.Where(sprite => sprite.Size.X < Widest && !shared.Contains(sprite.Name)).Select(DrawSprite));
            // 30 cells get 12 gaps and fill three rows.
            while (cells.Count % Columns != 0)
                cells.Add(new Node("Gap"));
        }
        if (cells.Count == 0)
            throw new UsageException($"There is no restaurant '{restaurant}'.");
        return Snapshot.Of(Arrange(cells), scale);
    }

    static Node DrawSprite(Sprite sprite)
    {
        var cell = new Node(sprite.Name);
        var image = cell.AddChild("Sprite").Add<Image>();
        image.Sprite = sprite;
        image.Node.SetScale(Scale);
        // A pivot in the middle needs no shift. One at the lower edge of a sprite 100 high moves
        // it by -0.5 * 100 * 0.7 = -35.
        image.Node.Move((sprite.Pivot.X - 0.5f) * sprite.Size.X * Scale, (sprite.Pivot.Y - 0.5f) * sprite.Size.Y * Scale);
        return cell;
    }

    static Node Arrange(List<Node> cells)
    {
        var size = new Vector2(Columns * Width, cells.Count / Columns * Height);
        var sheet = Stage.Root.AddChild("Sheet");
        sheet.WithRect().Size = size;
        sheet.Add<Cloth>();
        foreach (var (index, cell) in cells.Index())
        {
            cell.SetParent(sheet, keepWorldPlace: false);
            // Places count from the middle of the sheet, with y upwards. On three rows, index 15
            // is column 1 of row 1: x = 210 - 980 = -770, y = 225 - 225 + 8 = 8. The 8 leaves room
            // for the label below.
            cell.Move((index % Columns + 0.5f) * Width - size.X / 2, size.Y / 2 - (index / Columns + 0.5f) * Height + Label / 2);
            if (cell.Name == "Gap")
                continue;
            var label = cell.AddChild("Name").Add<Label>();
            (label.Text, label.Style, label.Wraps) = (cell.Name, "label", false);
            label.Node.WithRect().Size = new Vector2(Width * 2, Label * 2);
            label.Node.SetScale(0.5f);
            label.Node.Move(0, -Height / 2);
        }
        sheet.LayoutNow();
        return sheet;
    }

    sealed class Cloth : Component
    {
        protected override void Draw(Painter painter) => painter.DrawRect(Node.WithRect().Area, Ground);
    }
}

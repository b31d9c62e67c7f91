/*
 * Writes small drawings and recipes as content files, runs the makers of atlases, buildings and
 * icons on them, and looks at the colours and problems that result. Tests of good recipes mostly
 * go through Make, which builds the atlas, insists that there are no problems and reads the
 * finished asset back; ColourAt then tells what is painted at a point. Tests of bad recipes run
 * the maker themselves, since they need the problems that Make would not let pass. The constructor
 * lays down a common drawing and palette, which a test may overwrite before it builds.
 */
using System.Numerics;
using Dwellory.Content.Art;
using Dwellory.Engine;

namespace Dwellory.Content.Tests;

/// <summary>A drawing of 40 × 20 whose anchor is 10 from the left and at its foot: a red square on the left of it, a hidden blue one on the right.</summary>
public sealed class SpriteTests : WrittenContent
{
    /// <summary>
    /// The view box starts at -10 -20, so its zero point lies 10 from the left and 20 from the top,
    /// which is the anchor the tests expect. Red fills 0 to 20 across and blue 20 to 40, so the
    /// points 5 and 30 lie well inside one square each.
    /// </summary>
    const string Drawing = """
        <svg xmlns="http://www.w3.org/2000/svg" width="40" height="20" viewBox="-10 -20 40 20">
          <g id="left"><rect x="-10" y="-20" width="20" height="20" fill="#FF0000"/></g>
          <g id="right" display="none"><rect x="10" y="-20" width="20" height="20" fill="#0000FF"/></g>
        </svg>
        """;

    /// <summary>
    /// xUnit makes a new instance for each case, so these files are written afresh before each. The
    /// colours of a palette are matched by their order: "cloth:green" turns #FF0000 into #00FF00
    /// and #0000FF into #008000.
    /// </summary>
    public SpriteTests()
    {
        Write("art/flag.svg", Drawing);
        Write("art/palettes.xml", """<Palettes><Palette name="cloth" colours="#FF0000 #0000FF"><Colours name="green" colours="#00FF00 #008000"/></Palette></Palettes>""");
    }

    /// <summary>
    /// The last two values are the colours expected in the left and the right half. The swap to
    /// "cloth:green" shows 008000 on the right, because blue is second in the palette. A tint of
    /// strength 1 replaces the red entirely.
    /// </summary>
    [Theory]
    [InlineData("""svg="art.svg" """, "FF0000", "nothing")]
    [InlineData("""svg="art.svg" show="right" """, "FF0000", "0000FF")]
    [InlineData("""svg="art.svg#right" """, "nothing", "0000FF")]
    [InlineData("""svg="art.svg" show="right" hide="left" swap="cloth:green" """, "nothing", "008000")]
    [InlineData("""svg="art.svg" swap="#FF0000:#102030" """, "102030", "nothing")]
    [InlineData("""svg="art.svg" tint="#0000FF 1" """, "0000FF", "nothing")]
    public void A_recipe_chooses_parts_and_colours(string recipe, string left, string right)
    {
        var sprite = Assert.Single(Make($"""<Atlas><Sprite name="flag" {recipe.Replace("art.svg", "flag.svg")}/></Atlas>""").Sprites);

        // Size and anchor stay those of the whole drawing even when one half is left out, so
        // recipes of one drawing can take each other's place without a shift.
        Assert.Equal((new Vector2(40, 20), new Vector2(10, 20)), (sprite.Size, sprite.Anchor));
        Assert.Equal((left, right), (ColourAt(sprite, 5, 10), ColourAt(sprite, 30, 10)));
    }

    [Fact]
    public void A_drawing_borrows_what_it_does_not_define_itself()
    {
        Write("art/shared.svg", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1 1">
              <defs>
                <rect id="square" width="20" height="20"/>
                <g id="field"><use href="#square" fill="#00FF00"/></g>
                <g id="sky"><use href="#square" fill="#0000FF"/></g>
              </defs>
            </svg>
            """);
        // This drawing defines "sky" but neither "field" nor "square". The left half therefore
        // gets the green field of the shared file, while the right half gets its own red sky and
        // not the shared blue one.
        Write("art/flag.svg", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 20">
              <defs><g id="sky"><use href="#square" fill="#FF0000"/></g></defs>
              <use href="#field"/>
              <use href="#sky" x="20"/>
            </svg>
            """);

        var sprite = Assert.Single(Make("""<Atlas><Sprite svg="flag.svg"/></Atlas>""").Sprites);

        Assert.Equal(("00FF00", "FF0000"), (ColourAt(sprite, 5, 10), ColourAt(sprite, 30, 10)));
    }

    [Fact]
    public void Layers_lie_on_one_point_and_a_group_says_once_what_all_share()
    {
        // The size of 80 is the width and doubles the drawing of 40 × 20. In "two" the second
        // layer is raised by 20, which gives 40 × 40 before scaling and 80 × 80 after it. The copy
        // names this very atlas, which works because Make writes it to atlases/flags.xml.
        var atlas = Make("""
            <Atlas>
              <Group size="80" slices="1 2 3 4">
                <Sprite name="large" svg="flag.svg"/>
                <Sprite name="two"><Layer svg="flag.svg"/><Layer svg="flag.svg#right" at="0 20"/></Sprite>
              </Group>
              <Parts svg="flag.svg"/>
              <Sprite name="copy" like="atlases/flags#large"/>
            </Atlas>
            """);

        var sprites = atlas.Sprites.ToDictionary(sprite => sprite.Name);
        // Parts yields a sprite for each named group of the drawing, even for the one that is
        // hidden in it.
        Assert.Equal(["copy", "flag-left", "flag-right", "large", "two"], sprites.Keys.Order());
        Assert.Equal((new Vector2(80, 40), new Insets(1, 2, 3, 4)), (sprites["large"].Size, sprites["large"].Slices));
        Assert.Equal((new Vector2(80, 80), new Vector2(20, 80)), (sprites["two"].Size, sprites["two"].Anchor));
        // The raised layer is looked for in the upper half and the red square of the first layer
        // in the lower half.
        Assert.Equal(("FF0000", "0000FF"), (ColourAt(sprites["two"], 10, 60), ColourAt(sprites["two"], 60, 20)));
        Assert.Equivalent(sprites["large"] with { Name = "copy" }, sprites["copy"]);
    }

    /// <summary>
    /// The width is in pixels. For 40 units Hd gives 80, two to a unit, and Sd gives 40. With
    /// pixels='0.25' there is a quarter of a pixel to a unit, so 10.
    /// </summary>
    [Theory]
    [InlineData("", AtlasMaker.Hd, 80)]
    [InlineData("", AtlasMaker.Sd, 40)]
    [InlineData("pixels='0.25'", AtlasMaker.Hd, 10)]
    public void A_variant_has_other_pixels_for_the_same_size(string recipe, string variant, int width)
    {
        var sprite = Assert.Single(Make($"""<Atlas><Sprite name="flag" svg="flag.svg#right" {recipe}/></Atlas>""", variant).Sprites);

        Assert.Equal((new Vector2(40, 20), new Vector2(width, width / 2)), (sprite.Size, sprite.PixelSize));
        // The two points lie on either side of the edge at 20. At the coarsest, 19 falls into
        // pixel 4 and 20 into pixel 5, so a picture shifted by one pixel would be noticed.
        Assert.Equal(("nothing", "0000FF"), (ColourAt(sprite, 19, 10), ColourAt(sprite, 20, 10)));
    }

    [Theory]
    [InlineData("""<Sprite name="a" svg="flag.svg#middle"/>""", "It has: left, right")]
    [InlineData("""<Sprite name="a" art="🦖"/>""", "no picture for 🦖")]
    [InlineData("""<Sprite name="a" svg="flag.svg" swap="cloth:pink"/>""", "no colours \"pink\"")]
    [InlineData("""<Sprite name="a" svg="flag.svg" swap="#123456:#654321"/>""", "changes nothing")]
    [InlineData("""<Sprite name="a" svg="flag.svg" at="1"/>""", "at=\"1\"")]
    [InlineData("""<Sprite name="a"/>""", "shows nothing")]
    [InlineData("""<Sprite name="b" svg="flag.svg"/>""", "two sprites \"b\"")]
    [InlineData("""<Sprite name="a" svg="tree.svg"/>""", "\"leaf\" bears the name of a colour", "tree.svg", 2)]
    public void What_cannot_be_painted_is_named_with_its_line(string recipe, string complaint, string file = "flags.xml", int line = 3)
    {
        Write("art/tree.svg", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 20">
              <g id="leaf"><rect width="20" height="20" fill="url(#leaf)"/></g>
            </svg>
            """);
        Write("atlases/flags.xml", $"<Atlas>\n<Sprite name=\"b\" svg=\"flag.svg\"/>\n{recipe}\n</Atlas>");
        var build = new ContentBuild(Source);

        new AtlasMaker("atlases/flags.xml").Make(build);

        // One mistake must give one problem, without others that merely follow from it.
        var problem = Assert.Single(build.Problems);
        Assert.Contains(complaint, problem.What);
        Assert.Equal((file, line), (Path.GetFileName(problem.File), problem.Line));
    }

    /// <summary>A building's icon is a copy of its recipe, and fails with it.</summary>
    [Fact]
    public void A_building_that_cannot_be_painted_is_named_with_its_line()
    {
        Write("buildings/100.xml", "<Buildings>\n<Sprite name=\"31003101\"><Layer art=\"🦖\"/></Sprite>\n</Buildings>");
        var build = new ContentBuild(Source);

        new BuildingMaker("buildings/100.xml").Make(build);

        Assert.All(build.Problems, problem => Assert.Equal(("100.xml", 2), (Path.GetFileName(problem.File), problem.Line)));
        // Needed beside the check above, which would also pass on an empty list.
        Assert.NotEmpty(build.Problems);
    }

    /// <summary>
    /// The last value is the file that must be refused, or null for none. Two names for the picture
    /// ⏱️ are refused, but a sprite that is like Time shares its meaning and passes. An icon in a
    /// template has to be given by its name, not by the picture itself.
    /// </summary>
    [Theory]
    [InlineData("""<Sprite name="B" art="⏰"/>""", "", null)]
    [InlineData("""<Sprite name="B" like="atlases/CommonIconsAtlas#Time"/>""", """icon="Time" """, null)]
    [InlineData("""<Sprite name="B" art="⏱️"/>""", "", "more.xml")]
    [InlineData("", """icon="⏱️" """, "Level.xml")]
    public void An_icon_has_one_meaning(string other, string attribute, string? refused)
    {
        Write("atlases/CommonIconsAtlas.xml", """<Atlas><Sprite name="Time" art="⏱️"/></Atlas>""");
        Write("atlases/more.xml", $"<Atlas>{other}</Atlas>");
        Write("templates/UI/Level.xml", $"<Window><Fact {attribute}/></Window>");
        Write("templates/parts/Fact.xml", "<Part/>");
        var build = new ContentBuild(Source);

        new IconCheck().Make(build);

        // SingleOrDefault gives null when there is no problem and throws when there are several,
        // so a refused case must have exactly one.
        Assert.Equal(refused, build.Problems.Select(problem => Path.GetFileName(problem.File)).SingleOrDefault());
    }

    /// <summary>A lit window keeps its light, and what stands before it covers it.</summary>
    [Fact]
    public void Lights_can_be_painted_alone()
    {
        Write("art/shared.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1 1"/>""");
        // The window is 20 wide and 100 high, and white covers its upper half. The point 10, 80 is
        // thus open light, while 150, 80 is plain wall and must stay clear.
        Write("art/house.svg", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 100">
              <defs><linearGradient id="window"><stop stop-color="#FFF3B0"/><stop offset="1" stop-color="#FFF3B0"/></linearGradient></defs>
              <rect width="200" height="100" fill="#E08060"/>
              <rect width="20" height="100" fill="url(#window)"/>
              <rect width="20" height="50" fill="#FFFFFF"/>
            </svg>
            """);
        var sprite = new SpritePainter(new ContentBuild(Source), onlyLights: true)
            .Prepare("house", System.Xml.Linq.XElement.Parse("""<Sprite svg="house.svg"/>"""))().Hd;
        // The drawing starts at zero, so the anchor tells how much was added around it.
        // Subtracting the negative margin moves a point of the drawing into the picture: with an
        // anchor at 12, 10 becomes 22. The same amount is used downwards.
        var margin = -(int)sprite.Anchor.X;

        Assert.Equal("FFF3B0", ColourAt(sprite, 10 - margin, 80 - margin));
        Assert.Equal("nothing", ColourAt(sprite, 150 - margin, 80 - margin));
    }

    /// <summary>
    /// Builds the recipes and reads one variant back from the assets. The maker isn't told the
    /// variant; it only decides which asset is read.
    /// </summary>
    AtlasFile Make(string recipes, string variant = AtlasMaker.Hd)
    {
        Write("atlases/flags.xml", recipes);
        var build = new ContentBuild(Source);
        new AtlasMaker("atlases/flags.xml").Make(build);
        Assert.Empty(build.Problems);
        return AtlasFile.Read(new MemoryStream(build.Assets[AtlasMaker.PathOf("flags", variant) + ".atlas"]));
    }

    /// <summary>The colour at a point of the whole picture, in units, or "nothing" where it is clear.</summary>
    static string ColourAt(AtlasSprite sprite, int x, int y)
    {
        // Turns units into pixels and then into a place within the visible piece, which starts at
        // Offset. In a picture of 40 units and 80 pixels, x 30 is pixel 60; with an offset of 40
        // it is pixel 20 of the piece.
        var at = new Vector2(x, y) * sprite.PixelSize / sprite.Size - sprite.Offset;
        if (at.X < 0 || at.Y < 0 || at.X >= sprite.Visible.Width || at.Y >= sprite.Visible.Height)
            return "nothing";
        using var image = sprite.Visible.Unpack();
        using var pixels = image.PeekPixels();
        var colour = pixels.GetPixelColor((int)at.X, (int)at.Y);
        // The text of a colour is "#" with alpha, red, green and blue, so dropping three
        // characters turns "#ffff0000" into "FF0000". Alpha counts only when it is zero.
        return colour.Alpha == 0 ? "nothing" : colour.ToString()[3..].ToUpperInvariant();
    }
}

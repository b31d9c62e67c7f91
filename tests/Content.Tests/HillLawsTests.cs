/*
 * Feeds the hill's and the scenes' makers tiny contents with one mistake and checks the complaint.
 * Each case writes its sources anew, runs the makers on a ContentBuild and looks at the problems
 * it has collected. Exactly one problem is allowed, so a mistake may not set off further
 * complaints.
 */
using Dwellory.Content.Hill;

namespace Dwellory.Content.Tests;

/// <summary>A hill with one area, each time with one mistake.</summary>
public sealed class HillLawsTests : WrittenContent
{
    /// <summary>
    /// One fewer than the six an area needs, so that a case can choose where the sixth lies.
    /// </summary>
    const string FiveDigs = """<Dig at="0 0"/><Dig at="1 0"/><Dig at="2 0"/><Dig at="3 0"/><Dig at="4 0"/>""";
    const string Digs = FiveDigs + """<Dig at="5 0"/>""";
    const string Gate = """<Point id="3100010" at="10 20"/>""";

    /// <summary>
    /// The first case has no mistake and must pass, which shows that the other complaints come from
    /// their own change. Only the last case moves the visit away from 0.
    /// </summary>
    [Theory]
    [InlineData(Gate + Digs, 0, null)]
    [InlineData(Digs, 0, "Point 3100010 has no place")]
    [InlineData("""<Point id="3100010"/>""" + Digs, 0, "has no at")]
    [InlineData(Gate + Gate + Digs, 0, "placed twice")]
    [InlineData(Gate + """<Point id="3100020" at="0 0"/>""" + Digs, 0, "No building of point 3100020")]
    [InlineData(Gate + """<Dig at="0 0"/>""", 0, "needs 6 dig points")]
    [InlineData(Gate + FiveDigs + """<Dig at="110 30"/>""", 0, "The mound lies on building 31000101.")]
    [InlineData(Gate + Digs, 400, "would see the edge")]
    public void What_would_break_the_game_is_refused(string area, int visit, string? complaint)
    {
        Write("hill/hill.xml", $"""<Hill from="-1000 -1000" to="1000 1000"><Plot area="100" at="0 0" size="800 400" visit="{visit} 0"/></Hill>""");
        Write("hill/100.xml", $"<Area>{area}</Area>");
        // The table asks for point 3100010, so leaving out its place is a mistake.
        Write("tables/home.txt", "[area]\narea  visits\n100   yes\n\n[point]\npoint\n3100010\n");
        // A building's name begins with its point's number, and none begins with 3100020. The
        // picture is 40 wide and 31000101 stands 100 further right, so a dig at x 110 hits it,
        // while those at x 0 to 5 don't.
        Write("buildings/100.xml", """<Buildings><Sprite name="31000100" svg="gate.svg"/><Sprite name="31000101" svg="gate.svg" at="100 0"/></Buildings>""");
        Write("art/gate.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="-20 -40 40 40"><rect x="-20" y="-40" width="40" height="40"/></svg>""");
        Write("art/palettes.xml", "<Palettes/>");
        Write("clips/Building.xml", "<Clips/>");

        var build = new ContentBuild(Source);
        // Each maker has its own Try, so the world map is attempted whatever becomes of the area,
        // and either may bring the complaint.
        build.Try(() => new AreaMaker(100).Make(build));
        build.Try(() => new WorldMapMaker().Make(build));

        if (complaint is null)
            Assert.Empty(build.Problems);
        else
            Assert.Contains(complaint, Assert.Single(build.Problems).What);
    }

    [Theory]
    [InlineData("", "has no seconds")]
    [InlineData("seconds='5'", "There is no text \"map_nothing\"")]
    public void A_scene_that_cannot_play_is_refused(string length, string complaint)
    {
        Write("texts/map.txt", "map_cat = Prrr.");
        // The text names two keys and only "map_cat" exists. The scene without seconds has the
        // same gap but may give just the complaint about its length.
        Write("scenes/100/Pim.xml", $"<Scene {length}><Actor name='Pim'><TalkBubbleShow text='map_cat map_nothing'/></Actor></Scene>");
        var build = new ContentBuild(Source);
        new SceneMaker().Make(build);
        Assert.Contains(complaint, Assert.Single(build.Problems).What);
    }
}

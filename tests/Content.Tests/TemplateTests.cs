/*
 * Turns small windows and clips written as XML into what the game gets, and checks the nodes,
 * places and tracks that come out. Make takes the whole way: Compile, writing to bytes, reading
 * back and creating the nodes under a fresh screen of 1280 × 720. Tests of refused input stop at
 * Compile, which throws before anything is written. The styles, the icon and the Dialog part that
 * the windows draw on are laid down by the constructor.
 */
using System.Numerics;
using Dwellory.Content.Templates;
using Dwellory.Engine;

namespace Dwellory.Content.Tests;

public sealed class TemplateTests : WrittenContent
{
    public TemplateTests()
    {
        // "green" is the name of both a text style and a panel style, so a green button finds one
        // for its surface and one for the text in it.
        Write("styles/look.xml", """
            <Styles>
              <Text name="body" size="20" line="20"/><Text name="green" size="30" line="30"/>
              <Panel name="green"><Layer fill="#00FF00"/></Panel><Panel name="dialog"><Layer fill="#FFFFFF"/></Panel>
            </Styles>
            """);
        Write("atlases/Icons.xml", """<Atlas><Sprite name="coin" art="🪙"/></Atlas>""");
        // The attributes of Part are the defaults for its user: no title, but a button to close.
        // An empty title makes the "if" drop the text. The slot without a name takes the user's
        // children, and the one named "buttons" holds Ok until somebody fills it.
        Write("templates/parts/Dialog.xml", """
            <Part title="" close="true">
              <Panel style="dialog" size="600 400">
                <Text name="Title" if="$title" anchor="top" text="$title"/>
                <Button name="close" if="$close" anchor="top right" size="64"/>
                <Slot/>
                <Row name="Buttons" anchor="bottom"><Slot name="buttons"><Button name="Ok"/></Slot></Row>
              </Panel>
            </Part>
            """);
    }

    /// <summary>
    /// Writes to the same path each time, so a problem found here names Test.xml. The build is new
    /// as well, and carries nothing over from an earlier call.
    /// </summary>
    TemplateNode Compile(string xml)
    {
        Write("templates/UI/Test.xml", xml);
        var build = new ContentBuild(Source);
        var compiler = new TemplateCompiler(new TemplateSources(build), new Vocabulary(build), new InlineArt("templates/UI"));
        return compiler.Compile("Test", ContentXml.Load(Path.Combine(Source, "templates/UI/Test.xml")));
    }

    /// <summary>Compiles, writes, reads and makes the object, as the game gets it.</summary>
    Node Make(string xml, bool sample = false)
    {
        Stage.Reset(seed: 1);
        var screen = Stage.Root.AddChild("Screen");
        // The middle of the screen is its zero point, so its edges lie at -640 and 640 across and
        // at -360 and 360 upwards. The sums in the tests below start from these.
        screen.WithRect().Size = new Vector2(1280, 720);
        return TemplateFile.Read("Test", new MemoryStream(TemplateFile.Write(Compile(xml)))).Create(screen, sample);
    }

    [Fact]
    public void Parts_take_texts_children_and_a_place_from_their_user()
    {
        var window = Make("""
            <Window>
              <Dialog name="notice" title="Hello" close="false" anchor="left" x="20">
                <Text name="Body/Line" text="a"/>
                <Text name="Body/Second" text="b"/>
                <Button name="Yes" slot="buttons" style="green"><Text text="Yes"/></Button>
              </Dialog>
              <Dialog/>
            </Window>
            """);
        var notice = window.Find("notice")!;
        // There is no close button, because this user turned it off. "Body/Line" and "Body/Second"
        // share one Body instead of making two.
        Assert.Equal(["Title", "Body", "Buttons"], notice.Children.Select(child => child.Name));
        Assert.Equal("Hello", notice.Get<Label>("Title")!.Text);
        Assert.Equal(["Line", "Second"], notice.Find("Body")!.Children.Select(child => child.Name));
        Assert.Equal("green", notice.Get<Label>("Buttons/Yes/Text")!.Style);
        // The box starts 20 from the left edge and is 600 wide, so its middle is at -640 + 20 +
        // 300 = -320. The area is relative to the position, hence the sum.
        Assert.Equal(new Vector2(-640 + 20 + 300, 0), new Vector2(notice.Position.X + notice.Rect!.Area.Center.X, notice.Position.Y));
        // The second dialog sets nothing: without a title its text is left out, while the close
        // button and Ok come from the defaults.
        Assert.Equal(["close", "Buttons"], window.Find("Dialog")!.Children.Select(child => child.Name));
        Assert.NotNull(window.Find("Dialog/Buttons/Ok"));
    }

    /// <summary>
    /// The numbers are the distances from the left and the bottom edge, then width and height.
    /// Without an anchor a box is centred: (1280 - 100) / 2 = 590. With top 14, right 12 and size
    /// 64 it starts at 1280 - 12 - 64 = 1204 and 720 - 14 - 64 = 642. An inset goes left, top,
    /// right, bottom, so the width is 1280 - 40 - 50 = 1190.
    /// </summary>
    [Theory]
    [InlineData("size='100 40'", 590, 340, 100, 40)]
    [InlineData("anchor='bottom' y='36' size='100 40'", 590, 36, 100, 40)]
    [InlineData("top='14' right='12' size='64'", 1204, 642, 64, 64)]
    [InlineData("left='10' right='30' height='50'", 10, 335, 1240, 50)]
    [InlineData("anchor='fill' inset='40 110 50 60'", 40, 60, 1190, 550)]
    [InlineData("anchor='fill bottom' height='60'", 0, 0, 1280, 60)]
    [InlineData("", 0, 0, 1280, 720)]
    public void Places_are_read_as_an_author_means_them(string attributes, float left, float bottom, float width, float height)
    {
        var box = Make($"<Window><Group {attributes}/></Window>").Children[0];
        var area = box.Rect!.Area;
        // Adding half the screen moves the zero point from the middle to the lower left corner.
        Assert.Equal((left, bottom, width, height), (box.Position.X + area.X + 640, box.Position.Y + area.Y + 360, area.Width, area.Height));
    }

    [Fact]
    public void A_point_is_measured_from_the_middle_of_the_box_around_it()
    {
        var window = Make("<Window><Group name='Box' anchor='top left' size='100 60'><Node x='5' y='-5'/></Group></Window>");
        // The middle of the box is 50 from the left edge and 30 below the top. The node is moved
        // from there and not from a corner of the box, which gives -585, 325.
        var (x, y) = (-640 + 50 + 5, 360 - 30 - 5);
        Assert.Equal(new Vector2(x, y), Vector2.Transform(Vector2.Zero, window.Find("Box/Node")!.ToWorld));
    }

    [Fact]
    public void Rows_are_as_large_as_their_content_and_samples_stay_out_of_the_game()
    {
        // Two cells of 40, a gap of 10 and a padding of 5 on both sides make a width of 100; the
        // height is 30 + 10 = 40. With samples the three extra panels join the two cells.
        const string list = """
            <Window><Row name="List" gap="10" padding="5"><Panel name="Cell$n" repeat="0-1" size="40 30" style="dialog"/><Panel sample="3" size="20" style="dialog"/></Row></Window>
            """;
        var row = Make(list).Find("List")!;
        Assert.Equal(["Cell0", "Cell1"], row.Children.Select(child => child.Name));
        Assert.Equal(new Vector2(100, 40), row.Rect!.Size);
        Assert.Equal(5, Make(list, sample: true).Find("List")!.Children.Count);
    }

    [Theory]
    [InlineData("<Window><Panel style='gren' size='1'/></Window>", "no panel style \"gren\"")]
    [InlineData("<Window><Image sprite='Icons#con'/></Window>", "no sprite \"con\"")]
    [InlineData("<Window><Dialogue/></Window>", "<Dialogue> is unknown")]
    [InlineData("<Window><Text txt='a'/></Window>", "no attribute \"txt\"")]
    [InlineData("<Window clips='Popup'/>", "no clips \"Popup\"")]
    [InlineData("<Window><Row><Panel style='dialog'/></Row></Window>", "has no size")]
    [InlineData("<Window><Text text='$name'/></Window>", "stands for nothing")]
    [InlineData("<Window><Image sprite='🪙'/></Window>", "has no size")]
    [InlineData("<Window><Text key='UI_no'/></Window>", "no text \"UI_no\"")]
    public void What_would_break_is_refused_with_file_line_and_remedy(string xml, string what)
    {
        var problem = Assert.Throws<ContentException>(() => Compile("\n" + xml)).Problem;
        Assert.Contains(what, problem.What);
        Assert.Equal((2, "Test.xml"), (problem.Line, Path.GetFileName(problem.File)));
        Assert.NotEmpty(problem.Remedy);
    }

    [Fact]
    public void Clips_come_through_the_build_as_they_were_written()
    {
        Write("clips/Shared.xml", "<Clips><Clip name='Rest' length='2' loop='true'/></Clips>");
        var build = new ContentBuild(Source);
        var xml = Path.Combine(Source, "clips/Lamp.xml");
        // The clip lasts 1.5 because of its call, although its last key is at 1. "Rest" isn't
        // defined here and is found through "use".
        Write("clips/Lamp.xml", """
            <Clips use="Shared" first="On">
              <Clip name="On" next="Rest" ease="Linear">
                <Move part="Light" x="0:0 1:10" scale="0:1 0.5:2:Step" show="0:false 0.5:true" sprite="0.5:coin" color="0:#000000 1:#FFFFFF"/>
                <Call at="1.5" name="lit"/>
              </Clip>
            </Clips>
            """);
        var clips = ClipFile.Read(new MemoryStream(ClipFile.Write(new ClipCompiler(build, new Vocabulary(build)).Compile(ContentXml.Load(xml)))));
        var (on, rest) = (clips.Find("On")!, clips.Find("Rest")!);
        Assert.Equal(("On", 1.5f, "Rest", 2f, true), (clips.First, on.Length, on.Next, rest.Length, rest.Loops));
        var light = Assert.Single(on.Tracks);
        // Halfway, x has gone from 0 to 5 and the colour from black to half. The scale holds its 1
        // until 0.5 and then jumps to 2, because its second key is a step.
        Assert.Equal((5, 1, 2, 0.5f), (light.X!.At(0.5f), light.ScaleX!.At(0.49f), light.ScaleY!.At(0.6f), light.Color!.At(0.5f).G));
        Assert.Equal("Icons#coin", Assert.Single(light.Sprite!.Keys).Value);
        Assert.Equal("lit", Assert.Single(on.Events).Name);
    }
}

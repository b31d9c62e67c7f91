/*
 * Builds the hill as a tree of nodes and photographs a part of it. Shoot creates the map, lets
 * Furnish put art and buildings into each area and Populate add the people, and then runs the
 * stage for a while so that they move. Frame turns the wanted view into a middle, a size and a
 * number of pixels per unit. The map is then hung into a node of that size and shifted until the
 * middle lies at its origin. The word in "show" steers both the buildings and whether people
 * appear.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Dwellory.Tools;

/// <summary>Puts the hill together from its templates, without the game, and takes its picture.</summary>
static class HillPicture
{
    const string Folder = "DecorationPackData";

    /// <summary>The whole hill would give a picture of 18 million pixels.</summary>
    const float WholeScale = 0.4f;

    /// <param name="view">An area, the name of a camera position, or "x,y"; null for the whole hill.</param>
    /// <param name="show">Which building stands on each point.</param>
    public static Snapshot Shoot(string? view, string show, float at, float scale)
    {
        var content = Template.Create($"{Folder}/World/WorldMap", Studio.OpenScreen().Parent).Find("MapLayer/Viewport/Content")!;
        var templates = new BundleFolder(GameRun.Content).Find(".template")
            .Where(path => path.StartsWith(Folder, StringComparison.OrdinalIgnoreCase)).ToList();
        foreach (var slot in content.Find("Areas")!.Children)
            Furnish(slot, show, templates);
        if (show is not ("found" or "light" or "locked"))
            Populate(content);
        content.Add<DepthSorted>();
        // At 0 no step runs, at 0.05 two do.
        for (var time = 0f; time < at; time += 1 / 30f)
            Stage.Step(1 / 30f);

        var (middle, size, pixels) = Frame(content, view);
        var frame = Stage.Root.AddChild("Frame");
        frame.WithRect().Size = size;
        content.SetParent(frame, keepWorldPlace: false);
        content.Move(-middle.X, -middle.Y);
        return Snapshot.Of(frame, scale * pixels);
    }

    static (Vector2 Middle, Vector2 Size, float Pixels) Frame(Node content, string? view)
    {
        var screen = new Vector2(Screen.Width, Screen.Height);
        if (view is null)
            return ((At("MinPosition") + At("MaxPosition")) / 2, At("MaxPosition") - At("MinPosition"), WholeScale);
        if (view.Split(',') is [var x, var y])
            return (new Vector2(float.Parse(x), float.Parse(y)), screen, 1);
        // "100" finds "100VisitPosition" first; a full name such as "MinPosition" is found by the
        // second search.
        var camera = content.Find($"{view}VisitPosition") ?? content.Find(view)
            ?? throw new UsageException($"The hill has no area or position '{view}'.");
        // A camera scale of 2 shows twice the width and height at half the pixels per unit, so the
        // picture stays as large as the screen.
        return (At(camera.Name), screen * camera.Scale.X, 1 / camera.Scale.X);

        Vector2 At(string name) => content.Find(name)!.Position.AsVector2();
    }

    static void Furnish(Node slot, string show, List<string> templates)
    {
        var full = templates.Find(path => path.EndsWith($"/{slot.Name}_extra"));
        // Only an area that has an "_extra" template can be light. It gets its plain art and no
        // buildings. An area without one goes on below even for "light" and "locked", and gets
        // choice 0 on its points.
        var isLight = show is "light" or "locked" && full is not null;
        var art = Template.Create(isLight || full is null ? $"{Folder}/Area/{slot.Name}" : full, slot);
        slot.Find("Shadow")!.Active = show == "locked" && slot.Name is not ("100" or "300");
        if (isLight)
            return;
        // The search by path is loose, but only templates whose derived point is a child of the
        // art are used. PointOf mostly drops the last character, so 31016702 belongs to point
        // 3101670.
        var buildings = templates.Where(path => path.Contains($"/{slot.Name}")).ToLookup(path => PointOf(Path.GetFileName(path)));
        // The same seed gives the same hill again, and the area's number gives areas different
        // draws: "mix:3" on area 100 starts from 3 * 3 * 100 = 900.
        var chance = new Random(show.Split(':') is [_, var seed] ? int.Parse(seed) * int.Parse(seed) * int.Parse(slot.Name) : 0);
        foreach (var point in art.Children.Where(point => buildings.Contains(point.Name)))
        {
            var choices = buildings[point.Name].OrderBy(Path.GetFileName).ToList();
            // Counts from 0 in the order of file names, so "first" is the second template. Words
            // without a case, such as "found", give 0.
            var index = show.Split(':') switch
            {
                ["first"] => 1,
                ["last"] => choices.Count,
                ["mix", _] => chance.Next(choices.Count),
                _ => int.TryParse(show, out var choice) ? choice : 0,
            };
            // Cuts the index to the last template: "last" always needs this, and "first" does
            // where a point has only one.
            Template.Create(choices[Math.Min(index, choices.Count - 1)], point);
        }
    }

    /// <summary>Lets the people of all areas go their rounds. They keep silent: bubbles belong to the running game.</summary>
    static void Populate(Node content)
    {
        foreach (var path in new BundleFolder(GameRun.Content).Find(".template").Where(path => path.StartsWith("worldnpc/")))
            if (Stage.Assets.Load<string>(path.Replace("worldnpc", "WorldStoryPackData")) is { } scene)
            {
                // The bubbles are taken out of the text before the scene is read, so no node is
                // made for them.
                var text = XElement.Parse(scene);
                text.Descendants().Where(item => item.Name.LocalName.StartsWith("TalkBubble")).Remove();
                var (story, person) = (SceneReader.Read(path, text.ToString(), content), Template.Create(path, content));
                // The person starts where the story's path begins, and is bound to its track
                // before the cutscene plays.
                person.Position = story.NpcLocalPositionList[0];
                person.Add<DecorationNpcComponent>().BindStory(story);
                story.Node.GetInTree<ActorTrackGroup>()!.Actor = person;
                story.Node.SetParent(content);
                story.Node.Active = true;
                story.Cutscene.Play();
            }
    }

    /// <summary>The levels of the candy maker, the apple tree and their signs have ids of their own.</summary>
    static string PointOf(string building) => building switch
    {
        ['1', '2', .., '1', _, _] => "3100010",
        ['1', '2', ..] => "3100020",
        "13000041" => "3100040",
        ['1', '3', ..] => "3100030",
        _ => building[..^1],
    };
}

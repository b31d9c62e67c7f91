using System.Numerics;

namespace Dwellory.Tools;

/// <summary>
/// People as they walk, frame by frame, on ground with a mark at every quarter of a step: a foot that stands must keep its mark.
/// </summary>
static class WalkSheet
{
    const int FramesOfStep = 8;
    const float Width = 72, Height = 138, Foot = 16, FrameSeconds = 1 / 60f;

    /// <summary>Map units in a second.</summary>
    const float Speed = 45;

    static readonly Vector2 level = Vector2.UnitX, uphill = Vector2.Normalize(new(2, 1)), mirror = new(-1, 1);

    /// <param name="name">One of those who walk on the hill, in more directions; null for all of them.</param>
    public static Snapshot Shoot(string? name, float scale)
    {
        var sheet = Studio.OpenScreen().AddChild("Sheet");
        var people = new BundleFolder(GameRun.Content).Find(".template").Where(path => path.StartsWith("worldnpc/")).ToList();
        Vector2[][] rows = name is null ? [[level, -level]] : [[level, level], [-level, -level], [uphill, uphill * mirror], [-uphill, -uphill * mirror]];
        var found = people.Where(path => name is null || path.EndsWith('/' + name.ToLowerInvariant()))
            .Where(path => Template.Create(path, null).GetInTree<Figure>() is not null).ToList();
        var size = new Vector2(FramesOfStep * 2 * Width, found.Count * rows.Length * Height);
        sheet.WithRect().Size = size;
        var row = 0;
        foreach (var path in found)
            foreach (var ways in rows)
            {
                foreach (var (index, way) in ways.Index())
                    for (var frame = 0; frame < FramesOfStep; frame++)
                    {
                        var cell = sheet.AddChild("Frame");
                        cell.Move((index * FramesOfStep + frame + 0.5f) * Width - size.X / 2, size.Y / 2 - (row + 1) * Height + Foot);
                        Walk(path, way, frame + index * FramesOfStep, cell);
                    }
                row++;
            }
        return Snapshot.Of(sheet, scale);
    }

    /// <summary>Lets somebody walk two rounds and some frames on, and puts the end of that way into the cell.</summary>
    static void Walk(string path, Vector2 way, int frames, Node cell)
    {
        var ground = cell.AddChild("Ground").Add<Marks>();
        var walker = Template.Create(path, ground.Node);
        var (npc, figure) = (walker.Add<DecorationNpcComponent>(), walker.GetInTree<Figure>()!);
        var start = npc.WalkPosition;
        float gone = 0, all = 1;
        for (; gone < all; gone += Speed * FrameSeconds)
        {
            npc.WalkPosition = start + way * gone / Screen.UnitsPerWorld;
            Stage.Step(FrameSeconds);
            // How long a step is shows once the walk has begun.
            if (figure.Stride > 0)
                ground.Step = figure.Stride * figure.Node.Parent!.Scale.X / 2;
            all = MathF.Max(1, ground.Step * (4 + frames / (float)FramesOfStep));
        }
        npc.WalkPosition = start + way * all / Screen.UnitsPerWorld;
        Stage.Step(FrameSeconds);
        (ground.Way, ground.Gone) = (way, all);
        ground.Node.Move(-way.X * all, -way.Y * all);
        figure.Enabled = false;
    }

    sealed class Marks : Component
    {
        static readonly Color grass = Color.Parse("#B5DE8C"), mark = Color.Parse("#5E9F50");

        public float Step { get; set; }
        public float Gone { get; set; }
        public Vector2 Way { get; set; }

        protected override void Draw(Painter painter)
        {
            var middle = Way * Gone;
            painter.DrawRect(new Area(middle.X - Width / 2, middle.Y - Foot, Width, Height), grass);
            for (var i = MathF.Ceiling((Gone - Width / 2) / Step * 4); i * Step / 4 < Gone + Width / 2; i++)
            {
                var at = Way * i * Step / 4;
                painter.DrawRect(new Area(at.X - 0.5f, at.Y - (i % 4 == 0 ? 9 : 6), 1, 4), mark);
            }
        }
    }
}

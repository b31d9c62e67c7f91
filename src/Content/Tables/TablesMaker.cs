/*
 * Turns the written tables into the game's configuration rows, derives further values from them
 * and hands all to the build as JSON. Make sets the order: words, plain tables, home and kitchens,
 * then derived values, then the laws and the writing. The steps share one TableBook and change its
 * rows in place, so later ones build on what earlier ones left there.
 */
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>Makes all configuration tables and texts, and refuses those that would break the game.</summary>
public sealed class TablesMaker : IContentMaker
{
    public string Name => "tables";

    public void Make(ContentBuild build)
    {
        var sources = new TableSources(build, "tables");
        // Cells look words up while they are read, so this table comes first; a word not yet known
        // would be reported and give 0.
        foreach (var row in sources.Rows("word"))
            sources.Words.Add(row.Key, row.Number("number"));

        var texts = new TextBook(build);
        var book = new TableBook(build);
        var reader = new RowReader(texts);

        foreach (var table in PlainTables.All)
            AddPlain(table, sources, book, reader);
        // Both calls share the book's list of member names, so a name that stands in [constant]
        // and [difficulty] is reported.
        book.AddMembers<GlobalConfig>(reader, sources.Rows("constant"), ConfigConst.C_GlobalTableName);
        book.AddMembers<DynamicTimelineConfig>(reader, sources.Rows("difficulty"), ConfigConst.C_DynamicTimelineTableName);
        new HomeTables(sources, book, texts, reader).Write();
        // The copy lets KitchenTables add rows to the book while the loop runs.
        foreach (var restaurant in book.Rows<WorldMapConfig>().ToList())
            new KitchenTables(restaurant.MapId, sources, book, texts, reader).Write();
        LinkStories(book);
        AddFigureClips(sources, book, reader);
        AddWheelRewards(book);
        AddSalePictures(book);
        new StorePrices(book).StrikeOut();

        // Read outside of the condition, so that [week] counts as asked for even when the laws
        // don't run.
        var weeks = sources.Rows("week").ToList();
        // An unreadable cell has become 0 by now, and the laws would judge that 0 as if it were
        // written.
        if (build.Problems.Count == 0)
            Check(build, book, texts, weeks);
        sources.ReportStrangeTables();
        book.Write();
        texts.Write();
    }

    static void AddPlain(PlainTable table, TableSources sources, TableBook book, RowReader reader)
    {
        book.Table(table.Path, table.Table);
        HashSet<string> keys = [];
        foreach (var row in sources.Rows(table.Name))
        {
            // Keys are compared as written, across all tables of this name, even in several files.
            // A repeated row is reported but still added.
            if (!keys.Add(row.Key) && !table.HasGroups)
                row.Report($"[{table.Name}] has another row {row.Key}.",
                    "Give one of them another number. A number that was once used stays free.");
            book.Add(table.Path, table.Table, reader.Read(table.Row, row), row);
        }
    }

    static void Check(ContentBuild build, TableBook book, TextBook texts, List<TextRow> weeks)
    {
        Laws[] laws =
        [
            new CommonLaws(book), new SenseLaws(book, texts), new RewardLaws(book), new ConstantLaws(book), new HomeLaws(book),
            new WheelLaws(book), new TalkLaws(book, texts, build), new EventLaws(book), new LevelEventLaws(book),
            new CollectionActivityLaws(book), new PictureLaws(book, build), new PrizeLaws(book, weeks),
        ];
        foreach (var law in laws.Concat(book.Rows<WorldMapConfig>().Select(map => new KitchenLaws(book, map.MapId)).ToList()))
            law.Check();
    }

    /// <summary>
    /// The rows of a story follow each other. Its id tells the area in which it plays, and whose art it needs; one that only talks needs no art but the first.
    /// </summary>
    static void LinkStories(TableBook book)
    {
        var steps = book.Rows<StoryConfig>().ToList();
        var ids = steps.Select(step => step.Id).ToHashSet();
        var withArt = steps.Where(step => step.StepFinishActionType != 0 || step.StoryType != 0 || step.CgControlType != 0 || step.BgImage != "")
            .Select(step => step.Id / 100).ToHashSet();
        foreach (var step in steps)
        {
            // A gap ends the chain: without 1200303, step 1200302 gets -1 even if there is a
            // 1200304.
            step.NextId = ids.Contains(step.Id + 1) ? step.Id + 1 : -1;
            // One step with art counts for its whole story: 1200301 is of story 12003 and area 12.
            step.AreaId = withArt.Contains(step.Id / 100) ? step.Id / 100_000 : HomeLaws.FirstArea;
            step.CanSkipAll = true;
        }
    }

    /// <summary>All guests can do the same.</summary>
    static void AddFigureClips(TableSources sources, TableBook book, RowReader reader)
    {
        // Each name gets rows of its own, read anew, so changing one leaves the other guests
        // alone.
        foreach (var name in NPCConfigManager.AllNames)
            foreach (var row in sources.Rows("figureclip"))
                book.Add(NPCConfigManager.Path, name, reader.Read<ActionConfig>(row), row);
    }

    /// <summary>The game's own list of the wheel's rewards shows the slots of the last stage.</summary>
    static void AddWheelRewards(TableBook book)
    {
        var slots = book.Rows<WheelSlotConfig>().ToList();
        // Slots that share the highest UntilStage are all taken, and slot 0 becomes Spinid 1.
        // Reports on a new row point to the line of its slot.
        foreach (var slot in slots.Where(slot => slot.UntilStage == slots.Max(other => other.UntilStage)))
            book.AddBeside(slot, SpinConfigManager.Path, ConfigConst.C_SpinTableName,
                new SpinRewardConfig { Spinid = slot.Slot + 1, Type = slot.Type, Value = slot.Amount });
    }

    /// <summary>A sale shows its contents with the pictures that they have everywhere.</summary>
    static void AddSalePictures(TableBook book)
    {
        // An Image "shop#gem" fits the atlas "shop" and gives the picture "gem"; without "#" the
        // whole text is both. Ids count the fitting resources from 1.
        foreach (var look in book.Rows<ServerSaleUIConfig>())
            look.Icons = [.. book.Rows<ResourceConfig>().Select(resource => (resource.Id, Image: resource.Image.Split('#')))
                .Where(resource => resource.Image[0] == look.Atlas)
                .Select((resource, i) =>
                    new ServerSaleItemPicConfig { Id = i + 1, ItemId = resource.Id, RewardItemPic = resource.Image[^1] })];
    }
}

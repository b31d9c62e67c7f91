/*
 * Checks the rules for the game's tables by breaking the real ones. Each test gets its own copy of
 * the tables and texts in a temporary folder, with links to the other content. A case replaces one
 * piece of text, builds the tables or the kitchens from the copy, and looks for the complaint it
 * expects. One test builds the copy unchanged and must find nothing wrong, which shows that the
 * complaints come from the changes.
 */
using Dwellory.Content.Tables;

namespace Dwellory.Content.Tests;

/// <summary>The game's own tables, each time with one mistake that would break the game.</summary>
public sealed class TableLawsTests : IDisposable
{
    /// <summary>
    /// The content folder of the repository. The tests copy from it and link to it, but make their
    /// changes below root.
    /// </summary>
    static readonly string Content = Path.Combine(Repository(), "content");

    /// <summary>
    /// xUnit makes a new instance for each case, so each has a folder of its own and one mistake
    /// can't be seen by the next case.
    /// </summary>
    readonly string root = Directory.CreateTempSubdirectory("tables").FullName;

    /// <summary>
    /// Copies only the text files of the two folders that the cases change. The rest is linked,
    /// which saves copying but means that writing below one of those folders would change the
    /// repository itself.
    /// </summary>
    public TableLawsTests()
    {
        foreach (var file in new[] { "tables", "texts" }.SelectMany(folder => Directory.GetFiles(Path.Combine(Content, folder), "*.txt", SearchOption.AllDirectories)))
        {
            // Keeps the path below the content folder, so tables/home/101-terrace.txt lies at the
            // same place under root, where the makers and the cases look for it.
            var copy = Path.Combine(root, Path.GetRelativePath(Content, file));
            // File.Copy doesn't create folders. Creating one that exists already does nothing, so
            // this can run for each file.
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        // What the tables only name is read where it stands.
        foreach (var folder in new[] { "art", "atlases", "audio", "buildings", "clips", "scenes", "styles", "templates" })
            Directory.CreateSymbolicLink(Path.Combine(root, folder), Path.Combine(Content, folder));
    }

    /// <summary>
    /// Deleting recursively removes the symbolic links but doesn't follow them, so the linked
    /// content stays in the repository.
    /// </summary>
    public void Dispose() => Directory.Delete(root, recursive: true);

    /// <summary>
    /// Each case gives a file, a text in it, what to put in its place and part of the complaint
    /// that must follow. Spaces count, since the text has to match the columns of the table as
    /// written; many replacements are padded to keep the columns in line. A mistake may show itself
    /// far from its own cell: a 4 for a 5 in tasks.txt makes the sum 89 instead of 90, and 7
    /// percent for 6 on the wheel makes 101. When a table is changed on purpose, its cases here may
    /// need another line to break.
    /// </summary>
    [Theory]
    [InlineData("tables/events/collecting.txt", "75,10,5,5,5", "75,10,5,10", "as many weights")]
    [InlineData("tables/events/collecting.txt", "15              30", "0               30", "asks for no lanterns")]
    [InlineData("tables/events/collecting.txt", "2000 coins         5 diamonds", "2000 coins + 1 candy  5 diamonds", "LoopRewardContent has room for one reward")]
    [InlineData("tables/events/collecting.txt", "1#15 diamonds", "1#15 spinenergy", "vanish")]
    [InlineData("tables/rewards.txt", "1   30 diamonds", "1   30 apples", "vanish")]
    [InlineData("tables/rewards.txt", "DailyBonus_Tower_2", "DailyBonus_Tower_1", "something else than the building 33006206")]
    [InlineData("tables/tasks.txt", "3   5    1900 coins", "3   4    1900 coins", "89 tasks, but there are 90")]
    [InlineData("tables/constants.txt", "ShopUnlockCondition                   3101600", "ShopUnlockCondition                   3101601", "ShopUnlockCondition names 3101601")]
    [InlineData("tables/home/100-front-yard.txt", "3100330  3100220  600", "3100330  3100220  7000", "coins short of 31003301")]
    [InlineData("tables/home/100-front-yard.txt", "3100320  3100310", "3100320  -      ", "open at once, before the diner stands")]
    [InlineData("tables/home/102-market-lane.txt", "3102030  3102010", "3102030  3102080", "3102030 never opens")]
    [InlineData("tables/home/101-terrace.txt", "Disco stage for 4 pieces", "Disco stage for 60 apples, 🎺 Trumpet stage for 80 apples", "only one choice of a point may cost")]
    [InlineData("tables/home/102-market-lane.txt", "for 6 pieces", "for 6 peaces", "would be choice 4 for coins")]
    [InlineData("tables/kitchens/1-terrace-diner.txt", "P, C, J ", "P, C, D ", "wishes for 1303, which opens with 1-21")]
    [InlineData("tables/kitchens/1-terrace-diner.txt", "3 dishes", "4 dishes", "The goal is 4, but the guests bring 3")]
    [InlineData("tables/kitchens/5-summer-kitchen.txt", "36        6.5 ", "6         6.5 ", "Somebody new gets 8 at most, and the goal is 11")]
    [InlineData("tables/kitchens/4-ember-oven.txt", "110,130   6.0 ", "110,9     6.0 ", "from it")]
    [InlineData("tables/kitchens/2-landing-grill.txt", " coins      thrown", " coins      burnt ", "brings no coins")]
    [InlineData("tables/kitchens/1-terrace-diner.txt", "4     50,65", "8     50,65", "Rushes can't begin with the guests 8 of 10")]
    [InlineData("tables/kitchens/1-terrace-diner.txt", "50,65     5.5,4.5", "50,65     6,5,4  ", "more phases in \"patience\" or \"gap\" than in \"rush\"")]
    [InlineData("tables/kitchens/1-terrace-diner.txt", "50,65     5.5,4.5", "50,65     5,0    ", "can't come \"5,0\" seconds apart")]
    [InlineData("tables/events/collecting.txt", "33003306,420", "33003306,920", "A steady player should win 3 of 3 prizes")]
    [InlineData("tables/events/collecting.txt", "10,10,10,10,10,10,12,15,20,25", "10,15,20,25,30,35,40", "A light player should win 2 of 3 prizes")]
    [InlineData("tables/kitchens/2-landing-grill.txt", "begun    2111 ", "begun    2121 ", "2201 can't be laid on a plate")]
    [InlineData("tables/wheel.txt", "6     1          12          0     10      6 ", "6     1          12          0     10      7 ", "make 101 percent")]
    [InlineData("tables/events/calendar.txt", "OPS_EVENT_TYPE_WIN_STREAK      ", "OPS_EVENT_TYPE_NEW_PIGGY_BANK  ", "same time as")]
    [InlineData("tables/events/calendar.txt", "special  5d ", "special  32d", "same time as")] // in the next round
    [InlineData("tables/events/cooking.txt", "60,2h#40,3#50,3", "60,2h#40#50,3", "tiers and their amounts")]
    [InlineData("tables/events/cooking.txt", "diamonds,freeenergy#diamonds,muffin", "diamonds,spinenergy#diamonds,muffin", "they would vanish")]
    [InlineData("tables/events/cooking.txt", "300         500", "550         500", "between 0 and RewardUp")]
    [InlineData("tables/events/cooking.txt", "1-12    ", "-       ", "lacks its parameter")]
    [InlineData("tables/events/summer.txt", "33001106,33001206,33001306", "33001106,33001206,33001406", "33001406 is no building of section 1")]
    [InlineData("tables/store.txt", "0.99   -         -          -             pumpkins_1", "1.99   -         -          -             pumpkins_1", "product 29 costs 1.99")]
    [InlineData("tables/events/summer.txt", "DailyBuyCount", "Discount", "strikes out a price of its own")]
    [InlineData("tables/events/offers.txt", "230 diamonds", "130 diamonds", "It asks 4.99 for what costs")]
    [InlineData("tables/store.txt", "4 candy\n", "5 candy\n", "others of its group 0.29")]
    [InlineData("tables/store.txt", "400 diamonds + 5 supercook", "320 diamonds + 5 supercook", "asks 4.99 for what costs 4.99 elsewhere")]
    [InlineData("tables/events/special-sales.txt", "5 instantcook + 2h", "5 instantcook + 90min", "whole hours")]
    [InlineData("tables/events/calendar.txt", "ui/uinewyearholidaysale", "ui/uinewyearsale", "no bundle \"ui/uinewyearsale\"")]
    [InlineData("tables/events/special-sales.txt", "250 diamonds", "250 spinenergy", "vanish")]
    [InlineData("tables/events/offers.txt", "40 clovers", "40 777", "Nobody can be given 777")]
    [InlineData("tables/events/summer.txt", "6 supercook", "1h doublepetals", "Double petals do nothing")]
    [InlineData("tables/guides.txt", "1000102  1000103 ", "1000102  1000104 ", "There is no guide step 1000104")]
    [InlineData("tables/stories.txt", "Point        3100320 ", "Point        3100321 ", "It waits for \"3100321\", which will never come")]
    [InlineData("tables/stories.txt", "Pim,109/PimWaits", "Pim,109/PimWants", "There is no scene \"109/PimWants\"")]
    [InlineData("tables/stories.txt", "Pim,109/PimWaits", "Tom,109/PimWaits", "names no character of the map")]
    [InlineData("tables/stories.txt", "Pim,109/PimWaits", "Ida,109/PimWaits", "Ida can't play")]
    [InlineData("tables/stories.txt", "1                   104/Lantern", "-                   104/Lantern", "picture would not show")]
    [InlineData("tables/stories.txt", "\"Prrr.\"", "\"Prrr, said the cat, and went on purring, and purred, and purred, and purred, until the moon went down.\"", "characters")]
    [InlineData("tables/cooking.txt", "\n5   1-6 ", "\n10  1-6 ", "Boost 5 is missing")]
    [InlineData("tables/resources.txt", "#Common_Icon_Resource_601", "#Common_Icon_Apple", "has no picture \"Common_Icon_Apple\"")]
    [InlineData("tables/cooking.txt", "sfx_combo_3", "sfx_combo_6", "no sound \"sfx_combo_6\"")]
    [InlineData("tables/kitchens/2-landing-grill.txt", "6,5,4  7", "6,5,7  7", "A better machine would cook more slowly")]
    [InlineData("tables/kitchens/2-landing-grill.txt", "12 dishes", "1 dishes", "even somebody new gets")]
    [InlineData("tables/constants.txt", "10min", "100min", "more than a night")]
    [InlineData("tables/tasks.txt", "\"Win 2 cooking", "\"Win 3 cooking", "counts to 2, but its text says 3")]
    [InlineData("tables/tasks.txt", "Cook   1         yes    60           1 ", "Cook   1         yes    60           3 ", "counts to 3, but its text says 1")]
    [InlineData("tables/resources.txt", "Common_Icon_Resource_701", "Common_Icon_Resource_601", "Common_Icon_Resource_601 is the picture of 601, too")]
    [InlineData("tables/tasks.txt", "Visit  5", "Greet  5", "There is no kind \"Greet\"")]
    [InlineData("texts/cooking.txt", "UI_cookingtask_closed =", "UI_button_ok =", "has a text already")]
    public void Content_that_would_break_the_game_is_refused_with_its_line(string file, string right, string wrong, string complaint)
    {
        var path = Path.Combine(root, file);
        var text = File.ReadAllText(path);
        // Finds the first place that holds the text. Where it occurs more than once, the search
        // text must be long enough for the first to be the one that is meant.
        var at = text.IndexOf(right, StringComparison.Ordinal);
        // Stops with a clear message when the table has changed, rather than leaving the reader to
        // wonder why an expected complaint didn't come.
        Assert.True(at >= 0, $"{file} no longer holds \"{right}\": choose another line for this case.");
        // Changes the found place alone. Replace would change each occurrence, and a case is meant
        // to hold a single mistake.
        File.WriteAllText(path, text.Remove(at, right.Length).Insert(at, wrong));

        var problems = Make().Problems;

        // Other problems may stand beside the expected one, since one wrong value can break
        // several rules. The line must be above zero, so that the author is led to the place.
        Assert.Contains(problems, problem => problem.What.Contains(complaint) && problem.Line > 0);
    }

    [Fact]
    public void A_sale_may_run_on_one_weekend_alone()
    {
        // The sale moves from day 5 to day 16 and the 21d behind it becomes a dash, so it no
        // longer comes round again. Both texts have the same width, which keeps the columns in
        // place.
        var path = Path.Combine(root, "tables/events/calendar.txt");
        File.WriteAllText(path, File.ReadAllText(path).Replace("special  5d     2d      21d", "special  16d    2d      -  "));
        Assert.Empty(Make().Problems);
    }

    /// <summary>
    /// These cases change the table of one kitchen and concern its pictures and machines. Most take
    /// a picture away or misspell it. The last one splits the row of the bottle into two, with
    /// 21,22 in the first and 23,24 in the second, so that two utensils share one look.
    /// </summary>
    [Theory]
    [InlineData("patty-burnt", "-          ", "\"Burnt patty\" is cooked, but has no picture")]
    [InlineData("cheese,cheese-1,cheese-2", "-                       ", "\"Cheese\" is served, but has no picture")]
    [InlineData("W       Sausage", "W       -      ", "\"Sausage\" has no picture")]
    [InlineData("patty-done", "patty-dune", "patty-dune")]
    [InlineData("bottle  21,22,23,24", "bottle  -", "One of its machines isn't there")]
    [InlineData("21,22,23,24  -372 -42 0.86", "21,22  -372 -42 0.86\nOilBottle  bottle  23,24  0 -42", "Another utensil has the same look")]
    public void A_kitchen_that_cannot_be_drawn_is_refused(string right, string wrong, string complaint)
    {
        var path = Path.Combine(root, "tables/kitchens/2-landing-grill.txt");
        // Changes each occurrence in the file. If the text isn't there, the table stays right, the
        // complaint is missing and the test fails.
        File.WriteAllText(path, File.ReadAllText(path).Replace(right, wrong));
        var build = new ContentBuild(root);

        // Runs the kitchen maker alone, without the makers of the other tables, and through Try,
        // so that the problems can be read afterwards.
        build.Try(() => new Kitchens.KitchenMaker().Make(build));

        // The complaint must point to the changed table by its full path, not merely to some file
        // of the kitchen.
        Assert.Contains(build.Problems, problem => problem.What.Contains(complaint) && problem.File == path);
        // A problem without a file would leave the author without a place to look, so none may
        // appear, even beside the right one.
        Assert.DoesNotContain(build.Problems, problem => problem.File == "");
    }

    /// <summary>
    /// The ground on which the other tests stand: if the unchanged tables had a problem, a case
    /// could find its complaint without its mistake having caused it.
    /// </summary>
    [Fact]
    public void The_games_own_tables_are_right() => Assert.Empty(Make().Problems);

    /// <summary>
    /// Builds the tables from the copy under root, so a test has to make its change before it calls
    /// this. The build is returned whatever was found, and the caller judges its problems.
    /// </summary>
    ContentBuild Make()
    {
        var build = new ContentBuild(root);
        build.Try(() => new TablesMaker().Make(build));
        return build;
    }

    /// <summary>
    /// Climbs from the folder of the test program until one holds the solution file, so the tests
    /// don't depend on the working directory. Above the topmost folder there is no parent, and
    /// Path.Combine then throws because it is given null.
    /// </summary>
    static string Repository()
    {
        var folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Dwellory.slnx")))
            folder = Path.GetDirectoryName(folder)!;
        return folder;
    }
}

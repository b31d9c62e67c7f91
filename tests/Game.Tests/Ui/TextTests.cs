/*
 * Tests how keys and numbers become the words on the screen: localized texts, player names,
 * remaining times and badge counts. One test reads the C# sources of game and server and holds the
 * quoted keys in them to the marked form. The others give fixed input to the game's own services
 * and compare what comes out. The badge test also plays a few steps, because a badge's node
 * follows its count with a delay.
 */
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Game.Tests.Ui;

public sealed partial class TextTests : ShownGame
{
    /// <summary>So a search for "&amp;key.UI_button_ok" finds all places that show it.</summary>
    [Fact]
    public void Code_names_a_text_in_one_way()
    {
        // The lookup hands back the key itself when it finds no text, which is how hasText is
        // told. A literal is at fault when text and mark disagree: "UI_button_ok" has a text but
        // no mark, "&key.NoSuchKey" has the mark but no text. A plain word with neither passes.
        // All faults are gathered into one message, with lines counted from 1.
        var faults = string.Join('\n',
            from project in (string[])["Game", "Server"]
            from file in Directory.EnumerateFiles(Path.GetFullPath("../../../../src/" + project, ThisFile()), "*.cs", SearchOption.AllDirectories)
            from line in File.ReadLines(file).Index()
            from literal in Literal().Matches(line.Item).Select(static match => match.Groups)
            let key = literal["key"].Value
            let hasText = Config.Locales.GetLocalString(key, "en") != key
            where hasText != literal["mark"].Success
            select $"{file}:{line.Index + 1}: " + (hasText
                ? $"Write \"&key.{key}\": the mark tells a text's key from other words."
                : $"content/texts has no text \"{key}\". Correct the key, or add it there."));
        Assert.True(faults == "", faults);
    }

    /// <summary>
    /// The compiler fills in the path of the calling source file, so the search starts from the
    /// sources and not from the build folder. Of the four steps up in the caller, the first drops
    /// the file name and the other three lead from Ui to the folder that holds tests and src.
    /// </summary>
    static string ThisFile([CallerFilePath] string path = "") => path;

    /// <summary>
    /// Each case gets the values "5" and "Ida". Outer spaces fall away, a key is found with or
    /// without its mark, and a marked key without a text shows its bare name. {0} and {1} pick
    /// values by number, %s and %S take them in turn, {2} stays as it is for want of a third value,
    /// and doubled braces become single ones.
    /// </summary>
    [Theory]
    [InlineData(" &key.UI_button_ok ", "OK")]
    [InlineData("&key.NoSuchKey", "NoSuchKey")]
    [InlineData("A plain text", "A plain text")]
    [InlineData("&key", "")]
    [InlineData("&key.UI_homenews_dec_visit_success", "looked in and left you 5 <sprite=CommonIconsAtlas#Common_Currency_Friendship>")]
    [InlineData("UI_share_steal_result", "Pim's apple count: 5. Thank you, Ida.")]
    [InlineData(" {1} met {0} and {2}, {{twice}} ", "Ida met 5 and {2}, {twice}")]
    [InlineData(" %s and %S ", "5 and Ida")]
    public void Keys_become_texts_with_their_values(string key, string text) =>
        Assert.Equal(text, LocalizationManager.Instance.GetLocalizedStringWithFormats(key, "5", "Ida"));

    /// <summary>
    /// The limit is 16 UTF-16 units, followed by two dots. "Fifteen letters" has 15, and the emoji
    /// with its skin tone takes four more, so it is dropped whole rather than split. Angle brackets
    /// turn into lookalikes, so a name cannot act as markup; the direction mark and the lone half
    /// of a surrogate pair vanish.
    /// </summary>
    [Theory]
    [InlineData("Ada", "Ada")]
    [InlineData("A name of fifteen and more", "A name of fiftee..")]
    [InlineData("Fifteen letters👍🏽", "Fifteen letters..")]
    [InlineData("<b>\u202E\uD83D", "‹b›")]
    public void A_name_is_cut_between_letters_and_shown_without_marks(string name, string shown)
    {
        var label = UIRoot.Instance.mRoot.AddChild("Name").Add<Label>();
        label.SetName(PlayerNames.Shorten(name));
        Assert.Equal(shown, label.Text);
    }

    /// <summary>
    /// A negative rest counts as zero, and below one day both forms show full seconds, rounded
    /// down. From 86,400,000 ms on they part: 88,200,000 ms is a day and 30 minutes, which the
    /// brief form rounds up to "1d 1h" and the full form shows as "1d 00:30".
    /// </summary>
    [Theory]
    [InlineData(-5, "00:00:00", "00:00:00")]
    [InlineData(59_000, "00:00:59", "00:00:59")]
    [InlineData(3_723_000, "01:02:03", "01:02:03")]
    [InlineData(86_399_999, "23:59:59", "23:59:59")]
    [InlineData(86_400_000, "1d", "1d 00:00")]
    [InlineData(88_200_000, "1d 1h", "1d 00:30")]
    [InlineData(90_000_000, "1d 1h", "1d 01:00")]
    public void What_is_left_of_a_time(long milliseconds, string brief, string full)
    {
        Assert.Equal(brief, CountdownText.Of(milliseconds));
        Assert.Equal(full, CountdownText.Of(milliseconds, isFull: true));
    }

    /// <summary>Calls set leaves; the result lists what shows on the groups.</summary>
    [Theory]
    [InlineData("menu.mailbox.friend=3 menu.homenews=2", "menu=5 menu.mailbox=3 task=0")]
    [InlineData("menu=4 menu.homenews=1", "menu=1 menu.mailbox=0 task=0")]
    [InlineData("task.dailytask.now=1 task.dailytask.final=1 task.dailytask.now=0", "menu=0 menu.mailbox=0 task=1")]
    public void A_badge_adds_up_what_waits_below_it(string calls, string badges)
    {
        // Setting a leaf again replaces its number, and a group takes its number from its leaves.
        // So 3 and 2 give menu=5, while the 4 set on menu itself does not count beside the 1 of
        // its leaf.
        foreach (var call in calls.Split(' ').Select(call => call.Split('=')))
            RedPointCenter.Instance.Set(call[0], int.Parse(call[1]));
        Assert.Equal(badges, string.Join(' ', ((string[])["menu", "menu.mailbox", "task"]).Select(key => $"{key}={RedPointCenter.Instance.Get(key)}")));

        var badge = UIRoot.Instance.mRoot.AddChild("Badge");
        badge.Add<RedPointController>().SetData("menu.contact_us");
        Assert.False(badge.Active);
        RedPointCenter.Instance.Set("menu.contact_us", 1);
        Play(3);
        Assert.True(badge.Active);
        // Clearing the counts has to reach a badge that is already shown, so the node is looked at
        // again after three steps.
        RedPointCenter.Instance.ClearState();
        Play(3);
        Assert.False(badge.Active);
    }

    /// <summary>What stands in quotes, as far as nothing is added to it.</summary>
    [GeneratedRegex("""(?<!\+ )"(?<mark>&key\.)?(?<key>\w+)"(?! \+)""")]
    private static partial Regex Literal();
}

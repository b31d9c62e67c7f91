/*
 * Looks up one key per row in a single set of English texts, which covers repeated keys,
 * references, conditions and the three sources of texts.
 */
namespace Dwellory.Tables.Tests;

public class TextTests
{
    [Theory]
    [InlineData("plain", "Hello")]
    [InlineData("twice", "Hello and Hello")]
    [InlineData("nested", "<Hello and Hello>")]
    [InlineData("unknown", "no nobody")]
    [InlineData("odd", "100%{} and %{open")]
    [InlineData("circle", "round circle")]
    [InlineData("asleep", "not awake, Hello")]
    [InlineData("sent", "new Hello")]
    [InlineData("loading", "Wait")]
    [InlineData("missing", "missing")]
    public void A_key_gives_its_text_with_all_references(string key, string text)
    {
        // The last row of a key wins. An unknown reference leaves its name, as does one that leads
        // back to itself. The conditional row of "asleep" can still refer to the unconditional
        // one, which gives "not awake, Hello".
        var texts = new WrittenTexts
        {
            [LocaleConfigManager.Path + "en"] = """
                [ { "Key": "plain", "Value": "old" }, { "Key": "plain", "Value": "Hello" },
                  { "Key": "twice", "Value": "%{plain} and %{plain}" },
                  { "Key": "nested", "Value": "<%{twice}>" },
                  { "Key": "unknown", "Value": "no %{nobody}" },
                  { "Key": "odd", "Value": "100%{} and %{open" },
                  { "Key": "circle", "Value": "round %{circle}" },
                  { "Key": "asleep", "Value": "awake" }, { "Key": "asleep", "If": 1, "Value": "not %{asleep}, %{plain}" },
                  { "Key": "sent", "Value": "shipped" }, { "Key": "sent", "If": 1, "Value": "shipped for a sleeper" } ]
                """,
            [LocaleConfigManager.BuiltInPath + "en"] = """[ { "Key": "loading", "Value": "Wait" }, { "Key": "plain", "Value": "built in" } ]""",
        };
        var locales = new GameTables(texts).Locales;
        locales.IsSo = static situation => situation == Situation.TreeAsleep;
        // The built-in texts come first, so that the shipped "plain" replaces theirs while
        // "loading" remains.
        locales.LoadBakLocale();
        locales.InitConfigs();
        // An added text beats even the conditional shipped row, and its own references are
        // resolved too.
        ReplaceLocalConfigManager.Instance.AddedI18nConfigs([new() { Key = "sent", En = "new %{plain}" }]);

        Assert.Equal(text, locales.GetLocalString(key, "en"));
    }
}

/*
 * Feeds handwritten JSON to the config managers and checks what survives when rows, tables or
 * replacements are bad. Managers of the game's files read from the texts field, which has to be
 * filled before InitConfigs. Event managers take their JSON as an argument, as a server would send
 * it.
 */
namespace Dwellory.Tables.Tests;

public class LoadingTests
{
    /// <summary>
    /// xUnit makes a new instance for each test, so no text leaks into another test.
    /// </summary>
    readonly WrittenTexts texts = [];

    [Fact]
    public void A_broken_table_of_resources_leaves_the_rest_of_the_game_file()
    {
        // "many" is no number, which empties "resource" but not the "fragement" after it. Of the
        // two "global" rows the first counts, and its unknown member does no harm.
        texts[GameConfigManager.Path] = """
            { "global": [ { "MaxUserEnergy": 8, "Unknown": true }, { "MaxUserEnergy": 9 } ],
              "dynamictimeline": [ {} ],
              "resource": [ { "Id": "many" } ],
              "fragement": [ { "Id": 21100001 } ] }
            """;
        var common = new GameTables(texts).Common;

        common.InitConfigs();

        Assert.Equal(8, common.GlobalConfig.MaxUserEnergy);
        Assert.Empty(common.ResourceConfigs);
        Assert.Equal(21100001, Assert.Single(common.FragementConfigs).Id);
    }

    [Fact]
    public void A_row_that_cannot_be_read_is_missing_alone()
    {
        // The second row has a text for its number and the third is no object. Both drop out,
        // while their neighbours and the other table stay.
        texts[StoryConfigManager.Path] = """{ "story": [ { "Id": 1 }, { "Id": "two" }, 3, { "Id": 4 } ], "npc": [ { "Npc": "Pim" } ] }""";
        var stories = new GameTables(texts).Stories;

        stories.InitConfigs();

        Assert.Equal([1, 4], stories.StoryConfigDict.Keys);
        Assert.Single(stories.StoryNpcConfigDict);
    }

    [Fact]
    public void A_game_file_without_its_constants_is_refused()
    {
        // The table is there but has no row, which counts as missing. The message has to name it.
        texts[GameConfigManager.Path] = """{ "global": [], "dynamictimeline": [ {} ] }""";

        var e = Assert.Throws<InvalidDataException>(() => new GameTables(texts).Common.InitConfigs());
        Assert.Contains("\"global\"", e.Message);
    }

    [Fact]
    public void A_kitchen_of_the_map_editor_knows_where_it_can_be_tapped()
    {
        // The text numbered 3 becomes the set at index 2, and the numbers without a text still get
        // their sets. The corners are given in reverse, so minimum and maximum must be sorted out:
        // x from 1 to 3, y from 2 to 4. The edge itself can be tapped.
        texts[GameEditorConfigManager.Path + 3] = """{ "supplyAreas": [ { "ResponseRegions": [ { "x": 3, "y": 4, "x1": 1, "y1": 2 } ] } ] }""";
        var editor = new GameEditorConfigManager(new GameTables(texts));

        editor.InitConfigs();

        Assert.Equal(4, editor.GameEditorConfigSets.Count);
        var region = editor.GameEditorConfigSets[2].SupplyAreas[0].ResponseRegions[0];
        Assert.Equal(("x:1 y:2", "x:3 y:4", "x:2 y:3", "x:2 y:2"), ($"{region.GetMin()}", $"{region.GetMax()}", $"{region.GetCenter()}", $"{region.getSize()}"));
        Assert.True(region.Contains(1, 4));
        Assert.False(region.Contains(1, 4.1f));
    }

    [Fact]
    public void Rows_of_one_machine_become_one_machine()
    {
        // World 1 lists map 2, which is where GetOwnWorld finds the owner. Map 3 is in no world
        // and gives -1.
        texts[WorldConfigManager.Path] = """{ "worlds": [ { "WorldId": 1 } ], "world1": [ { "MapId": 2 } ] }""";
        texts[MapConfigSet.PathOf(2)] = """
            { "food": [ { "Id": 11, "Ingredients": [1, 2] }, { "Id": 12 }, { "Id": 13, "Ingredients": [2, 3] } ],
              "level": [ { "LevelId": 2000012 } ],
              "upgrade": [ { "Id": 6, "Level": 0, "ShowPriority": 2 }, { "Id": 1, "Level": 0, "ShowPriority": 1 }, { "Id": 1, "Level": 1, "ShowPriority": 1 } ],
              "cookareaconfigs": [
                { "AreaId": 5, "SupplyMaterial": 11, "PhaseFormulaId1": 101, "HungNode": "pan" },
                { "AreaId": 6, "SupplyMaterial": 12 },
                { "AreaId": 5, "SupplyMaterial": 12, "PhaseFormulaId1": 102, "HungNode": "other" },
                { "AreaId": 5, "SupplyMaterial": 13, "PhaseFormulaId1": 103 },
                { "AreaId": 5, "SupplyMaterial": 99, "PhaseFormulaId1": 104 } ] }
            """;
        var tables = new GameTables(texts);
        tables.Worlds.InitConfigs();
        tables.Maps.InitConfigs();
        var map = tables.Maps.MapConfigDict[2];

        var pan = map.GetAreaConfig(5)!;
        // The four rows of area 5 add to its lists in their order, even for material 99, which is
        // no food here. A single value such as HungNode comes from the first row.
        Assert.Equal([11, 12, 13, 99], pan.SupplyMaterialList);
        Assert.Equal([101, 102, 103, 104], pan.PhaseFormulaId1_List);
        // Food 11 brings 1 and 2. Food 12 has no ingredients and stands for itself, food 13 adds
        // only 3 because 2 is there already, and 99 adds nothing.
        Assert.Equal([1, 2, 12, 3], pan.IngredientsList);
        Assert.Equal("pan", pan.HungNode);
        Assert.True(pan.IsCombinedFoodCook);
        Assert.False(map.GetAreaConfig(6)!.IsCombinedFoodCook);

        // Sorted by ShowPriority, not by the order of the rows or by id.
        Assert.Equal([1, 1, 6], map.UpgradeConfigs.Select(u => u.Id));
        // The id holds the map in its millions and the level in the rest: 2000012 is level 12 of
        // map 2.
        Assert.Equal("2-12", tables.Maps.GetCopyConfig(2000012)!.GetLevelName());
        Assert.Equal(1, tables.Maps.GetOwnWorld(2));
        Assert.Equal(-1, tables.Maps.GetOwnWorld(3));
    }

    [Fact]
    public void An_unreadable_replacement_of_the_home_map_gives_way_to_the_shipped_one()
    {
        texts[DecorationConfigManager.Path] = """
            { "buildingpoints": [ { "Id": 3100310, "ReplaceableBuilding": "31003101#31003102" } ], "visitdigpoints": [ { "Id": 100901 } ],
              "homelevel": [ { "HomeLevel": 1, "HomeEXP": 30 }, { "HomeLevel": 2, "HomeEXP": 75 } ] }
            """;
        // "seven" is no number. This must discard the replacement and bring back the shipped text,
        // rather than leave the home without its tables.
        texts.Replacements["decoration"] = """{ "areas": [ { "AreaId": 100, "CompleteCondition": "seven" } ] }""";
        var home = new GameTables(texts).Decoration;

        home.InitConfigs();

        Assert.Equal(["31003101", "31003102"], home.GetBuildingPointsConfig(3100310)!.ReplaceableBuildingList);
        Assert.Equal([100901], home.DigPointsList.Select(static point => point.Id));
        // HomeEXP is what it takes to leave a level: 29 is still level 1, 30 is level 2.
        // Experience beyond the last row stays at the last level.
        Assert.Equal([1, 1, 2, 2], new[] { 0, 29, 30, 1000 }.Select(home.GetHomeLevelFromExp));
    }

    [Fact]
    public void What_a_server_sends_replaces_the_rows_only_if_it_can_be_read()
    {
        var streak = new WinStreakConfigManager();
        streak.InitConfigs("""{ "activityconfig": [ { "MinWinLevelAmout": 3 } ] }""");
        // Nothing, an array, a text cut short and a value of the wrong type must each leave the
        // earlier row in place.
        foreach (var broken in new[] { null, "", "[]", "{", """{ "activityconfig": [ { "MinWinLevelAmout": {} } ] }""" })
            streak.InitConfigs(broken);

        Assert.Equal(3, streak.GetWinStreakConfig()!.MinWinLevelAmout);

        // A null row or table is skipped, so the text still counts as readable.
        streak.InitConfigs("""{ "activityconfig": [ null, { "MinWinLevelAmout": 4, "BuffReward": null } ], "other": null }""");
        Assert.Equal(4, streak.GetWinStreakConfig()!.MinWinLevelAmout);

        // An empty object is readable too, and so it clears the rows.
        streak.InitConfigs("{}");
        Assert.Null(streak.GetWinStreakConfig());
    }

    [Fact]
    public void Only_some_events_bring_texts_for_the_whole_game()
    {
        // Each event gets its own key, so the lookup shows which one passed its text on. A key
        // without a text comes back as itself.
        const string Sent = """{ "i18n": [ { "Key": "sent_by_NAME", "En": "Hello" } ] }""";
        new WinStreakConfigManager().InitConfigs(Sent.Replace("NAME", "streak"));
        new BeachPartyActivityConfigManager().InitConfigs(Sent.Replace("NAME", "party"));

        // These tables never met the two managers, so the text can only arrive through state that
        // is shared by all.
        var locales = new GameTables(new WrittenTexts()).Locales;
        Assert.Equal(("Hello", "sent_by_party"), (locales.GetLocalString("sent_by_streak", "en"), locales.GetLocalString("sent_by_party", "en")));
    }
}

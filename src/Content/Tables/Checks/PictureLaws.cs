/*
 * Compares the picture and sound names in the tables with what the content folders hold. The names
 * that exist are gathered once, when the object is made, and Check then hands CheckPictures and
 * CheckSounds small functions that read the atlas, sprite or sound names from a row. Two checks go
 * further: CheckPromisedBuildings looks into the recipe of a picture, and CheckEventBundles
 * compares bundle names with the template folders.
 */
using Dwellory.Content.Art;
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>Every picture and every sound that a table names is there.</summary>
sealed class PictureLaws(TableBook book, ContentBuild build) : Laws(book)
{
    /// <summary>
    /// Atlas name to sprite names. An unknown atlas gives an empty group instead of an exception,
    /// so it is reported like a missing picture.
    /// </summary>
    readonly ILookup<string, string> sprites = SpriteNames.Read(build);
    /// <summary>
    /// One set for all effect files, so it doesn't matter which of them defines a sound. Capitals
    /// must match.
    /// </summary>
    readonly HashSet<string> sounds = [.. build.Files("audio/effects", "*.xml").SelectMany(file => ContentXml.Load(file).Elements())
        .Select(sound => sound.Need("name"))];

    public override void Check()
    {
        // Image holds the atlas before the "#" and the sprite after it.
        CheckPictures<ResourceConfig>(resource => resource.Image.Split('#')[0], resource => resource.Image.Split('#')[^1]);
        CheckPictures<DecorationBuildingConfig>(building => IconAtlas(building.BuildingIcon), building => building.BuildingIcon);
        CheckPictures<DecorationBuildingConfig>(_ => "UICandyMakerAtlas", building => building.IconPath);
        CheckPictures<TaskConfig>(task => IconAtlas(task.TaskIcon), task => task.TaskIcon);
        CheckPictures<DailyTaskConfig>(_ => "UITaskAtlas", task => task.TaskIcon);
        CheckPictures<BoostConfig>(_ => "UIStoreAtlas", boost => boost.Image);
        CheckPictures<ShopConfig>(_ => "UIStoreAtlas", product => product.Image);
        CheckPictures<ShopConfig>(_ => "UIStoreAtlas", product => product.Icon);
        CheckPictures<Day7BonusConfig>(_ => "UIDailyBonusAtlas", week => week.Image);
        CheckPictures<Day7BonusRewardConfig>(_ => "UIDailyBonusAtlas", day => day.BuildingIcon);
        CheckPictures<WorldConfig>(_ => "CommonIconsAtlas", world => world.LevelTopCoinImage);
        CheckPictures<WorldConfig>(_ => "CommonIconsAtlas", world => world.ComboCoinIconImage);
        CheckPictures<WorldMapConfig>(_ => "AreaFinishAtlas", map => map.MapUnlockImage);
        // The sprite is what stands after the last "/" and before any "#": "Letters/Letter_2#x"
        // looks for "Letter_2" in "UIStoryAtlas_Letters".
        CheckPictures<StoryConfig>(step => StoryAtlas(step.LetterImage), step => step.LetterImage.Split('#')[0].Split('/')[^1]);
        CheckPictures<StoryConfig>(step => StoryAtlas(step.BgImage), step => step.BgImage.Split('/')[^1]);
        CheckPromisedBuildings();
        CheckEventBundles();

        CheckSounds<ComboConfig>(combo => combo.Audio);
        CheckSounds<FoodConfig>(food => food.Audio);
        // Joined with commas because CheckSounds splits there. A sound that a machine lacks leaves
        // an empty piece, which the split drops.
        CheckSounds<CookRegionConfig>(machine =>
            string.Join(',', machine.AudioBegin, machine.AudioWork, machine.AudioEnd, machine.AudioBurnt));
    }

    /// <summary>A week's last day shows the building that it gives, and so does the picture that promises it.</summary>
    void CheckPromisedBuildings()
    {
        const int IsBuilding = 1;
        // Keeps each recipe as plain text, to be searched for a building number below. Two sprites
        // of one name would make ToDictionary throw.
        var recipes = ContentXml.Load(build.File("atlases/UIDailyBonusAtlas.xml")).Descendants("Sprite")
            .ToDictionary(SpriteRecipes.NameOf, recipe => recipe.ToString());
        var days = Book.Rows<Day7BonusRewardConfig>().ToDictionary(day => day.Id);
        // Types and ids of a day's rewards run side by side, so the position of the first building
        // in RewardTypeList finds its id in RewardIdList. The text sought ends with the closing
        // quote, so that building 1012 isn't found in "#10125". Days that the week names but the
        // table lacks, and pictures without a recipe, are passed over.
        foreach (var week in Book.Rows<Day7BonusConfig>())
            foreach (var day in week.RewardIdList.Where(days.ContainsKey).Select(id => days[id]))
                if (day.RewardTypeList.IndexOf(IsBuilding) is >= 0 and var line && day.RewardIdList[line] is var building)
                    foreach (var picture in (string[])[day.BuildingIcon, week.Image])
                        if (recipes.TryGetValue(picture, out var recipe) && !recipe.Contains($"#{building}\""))
                            Report(day, $"{picture} shows something else than the building {building}, which this day gives.",
                                $"Paint it like=\"buildings/{HomePoint.AreaOf(building / 10)}#{building}\".");
    }

    /// <summary>The server refuses to announce anything when an event names a bundle that isn't there.</summary>
    void CheckEventBundles()
    {
        var root = build.File("templates");
        // Each folder that directly holds an XML file counts as a bundle, by its path below the
        // root, with "/" and in small letters: "Events\Party" becomes "events/party".
        HashSet<string> bundles =
        [
            .. build.Files("templates", "*.xml").Select(file => Path.GetRelativePath(root, Path.GetDirectoryName(file)!))
                .Select(folder => folder.Replace('\\', '/').ToLowerInvariant()),
        ];
        // A "_" is refused even if such a folder exists, and a name with capitals never matches
        // the lowered paths.
        foreach (var row in Book.Rows<LiveEventConfig>())
            foreach (var name in row.Bundles.Where(name => name.Contains('_') || !bundles.Contains(name)))
                Report(row, $"There is no bundle \"{name}\".", "Name a folder of content/templates, in small letters and without \"_\".");
    }

    /// <summary>"icon_101_620_2" is in the atlas of area 101.</summary>
    static string IconAtlas(string icon) => icon.Split('_') is [_, var area, ..] ? $"BuildingIconAtlas_{area}" : "BuildingIconAtlas_100";

    /// <summary>"Letters/Letter_2" is in the atlas of the folder "Letters".</summary>
    static string StoryAtlas(string picture) => "UIStoryAtlas_" + picture.Split('/')[0];

    void CheckPictures<T>(Func<T, string> atlas, Func<T, string> sprite) where T : notnull
    {
        // The sprite name is tested first, so the atlas function isn't asked about a row that
        // names no picture.
        foreach (var row in Book.Rows<T>().Where(row => sprite(row) != "" && !sprites[atlas(row)].Contains(sprite(row))))
            Report(row, $"The atlas {atlas(row)} has no picture \"{sprite(row)}\".",
                "Correct the name, or add the picture in content/atlases or content/buildings.");
    }

    void CheckSounds<T>(Func<T, string> names) where T : notnull
    {
        // Names aren't trimmed: in "a, b" the second is sought with its leading space.
        foreach (var row in Book.Rows<T>())
            foreach (var name in names(row).Split(',', StringSplitOptions.RemoveEmptyEntries).Where(name => !sounds.Contains(name)))
                Report(row, $"There is no sound \"{name}\".", "Correct the name, or add the sound in content/audio/effects.");
    }
}

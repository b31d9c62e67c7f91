/*
 * Reports stories, guide steps and lessons that point to nothing, can't be shown or ended, or
 * speak too long. Check builds the guide steps by id once and hands them to CheckStories and
 * CheckGuides, then looks at the lessons itself. The lookup named is filled from the book on
 * construction, so the tables must be in the book by then; CheckStart searches it for what a story
 * waits for. Scenes are looked up as files of the build. CheckLength serves stories, guides and
 * lessons alike.
 */
using System.Xml.Linq;
using Dwellory.Tables;
using static Dwellory.Tables.StoryFinishActionType;
using static Dwellory.Tables.StoryTriggerType;

namespace Dwellory.Content.Tables;

/// <summary>Stories, guides and lessons lead somewhere, and nobody talks too long.</summary>
sealed class TalkLaws(TableBook book, TextBook texts, ContentBuild build) : Laws(book)
{
    const int LongestBubble = 90;
    const int FirstStory = 10000101;
    const int Silent = StoryType.ONLY_PLAY_PARAM_5;
    const int PictureAlone = 3, PictureStays = 4; // the last two of StoryConfig.CgControlType

    /// <summary>
    /// Holds the ids as text because TriggerParam1 is text. A kind without any ids gives an empty
    /// group instead of an exception, so every name of that kind is then unknown.
    /// </summary>
    readonly ILookup<StoryParameter, string> named = new (StoryParameter Kind, IEnumerable<int> Ids)[]
    {
        // Beyond the written levels the game makes its own.
        (StoryParameter.Level, book.Rows<WorldMapConfig>().SelectMany(static map => Enumerable.Range(LevelIds.Of(map.MapId, 1), LevelIds.Most))),
        (StoryParameter.Buildings, book.Rows<DecorationBuildingConfig>().Select(static building => building.BuildingId)),
        (StoryParameter.Points, book.Rows<DecorationBuildingPointConfig>().Select(static point => point.Id)),
        (StoryParameter.Point, book.Rows<DecorationBuildingPointConfig>().Select(static point => point.Id)),
        (StoryParameter.Wheel, [1, 2]),
        (StoryParameter.GuideStep, book.Rows<WorldGuideStep>().Select(static step => step.Id)),
    }.SelectMany(static kind => kind.Ids.Select(id => (kind.Kind, Id: $"{id}"))).ToLookup(static name => name.Kind, static name => name.Id);

    public override void Check()
    {
        var guides = ById<WorldGuideStep>(step => step.Id);
        CheckStories(guides);
        CheckGuides(guides);

        var lessons = ById<GGGroup>(lesson => lesson.Id);
        foreach (var step in Book.Rows<GGStep>())
        {
            MustExist(step, lessons, step.GroupId, "lesson");
            CheckLength(step, step.DialogKey);
        }
    }

    void CheckStories(Dictionary<int, WorldGuideStep> guides)
    {
        // A list, since the stories are searched again for each lost start and for each link of a
        // chain.
        var stories = Book.Rows<StoryConfig>().ToList();
        var speakers = Book.Rows<StoryNpcConfig>().Select(speaker => speaker.Npc).ToHashSet();
        var points = ById<DecorationBuildingPointConfig>(point => point.Id);
        var characters = Book.Rows<DecorationAreaConfig>().SelectMany(area => PackedText.Split(area.UnlockSceneNpc)).ToHashSet();
        foreach (var step in stories)
        {
            // Either parameter may hold several scenes or none. Joined by a comma and split again
            // without empty parts, "a,b" and "" give a and b. Only the report of FindScene matters
            // here, not its result.
            foreach (var scene in $"{step.StepFinishActionParam4},{step.StepFinishActionParam5}".Split(',', StringSplitOptions.RemoveEmptyEntries))
                FindScene(step, scene);
            foreach (var entry in PackedText.Split(step.NpcForeverStory))
                CheckForeverStory(step, entry.Split(','), characters);
            CheckLength(step, step.Content);
            // Silent steps, NPC_SHOW and steps with a CgControlType of 3 or more need no speaker.
            if (step.StoryType is not (Silent or StoryType.NPC_SHOW) && step.CgControlType < PictureAlone && !speakers.Contains(step.Npc))
                Report(step, $"Nobody is called \"{step.Npc}\".", "Name somebody from [speaker].");
            // The image and its control must come together: an image without the 1 is reported,
            // and so is a 1 without an image.
            if (step.CgControlType > PictureStays || (step.BgImage != "") != (step.BgImageControlType == 1))
                Report(step, "Its picture would not show.", "Correct CgControlType, and write BgImageControlType 1 where a BgImage stands.");
            // The meaning of StepFinishActionParam1 depends on the action, so it is read as a
            // number only for the two actions that need an id.
            if (step.StepFinishActionType == START_FTE)
                MustExist(step, guides, int.Parse(step.StepFinishActionParam1), "guide step");
            if (step.StepFinishActionType == FOCUS_BUILDING_POINT)
                MustExist(step, points, int.Parse(step.StepFinishActionParam1), "point");
            CheckStart(step);
            if (step.TriggerType == ENTER_WORLD && step.Id != FirstStory)
                Report(step, "This story would start whenever somebody comes home.", $"Only {FirstStory} may start with the world.");
            if (step.TriggerType == LACK_RESOURCES && step.StoryType != Silent)
                Report(step, "This start also comes when the player just leaves a point.", "Only silent stories (StoryType 3) may use it.");
            // A start that is lost while covered passes if another story with the same
            // StepFinishActionParam1 has a start that isn't lost.
            if (IsLost(step) && step.StepFinishActionType == START_FTE && !stories.Exists(other =>
                other != step && !IsLost(other) && other.StepFinishActionParam1 == step.StepFinishActionParam1))
                Report(step, "This start is lost while another window is open, and the guide with it.",
                    "Let another story start the guide, too.");
        }

        // Stories of one build play one after the other, and a guide in the middle would stop the rest.
        foreach (var start in stories.Where(step => step.TriggerType == DECORATE_BUILDING_POINT).GroupBy(step => step.TriggerParam1))
            foreach (var second in start.Where(story => Chain(story, stories).Any(step => step.StepFinishActionType == START_FTE)).Skip(1))
                Report(second, $"Two stories start a guide when {start.Key} is built.", "Let only one do so.");
    }

    /// <summary>Whom a step gives another scene, and which: "Ida,103/IdaPlaysChess".</summary>
    void CheckForeverStory(StoryConfig step, string[] entry, HashSet<string> characters)
    {
        // An entry needs exactly two parts and a known character. The scene is loaded only then;
        // if it is missing, FindScene has reported it and the null ends the matter without a
        // second report. A scene without a loop attribute counts as one that doesn't loop.
        if (entry is not [var name, var path] || !characters.Contains(name))
            Report(step, $"\"{string.Join(',', entry)}\" names no character of the map.",
                "Write a name from [area] in home/areas.txt, a comma and a scene.");
        else if (FindScene(step, path) is { } scene
            && !((bool?)scene.Attribute("loop") == true && scene.Elements("Actor").Any(actor => (string?)actor.Attribute("name") == name)))
            Report(step, $"{name} can't play \"{path}\" for ever.", $"Name a scene with loop=\"true\" and an actor {name}.");
    }

    /// <summary>
    /// Reports a missing scene itself, so callers need only pass over null.
    /// </summary>
    XElement? FindScene(StoryConfig step, string path)
    {
        var file = build.File($"scenes/{path}.xml");
        if (File.Exists(file))
            return ContentXml.Load(file);
        Report(step, $"There is no scene \"{path}\".", "Correct its path, or add it to content/scenes.");
        return null;
    }

    static bool IsLost(StoryConfig start) => StoryStart.Of(start.TriggerType).WhenCovered == WhenCovered.IsLost;

    /// <summary>What a start names exists, or its story would never be told.</summary>
    void CheckStart(StoryConfig step)
    {
        // The type of the trigger tells which kind of id its parameter holds. Triggers that name
        // nothing are done here, and so are steps with an AfterPoint, whose TriggerParam1 isn't
        // checked.
        var names = StoryStart.Of(step.TriggerType).Names;
        if (names == StoryParameter.None || step.AfterPoint > 0)
            return;
        var known = named[names];
        // Each name between the # signs must exist. An empty parameter still splits into one empty
        // name, so it is reported, too.
        foreach (var name in step.TriggerParam1.Split('#'))
            if (!known.Contains(name))
                Report(step, $"It waits for \"{name}\", which will never come.", "Correct TriggerParam1.");
    }

    /// <summary>
    /// Yields the first step and then whatever NextId leads to, and ends when no story has that id.
    /// Steps are found one at a time, so the caller's Any stops at the first that starts a guide.
    /// </summary>
    static IEnumerable<StoryConfig> Chain(StoryConfig first, List<StoryConfig> stories)
    {
        for (var step = first; step != null; step = stories.Find(next => next.Id == step.NextId))
            yield return step;
    }

    void CheckGuides(Dictionary<int, WorldGuideStep> guides)
    {
        // Ids that some step leads to. A step whose id isn't among them begins a chain.
        var followers = guides.Values.Select(step => step.NextId).ToHashSet();
        foreach (var step in guides.Values)
        {
            // A NextId of 0 or less ends the chain and needs no target.
            if (step.NextId > 0)
                MustExist(step, guides, step.NextId, "guide step");
            // OPEN_TARGET_UI is the one action type that may do without a mask.
            if (!step.HasMask && step.ActionType != WorldGuideStartActionType.OPEN_TARGET_UI)
                Report(step, $"Nobody can end step {step.Id}: only a mask takes taps.", "Give it a mask.");
            if (step.WaitsForQuiet && step.CanResume != 1)
                Report(step, $"Step {step.Id} would be forgotten while it waits.", "Let it resume.");
            // If step 5 leads to step 6, only step 5 may have CanResume 1. Together with the rule
            // above, a step that waits for quiet must therefore be the first of its chain.
            if (step.CanResume == 1 && followers.Contains(step.Id))
                Report(step, $"Step {step.Id} would resume in the middle of its chain.", "Only the first step of a chain may resume.");
            CheckLength(step, step.DialogKey);
            if (step.DialogKey != "" && step.DialogPos.Count != 2)
                Report(step, "The bubble has no place.", "Write DialogPos as x,y from the middle of the picture.");
        }
    }

    void CheckLength(object step, string key)
    {
        // 90 characters pass and 91 don't. A key without a text passes, too, as null doesn't match
        // the pattern.
        if (texts.TextOf(key) is { Length: > LongestBubble } text)
            Report(step, $"This bubble has {text.Length} characters.", $"Say it in {LongestBubble}, or in two bubbles.");
    }
}

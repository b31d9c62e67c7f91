/*
 * Drives stories, world guides, lessons and npc scenes through their managers, which are looked up
 * at each use. Scene commands act on the current world from MapCommands and take the inputs as
 * text, while stories and guides take numeric ids. The two skip switches stay set on their
 * managers until changed.
 */
namespace Dwellory;

/// <summary>Starts and skips stories, guides, lessons and the map's little scenes.</summary>
static class StoryCommands
{
    static StoryManager Stories => GameMain.App.StoryMgr;
    static WorldGuideManager Guides => GameMain.App.WorldGuideMgr;
    static DecorationWorld World => MapCommands.World;

    public static Comand StartStory => new("Start a story\n(id)", Needs.World, Closes: true, input =>
    {
        if (input.MaybeX is { } id)
            Stories.StartStory(id);
    });

    public static Comand PlayScene => new("Play a little scene\n(area/name)", Needs.World, Closes: true,
        input => World.PlayStory(input.First, null, quickEnd: false, playForever: false));

    // What is typed here is stored, and read again at each login.
    public static Comand SetForeverScene => new("Set a forever scene\n(npc, area/name)", Needs.World, Closes: true, input =>
    {
        // Both names must load before the pair is stored, or each later login would read a name
        // that leads nowhere. If the npc fails, the scene is not tried.
        if (World.TryLoadNpc(input.First, out _) && World.TryLoadStory(input.Second, out _))
            World.UpdateNpcForeverAnimation(input.First, input.Second, quickEnd: false);
    });

    public static Comand ClearForeverScenes => new("Clear forever scenes", Needs.World, Closes: true,
        _ => World.ClearNpcForeverStory());

    public static Comand Cheer => new("Let npcs cheer\n(Tansy,0#Pim,1)", Needs.World, Closes: true,
        input => World.NpcBeHappy(input.First));

    public static Comand SetLessons => new("Lessons (0 usual,\n1 always, 2 never)", Needs.First, Closes: false,
        input => GameGuideManager.Instance.SetGameGuideActionType((GameGuideActionType)input.X));

    /// <summary>
    /// The flags are combined: this command needs a first input and a world.
    /// </summary>
    public static Comand StartGuide => new("Start a world guide\n(id)", Needs.First | Needs.World, Closes: true,
        input => Guides.StartGuide(input.X, repeat: true));

    /// <summary>
    /// Only numbers above 0 switch skipping on, so 1 gives true while 0 and -1 give false.
    /// </summary>
    public static Comand SkipStories => new("Skip all stories\n(1 or 0)", Needs.First, Closes: true,
        input => Stories.DebugSkipAll = input.X > 0);

    public static Comand SkipGuides => new("Skip all guides\n(1 or 0)", Needs.First, Closes: true,
        input => Guides.DebugSkipAll = input.X > 0);

    public static Comand BuildAndTrigger => new("Build with its story\n(point, building)", Needs.World, Closes: true, input =>
    {
        // BuildingOf runs before PureBuild, as its result is an argument, so point and building
        // are looked up before anything is built. The trigger follows with the same two ids.
        GameMain.App.DecorationMgr.PureBuild(input.X, MapCommands.BuildingOf(input).Id, null);
        Stories.OnBuildTrigger(input.X, input.Y);
    });
}

namespace Dwellory.Tables;

/// <summary>What a start of a story names in its parameter.</summary>
public enum StoryParameter { None, Level, Buildings, Points, Point, Wheel, GuideStep }

/// <summary>What becomes of a start that comes while another window is open.</summary>
public enum WhenCovered
{
    /// <summary>Its story is told at once: the game asks only when nothing is in its way.</summary>
    IsTold,

    /// <summary>It happens only once, so its story stands in the save until it is told.</summary>
    Waits,

    /// <summary>It is lost, and comes again another time.</summary>
    IsLost,
}

/// <summary>What starts a story, and what its row names then. A new start is a row here, and a call of the story manager.</summary>
/// <param name="Type">A value of <see cref="StoryTriggerType"/>.</param>
public sealed record StoryStart(int Type, string Word, StoryParameter Names, WhenCovered WhenCovered) : IKinds
{
    public static IReadOnlyList<StoryStart> All { get; } =
    [
        new(StoryTriggerType.NONE, "", StoryParameter.None, WhenCovered.IsTold),
        new(StoryTriggerType.FINISH_LEVEL, "LevelWon", StoryParameter.Level, WhenCovered.Waits),
        new(StoryTriggerType.DECORATE_BUILDING, "Building", StoryParameter.Buildings, WhenCovered.IsTold),
        new(StoryTriggerType.DECORATE_BUILDING_POINT, "Point", StoryParameter.Points, WhenCovered.IsTold),
        new(StoryTriggerType.ENTER_WORLD, "World", StoryParameter.None, WhenCovered.IsTold),
        new(StoryTriggerType.LACK_RESOURCES, "LackOfCoins", StoryParameter.Point, WhenCovered.IsTold),
        new(StoryTriggerType.EXIT_SPIN, "WheelLeft", StoryParameter.Wheel, WhenCovered.Waits),
        new(StoryTriggerType.FINISH_WORLD_GUIDE, "GuideStep", StoryParameter.GuideStep, WhenCovered.Waits),
        new(StoryTriggerType.FRIENDTREE_COLLDOWN, "ApplesGrown", StoryParameter.None, WhenCovered.IsLost),
        new(StoryTriggerType.CANDYMAKER_CANGET, "CandyReady", StoryParameter.None, WhenCovered.IsLost),
        new(StoryTriggerType.FRIENDTREE_GETTED, "ApplesTaken", StoryParameter.None, WhenCovered.IsLost),
        new(StoryTriggerType.CANDYMAKER_GETTED, "CandyTaken", StoryParameter.None, WhenCovered.IsLost),
        // Once a story has asked for the name, NamingDue keeps this start. Over the settings it comes too early.
        new(StoryTriggerType.RENAME_FINISHED, "HomeNamed", StoryParameter.None, WhenCovered.IsLost),
        new(StoryTriggerType.TASKLINE_REWARD, "BoxTaken", StoryParameter.None, WhenCovered.Waits),
    ];

    public static IReadOnlyDictionary<string, int> Words { get; } = All.ToDictionary(static start => start.Word, static start => start.Type);

    public static StoryStart Of(int type) => All.FirstOrDefault(start => start.Type == type) ?? All[0];
}

namespace Dwellory.Tables;

/// <summary>What starts a story: the values of <see cref="StoryConfig.TriggerType"/>.</summary>
public static class StoryTriggerType
{
    public const int NONE = 0;
    public const int FINISH_LEVEL = 1;
    public const int DECORATE_BUILDING = 2;
    public const int DECORATE_BUILDING_POINT = 3;
    public const int ENTER_WORLD = 4;
    public const int LACK_RESOURCES = 5;
    public const int EXIT_SPIN = 6;
    public const int FINISH_WORLD_GUIDE = 7;

    // These come with "STORY_COMMON_TRIGGER". While a window is open the first four are lost, the others wait.
    public const int FRIENDTREE_COLLDOWN = 8;
    public const int CANDYMAKER_CANGET = 9;
    public const int FRIENDTREE_GETTED = 10;
    public const int CANDYMAKER_GETTED = 11;
    public const int RENAME_FINISHED = 12;
    public const int TASKLINE_REWARD = 13;
}

/// <summary>What a step of a story ends with: the values of <see cref="StoryConfig.StepFinishActionType"/>.</summary>
public static class StoryFinishActionType
{
    public const int NONE = 0;
    public const int FOCUS_BUILDING_POINT = 1;
    public const int SHOW_TASK_INFO = 2;
    public const int START_FTE = 3;
    public const int UNLOCK_FRIEND_TREE = 4;
    public const int NPC_STORY = 5;
    public const int NPC_STORY_AND_SHOW_TASK_INFO = 6;
    public const int SHOW_RENAME_UI = 7;
}

/// <summary>How a step of a story shows: the values of <see cref="StoryConfig.StoryType"/>.</summary>
public static class StoryType
{
    /// <summary>A line in the story window.</summary>
    public const int NORMAL = 0;

    /// <summary>Scenes on the map only.</summary>
    public const int NPC_SHOW = 1;

    public const int SHOW_CG_IMAGE = 2;

    /// <summary>Nothing shows: the step only does what it ends with.</summary>
    public const int ONLY_PLAY_PARAM_5 = 3;
}

namespace Dwellory;

/// <summary>Something has happened for which a story may wait.</summary>
/// <param name="storyTriggerType">A value of <see cref="Tables.StoryTriggerType"/>.</param>
public sealed class StoryCommonTriggerEvent(int storyTriggerType) : BaseEvent("STORY_COMMON_TRIGGER")
{
    public int StoryTriggerType { get; } = storyTriggerType;
}

/// <summary>A step of a world guide has ended.</summary>
public sealed class StoryFinishWorldGuideEvent(int worldGuideId) : BaseEvent("STORY_FINISH_WORLD_GUIDE")
{
    public int WorldGuideId { get; } = worldGuideId;
}

[NotUsed]
public sealed class StorySkipEvent(int storyId) : BaseEvent("STORY_SKIP")
{
    public int m_StoryId { get; } = storyId;
}

[NotUsed]
public sealed class StoryStepGeginEvent(int storyId) : BaseEvent("STORY_STEP_GEGIN")
{
    public int m_StoryId { get; } = storyId;
}

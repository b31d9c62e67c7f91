using static Dwellory.GGEventTypeEnum;

namespace Dwellory;

/// <summary>Which lesson an event of a level starts.</summary>
public static class LessonTriggers
{
    /// <summary>The first group, in the table's order, that fits the event and the level.</summary>
    public static GGGroup? Find(
        IEnumerable<GGGroup> groups, GuideGameEvent evt, CopyConfig level, GameGuideActionType mode, Func<int, bool> isFinished) =>
        groups.FirstOrDefault(group => group.TriggerType == (int)evt.GuideEventType
            && (evt.GuideEventType == LevelFailed || mode == GameGuideActionType.Unlimit
                || mode == GameGuideActionType.Normal && !isFinished(group.Id))
            && FitsEvent(group, evt) && FitsLevel(group, level)
            // Burnt food can't be thrown away where that loses the level.
            && !(evt.GuideEventType == FoodBurn
                && (level.Forbids(GameFailedTypeEnum.E_Drop) || level.Forbids(GameFailedTypeEnum.E_Burnt))));

    static bool FitsEvent(GGGroup group, GuideGameEvent evt) => evt.GuideEventType switch
    {
        LevelStart => int.TryParse(group.TriggerValue1, out var level) && (int.TryParse(group.TriggerValue2, out var way) ? way : 0) switch
        {
            0 => evt.ParamId == level,
            1 => evt.ParamId > level,
            < 0 => evt.ParamId < level,
            _ => false,
        },
        LevelFailed or AreaWorkStart or FoodBurn or DropFood or GuideFinished or PopLevelFailedUI =>
            group.TriggerValue1 == "" || group.TriggerValue1 == evt.ParamId.ToString(),
        _ => false,
    };

    static bool FitsLevel(GGGroup group, CopyConfig level) =>
        (group.FailedType < 1 || level.Forbids((GameFailedTypeEnum)group.FailedType))
        && (group.PassType <= 0 || level.LevelPassType == group.PassType);
}

/*
 * Turns kitchen events into GuideGameEvents, mostly sent through the event dispatcher. A level
 * failure takes another way: FailLevel records the cause in the level result and hands its event
 * straight to the guide manager. Whether a burnt or thrown food fails the level depends on what
 * the level's config forbids.
 */
namespace Dwellory;

/// <summary>What happens in the kitchen is told to the lessons that may start or go on by it.</summary>
public sealed partial class DeskController
{
    internal void TellGuide(GGEventTypeEnum what, int id) => EventDispatcher.Instance.DispatchEvent(new GuideGameEvent(what, id));

    internal void TellThrown(int foodId, int areaId) =>
        EventDispatcher.Instance.DispatchEvent(
            new GuideGameEvent(GGEventTypeEnum.DropFood, foodId) { DropFoodId = foodId, DropAreaId = areaId });

    /// <summary>
    /// Where burning is forbidden, two events go out: first LevelFailed, then FoodBurn. The burnt
    /// food is told and counted in either case.
    /// </summary>
    internal void TellBurnt(int foodId, int areaId)
    {
        if (LevelCollection.CopyConfig.Forbids(GameFailedTypeEnum.E_Burnt))
            FailLevel(GameFailedTypeEnum.E_Burnt, new GuideGameEvent(
                GGEventTypeEnum.LevelFailed, (int)GameFailedTypeEnum.E_Burnt)
            { BurnFoodId = foodId, BurnAreaId = areaId });
        EventDispatcher.Instance.DispatchEvent(
            new GuideGameEvent(GGEventTypeEnum.FoodBurn, foodId) { BurnFoodId = foodId, BurnAreaId = areaId });
        GameBIManager.Instance.LevelInfo.FoodBurn++;
    }

    /// <summary>Fails the level if nothing may be thrown away in it.</summary>
    internal void FailByThrow(int foodId, int areaId)
    {
        // Tells nothing where throwing is allowed; the DropFood event comes from TellThrown alone.
        if (LevelCollection.CopyConfig.Forbids(GameFailedTypeEnum.E_Drop))
            FailLevel(GameFailedTypeEnum.E_Drop, new GuideGameEvent(
                GGEventTypeEnum.LevelFailed, (int)GameFailedTypeEnum.E_Drop)
            { DropFoodId = foodId, DropAreaId = areaId });
    }

    void FailLevel(GameFailedTypeEnum cause, GuideGameEvent lesson)
    {
        // The cause is set first, so it can already be read while the guide manager handles the
        // event.
        LevelCollection.LevelResult.TriggeredFailedType = cause;
        GameGuideManager.Instance.OnGameEvent(lesson);
    }
}

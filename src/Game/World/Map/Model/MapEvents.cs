using System.Numerics;

namespace Dwellory;

/// <summary>The player wants to build on a point: the camera goes there.</summary>
public sealed class SelectBuildingPointEvent(int buildingPointId, bool switchMode) : BaseEvent("SELECT_BUILDING_POINT")
{
    public int m_BuildingPointId { get; } = buildingPointId;

    /// <summary>False when the choice list of another point was open already.</summary>
    public bool m_SwitchMode { get; } = switchMode;
}

public sealed class UnselectBuildingPointEvent(int buildingPointId) : BaseEvent("UNSELECT_BUILDING_POINT")
{
    public int m_BuildingPointId { get; } = buildingPointId;
}

/// <summary>Something has happened to a building of a point.</summary>
public class DecorationBuildingPointEvent(string type, int buildingPointId, int buildingId) : BaseEvent(type)
{
    public int m_BuildingPointId { get; } = buildingPointId;
    public int m_BuildingId { get; } = buildingId;
}

/// <summary>A card of the choice list was picked: its building stands on the point for a try.</summary>
public sealed class ChooseBuildingEvent(int buildingPointId, int buildingId)
    : DecorationBuildingPointEvent("CHOOSE_ONE_BUILDING", buildingPointId, buildingId);

/// <summary>The build signs show or go.</summary>
public sealed class ShowBuildPointEvent(bool isShow) : BaseEvent("SHOW_BUILD_POINT_ON_WORLD")
{
    public bool m_IsShow { get; } = isShow;
}

/// <summary>The player has left a point without building on it.</summary>
public sealed class LackBuildingResourceEvent(int buildingPointId) : BaseEvent("LACK_BUILDING_RESOURCES")
{
    public int m_BuildingPointId { get; } = buildingPointId;
}

/// <summary>A building has become the player's.</summary>
public sealed class UnlockBuildingEvent(int buildingId) : BaseEvent("DECORATION_UNLOCK_BUILDING", [buildingId])
{
    [NotUsed] public int BuildingId { get; } = buildingId;
}

/// <summary>A press on a point is becoming a long one, or has ended.</summary>
public sealed class LongPressArrowEvent(bool isShow, Vector2 pos) : BaseEvent("SHOW_OR_HIDE_LONG_PRESS_ARROW")
{
    public bool m_Show { get; } = isShow;

    /// <summary>Where on the screen the press began.</summary>
    public Vector2 m_PointPos { get; } = pos;
}

[NotUsed]
public sealed class UnlockMapAreaEvent(int mapAreaId) : BaseEvent("UNLOCK_MAPAREA")
{
    public int m_MapAreaId { get; } = mapAreaId;
}

[NotUsed]
public sealed class UpdateBuildingTipTimeEvent() : BaseEvent("UPDATE_BUILDING_TIP_TIME");

[NotUsed]
public sealed class MoveMapEvent(Vector2 targetPos, bool force) : BaseEvent("MOVE_MAP")
{
    public Vector2 TargetPos { get; } = targetPos;
    public bool Force { get; } = force;
}

[NotUsed]
public sealed class MoveScaleMapEvent(Vector2 targetPos) : BaseEvent("MOVE_SCALE_MAP")
{
    public Vector2 TargetPos { get; } = targetPos;
}

using System.Numerics;

namespace Dwellory;

/// <summary>A walker's path, read from its markers.</summary>
[NotUsed]
public sealed record DecorationStoryData(
    DecorationStoryActionPath path, List<DecorationStoryAction> actionList, List<DecorationStoryCameraAction> cameraActionList);

/// <summary>On the root of a path, whose children "NpcPath" and "CameraPath" hold the markers in their order.</summary>
[NotUsed]
public sealed class DecorationStoryActionPath : Component
{
    public int AreaId { get; set; } = 100;
    public bool IsLoop { get; set; }
}

public enum DecorationStoryActionType
{
    Walk, Idle, PlayAnimation, Build, PlayBuildingAnimation, PlayBuildingPointAnimation, BuildAll, TalkBubble, ShowMaskLoading,
    PlayStory, PlayDirectionAnimation, RemoveNpc, PlayUnlockNewRestaurantEffect, Fly,
}

/// <summary>What a walker does at a marker.</summary>
[NotUsed]
public sealed class DecorationStoryAction : Component
{
    public DecorationStoryActionType Type { get; set; }
    public DecorationWalkDirection Direction { get; set; }

    /// <summary>Seconds; a walk takes as long as its way.</summary>
    public float Duration { get; set; } = 1;

    public Vector3 Position { get; set; }
    public int BuildingPointId { get; set; }
    public int BuildingId { get; set; }
    public string AnimationName { get; set; } = "";
    public bool IsLoop { get; set; } = true;

    // The walker reads none of these.
    public int AreaId { get; set; }
    public string NpcName { get; set; } = "";
    public string StoryName { get; set; } = "";
    public string Content { get; set; } = "";
}

public enum DecorationStoryCameraActionType { Init, Move, Size, MoveAndSize }

/// <summary>Where the camera goes at a marker.</summary>
[NotUsed]
public sealed class DecorationStoryCameraAction : Component
{
    public DecorationStoryCameraActionType Type { get; set; }
    public float Duration { get; set; } = 1;
    public Vector3 Position { get; set; }
    public float Size { get; set; } = 1;
}

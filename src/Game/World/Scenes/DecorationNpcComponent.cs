using System.Numerics;

namespace Dwellory;

/// <summary>
/// A character on the home map. Little scenes drive its properties; it keeps its depth right and says what it is told.
/// </summary>
public sealed partial class DecorationNpcComponent : Component
{
    const float SamePlace = 0.00001f;

    int areaId;
    Vector3 areaBaseAnchor;
    Vector2 cameraFollowDiff;
    float extraZ;

    /// <summary>Its speech bubble, once it has spoken.</summary>
    public UIWorldSceneNPCDialogController? Dialog { get; set; }

    public Node TalkTip => Node.Find("TalkTip") ?? Node;

    /// <summary>Where it stands in the world. Setting it takes a step there.</summary>
    public Vector2 WalkPosition
    {
        get => Node.WorldPosition.AsVector2();
        set
        {
            if (!CalculateDirection(WalkPosition, value, out var heading, out var angle))
                return;
            Walk(heading, angle);
            Fly(value);
        }
    }

    /// <summary>The same, but setting it takes the camera along.</summary>
    public Vector2 CameraPosition
    {
        get => WalkPosition;
        set
        {
            Node.WorldPosition = new Vector3(value, 0);
            MoveCamera(value);
        }
    }

    public float CameraSize { get => Map.GetCamera().Size; set => Map.GetCamera().Size = value; }

    /// <summary>Setting it puts the camera so far from the character.</summary>
    public Vector2 CameraFollowDiff { get => cameraFollowDiff; set => MoveCamera(WalkPosition + (cameraFollowDiff = value)); }

    public Color MaskColor { get => UIRoot.Instance.GetMaskColor(); set => UIRoot.Instance.SetMaskColor(value); }

    /// <summary>Depth on top of that which its place gives it.</summary>
    public float ExtraZ
    {
        get => extraZ;
        set
        {
            extraZ = value;
            Fly(WalkPosition);
        }
    }

    /// <summary>Whether it is seen at a place of the world. The tip of its bubble is over its head.</summary>
    public bool Covers(Vector2 place)
    {
        var (height, way) = (TalkTip.WorldPosition.Y - WalkPosition.Y, place - WalkPosition);
        return Node.ActiveInTree && way.Y > 0 && way.Y < height && MathF.Abs(way.X) < height / 3;
    }

    static DecorationManager Map => GameMain.App.DecorationMgr;

    /// <summary>False when there is no move.</summary>
    public static bool CalculateDirection(Vector2 from, Vector2 to, out DecorationWalkDirection direction, out float angle)
    {
        var moves = Vector2.Distance(from, to) > SamePlace;
        (direction, angle) =
            moves ? (WalkDirections.Of(to - from), WalkDirections.AngleOf(to - from)) : (DecorationWalkDirection.Down, 0);
        return moves;
    }

    /// <summary>Puts it somewhere without a step.</summary>
    public void Fly(Vector2 position) =>
        Node.WorldPosition =
            DecorationPropertyComponent.ConvertBuildingPosition(areaId, areaBaseAnchor, new Vector3(position, 0), extraZ);

    /// <summary>From its next step on it has the depth of another area. The one before comes back.</summary>
    public int ChangeAreaId(int areaId)
    {
        var before = this.areaId;
        (this.areaId, areaBaseAnchor) = (areaId, Map.CurrentWorld?.FindAreaBaseAnchor(areaId) ?? default);
        return before;
    }

    public void BindStory(DecorationStoryComponent story) => (areaId, areaBaseAnchor) = (story.AreaId, story.FindAreaBaseAnchor());

    public static void Build(int buildingPointId, int buildingId, bool isBuildAll)
    {
        if (isBuildAll)
            Map.PureBuildAll(buildingPointId, buildingId, false, false);
        else
            Map.PureBuild(buildingPointId, buildingId, null);
    }

    public static string? ChooseTalk(string[] texts) => Map.ChooseTalk(texts);
    public void ShowTalkBubble(string content, Vector3 diff) => Map.ShowTalkBubble(this, content, diff);
    public string HideTalkBubble(out Vector3 diff) => Map.HideTalkBubble(this, out diff);

    static void MoveCamera(Vector2 position)
    {
        var camera = Map.GetCamera().Node;
        camera.PlaceAt(position);
        Map.CurrentWorld?.PinchMap?.Boundary();
    }
}

/// <summary>The speech bubbles of the map's characters.</summary>
public sealed partial class DecorationManager
{
    const double TalkRest = 15 * 60;

    readonly Dictionary<string, double> saidAt = [];

    /// <summary>
    /// The next of several texts. None while all have been said within a quarter of an hour: a joke wears out by then.
    /// </summary>
    public string? ChooseTalk(string[] texts)
    {
        if (texts is [var only])
            return only;
        var next = texts.FirstOrDefault(text => !saidAt.TryGetValue(text, out var time) || Time.RealNow - time > TalkRest);
        if (next is not null)
            saidAt[next] = Time.RealNow;
        return next;
    }

    /// <param name="content">The key of a text.</param>
    /// <param name="diff">How far from the character's tip, in world units.</param>
    public void ShowTalkBubble(DecorationNpcComponent npc, string content, Vector3 diff)
    {
        npc.Dialog ??= MapNodes.SpawnWidget<UIWorldSceneNPCDialogController>(UIWorldSceneNPCDialogController.Template);
        npc.Dialog?.IsSmallTalk = CurrentWorld?.IsOnItsRound(npc) == true;
        npc.Dialog?.Show(content, diff);
        npc.Dialog?.FollowTarget(npc.TalkTip);
    }

    /// <summary>Gives back what the bubble has shown. What nobody could read is still to be said.</summary>
    public string HideTalkBubble(DecorationNpcComponent npc, out Vector3 diff)
    {
        diff = default;
        var isSeen = npc.Dialog is { Node.Active: true };
        var content = npc.Dialog?.Hide(out diff) ?? "";
        if (saidAt.TryGetValue(content, out var time) && (!isSeen || time == Time.RealNow))
            saidAt.Remove(content);
        return content;
    }
}

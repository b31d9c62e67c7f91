using System.Numerics;

namespace Dwellory;

/// <summary>How the camera glides.</summary>
public sealed class DecorationCameraConfig : Component
{
    /// <summary>How much of the way lies behind after a share of the time.</summary>
    public Curve curve { get; set; } = new([new(0, 0, Ease.Linear), new(0.25f, 0.3f, Ease.QuadIn), new(1, 1, Ease.CubicOut)]);

    [NotUsed] public float MoveSpeed { get; set; } = 1;

    /// <summary>Seconds in which the camera reaches the start of a little scene.</summary>
    [NotUsed] public float MoveDuration { get; set; } = 1;
}

/// <summary>Moves and zooms the home map's camera. A larger scale shows more of the map.</summary>
public sealed class PinchMapComponent : Component
{
    const float FocusTime = 1;
    const float ReboundSpeed = 3; // of the way left, each second
    const float WheelSpeed = 16;
    const float StealScale = 0.6f;

    /// <summary>A zoom this near its end jumps there: pictures are cheapest when they keep their size.</summary>
    const float NearEnough = 0.002f;

    (float Min, float Max) usualScale = (0.6f, 1.6f), pinchScale = (0.55f, 1.66f);
    Vector2 minPosition, maxPosition;
    Vector2[] heart = [];
    Vector2? savedPosition;
    DecorationWorld? world;
    Glide? glide;
    Action? arrived;
    int moveLockCount;
    bool wasPressedOnUI;

    /// <summary>What the wheel has asked for and the zoom has yet to do.</summary>
    float wheelPinch = 1;

    public Node? MinPosition => Node.Find("MinPosition");
    public Node? MaxPosition => Node.Find("MaxPosition");
    public Node? InitPosition => Node.Find("InitPosition");
    public Node? StealInitPosition => Node.Find("StealInitPosition");

    /// <summary>The camera's size at scale 1.</summary>
    public float OriginCameraSize { get; private set; }

    public float CurrentCameraScale { get => Camera.Size / OriginCameraSize; private set => Camera.Size = OriginCameraSize * value; }

    /// <summary>No window holds the map still.</summary>
    public bool Movable => moveLockCount < 1;

    /// <summary>The camera glides somewhere.</summary>
    public bool InFocus => glide is not null;

    static Camera Camera => SceneRoot.Instance.mSceneCamera;

    static Vector2 Position
    {
        get => Camera.Node.WorldPosition.AsVector2();
        set => Camera.Node.WorldPosition = new Vector3(value, Camera.Node.WorldZ);
    }

    bool IsHeld =>
        !Movable || world?.Map.IsPauseMove == true || GameMain.App.WorldGuideMgr.IsRunning || GameMain.App.StoryMgr.IsRunning;

    protected override void OnCreated()
    {
        OriginCameraSize = Camera.Size;
        minPosition = MinPosition?.WorldPosition.AsVector2() ?? default;
        maxPosition = MaxPosition?.WorldPosition.AsVector2() ?? default;
        heart = [.. Node.Find("Heart")?.Children.Select(corner => corner.WorldPosition.AsVector2()) ?? []];
        if (!DeviceHelper.IsTablet)
            return;
        usualScale = (usualScale.Min / 0.8f, usualScale.Max * 0.91f);
        pinchScale = (pinchScale.Min / 0.8f, pinchScale.Max * 0.91f);
    }

    protected override void OnEnabled() => Pointer.Pressing += OnPressing;
    protected override void OnDisabled() => Pointer.Pressing -= OnPressing;

    void OnPressing(TouchArea? area) => wasPressedOnUI = area?.Node.IsUnder(Node) == false;

    public void BindDecorationWorld(DecorationWorld world) => this.world = world;

    [NotUsed] public float GetCameraScale() => CurrentCameraScale;

    /// <summary>The player can't move the map until each of these calls was undone.</summary>
    public void DisableMove() => moveLockCount++;

    public void EnableMove() => moveLockCount = Math.Max(0, moveLockCount - 1);
    public void ForceClearMoveLockCount() => moveLockCount = 0;

    // ---- places

    /// <summary>Glides somewhere. The callback comes when the camera rests, also if another move has taken over meanwhile.</summary>
    public void FocusPosition(Vector2 position, float scale, Action? callback)
    {
        scale = Math.Clamp(scale, usualScale.Min, usualScale.Max);
        glide = new Glide(Position, CurrentCameraScale, Within(position, scale), scale);
        arrived += callback;
        wheelPinch = 1;
    }

    /// <summary>Puts the camera somewhere at once. That ends a glide.</summary>
    public void FocusTargetPosition(Vector3 position, float scale, bool check_boundary)
    {
        (Position, CurrentCameraScale, wheelPinch) = (position.AsVector2(), scale, 1);
        if (check_boundary)
            Boundary();
        Arrive();
    }

    /// <summary>Goes to where the player left the map, or built last. The film ends in the sky, where the first story begins.</summary>
    public void FocusInitPosition()
    {
        var lastBuilt = UserDataMoudule.Instance.GetResourceAmount(ConstDefine.RESOURCE_TAG_LAST_BUILD_BUILDING_POINT);
        if (savedPosition is { } saved)
            FocusTargetPosition(new Vector3(saved, 0), 1, true);
        else if (world?.Map.FindBuildingPoint(lastBuilt)?.SceneObject is { } point)
            FocusTargetPosition(point.WorldPosition, InitPosition?.Scale.X ?? 1, true);
        else
            FocusCustomPosition(GameMain.App.WorldMgr.IsWatchedCGVideo ? "OpeningPosition" : "InitPosition");
    }

    public void SaveInitPosition() => savedPosition = Position;

    /// <summary>Jumps to a named place of the world map, whose scale is the camera's.</summary>
    public void FocusCustomPosition(string trName)
    {
        if (Node.Find(trName) is { } place)
            FocusTargetPosition(place.WorldPosition, place.Scale.X, false);
    }

    /// <summary>Glides to where a whole area is seen.</summary>
    public void FocusActivityPosition(int areaId)
    {
        if ((Node.Find($"{areaId}ActivityPosition") ?? Node.Find($"{areaId}VisitPosition")) is { } place)
            FocusPosition(place.WorldPosition.AsVector2(), ScaleOfArea(place), null);
    }

    /// <summary>Jumps to where visitors of an area begin.</summary>
    public void FocusVisitPosition(int areaId)
    {
        if (Node.Find($"{areaId}VisitPosition") is { } place)
            FocusTargetPosition(place.WorldPosition, ScaleOfArea(place), false);
    }

    public void FocusStealPosition()
    {
        if (StealInitPosition is { } place)
            FocusTargetPosition(place.WorldPosition, StealScale, false);
    }

    static float ScaleOfArea(Node place) => place.Scale.X * (DeviceHelper.IsTablet ? 1.4f : 1);

    // ---- bounds

    /// <summary>Brings the view back into the map.</summary>
    public void Boundary() => Position = Within(Position, CurrentCameraScale);

    [NotUsed]
    public Vector3 BoundaryPosition(Vector3 position, float scale) => new(Within(position.AsVector2(), scale), position.Z);

    Vector2 Within(Vector2 position, float scale)
    {
        position = OverHill(position);
        var half = Screen.Center / Screen.UnitsPerWorld * scale;
        var (low, high) = (minPosition + half, maxPosition - half);
        return new Vector2(Clamp(position.X, low.X, high.X), Clamp(position.Y, low.Y, high.Y));

        // The view may be larger than the map, which Math.Clamp refuses.
        static float Clamp(float value, float low, float high) => value < low ? low : MathF.Min(value, high);
    }

    /// <summary>The nearest place inside the heart of the map. In its corners there is only sky and distance to see.</summary>
    Vector2 OverHill(Vector2 position)
    {
        var (nearest, distance) = (position, float.MaxValue);
        for (var i = 0; i < heart.Length; i++)
        {
            var (corner, side) = (heart[i], heart[(i + 1) % heart.Length] - heart[i]);
            var way = position - corner;
            if (side.X * way.Y >= side.Y * way.X)
                continue; // on the inner side of this edge
            var place = corner + side * Math.Clamp(Vector2.Dot(way, side) / side.LengthSquared(), 0, 1);
            if (Vector2.Distance(place, position) is var away && away < distance)
                (nearest, distance) = (place, away);
        }
        return nearest;
    }

    /// <summary>Lets a zoom that has gone too far spring back.</summary>
    public void CheckScaleRebound()
    {
        var scale = CurrentCameraScale;
        var target = Math.Clamp(scale, usualScale.Min, usualScale.Max);
        if (scale != target)
            CurrentCameraScale = MathF.Abs(scale - target) < NearEnough ? target
                : float.Lerp(scale, target, MathF.Min(1, ReboundSpeed * Time.Delta));
    }

    // ---- each frame

    protected override void OnUpdate(float seconds)
    {
        if (glide is not null)
            GlideOn(glide, seconds);
        else if (IsHeld)
            wheelPinch = 1;
        else if (Pointer.Touches.Count is 1 or 2)
            FollowFingers(Pointer.Touches);
        else
            FollowWheel(seconds);
    }

    void GlideOn(Glide way, float seconds)
    {
        way.Time += seconds;
        var share = way.Time >= FocusTime ? 1 : world?.GetCameraConfig()?.curve.At(way.Time / FocusTime) ?? way.Time / FocusTime;
        Position = Vector2.Lerp(way.From, way.To, share);
        CurrentCameraScale = way.FromScale == way.ToScale ? way.ToScale : float.Lerp(way.FromScale, way.ToScale, share);
        if (way.Time >= FocusTime)
            Arrive();
    }

    void Arrive()
    {
        var waiting = arrived;
        (glide, arrived) = (null, null);
        waiting?.Invoke();
    }

    void FollowFingers(IReadOnlyList<Touch> fingers)
    {
        var (first, last) = (fingers[0], fingers[^1]);
        if (wasPressedOnUI || first.Delta == Vector2.Zero && last.Delta == Vector2.Zero || UIRoot.Instance.IsUnderPointer)
            return;
        if (fingers.Count == 1)
        {
            Position -= first.Delta * CurrentCameraScale / Screen.UnitsPerWorld;
            Boundary();
        }
        else if (!first.IsNew && !last.IsNew)
            Zoom(Pointer.Pinch, pinchScale);
    }

    // A wheel turns in steps; the zoom takes a few frames for each.
    void FollowWheel(float seconds)
    {
        if (Pointer.Wheel != 0 && Pointer.Touches.Count == 0 && !UIRoot.Instance.IsUnderPointer)
            wheelPinch *= Pointer.Pinch;
        if (wheelPinch == 1)
        {
            CheckScaleRebound();
            return;
        }
        var step = MathF.Abs(wheelPinch - 1) < NearEnough ? wheelPinch : MathF.Pow(wheelPinch, MathF.Min(1, WheelSpeed * seconds));
        wheelPinch /= step;
        Zoom(step, usualScale);
    }

    void Zoom(float spread, (float Min, float Max) range)
    {
        CurrentCameraScale = Math.Clamp(CurrentCameraScale / spread, range.Min, range.Max);
        Boundary();
    }

    sealed record Glide(Vector2 From, float FromScale, Vector2 To, float ToScale)
    {
        public float Time { get; set; }
    }
}

/// <summary>Hides its object when it has come near another one, or that one is gone.</summary>
[NotUsed]
public sealed class DistanceWatcher : Component
{
    public Node? reference { get; set; }

    protected override void OnUpdate(float seconds)
    {
        if (!reference.Alive() || Vector3.DistanceSquared(reference.WorldPosition, Node.WorldPosition) < 2)
            Node.Active = false;
    }
}

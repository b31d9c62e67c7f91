/*
 * Moves its object and a camera along two lists of markers in fixed time steps. SetData stores a
 * parsed path and calls Reset, which starts the first action and the first camera move; from then
 * on OnUpdate cuts the frame's time into steps and Step advances both lists, each with its own
 * index and clock. Start gives an action its immediate effect, while IsThrough and Glide carry on
 * what takes time and tell when to go on. An Init marker of the camera holds the walker until its
 * glide is over.
 */
using System.Numerics;
using static Dwellory.DecorationStoryActionType;

namespace Dwellory;

/// <summary>Lets its object follow a path of markers, and the camera another one beside it.</summary>
[NotUsed]
public sealed class DecorationStoryExecutorComponent : Component
{
    const float StepSeconds = 0.02f, Arrived = 0.001f;

    DecorationCameraConfig? cameraConfig;
    Camera? camera;
    Action? callback;
    Vector3 areaBaseAnchor;
    DecorationWalkDirection direction = DecorationWalkDirection.Down;
    (Vector2 Position, float Size) cameraStart;
    (string? Name, bool Loops) beforeCheer;
    int index, cameraIndex;
    float unspent, actionTime, cameraTime;
    bool finished, inCameraPrepare, inInsert;

    public Node? PathRoot { get; set; }
    public Figure? Skeleton { get; set; }

    /// <summary>World units a second.</summary>
    public float Speed { get; set; } = 1;

    public UIWorldSceneNPCDialogController? Dialog { get; set; }
    public Node? TalkTip => Node.Find("TalkTip");
    public DecorationStoryData? Data { get; private set; }

    static DecorationManager Map => GameMain.App.DecorationMgr;

    /// <summary>
    /// Null without data or once the index is past the end of the list; that null is the sign that
    /// the walker's path is through.
    /// </summary>
    DecorationStoryAction? CurrentAction => Data?.actionList.ElementAtOrDefault(index);
    /// <summary>
    /// Null without a camera too: its path then counts as through, and the code that uses this
    /// action may rely on camera being set.
    /// </summary>
    DecorationStoryCameraAction? CameraAction => camera is null ? null : Data?.cameraActionList.ElementAtOrDefault(cameraIndex);
    Vector2 Position => Node.WorldPosition.AsVector2();

    protected override void OnCreated()
    {
        if (PathRoot is not null)
            SetDataByPathRoot(PathRoot);
    }

    public static DecorationStoryData ParsePath(Node pathRoot) => new(
        pathRoot.Get<DecorationStoryActionPath>() ?? new(),
        Markers<DecorationStoryAction>(pathRoot.Find("NpcPath"), static (action, at) => action.Position = at),
        Markers<DecorationStoryCameraAction>(pathRoot.Find("CameraPath"), static (action, at) => action.Position = at));

    /// <summary>Follows a path that lies three levels below the map's content.</summary>
    public void SetDataByPathRoot(Node pathRoot)
    {
        var data = ParsePath(pathRoot);
        // Hands on the callback already held, so it outlives the change of path. If the area or
        // its anchor isn't found, the anchor is zero.
        SetData(pathRoot.Parent?.Parent?.Parent?.Find($"Areas/{data.path.AreaId}"), data, Map.GetCamera(), callback);
    }

    /// <param name="callback">Runs once, when both paths are through.</param>
    public void SetData(Node? areaRoot, DecorationStoryData data, Camera? camera, Action? callback)
    {
        areaBaseAnchor = areaRoot?.Find("BaseAnchor")?.WorldPosition ?? default;
        (Data, this.camera, this.callback, cameraConfig) = (data, camera, callback, Map.GetCameraConfig());
        // Comes last, since Reset already places the walker by the new data and anchor.
        Reset();
    }

    public void Reset()
    {
        (finished, index, actionTime, cameraIndex, cameraTime) = (false, 0, 0, 0, 0);
        // The walker jumps to its first marker, whatever that marker's type is, and doesn't walk
        // there from where it stood.
        if (CurrentAction is { } first)
            Place(first.Position.AsVector2());
        CheckActionStart();
        StartCameraAction();
    }

    /// <summary>Does at once all that the walker has left to do.</summary>
    public void QuickEnd()
    {
        // Begins with the action under way, so a walk half done ends on its marker. The callback
        // isn't run here: a later Step finds no action and ends the round once the camera is
        // through as well.
        for (; CurrentAction is { } action; index++)
            Start(action, isQuick: true);
    }

    public void NextAction()
    {
        (index, actionTime) = (index + 1, 0);
        CheckActionStart();
    }

    /// <summary>False when no action is left.</summary>
    public bool CheckActionStart()
    {
        if (CurrentAction is not { } action)
            return false;
        Start(action, isQuick: false);
        return true;
    }

    public void NextCameraAction()
    {
        (cameraIndex, cameraTime) = (cameraIndex + 1, 0);
        StartCameraAction();
    }

    /// <summary>Holds the path for a cheer; with a duration below 0 until <see cref="ExitInsertAnimation"/>.</summary>
    public void InsertHappyAnimation(string animationName, float duration)
    {
        if (Skeleton is null)
            return;
        // A second cheer during the first must not store the first one's clip as the one to return
        // to.
        if (!inInsert)
            beforeCheer = (Skeleton.Current, Skeleton.IsLooping);
        Play($"{direction}_{animationName}", true);
        inInsert = true;
        if (duration >= 0)
            Tween.Later(duration, ExitInsertAnimation, ignoreTimeScale: true);
    }

    public void ExitInsertAnimation()
    {
        // Starting the current action again brings its clip back, while actionTime goes on from
        // where it was held. The stored clip is needed only when no action is left. Without a
        // cheer nothing happens.
        if (inInsert && !CheckActionStart() && beforeCheer.Name is { } clip)
            Play(clip, beforeCheer.Loops);
        inInsert = false;
    }

    public void OnFinished()
    {
        var waiting = callback;
        // Cleared before the call, so that a callback which sets a new path keeps the new
        // callback, and none runs twice.
        callback = null;
        waiting?.Invoke();
    }

    public void OnRemoved() => OnFinished();

    protected override void OnUpdate(float seconds)
    {
        // The rest is kept for the next frame: 0.05 seconds give two steps and leave about 0.01.
        // Time is used up even without data or after the end, so a new path doesn't start with a
        // burst of steps.
        for (unspent += seconds; unspent >= StepSeconds; unspent -= StepSeconds)
            if (Data is not null && !finished)
                Step(Data);
    }

    void Step(DecorationStoryData data)
    {
        if (inCameraPrepare && CameraAction is { } opening)
        {
            // When this glide is over the Init action is still the current one; the next step
            // passes it with a duration of 0.
            inCameraPrepare = !Glide(opening, cameraConfig?.MoveDuration ?? 1);
            return;
        }
        if (inInsert)
            return;
        // Taken before NextAction, so the round can end at the earliest one step after the last
        // action is through.
        var action = CurrentAction;
        if (action is not null && IsThrough(action))
            NextAction();
        if (CameraAction is { } move && Glide(move, move.Type == DecorationStoryCameraActionType.Init ? 0 : move.Duration))
            NextCameraAction();
        if (action is not null || CameraAction is not null)
            return;
        // Set before the callback, because a callback that sets a new path resets it to false.
        finished = !data.path.IsLoop;
        OnFinished();
        if (data.path.IsLoop)
            Reset();
        else
            DebugUtil.Log("Action Finished");
    }

    void Start(DecorationStoryAction action, bool isQuick)
    {
        var target = action.Position.AsVector2();
        // A type without a case has no effect here and only lets its Duration pass.
        switch (action.Type)
        {
            case Walk when isQuick:
                // Heads before it is placed: on the target no way is left, and the direction would
                // come out as Up.
                Head(target);
                Place(target);
                break;
            case Walk or Idle:
                Play($"{direction = action.Direction}_{action.Type}", true);
                break;
            case PlayDirectionAnimation:
                Play($"{direction = action.Direction}_{action.AnimationName}", action.IsLoop);
                break;
            case PlayAnimation:
                Play(action.AnimationName, action.IsLoop);
                break;
            case Build or BuildAll:
                DecorationNpcComponent.Build(action.BuildingPointId, action.BuildingId, action.Type == BuildAll);
                break;
            case PlayBuildingAnimation:
                Map.BuildingPlayAnimation(action.BuildingPointId, action.BuildingId, action.AnimationName);
                break;
            case PlayBuildingPointAnimation:
                Map.BuildingPointPlayAnimation(action.BuildingPointId, action.AnimationName);
                break;
            case ShowMaskLoading when !isQuick:
                UIRoot.Instance.ShowMaskLoading(action.Duration);
                break;
            case PlayUnlockNewRestaurantEffect when !isQuick:
                Map.PlayUnlockNewRestaurantEffect(action.Duration);
                break;
            case Fly:
                Place(target);
                break;
        }
    }

    /// <summary>Takes one step of an action.</summary>
    bool IsThrough(DecorationStoryAction action)
    {
        actionTime += StepSeconds;
        if (action.Type != Walk)
            return actionTime >= action.Duration;
        var target = action.Position.AsVector2();
        var left = Vector2.Distance(Position, target);
        Head(target);
        // With Speed 1 a step covers 0.02 units: 0.1 from the target the share is 0.2. The last
        // bit lands right on the target, which also avoids a division by zero.
        Place(left <= Speed * StepSeconds ? target : Vector2.Lerp(Position, target, Speed * StepSeconds / left));
        return Vector2.Distance(Position, target) < Arrived;
    }

    void Head(Vector2 target)
    {
        direction = WalkDirections.Of(target - Position);
        // Asked at each step of a walk, so the clip is started only when it changes. A way of (1,
        // 1) has an angle of 45, which gives "RightUp_Walk".
        if (Skeleton?.Current != direction.WalkClip())
            Play(direction.WalkClip(), true);
    }

    void StartCameraAction()
    {
        if (CameraAction is not { } action)
            return;
        // Glide blends from this fixed start; blending from the camera's present place would bend
        // the curve.
        cameraStart = (camera!.Node.WorldPosition.AsVector2(), camera.Size);
        inCameraPrepare = action.Type == DecorationStoryCameraActionType.Init;
    }

    /// <summary>Takes one step of the camera's move; true when it has arrived.</summary>
    bool Glide(DecorationStoryCameraAction action, float duration)
    {
        cameraTime += StepSeconds;
        // A duration of 0 gives 1 at once and is never divided by. Without a config the move is
        // even: 0.5 of 2 seconds is a quarter of the way.
        var share = cameraTime >= duration ? 1 : cameraConfig?.curve.At(cameraTime / duration) ?? cameraTime / duration;
        if (action.Type != DecorationStoryCameraActionType.Size)
            camera!.Node.WorldPosition =
                new Vector3(Vector2.Lerp(cameraStart.Position, action.Position.AsVector2(), share), camera.Node.WorldZ);
        if (action.Type != DecorationStoryCameraActionType.Move)
            camera!.Size = float.Lerp(cameraStart.Size, action.Size, share);
        return cameraTime >= duration;
    }

    void Place(Vector2 position) =>
        Node.WorldPosition =
            DecorationPropertyComponent.ConvertBuildingPosition(Data!.path.AreaId, areaBaseAnchor, new Vector3(position, 0), 0);

    void Play(string clip, bool loop)
    {
        if (Skeleton?.Has(clip) == true)
            Skeleton.Play(clip, loop);
        else if (Skeleton is not null)
            Log.Error($"The walker '{Node.Name}' has no clip '{clip}'.");
    }

    static List<T> Markers<T>(Node? list, Action<T, Vector3> place) where T : Component, new() =>
    [
        .. (list?.Children ?? []).Select(marker =>
        {
            var action = marker.Get<T>() ?? new T();
            // Overwrites any position the action had. It is read once, so a marker moved later
            // counts only after the path is parsed again.
            place(action, marker.WorldPosition);
            return action;
        }),
    ];
}

/*
 * Chooses the clips a character shows and turns it. PlayAnimationWithCheck and
 * PlayAnimationWithAngle write the wish into state. A Figure starts its clip within
 * PlayAnimationWithCheck, while an Animator gets it in ApplyAnimation, at the next OnUpdate or at
 * once if forced. OnUpdate then turns step by step from startAngle to targetAngle, and Face shows
 * the result. A cheer stores the former animation in cachedState and brings it back by a timer,
 * unless PlayAnimationWithCheck was called for something else meanwhile. CheckInit has to find the
 * Figure or Animator before any of this.
 */
namespace Dwellory;

/// <summary>What a character shall show.</summary>
public sealed class AnimationState
{
    public string animationName { get; private set; } = "";
    public bool animationLoop { get; private set; }
    public float animationSpeed { get; private set; } = 1;
    public DecorationWalkDirection animationDirection { get; private set; } = DecorationWalkDirection.None;
    public bool animationUseAngle { get; private set; }
    public float animationAngle { get; private set; }

    public void SetState(
        string name, bool loop, float speed, DecorationWalkDirection direction, bool useAngle = false, float angle = 0) =>
        (animationName, animationLoop, animationSpeed, animationDirection, animationUseAngle, animationAngle) =
            (name, loop, speed, direction, useAngle, angle);

    /// <summary>
    /// Leaves out the angle: the copy has animationUseAngle false, so after an angled pose, whose
    /// direction is None, applying it starts no turn.
    /// </summary>
    public void SetState(AnimationState other) =>
        SetState(other.animationName, other.animationLoop, other.animationSpeed, other.animationDirection);
}

/// <summary>
/// How a character moves. A <see cref="Figure"/> has a clip for each direction, as "Down_Walk"; a character with an
/// <see cref="Animator"/> has one for each action and turns by itself.
/// </summary>
public sealed partial class DecorationNpcComponent
{
    const string UsualCheer = "Happy";
    const float UsualCheerSeconds = 2.1f;

    /// <summary>In which one pose passes into the next.</summary>
    const float GlideSeconds = 0.12f;

    /// <summary>What an animator figure holds, and in which clips.</summary>
    static readonly (string Prop, string[] Clips)[] props =
    [
        ("SaoBa", ["cleanop", "cleanloop", "cleaned"]),
        ("shouji_01",
        [
            "phoneop", "phoning", "phoned", "phone1", "callop", "calling", "called", "lookphone", "photo1",
            "photo2op", "photo2loop", "photo2ed", "phone1op", "phone1loop", "phone1ed", "phone2op", "phone2loop", "phone2ed",
        ]),
        ("xiangji", ["photo3op", "photo3loop1", "photo3", "photo3loop2", "photo3ed"]),
    ];

    readonly AnimationState state = new(), cachedState = new();
    Figure? figure;
    Animator? animator;
    DecorationWalkDirection direction;
    string? walkAnimationName;
    /// <summary>
    /// Degrees, clockwise from up. turnTime counts the seconds since the turn from startAngle
    /// began.
    /// </summary>
    float currentAngle, startAngle, targetAngle, turnTime;
    /// <summary>
    /// isStateNew means that an animator has yet to take up state; it stays false for a Figure.
    /// </summary>
    bool isStateNew, inHappy, initFinished;
    Tween? cheerEnd;

    [NotUsed]
    public static IReadOnlyDictionary<DecorationWalkDirection, float> DirectionToAngleDict { get; } =
        Enum.GetValues<DecorationWalkDirection>().Where(known => known < DecorationWalkDirection.Auto)
            .ToDictionary(known => known, WalkDirections.Angle);

    /// <summary>Degrees by which an animator figure leans in the picture.</summary>
    public float InitRotation { get; set; }

    /// <summary>Turns in a second.</summary>
    public float TurnRate { get; set; } = 10;

    public float CrossFadeTime { get; set; } = 0.2f;
    public float WalkSpeed { get; set; } = 1;
    /// <summary>
    /// Goes with HappyAnimationDurationList by index; BeHappy counts just as far as the shorter
    /// list reaches.
    /// </summary>
    public List<string> HappyAnimationNameList { get; } = [];
    public List<float> HappyAnimationDurationList { get; } = [];
    public float HappyAnimationDelayTime { get; set; } = 2;

    protected override void OnCreated() => CheckInit();

    public void CheckInit()
    {
        // Other methods call this too, as they may be used before OnCreated. The flag is set ahead
        // of BindStory, so a call coming back from there returns here.
        if (initFinished)
            return;
        (figure, animator, initFinished) = (Node.GetInTree<Figure>(), Node.GetInTree<Animator>(), true);
        if (Node.Parent?.Get<DecorationStoryComponent>() is { } story)
            BindStory(story);
        // A Figure decides alone whether there is a usual cheer; the animator is asked only
        // without one. With neither, the list stays empty and BeHappy and Greet do nothing.
        if (HappyAnimationNameList.Count == 0 && (figure?.Has("Down_" + UsualCheer) ?? animator?.Has(UsualCheer)) == true)
        {
            HappyAnimationNameList.Add(UsualCheer);
            HappyAnimationDurationList.Add(UsualCheerSeconds);
        }
    }

    /// <summary>Gives back the name before.</summary>
    public string? SetWalkAnimationName(string? name)
    {
        (name, walkAnimationName) = (walkAnimationName, name);
        // After the swap, name holds the former one.
        return name;
    }

    /// <summary>Plays a clip unless it plays already.</summary>
    /// <param name="forceApply">An animator figure neither waits for the next frame nor turns slowly.</param>
    public void PlayAnimationWithCheck(
        string animationName, bool loop, DecorationWalkDirection direction, float animationSpeed, bool forceApply)
    {
        CheckInit();
        // Any animation asked for here ends a cheer, so its timer won't bring back the older one.
        // Cheer sets the flag again after its own call.
        inHappy = false;
        // Auto stands for the direction taken last.
        var facing = direction == DecorationWalkDirection.Auto ? this.direction : direction;
        if (figure is not null)
        {
            // "Talk" facing Down becomes "Down_Talk". With None the name must already be the whole
            // clip name.
            if (direction != DecorationWalkDirection.None)
                animationName = $"{facing}_{animationName}";
            // Asking again for the clip the figure ends in doesn't start it over; just the speed
            // is set.
            if (figure.EndsIn.Clip != animationName)
                PlayAnimation(animationName, loop);
            figure.Speed = animationSpeed;
        }
        state.SetState(animationName, loop, animationSpeed, direction);
        ChangeState(forceApply, facing == DecorationWalkDirection.None ? currentAngle : facing.Angle());
    }

    /// <summary>For an animator figure: plays a clip and turns to an angle, clockwise from up.</summary>
    public void PlayAnimationWithAngle(string animationName, float angle, bool loop, float animationSpeed, bool forceApply)
    {
        CheckInit();
        state.SetState(animationName, loop, animationSpeed, DecorationWalkDirection.None, useAngle: true, angle);
        ChangeState(forceApply, angle);
    }

    public void PlayAnimation(string name, bool loop)
    {
        // An unknown clip is logged and the figure goes on with what it shows. Without a Figure
        // nothing happens here.
        if (figure?.Has(name) == true)
        {
            // From "Left_Walk" to "Down_Talk" the figure plays "Left_Halt" first, then
            // "Down_Talk"; clips that don't begin with "Left" use "Right_Halt". Passing into
            // another walk, or lacking the halt clip, it goes straight over.
            var halt = figure.IsWalking ? figure.Current!.StartsWith("Left") ? "Left_Halt" : "Right_Halt" : "";
            if (!figure.Has(halt) || name.EndsWith("_Walk"))
            {
                figure.Play(name, loop, fade: GlideSeconds);
                return;
            }
            // Who stops puts the feet together and turns round first.
            figure.Play(halt, loop: false, fade: GlideSeconds);
            figure.PlayNext(name, loop);
        }
        else if (figure is not null)
            Log.Error($"[{Node.Name}] PlayAnimationError: no clip '{name}'");
    }

    /// <summary>Cheers after a moment and then goes on with what it did.</summary>
    public void BeHappy(int index)
    {
        CheckInit();
        var count = Math.Min(HappyAnimationNameList.Count, HappyAnimationDurationList.Count);
        // A negative index means no cheer, and one beyond the lists falls back to the first: with
        // two cheers, 5 plays number 0.
        if (index >= 0 && count > 0)
            Tween.Later(HappyAnimationDelayTime, () => Cheer(index < count ? index : 0), ignoreTimeScale: true);
    }

    /// <summary>Cheers at once, and tells for how many seconds.</summary>
    public float Greet()
    {
        CheckInit();
        if (HappyAnimationNameList.Count == 0)
            return 0;
        Cheer(0);
        return HappyAnimationDurationList[0];
    }

    public void CacheNpcAnimation()
    {
        // For an animator the wish is copied, even if it waits for the next frame. For a Figure it
        // is the clip it ends in, with the present direction, which Cheer needs for the clip's
        // name.
        if (animator is not null)
            cachedState.SetState(state);
        else if (figure?.EndsIn is var (clip, loops))
            cachedState.SetState(clip ?? "", loops, figure.Speed, direction);
    }

    // A figure's clip has its direction in its name.
    public void ApplyCacheNpcAnimation() => PlayAnimationWithCheck(
        cachedState.animationName, cachedState.animationLoop,
        animator is null ? DecorationWalkDirection.None : cachedState.animationDirection, cachedState.animationSpeed, false);

    // A second cheer must not remember the first as what the character did before.
    void Cheer(int index)
    {
        if (!inHappy)
            CacheNpcAnimation();
        // The cheer keeps the former direction, and loops if the former animation did; the timer
        // below ends it.
        PlayAnimationWithCheck(HappyAnimationNameList[index], cachedState.animationLoop, cachedState.animationDirection, 1, false);
        // Has to follow the call above, which clears it.
        inHappy = true;
        // Otherwise the timer of an earlier cheer would cut this one short.
        cheerEnd?.Kill();
        cheerEnd = Tween.Later(HappyAnimationDurationList[index], () =>
        {
            if (inHappy)
                ApplyCacheNpcAnimation();
        }, ignoreTimeScale: true);
    }

    void Walk(DecorationWalkDirection heading, float angle)
    {
        CheckInit();
        // Remembered for later calls with Auto and for the cheer of a Figure.
        direction = heading;
        var (sideways, isUsual) = (heading.Sideways(angle), string.IsNullOrEmpty(walkAnimationName));
        var clip = figure is null ? isUsual ? "walk" : walkAnimationName!
            : isUsual ? sideways.WalkClip() : $"{sideways}_{walkAnimationName}";
        // None, because a Figure's clip has its direction in its name by now, and an animator
        // figure turns to the exact angle below.
        PlayAnimationWithCheck(clip, true, DecorationWalkDirection.None, WalkSpeed, false);
        if (figure is null)
            TurnTo(angle);
    }

    protected override void OnUpdate(float seconds)
    {
        if (isStateNew)
            ApplyAnimation();
        // Exact comparison works because the last step sets targetAngle itself, not a sum.
        if (currentAngle == targetAngle)
            return;
        turnTime += seconds;
        // Brings the difference into -180 to below 180. From 350 to 10 it is (-340 + 540) % 360 -
        // 180 = 20, so the figure turns 20 degrees on, not 340 back. A half turn gives -180.
        var shorterArc = ((targetAngle - startAngle) % 360 + 540) % 360 - 180;
        // A turn takes 1 / TurnRate seconds however wide it is: at 10, a tenth of a second.
        Face(turnTime * TurnRate >= 1 ? targetAngle : startAngle + shorterArc * turnTime * TurnRate);
    }

    void ChangeState(bool atOnce, float angle)
    {
        isStateNew = animator is not null;
        if (!isStateNew || !atOnce)
            return;
        ApplyAnimation();
        // Setting the target as well ends any turn that ApplyAnimation has just begun.
        Face(targetAngle = angle);
    }

    void ApplyAnimation()
    {
        isStateNew = false;
        // An angle goes before a direction. Auto stops a turn where it stands, and None lets a
        // running turn go on.
        if (state.animationUseAngle)
            TurnTo(state.animationAngle);
        else if (state.animationDirection == DecorationWalkDirection.Auto)
            TurnTo(currentAngle);
        else if (state.animationDirection != DecorationWalkDirection.None)
            TurnTo((direction = state.animationDirection).Angle());

        // A clip that plays already isn't started over, and the first one comes without a fade, as
        // there is no pose to pass from.
        if (animator!.Current != state.animationName)
            animator.Play(state.animationName, animator.Current is null ? 0 : CrossFadeTime);
        animator.Speed = state.animationSpeed;
        // Props are looked for beside the animator's node. Each is shown during its own clips and
        // hidden in others; a missing one is passed over.
        foreach (var (prop, clips) in props)
            animator.Node.Parent?.Find(prop)?.Active = clips.Contains(state.animationName);
    }

    void TurnTo(float angle)
    {
        // The same target again must not reset turnTime, or repeated calls while walking would
        // hold the turn at its start.
        if (angle != targetAngle)
            (startAngle, targetAngle, turnTime) = (currentAngle, angle, 0);
    }

    // A flat figure turns about its upright axis by showing its mirror image.
    void Face(float angle)
    {
        currentAngle = angle;
        if (animator?.Node is not { } body)
            return;
        // Brings the angle into 0 to below 360 first: -90 becomes 270 and looks left, while 0 and
        // 180 look right.
        var looksLeft = (angle % 360 + 360) % 360 > 180;
        body.Rotation = InitRotation;
        // The absolute value keeps the size and stops a second call from mirroring the image back.
        body.Scale = body.Scale with { X = MathF.Abs(body.Scale.X) * (looksLeft ? -1 : 1) };
    }
}

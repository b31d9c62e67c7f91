using System.Numerics;

namespace Dwellory;

/// <summary>A customer as one sees him: comes in at one side, stands at the seat and leaves at the other side.</summary>
public sealed class Avatar
{
    /// <summary>The figures look to the left: who walks to the right is mirrored. Only this edition has such figures.</summary>
    const int MirroringVersion = 2;

    const float AtSeat = 5;

    readonly CharacterAnimationController figure;
    readonly Vector3 standPos, walkInPos, walkOutPos;
    readonly float speed;
    readonly bool needFlipXWhenStand;
    bool isFlipXNow;

    public Avatar(Node seatNode, Node leftEntranceNode, Node rightEntranceNode, string avatarName, float speed, string actionName)
    {
        (AvatarName, AvatarJsonData, this.speed) = (avatarName, AvatarConfig.GetConfig(avatarName), speed);
        var isFromLeft = Stage.Random.NextSingle() < 0.5f;
        standPos = OnFloor(seatNode);
        walkInPos = OnFloor(isFromLeft ? leftEntranceNode : rightEntranceNode);
        walkOutPos = OnFloor(isFromLeft ? rightEntranceNode : leftEntranceNode);
        needFlipXWhenStand = standPos.X > walkInPos.X && Config.Common.GlobalConfig.GameVersion == MirroringVersion;

        var node = GameItemPool.Instance.GetAvatarClone(avatarName)
            ?? throw new InvalidOperationException($"There is no figure 'Character/{avatarName}'.");
        node.Active = true;
        node.Position = walkInPos;
        node.Scale = new Vector2(MathF.Abs(node.Scale.X), node.Scale.Y);
        figure = node.Get<CharacterAnimationController>()!;
        PlayAction(actionName, null, 0);
    }

    public string AvatarName { get; }
    public AvatarJsonData AvatarJsonData { get; }
    public string CurrentActionName { get; private set; } = "";
    public bool IsWalking { get; private set; }

    /// <summary>Carried for whoever asks; the clips play at their own speed.</summary>
    public float timeScale { get; private set; } = 1;

    Node Body => figure.Node;

    Vector3 OnFloor(Node place) => place.Position with { Y = -AvatarJsonData.HeadMarginHeight };

    public ActionConfig? GetAnimationConfig(string animName) => AvatarJsonData.JsonData.Find(action => action.AnimationId == animName);

    /// <summary>Starts an action; asking for the one that plays changes nothing. A walk goes to the seat or, from there, out.</summary>
    /// <param name="duration">Seconds until the callback comes; 0 for the end of the clip or of the way.</param>
    public void PlayAction(string actionName, Action? endCallback, float duration)
    {
        var name = actionName == "" ? AvatarActionConst.C_Stand : actionName;
        if (GetAnimationConfig(name) is not { } action)
        {
            DebugUtil.LogError($"The figure {AvatarName} has no action '{actionName}'");
            return;
        }
        if (name == CurrentActionName)
            return;
        if (name is not (AvatarActionConst.C_Walk or AvatarActionConst.C_HappyWalk or AvatarActionConst.C_AngryWalk))
            figure.Play(name, duration > 0 || action.Loop, endCallback, duration);
        else if (!IsWalking)
            Walk(name, action.Loop, endCallback);
        CurrentActionName = name;
    }

    void Walk(string name, bool loop, Action? arrived)
    {
        figure.Play(name, loop, null, 0);
        IsWalking = true;
        var isLeaving = MathF.Abs(Body.Position.X - standPos.X) < AtSeat;
        figure.WalkTo(isLeaving ? walkOutPos.X : standPos.X, speed, () =>
        {
            IsWalking = false;
            arrived?.Invoke();
        });
    }

    public void StandWithEmotion(string emotion, Action? cb)
    {
        var (action, duration) = emotion switch
        {
            EmotionConst.C_Angry => (AvatarActionConst.C_Angry, 0),
            EmotionConst.C_Happy => (AvatarActionConst.C_Happy, GameCommonConst.C_CustomerHappyDuration),
            EmotionConst.C_Upset => (AvatarActionConst.C_Upset, 0),
            _ => (AvatarActionConst.C_Stand, 0f),
        };
        PlayAction(action, cb, duration);
    }

    public void WalkInWithEmotion(string emotion, Action? cb) => PlayAction(WalkOf(emotion), cb, 0);
    public void WalkOutWithEmotion(string emotion, Action? cb) => PlayAction(WalkOf(emotion), cb, 0);

    static string WalkOf(string emotion) => emotion switch
    {
        EmotionConst.C_Angry => AvatarActionConst.C_AngryWalk,
        EmotionConst.C_Happy => AvatarActionConst.C_HappyWalk,
        _ => AvatarActionConst.C_Walk,
    };

    /// <summary>Everybody has a voice of their own: "hello", "happy" or "angry".</summary>
    public void Hum(string mood) => AudioManager.PlaySound($"sfx_guest_{AvatarName}_{mood}");

    public void RunStandAction()
    {
        PlayAction(AvatarActionConst.C_Stand, null, 0);
        timeScale = 1;
    }

    [NotUsed] public void SetTimeScale(float scale) => timeScale = scale;
    [NotUsed] public void OnAnimationChanged(string actionName) { }

    /// <summary>Turns the figure to where it walks.</summary>
    public void TryFlipX() => Flip(true);

    public void TryRevertFlipX() => Flip(false);

    void Flip(bool isFlipped)
    {
        if (!needFlipXWhenStand || isFlipXNow == isFlipped)
            return;
        isFlipXNow = isFlipped;
        Body.Scale *= new Vector2(-1, 1);
    }

    /// <summary>Comes up from behind the counter instead of walking in.</summary>
    public void ForceSetStandPosition()
    {
        Body.Position = standPos;
        var body = Body;
        Tween.Number(-160, 0, 0.35f, y => body.Pose = body.Pose with { Shift = new(0, y) }, body).With(Ease.BackOut)
            .Then(figure.PlaceHands);
    }

    [NotUsed]
    public void SetPosition(float x, float y, float z, bool local)
    {
        if (local)
            Body.Position = new Vector3(x, y, z);
        else
            Body.WorldPosition = new Vector3(x, y, z);
    }

    public Vector3 GetPosition(bool local) => local ? Body.Position : Body.WorldPosition;

    /// <summary>Gives the figure back to the pool.</summary>
    public void Hide() => Body.Active = false;

    public void Stop() => figure.Stop();
    public void Resume() => figure.Resume();
}

using System.Numerics;

namespace Dwellory;

/// <summary>The clips that all buildings have.</summary>
public static class BuildingAnimationDefine
{
    public const string NORMAL = "normal";
    public const string ON_TAP_ANIMATION = "Tap";
    public const string PREVIEW = "Choice";
    public const string BUILD_BUILDING_SUCCESS_ANIMATION = "confirm";
    public const string FIRST_BUILD_BUILDING_SUCCESS_ANIMATION = "first_confirm";
    public const string DISMANTLE = "dismantle";
}

/// <summary>How a building is shown and moves. Its object is made when it is first needed.</summary>
public sealed partial class DecorationBuilding
{
    const float PulseSeconds = 0.8f, PulseDepth = 0.2f;
    const float FadeSeconds = 3;
    const float CelebrationSeconds = 2;

    Tint? tint;
    bool isShowSelectEffect;

    /// <summary>None before the first show, and after the area's art was replaced.</summary>
    public Node? SceneObject { get => field.Alive() ? field : null; private set; }

    /// <summary>Where signs and effects hover.</summary>
    public Node? TipTransform => SceneObject?.Find("Tip");

    /// <summary>From where collected things fly.</summary>
    public Node? CollectTipTransform => SceneObject?.Find("CollectTip");

    /// <summary>Its art is on this computer.</summary>
    public bool HasArt => !IsActivityBuilding || BuildingPoint.Area.ActivityResourceLoaded;

    internal Figure? Figure => SceneObject?.GetInTree<Figure>();

    internal string TemplatePath
    {
        get
        {
            var area = BuildingPoint.Area;
            var folder = area.IsInitial ? IsActivityBuilding ? "_activity" : "" : area.ResourceLoaded ? "_extra" : "";
            return $"DecorationPackData/Building/{area.Id}{folder}/{Config.PrefabPathList.FirstOrDefault()}";
        }
    }

    Animator? Animator => SceneObject?.Get<Animator>();
    AttachComponent? Attached => SceneObject?.GetOrAdd<AttachComponent>();

    public void CreateSceneObject()
    {
        if (BuildingPoint.SceneObject is not { } place)
            DebugUtil.LogError("BuildingPoint [{0}] has no scene object: is it listed in two areas?", BuildingPoint.Id);
        else if (SceneObject?.Parent != place && MapNodes.Spawn(TemplatePath, place) is { } node)
            BindSceneObject(node);
    }

    public void BindSceneObject(Node sceneObject)
    {
        SceneObject = sceneObject;
        sceneObject.Name = Id.ToString();
        sceneObject.Active = false;
        tint = new Tint(sceneObject.GetAllInTree<Image>().Where(image => !DecorationPropertyComponent.KeepsColor(image.Node)));
        isShowSelectEffect = false;
        HomeNameSign.AddTo(sceneObject);
    }

    public void Show(bool fromLogin)
    {
        CreateSceneObject();
        SceneObject?.Active = true;
        if (fromLogin)
            PlayAnimation(BuildingAnimationDefine.NORMAL);
    }

    /// <summary>Takes it off the map. It comes back whole, however it has left.</summary>
    public void Hide()
    {
        if (SceneObject is not { } node)
            return;
        node.Active = false;
        node.Get<AttachComponent>()?.Clear();
        Animator?.Release();
        isShowSelectEffect = false;
        ResetColor();
        SetOpacity(1);
    }

    public void PreloadShowActivityBuilding()
    {
        if (SceneObject is null)
            CreateSceneObject();
    }

    // ---- clips

    /// <summary>Plays a clip of the building, or else of the figure in it. One that neither has is left out.</summary>
    public void PlayAnimation(string animationName)
    {
        if (Animator is { } animator && AnimationExist(animator, animationName))
            animator.Play(animationName);
        else if (Figure is { } figure && figure.Has(animationName))
            figure.Play(animationName, loop: false);
    }

    public static bool AnimationExist(Animator animator, string animationName) => animator.Has(animationName);

    public void PlayTabAnimation() => Jump(BuildingAnimationDefine.ON_TAP_ANIMATION);
    public void PlayPreviewAnimation() => Jump(BuildingAnimationDefine.PREVIEW);

    /// <param name="unlockBuilding">It is new: it lands with dust and sparkles, and the map holds still for that.</param>
    public void PlayConfirmAnimation(bool unlockBuilding)
    {
        const string First = BuildingAnimationDefine.FIRST_BUILD_BUILDING_SUCCESS_ANIMATION;
        const string Again = BuildingAnimationDefine.BUILD_BUILDING_SUCCESS_ANIMATION;
        if (!unlockBuilding)
        {
            Jump(Again);
            return;
        }
        if (Animator is not { } animator)
            return;
        animator.Trigger(animator.Has(First) ? First : Again);
        CheckPlayInnerSkeletonAnimation();
        AudioManager.PlaySound(DecorationSound.HOME_LAND);
        var size = BuildingPoint.Config.BuildEffectType switch { 2 => "Big", 1 => "normal", _ => "Small" };
        var map = BuildingPoint.Area.World.Map;
        map.PauseAll();
        var effect =
            MapNodes.PlayEffect("UI/UIWorld/Building_Particle_" + size, BuildingPoint.TipTransform!, CelebrationSeconds, map.ResumeAll);
        if (SceneObject?.Find("Foot") is not { } foot)
            return;
        foreach (var (name, ground) in ((string, string)[])[("Dust", ""), ("Splash", "Water")])
            if (effect?.FindDeep(name) is { } cloud)
            {
                cloud.Active = foot.Tag == ground;
                cloud.WorldPosition = foot.WorldPosition with { Z = cloud.WorldZ };
            }
    }

    /// <summary>Lets the building leave. The callback comes also when it is hidden before that is over.</summary>
    public void PlayDismantleAnimation(Action cb)
    {
        if (Attached is not { IsAwake: true } attached)
        {
            cb();
            return;
        }
        BindDismantleFinished(cb);
        if (Animator is not { } animator || !animator.Has(BuildingAnimationDefine.DISMANTLE))
        {
            FadeOut(FadeSeconds, attached.OnDismantleFinished);
            return;
        }
        CheckPlayInnerSkeletonAnimation();
        attached.Run(async () =>
        {
            await animator.Play(BuildingAnimationDefine.DISMANTLE);
            attached.OnDismantleFinished();
        });
    }

    /// <summary>Lets the figures in the building begin anew.</summary>
    public void CheckPlayInnerSkeletonAnimation()
    {
        foreach (var figure in SceneObject?.GetAllInTree<Figure>() ?? [])
            figure.Restart(figure.StartLoops);
    }

    void Jump(string clip)
    {
        if (Config.FeedbackTypeOnTap == TapFeedbackType.Jump)
            Animator?.Trigger(clip);
    }

    // ---- pulse and fade

    /// <summary>Starts or ends the slow pulse of a selected building.</summary>
    public void RefreshSelectEffect(bool isShow)
    {
        if (isShow == isShowSelectEffect)
            return;
        isShowSelectEffect = isShow;
        if (!isShow)
            return;
        PlayPreviewAnimation();
        var phase = 0f;
        BindUpdate(() =>
        {
            phase = (phase + Time.Delta / PulseSeconds) % 2;
            SetSelectedColor(isShowSelectEffect ? 1 - MathF.Abs(1 - phase) : 0);
            return isShowSelectEffect;
        });
    }

    /// <param name="percent">How far it is dimmed, from 0 to 1.</param>
    public void SetSelectedColor(float percent) => tint?.Set(1 - percent * PulseDepth);

    public void ResetColor() => SetSelectedColor(0);

    public void SetOpacity(float percent) => SceneObject?.Alpha = percent;

    public void FadeOut(float duration, Action? cb) => During(duration, share => SetOpacity(1 - share), cb);

    /// <summary>Buildings land or just stand there: none fades in.</summary>
    [NotUsed] public void FadeIn(float duration) { }

    /// <summary>Calls back when the building has been shown for so many seconds.</summary>
    [NotUsed] public void Delay(float duration, Action? cb) => During(duration, null, cb);

    void During(float duration, Action<float>? show, Action? end)
    {
        var elapsed = 0f;
        BindUpdate(() =>
        {
            elapsed += Time.Delta;
            var goesOn = elapsed < duration;
            if (goesOn)
                show?.Invoke(elapsed / duration);
            else
                end?.Invoke();
            return goesOn;
        });
    }

    public void BindUpdate(AttachUpdate cb) => Attached?.BindUpdate(cb);
    public void BindDismantleFinished(Action cb) => Attached?.BindDismantleFinished(cb);

    public Vector3 ConvertUIPosition() => MapNodes.ToUIPosition(SceneObject?.WorldPosition ?? default);
    public Vector3 CollectTipUIPosition() =>
        CollectTipTransform is { } tip ? MapNodes.ToUIPosition(tip.WorldPosition) : ConvertUIPosition();

    /// <summary>Called each frame for as long as it answers true.</summary>
    public delegate bool AttachUpdate();

    /// <summary>Steps a building's effects while its object shows.</summary>
    public sealed class AttachComponent : Component
    {
        readonly List<AttachUpdate> updates = [];
        Action? dismantled;

        public void BindUpdate(AttachUpdate cb) => updates.Add(cb);
        public void BindDismantleFinished(Action cb) => dismantled = cb;
        public void Clear() => updates.Clear();

        public void OnDismantleFinished()
        {
            var cb = dismantled;
            dismantled = null;
            cb?.Invoke();
        }

        protected override void OnDisabled() => OnDismantleFinished();

        // A callback may hide the building, which empties the list.
        protected override void OnUpdate(float seconds)
        {
            for (var i = updates.Count - 1; i >= 0; i--)
                if (i < updates.Count && updates[i] is var update && !update())
                    updates.Remove(update);
        }
    }
}

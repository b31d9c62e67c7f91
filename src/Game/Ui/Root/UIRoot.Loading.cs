namespace Dwellory;

/// <summary>The screens that cover a change: the curtains of the kitchen, the door to other homes, masks.</summary>
public sealed partial class UIRoot
{
    const float VisitLoadingMoves = 1.45f;

    Node? visitLoading;
    Node? maskLoading;
    Panel? mask;

    /// <summary>When the curtains or the door began to close over a home that is only left for a while; infinite when none does.</summary>
    internal double ClosingSince { get; set; } = double.PositiveInfinity;

    /// <summary>The player is on the way out: what begins at home now would be cut off before anybody has seen it.</summary>
    public bool IsLeavingHome => !double.IsPositiveInfinity(ClosingSince);

    /// <summary>Switches the mask loading off for a step that must show everything.</summary>
    public bool IgnoreMaskLoading { get; set; }

    // ---- curtains

    /// <summary>Draws the curtains, changes the scene behind them and opens them again.</summary>
    public void ShowCookingLoading(CurtainsLoadingParm parm, Action? closed, Action? opened)
    {
        GameMain.App?.StoryMgr?.AddStoryOccupy();
        ClosingSince = SceneFsm.IsAtHome && parm.m_NextSceneType != SceneType.Login ? Time.RealNow : double.PositiveInfinity;
        AddTouchBlock();
        ActiveCookingLoadingNode();
        if (ResourcesManager.Instance.LoadResource<Template>("UI/UILoading/Loading_cutains")?.Create(mUILoadingRoot) is { } curtains)
            curtains.GetOrAdd<CurtainsLoadingController>().Init(parm, closed, opened);
    }

    public void HideCookingLoading()
    {
        GameMain.App?.StoryMgr?.SubStoryOccupy();
        RemoveTouchBlock();
        mUILoadingRoot.Active = false;
        ClosingSince = double.PositiveInfinity;
    }

    public bool IsShowingCookingLoading() => mUILoadingRoot.ActiveInTree;

    public void ActiveCookingLoadingNode()
    {
        mUILoadingRoot.Active = true;
        visitLoading?.Active = false;
    }

    public void ShowParentNodeAndHideAllChildLoading() => ActiveCookingLoadingNode();

    // ---- the way to another home and back

    /// <summary>Covers the screen, lets the caller change the scene, and uncovers it.</summary>
    public void ShowVisitOrStealLoading(Action? appearEnd, Action? disappearEnd)
    {
        VisitLoadingAppear(() =>
        {
            appearEnd?.Invoke();
            Run(() => HideVisitOrStealLoading(disappearEnd));
        });
        Node.MoveToFront();
    }

    public void VisitLoadingAppear(Action? callback)
    {
        CreateVisitLoading();
        ClosingSince = SceneFsm.IsAtHome ? Time.RealNow : double.PositiveInfinity;
        ActiveVisitLoadingNode();
        PlayVisitLoading("UILoading_appear", "sfx_hedge_close");
        Tween.Later(VisitLoadingMoves, callback, ignoreTimeScale: true);
    }

    public void VisitLoadingDisappear(Action? callback)
    {
        PlayVisitLoading("UILoading_disappear", "sfx_hedge_open");
        Tween.Later(VisitLoadingMoves, () =>
        {
            mUILoadingRoot.Active = false;
            callback?.Invoke();
        }, ignoreTimeScale: true);
    }

    public async Task HideVisitOrStealLoading(Action? callback)
    {
        await Wait.Seconds(1);
        VisitLoadingDisappear(callback);
    }

    public void CreateVisitLoading() => visitLoading ??= SpawnHidden("UI/UILoading/UILoading", mUILoadingRoot);

    public void ActiveVisitLoadingNode()
    {
        mUILoadingRoot.Active = true;
        visitLoading?.Active = true;
    }

    void PlayVisitLoading(string clip, string sound)
    {
        visitLoading?.Get<Animator>("UI")?.Play(clip);
        AudioManager.PlaySound(sound);
    }

    // ---- masks

    public void CreateMaskLoading() => maskLoading ??= SpawnHidden("UI/UILoading/Loading_Mask", canvas);

    /// <summary>Covers the screen for some seconds, or until <see cref="HideMaskLoading"/> when the duration is 0.</summary>
    public void ShowMaskLoading(float duration)
    {
        if (!PlayMaskLoading("Loading_Mask_appear") || duration <= 0)
            return;
        Tween.Later(duration, HideMaskLoading, ignoreTimeScale: true);
    }

    public void HideMaskLoading() => PlayMaskLoading("Loading_Mask_disappear");

    bool PlayMaskLoading(string clip)
    {
        if (IgnoreMaskLoading || maskLoading is null)
            return false;
        maskLoading.Active = true;
        maskLoading.GetInTree<Animator>()?.Play(clip);
        return true;
    }

    public Color GetMaskColor() => CheckMask()?.Color ?? Color.Clear;

    public void SetMaskColor(Color color)
    {
        if (CheckMask() is { } cover)
            cover.Color = color;
    }

    public Panel? CheckMask()
    {
        if (mask.Alive() || GameMain.App?.ObjectPoolMgr?.SpawnSceneObject("UI/UILoading/CommonMask", canvas) is not { } node)
            return mask;
        return mask = node.GetInTree<Panel>();
    }

    static Node? SpawnHidden(string path, Node parent)
    {
        if (GameMain.App?.ObjectPoolMgr?.SpawnSceneObject(path, parent) is not { } node)
            return null;
        node.Active = false;
        return node;
    }
}

namespace Dwellory;

/// <summary>The card between the wheel and another player's home: a door for a visit, the cat for a steal.</summary>
public sealed class SpinVisitOrStealEffectController : Component
{
    const float LongestIntro = 3, UntilCovered = 1.7f, UntilLifted = 0.45f; // seconds

    bool isDue;

    protected override void OnCreated()
    {
        foreach (var call in (string[])["visit_mask_appear", "steal_mask_appear"])
            Node.Get<Animator>()?.OnEvent(this, call, () => isDue = true);
    }

    /// <summary>Shows whom the player will visit.</summary>
    public void SetTopPlayerInfo() => PlayerCard.ShowTopPlayer(this.Part("TopGroup"));

    public void ResetSpine() => Node.GetInTree<Figure>()?.Restart(loop: true);

    /// <summary>Plays the card, changes to the scene behind the hedge, and opens that scene's window.</summary>
    public void StartPlayEffect(SceneType scene)
    {
        isDue = false;
        UIRoot.Instance.ShowParentNodeAndHideAllChildLoading();
        Run(() => Travel(scene));
    }

    async Task Travel(SceneType scene)
    {
        var latest = Time.Now + LongestIntro;
        await Wait.Until(() => isDue || Time.Now >= latest);
        UIRoot.Instance.VisitLoadingAppear(null);
        Node.MoveToFront();
        await Wait.Seconds(UntilCovered);
        UISpinController.Shown?.Close();
        SceneFsm.mInstance.ChangeScene(scene);
        await Wait.Seconds(UntilLifted);
        Node.Get<Animator>()?.Trigger(scene == SceneType.Visit ? "Spin_door_disappear" : "Spin_Cat_disappear");
        UIRoot.Instance.VisitLoadingDisappear(() =>
        {
            SceneObjectPoolManager.Return(Node);
            if (SceneFsm.mInstance.GetCurrSceneType() != scene)
                return;
            if (scene == SceneType.Visit)
                GameMain.App.VisitMgr.DisplayVisitMainUI();
            else
                GameMain.App.StealMgr.ShowStealMainUI();
        });
    }
}

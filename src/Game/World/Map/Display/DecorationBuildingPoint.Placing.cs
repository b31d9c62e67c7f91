namespace Dwellory;

/// <summary>How a point's default building leaves when the first choice takes its place.</summary>
public static class BuildingReplaceDefaultAnimation
{
    public const int None = 0;
    public const int Broom = 1;

    /// <summary>With the little scene that the point's row names.</summary>
    public const int PlayStory = 2;

    /// <summary>With brooms; then the screen is covered while the buildings change.</summary>
    public const int DismantleAndBlankScreen = 3;
}

/// <summary>Placing a building: the records change at once, and the picture follows.</summary>
public sealed partial class DecorationBuildingPoint
{
    const float BlankSeconds = 1.5f;

    bool inAnimation;

    bool IsSeen => SceneObject is { ActiveInTree: true } && Area.ResourceLoaded && ShowsOwnHome;

    /// <summary>Lets a building stand here. It does not make it the player's.</summary>
    /// <param name="unlockBuilding">It was just bought or won, and arrives with more ado.</param>
    public void Build(int buildingId, bool unlockBuilding, Action? finishedCallBack)
    {
        var changed = StoreChoice(buildingId);
        Map.Run(async () =>
        {
            await Place(changed, unlockBuilding);
            finishedCallBack?.Invoke();
        });
    }

    /// <summary>
    /// Shows what <see cref="StoreChoice"/> has changed. It waits for the first point only; the others follow by themselves.
    /// </summary>
    internal async Task Place(List<DecorationBuildingPoint> changed, bool isNew)
    {
        await PlaceStoredChoice(isNew);
        foreach (var dependent in changed.Skip(1))
            _ = Map.Run(() => dependent.PlaceStoredChoice(isNew: false));
    }

    async Task PlaceStoredChoice(bool isNew)
    {
        await Wait.Until(() => !inAnimation);
        if (!IsSeen)
        {
            Area.MarkForRefresh();
            return;
        }
        if (FindShownBuilding() == CurrentBuilding)
            return;

        EndPreview();
        RefreshBuildSign(false);
        var leaving = CurrentBuilding == DefaultBuilding ? Config.ReplaceDefaultAnimation : BuildingReplaceDefaultAnimation.None;
        var isCovered = leaving == BuildingReplaceDefaultAnimation.DismantleAndBlankScreen;
        inAnimation = true;
        try
        {
            await CheckReplaceDefaultAnimation(leaving);
        }
        finally
        {
            inAnimation = false;
            if (isCovered)
                UIRoot.Instance.HideMaskLoading();
        }

        // The record may have changed again meanwhile: what it says now is what must stand.
        RefreshShow();
        if (IsSeen)
            CurrentBuilding?.PlayConfirmAnimation(isNew || isCovered);
    }

    /// <summary>Lets the default building leave, in one of the ways of <see cref="BuildingReplaceDefaultAnimation"/>.</summary>
    async Task CheckReplaceDefaultAnimation(int how)
    {
        switch (how)
        {
            case BuildingReplaceDefaultAnimation.Broom:
                await Sweep();
                break;
            case BuildingReplaceDefaultAnimation.DismantleAndBlankScreen:
                await Sweep();
                UIRoot.Instance.ShowMaskLoading(0);
                await Wait.RealSeconds(BlankSeconds);
                break;
            case BuildingReplaceDefaultAnimation.PlayStory:
                await HoldMapUntil(ended => Area.World.PlayStory(Config.StoryData, ended, quickEnd: false, playForever: false));
                break;
        }
    }

    async Task Sweep()
    {
        if (CurrentBuilding is not { } old)
            return;
        var brooms = BroomAnchors().Select(SpawnBroom).ToList();
        try
        {
            old.RefreshSelectEffect(false);
            old.Show(false);
            AudioManager.PlaySound(brooms.Count > 0 ? DecorationSound.HOME_SWEEP : DecorationSound.HOME_SINK);
            await HoldMapUntil(old.PlayDismantleAnimation);
        }
        finally
        {
            brooms.ForEach(SceneObjectPoolManager.Return);
        }
    }

    /// <summary>Pauses the map while something plays, until that calls back or the point is out of sight.</summary>
    async Task HoldMapUntil(Action<Action> play)
    {
        var isOver = false;
        Map.PauseAll();
        play(() => isOver = true);
        await Wait.Until(() => isOver || !IsSeen);
        Map.ResumeAll();
    }

    IEnumerable<Node> BroomAnchors()
    {
        for (var n = 0; SceneObject?.Find("BroomPoint" + n) is { } anchor; n++)
            yield return anchor;
    }

    static Node? SpawnBroom(Node anchor)
    {
        var broom = MapNodes.SpawnWidget<FollowTargetBase>("UI/UIWorld/Broom");
        broom?.FollowTarget(broom.Node, anchor);
        return broom?.Node;
    }
}

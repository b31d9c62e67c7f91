using System.Numerics;

namespace Dwellory;

/// <summary>Which building a point shows, and what hovers over it.</summary>
public sealed partial class DecorationBuildingPoint
{
    StorageCookBuildPoint? displayStorage;
    DecorationBuilding? previewBuilding;
    bool buildIsShow, inActivityPreview;

    public Node? SceneObject { get => field.Alive() ? field : null; private set; }

    /// <summary>What stands here in the home that is shown.</summary>
    public DecorationBuilding? CurrentBuilding { get; private set; }

    /// <summary>The build sign, once it has been shown.</summary>
    public UIWorldMainShowSelectButtonController? SelectButton { get; private set; }

    /// <summary>Where signs and bubbles hover.</summary>
    public Node? TipTransform => CurrentBuilding?.TipTransform ?? SceneObject?.Find("Tip") ?? SceneObject;

    /// <summary>Where the camera looks, if not at the point itself.</summary>
    public Node? FocusTipTransform => SceneObject?.Find("FocusTip");

    StorageCookBuildPoint DisplayStorage => displayStorage ?? Storage;

    bool ShowsOwnHome => DisplayStorage == Storage;

    public void BindSceneObject(Node sceneObject)
    {
        SceneObject = sceneObject;
        sceneObject.GetOrAdd<DecorationBuildingPointComponent>().buildPointId = Id;
        sceneObject.Active = false;
        BindModules();
    }

    /// <summary>Shows the point as a record has it, the player's own or a neighbour's.</summary>
    public void Show(StorageCookBuildPoint storage, bool fromLogin)
    {
        if (storage != displayStorage)
        {
            displayStorage = storage;
            foreach (var building in buildings.Values)
                building.BindDisplayStorage(UserDataMoudule.RequireStorageCookBuild(storage, building.Id)!);
        }
        if (SceneObject is not { } node)
            return;
        node.Active = Area.ResourceLoaded || !IsFriendTreeUpgrade || SceneFsm.IsAtHome;
        if (!Area.ResourceLoaded)
            return;
        ShowChoice(fromLogin);
        RefreshNotices();
        RefreshBuildSign(Area.World.ShowsBuildSigns);
    }

    public void RefreshShow() => Show(DisplayStorage, false);

    [NotUsed] public void Hide() => SceneObject?.Active = false;

    void ShowChoice(bool fromLogin)
    {
        CurrentBuilding?.Hide();
        CurrentBuilding = FindShownBuilding();
        buildIsShow = CurrentBuilding is not null && IsRevealed;
        if (buildIsShow && previewBuilding is null)
            CurrentBuilding!.Show(fromLogin && !IsSpecial);
        else
            previewBuilding?.Show(false);
        if (buildIsShow && IsFriendTree)
            Tree.RefreshFriendTreeCoins();
    }

    DecorationBuilding? FindShownBuilding()
    {
        var record = DisplayStorage;
        if (FindBuilding(record.BuildingId) is null && (record.BuildingId > 0 || Config.DefaultBuilding > 0))
        {
            DebugUtil.LogWarning(
                "BuildingPoint [{0}] not found Building [{1}], auto convert to default Building [{2}]",
                    Id, record.BuildingId, Config.DefaultBuilding);
            record.BuildingId = Config.DefaultBuilding;
        }
        if (FindBuilding(record.BuildingId) is not { } chosen)
            return null;
        if (!chosen.HasArt)
            return Choices.LastOrDefault(other => Config.ActivityNotDownload == 1 && !other.IsActivityBuilding && other.IsUnlock)
                ?? DefaultBuilding;

        var grown = FindGrown(chosen.Id) ?? chosen;
        // Away from home the levels are those of a neighbour: they must not get into the player's own record.
        if (SceneFsm.IsAtHome == ShowsOwnHome)
            record.BuildingId = grown.Id;
        return grown;
    }

    /// <param name="isShow">The player is choosing where to build: signs show and bubbles don't.</param>
    public void RefreshBuildSign(bool isShow)
    {
        if (inAnimation)
            return;
        if ((CandyNotice?.Node ?? FriendTreeNotice?.Node) is { } bubble)
        {
            bubble.Active = HasBubble && !isShow;
            return;
        }
        if (!isShow)
        {
            SelectButton?.Node.Active = false;
            return;
        }
        if (!Area.IsUnlock || !EnableDecorate || HasBuilding && !HasCanBuildingWithBuildingResource || TipTransform is not { } tip)
            return;
        if (SelectButton is null)
        {
            SelectButton =
                MapNodes.SpawnWidget<UIWorldMainShowSelectButtonController>(UIWorldMainShowSelectButtonController.Template);
            SelectButton?.BindBuildingPoint(this);
        }
        SelectButton?.Node.Active = true;
        SelectButton?.FollowTarget(tip);
    }

    public void RefreshSelectEffect(bool isShow) => (previewBuilding ?? CurrentBuilding)?.RefreshSelectEffect(isShow);

    public Vector3 ConvertTipUIPosition() => MapNodes.ToUIPosition(TipTransform?.WorldPosition ?? default);

    // ---- previews

    /// <summary>Shows another building in place of the current one, until <see cref="EndPreview"/>.</summary>
    /// <param name="checkDepend">The dependent points show what goes with it.</param>
    public void PreviewBuilding(DecorationBuilding building, bool showSelectEffect, bool checkDepend)
    {
        foreach (var (point, shown) in WithDependents(building.Id).Take(checkDepend ? int.MaxValue : 1))
            point.Preview(shown, showSelectEffect);
    }

    public void PreviewBuilding(int buildingId, bool showSelectEffect)
    {
        if (FindBuilding(buildingId) is { } building)
            PreviewBuilding(building, showSelectEffect, checkDepend: true);
    }

    void Preview(DecorationBuilding building, bool showSelectEffect)
    {
        if (!Area.ResourceLoaded || inAnimation)
            return;
        previewBuilding?.Hide();
        CurrentBuilding?.Hide();
        previewBuilding = building;
        building.Show(false);
        building.RefreshSelectEffect(showSelectEffect);
    }

    public void EndPreview()
    {
        if (previewBuilding is not { } previewed)
            return;
        previewBuilding = null;
        previewed.Hide();
        if (buildIsShow)
            CurrentBuilding!.Show(false);
        foreach (var dependent in Dependents)
            dependent.EndPreview();
    }

    /// <summary>Shows the point's building of a live event, if it has one.</summary>
    /// <param name="limit">The event's section; 0 for any.</param>
    public void EnterPreviewActivityState(EActivityType type, int limit)
    {
        var offered = buildings.Values.FirstOrDefault(building =>
            building.Config.OpenActivityType == (int)type && (limit == 0 || building.Config.OpenActivityLimit == limit));
        if (offered is null)
            return;
        inActivityPreview = true;
        PreviewBuilding(offered, showSelectEffect: false, checkDepend: true);
    }

    public void ExitPreviewActivityState()
    {
        if (inActivityPreview)
            EndPreview();
    }

    /// <summary>Makes the object of a chosen event building ahead. True when it has tiles, which wait for their atlas.</summary>
    public bool PreloadShowActivityBuilding()
    {
        if (FindBuilding(DisplayStorage.BuildingId) is not { IsActivityBuilding: true } building)
            return false;
        building.PreloadShowActivityBuilding();
        return building.SceneObject?.GetInTree<TileMapComponent>() is not null;
    }
}

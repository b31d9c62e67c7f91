namespace Dwellory;

/// <summary>An area's art: light while it waits for its download, and under clouds while it is locked.</summary>
public sealed partial class DecorationArea
{
    Node? oldSceneObject, loadingTip;
    UIAreaLoadingComponent? areaLoading;
    AreaCover? cover;
    bool refreshTilemapDirty, refreshDirty;

    public Node? SceneObject { get; private set; }

    /// <summary>Its full art is on this computer.</summary>
    public bool ResourceLoaded { get; private set; }

    /// <summary>So is the art of its event buildings.</summary>
    public bool ActivityResourceLoaded { get; private set; }

    /// <summary>Its full art comes with the program.</summary>
    public bool IsInitial => DecorationPropertyComponent.InitialArea.Contains(Id);

    internal string TemplatePath =>
        IsInitial || !ResourceLoaded ? $"DecorationPackData/Area/{Id}" : $"DecorationPackData/Building/{Id}_extra/{Id}_extra";

    /// <summary>Makes the art in the area's slot of the world map and gives each point its place in it.</summary>
    public void CreateSceneObject(Node parent)
    {
        SceneObject = MapNodes.Spawn(TemplatePath, parent) ?? parent.AddChild(Id.ToString());
        foreach (var point in points.Values)
            point.BindSceneObject(SceneObject.Part(point.Id.ToString()));
    }

    public void BindSceneObject(Node? loadingTip, Node? shadow, UIAreaLoadingComponent? areaLoading)
    {
        (this.loadingTip, this.areaLoading) = (loadingTip, areaLoading);
        cover = SceneObject?.Parent?.GetOrAdd<AreaCover>();
        cover?.Bind(shadow);
        Hide();
        areaLoading?.Hide();
    }

    /// <summary>Shows the area as a record has it, the player's own or a neighbour's.</summary>
    /// <param name="refreshTilemapDirty">It is drawn once more when its atlas comes.</param>
    public void Show(StorageCookWorldArea storage, bool fromLogin, bool refreshTilemapDirty)
    {
        var isOtherHome = storage != DisplayStorage;
        SceneObject?.Active = true;
        this.refreshTilemapDirty |= refreshTilemapDirty;
        DisplayStorage = storage;
        foreach (var point in points.Values)
            point.Show(UserDataMoudule.RequireStorageCookBuildPoint(storage, point.Id)!, fromLogin);

        if (ResourceLoaded || storage != Storage || loadingTip is null)
            areaLoading?.Hide();
        else
        {
            areaLoading?.Show();
            areaLoading?.FollowTarget(loadingTip);
        }
        if (isOtherHome)
            RefreshMask(true);
        RefreshState(null);
    }

    public void RefreshShow() => Show(DisplayStorage, false, true);

    /// <summary>Shows the area anew: now if the map is on the screen, else when it comes back.</summary>
    [NotUsed]
    public void RefreshShowForCache()
    {
        if (SceneFsm.mInstance.GetCurrSceneType() is SceneType.World or SceneType.Visit or SceneType.Steal)
            RefreshShow();
        else
            refreshTilemapDirty = refreshDirty = true;
    }

    internal void MarkForRefresh() => refreshDirty = true;

    /// <summary>Catches up with what has changed while the map was away. The tree and the candy maker may always have.</summary>
    public void CheckRefreshShow()
    {
        if (refreshDirty)
            RefreshShow();
        else
            foreach (var point in points.Values.Where(point => point.IsSpecial))
                point.RefreshShow();
        refreshDirty = false;
    }

    public void Hide() => SceneObject?.Active = false;

    /// <summary>It is open already, but the player has not heard yet that the area before it is finished.</summary>
    bool IsStillHidden => DisplayStorage == Storage && Dues.Of<AreaFinishedDue>().Any(due => World.AreaDict.GetValueOrDefault(due.AreaId)?.NextArea == this);

    /// <summary>Covers the area while it is locked or lacks its art.</summary>
    /// <param name="forceRefresh">At once, also if nothing has changed. Otherwise clouds that leave are seen leaving.</param>
    public void RefreshMask(bool forceRefresh) => cover?.Show(!IsDisplayUnlock || !ResourceLoaded || IsStillHidden, forceRefresh);

    /// <summary>
    /// Lifts the clouds for a visitor who digs here, also when only the light art is there. They return with the next showing.
    /// </summary>
    public void Uncover() => cover?.Show(false, true);

    public void RefreshBuildSign(bool isShow)
    {
        var isHidden = isShow && IsStillHidden;
        foreach (var point in points.Values)
            point.RefreshBuildSign(isShow && ResourceLoaded && !isHidden);
    }

    // ---- art that comes later

    /// <param name="replaceSceneObject">It has just been downloaded and takes the place of the light art.</param>
    public void SetAreaResourceLoaded(bool replaceSceneObject)
    {
        ResourceLoaded = true;
        areaLoading?.Hide();
        World.LoadStoryData(this);
        if (!replaceSceneObject)
            return;
        ActivityResourceLoaded = true;
        ReplaceSceneObject();
    }

    public void SetAreaResourceWaitDownload() => ResourceLoaded = false;

    /// <param name="refresh">It has just been downloaded: the event buildings take their places.</param>
    public void SetAreaActivityResourceLoaded(bool refresh)
    {
        ActivityResourceLoaded = true;
        for (var n = 0; $"HomeAtlas_{Id}_tp_{n}" is var atlas && AtlasConfigController.Instance.GetAtlasPath(atlas) is not null; n++)
            ResourcesManager.Instance.LoadSpriteAtlasVariant(atlas);
        if (!refresh)
            return;
        PreloadShowActivityBuilding();
        ApplyRefreshTilemapDirty();
    }

    public void SetAreaActivityResourceWaitDownload() => ActivityResourceLoaded = false;

    /// <summary>True when one of the chosen event buildings has tiles.</summary>
    public bool PreloadShowActivityBuilding() => points.Values.Count(point => point.PreloadShowActivityBuilding()) > 0;

    /// <summary>
    /// Swaps the light art for the full one. An object that is made has its sprites, so there is nothing to wait for.
    /// </summary>
    public void ReplaceSceneObject()
    {
        if (SceneObject?.Parent is not { } slot)
            return;
        oldSceneObject = SceneObject;
        CreateSceneObject(slot);
        ApplyRefreshTilemapDirty();
    }

    [NotUsed]
    public void OnAtlasLoaded(string atlasName)
    {
        var isOwn = atlasName.StartsWith($"HomeAtlas_{Id}_ii_tp") || atlasName.StartsWith($"HomeAtlas_{Id}_tp");
        if (isOwn && refreshTilemapDirty && SceneObject is not null)
            ApplyRefreshTilemapDirty();
    }

    public void ApplyRefreshTilemapDirty()
    {
        oldSceneObject?.DestroyNow();
        oldSceneObject = null;
        cover?.FindDarkParts();
        RefreshShow();
        RefreshTileMap();
        refreshTilemapDirty = false;
    }

    public void RefreshTileMap() => TileMapComponent.RefreshAllIn(SceneObject?.Parent);

    // ---- previews and notices

    public void EnterPreviewActivityState(EActivityType type, int limit)
    {
        if (ActivityResourceLoaded)
            foreach (var point in points.Values)
                point.EnterPreviewActivityState(type, limit);
    }

    public void ExitPreviewActivityState()
    {
        foreach (var point in points.Values)
            point.ExitPreviewActivityState();
    }

    /// <summary>Offers to download the area's art.</summary>
    /// <param name="completeCallBack">Runs after <paramref name="closeCallBack"/> if the art has come.</param>
    public void PopupDownloadResource(Action? closeCallBack, Action? completeCallBack, bool hasCloseButton) =>
        UIManager.Instance.OpenWindow<NoticeDownloadAreaController>()?.SetData(Id, closeCallBack, completeCallBack, hasCloseButton);

    /// <summary>Celebrates the finished area, and then looks at the next one.</summary>
    internal async Task TellFinished()
    {
        // The build may still wait for its tasks.
        RefreshState(null);
        if (UIManager.Instance.OpenWindow<NoticeOldAreaFinishedController>() is { } notice)
        {
            notice.SetData(Config, null);
            await Wait.Until(() => !notice.IsAlive);
        }
        if (!ResourceLoaded)
            await Wait.Answer<bool>(closed => PopupDownloadResource(() => closed(true), null, hasCloseButton: true));
        if (NextArea is not { } next)
            return;
        // The player shall see the clouds leave the next area, and they leave only when its art is here.
        World.PinchMap?.FocusActivityPosition(next.Id);
        if (!next.ResourceLoaded && DecorationManager.IsOnLocalNetwork)
            World.Map.DownloadAreaResource(next.Id, endProtect: true, showFailInfo: true);
    }
}

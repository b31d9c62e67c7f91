using System.Numerics;

namespace Dwellory;

/// <summary>The home map as a whole: its areas, its camera, and the touches on it.</summary>
public sealed partial class DecorationWorld(DecorationWorldConfig config, DecorationManager map)
{
    internal const string TemplatePath = "DecorationPackData/World/WorldMap";
    internal const string ContentPath = "MapLayer/Viewport/Content";

    const float UsualFocusScale = 0.72f;

    readonly OrderedDictionary<int, DecorationArea> areas = [];
    MapTouch? touch;
    Tint? ground;

    public int Id => GetConfig.WorldId;
    public DecorationWorldConfig GetConfig { get; } = config;

    /// <summary>The player's own record, whichever home is shown.</summary>
    public StorageCookWorld Storage { get; private set; } = new();

    /// <summary>The record of the home that is shown.</summary>
    public StorageCookWorld DisplayStorage { get => field ?? Storage; private set; }

    public IReadOnlyDictionary<int, DecorationArea> AreaDict => areas;

    /// <summary>None until the map is loaded.</summary>
    public Node? SceneObject { get; private set; }

    /// <summary>The map's camera; none until the map is loaded.</summary>
    public PinchMapComponent? PinchMap { get; private set; }

    /// <summary>None until the map is loaded.</summary>
    public Evening? Evening => Content?.GetOrAdd<Evening>();

    internal DecorationManager Map { get; } = map;

    internal bool ShowsBuildSigns { get; private set; }

    /// <summary>The object that holds ground, areas and characters.</summary>
    internal Node? Content => PinchMap?.Node;

    internal void Add(DecorationArea area) => areas[area.Id] = area;

    public void BindSceneObject(Node worldMap)
    {
        SceneObject = worldMap;
        var content = worldMap.Part(ContentPath);
        content.GetOrAdd<DepthSorted>();
        MapNodes.AddTaggedComponents(content);
        content.Part("StoryCenter").GetOrAdd<DecorationCameraConfig>();
        touch = content.GetOrAdd<MapTouch>();
        PinchMap = content.GetOrAdd<PinchMapComponent>();
        PinchMap.BindDecorationWorld(this);
        foreach (var area in areas.Values)
            LoadStoryData(area);
        worldMap.Active = false;
    }

    public void BindStorage(StorageCookWorld storage)
    {
        Storage = DisplayStorage = storage;
        foreach (var area in areas.Values)
            area.BindStorage(UserDataMoudule.RequireStorageCookWorldArea(storage, area.Id));
    }

    /// <summary>Shows the map as it was left.</summary>
    public void Show()
    {
        Appear();
        foreach (var area in areas.Values)
            area.CheckRefreshShow();
        CheckForeverStory(false);
    }

    /// <summary>Shows the home that a record describes, the player's own or a neighbour's.</summary>
    public void ShowWithRefresh(StorageCookWorld storage, bool fromLogin)
    {
        Appear();
        DisplayStorage = storage;
        ShowsBuildSigns &= storage == Storage;
        foreach (var area in areas.Values)
            area.Show(UserDataMoudule.RequireStorageCookWorldArea(storage, area.Id), fromLogin, false);
        CheckForeverStory(fromLogin);
    }

    void Appear()
    {
        SceneObject?.Active = true;
        UIRoot.Instance.ShowWorldUIRoot();
    }

    public void Hide()
    {
        UIRoot.Instance.HideWorldUIRoot();
        SceneObject?.Active = false;
    }

    /// <summary>Turns this frame's touches into taps and long presses.</summary>
    public void Update() => touch?.Step(Map);

    [NotUsed] public bool CheckTouchPosition() => touch?.IsNearStart ?? false;

    public void RefreshBuildSign(bool isShow)
    {
        ShowsBuildSigns = isShow;
        foreach (var area in areas.Values)
            area.RefreshBuildSign(isShow);
    }

    public void EnterPreviewActivityState(EActivityType type, int limit)
    {
        foreach (var area in areas.Values)
            area.EnterPreviewActivityState(type, limit);
    }

    public void ExitPreviewActivityState()
    {
        foreach (var area in areas.Values)
            area.ExitPreviewActivityState();
    }

    /// <summary>Greys the ground, or gives it its colours back.</summary>
    [NotUsed]
    public void RefreshMask(bool visible)
    {
        if (Content?.Find("Surface") is { } surface)
            (ground ??= new Tint(surface.GetAllInTree<Image>())).Set(visible ? 0.5f : 1);
    }

    [NotUsed]
    public void OnAtlasLoaded(string atlasName)
    {
        if (atlasName.StartsWith("HomeAtlas_Surface_ii_tp"))
            TileMapComponent.RefreshAllIn(Content?.Find("Surface"));
    }

    public Vector3 FindAreaBaseAnchor(int areaId) => DecorationPropertyComponent.FindBaseAnchor(Content, areaId);

    public DecorationCameraConfig? GetCameraConfig() => Content?.Get<DecorationCameraConfig>("StoryCenter");

    // ---- where the camera goes

    public void FocusPosition(Vector2 position, float scale, Action? callback)
    {
        if (PinchMap is null)
            callback?.Invoke();
        else
            PinchMap.FocusPosition(position, scale, callback);
    }

    /// <summary>Glides to a point and calls back when the camera rests.</summary>
    /// <param name="lift">How far above the middle of the screen the point comes to stand, in interface units.</param>
    public void FocusBuildingPoint(DecorationBuildingPoint point, Action? callback, float lift = 0)
    {
        var place = (point.FocusTipTransform ?? point.SceneObject)?.WorldPosition.AsVector2() ?? default;
        var scale = point.Config.FocusCameraScale > 0 ? point.Config.FocusCameraScale : UsualFocusScale;
        FocusPosition(place with { Y = place.Y - lift * scale / Screen.UnitsPerWorld }, scale, callback);
    }

    /// <summary>
    /// The same, after the download of the point's area if that is still to come. If the player declines, nothing is called.
    /// </summary>
    public void FocusBuildingPoint(int buildPointId, Action? callback)
    {
        if (Map.FindBuildingPoint(buildPointId) is not { } point)
        {
            DebugUtil.LogError("FocusBuildingPoint[" + buildPointId + "] error, not found BuildingPoint");
            callback?.Invoke();
        }
        else if (point.Area.ResourceLoaded)
            FocusBuildingPoint(point, callback);
        else
            point.Area.PopupDownloadResource(null, () => FocusBuildingPoint(point, callback), hasCloseButton: true);
    }

    /// <summary>A building whose fragments are complete and which the player has not been shown yet.</summary>
    public DecorationBuilding? CalculateRecommendBuilding() => Map.Buildings.Values
        .Where(building => !building.IsAlreadyFocus && !building.IsUnlock && building.CanBuildingWithBuildingResource())
        .MinBy(building => building.Id);

    public void FocusRecommendBuildingPoint()
    {
        if (GameMain.App.StoryMgr.HoldsCamera || GameMain.App.WorldGuideMgr.IsRunning ||
            CalculateRecommendBuilding() is not { } building)
            return;
        DebugUtil.Log("FocusRecommendBuilding: " + building.Id);
        FocusBuildingPoint(building.BuildingPoint, building.SetAlreadyFocus);
    }
}

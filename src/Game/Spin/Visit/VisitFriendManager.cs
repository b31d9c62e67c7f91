using System.Numerics;

namespace Dwellory;

/// <summary>Runs a visit: the other home, its dig points, three digs, the chests and the way back.</summary>
public sealed class VisitFriendManager
{
    const int GuideArea = 101;
    const float PointsApart = 0.1f; // seconds

    /// <summary>The corners between which a dig point may lie, in world units from the middle of the screen.</summary>
    static readonly Vector2 FreeLow = new(-5.5f, -2.1f), FreeHigh = new(5.5f, 1.1f);

    readonly List<RewardPointComponent> points = [];
    DecorationArea? focusArea;

    static VisitFriendMoudule Module => VisitFriendMoudule.Instance;
    static UIVisitFriendController? Window => UIManager.Instance.GetOpenWindow<UIVisitFriendController>();

    public void EnterWorld()
    {
        var world = GuestWorld.Show(Module.Home!);
        focusArea = Module.IsGuided ? world.AreaDict.GetValueOrDefault(GuideArea) : ChooseArea(world);
        if (focusArea is null)
            return;
        foreach (var name in RandomDigPoints(focusArea.Id))
        {
            if (focusArea.SceneObject?.Find(name) is { } place)
                points.Add(RewardPointComponent.At(place, focusArea.SceneObject.Parent!));
            else
                Log.Error($"### DigPoint:{name} error ###");
        }
        focusArea.Uncover();
        world.PinchMap?.FocusVisitPosition(focusArea.Id);
        KeepPointsInView(world.PinchMap);
    }

    /// <summary>Moves the camera just so far that no pin stands under the window's cards or off the screen.</summary>
    void KeepPointsInView(PinchMapComponent? camera)
    {
        if (camera is null || points.Count == 0)
            return;
        var places = points.ConvertAll(static point => point.Node.WorldPosition.AsVector2());
        var (low, high) = (places.Aggregate(Vector2.Min), places.Aggregate(Vector2.Max));
        var needed = (high - low) / (FreeHigh - FreeLow);
        var scale = Math.Max(camera.CurrentCameraScale, Math.Max(needed.X, needed.Y));
        var at = GuestWorld.Map.GetCamera().Node.WorldPosition.AsVector2();
        at = Vector2.Min(Vector2.Max(at, high - FreeHigh * scale), low - FreeLow * scale);
        camera.FocusTargetPosition(new Vector3(at, 0), scale, check_boundary: true);
    }

    /// <summary>Any open area with room for three digs; when there is none, one with fewer points will do.</summary>
    static DecorationArea? ChooseArea(DecorationWorld world)
    {
        var open = world.AreaDict.Values.Where(
            static area => area.IsDisplayUnlock && area.Config.VisitDigPointsList.Count > 0).ToList();
        var roomy = open.FindAll(static area => area.Config.VisitDigPointsList.Count >= VisitFriendMoudule.MAX_DIG_AMOUNT);
        var from = roomy.Count > 0 ? roomy : open;
        return from.Count > 0 ? from[Stage.Random.Next(from.Count)] : null;
    }

    public static List<string> RandomDigPoints(int areaId)
    {
        var all = Config.Decoration.GetAreaDigPointsList(areaId) ?? [];
        return Module.IsShowAllDigPoint ? all : VisitRoll.DigPoints(all, Stage.Random);
    }

    public void DisplayVisitMainUI()
    {
        UIManager.Instance.OpenWindow<UIVisitFriendController>()?.SetAreaDownloadTips(focusArea?.ResourceLoaded ?? true);
        CheckIsVisitOver();
    }

    /// <summary>Shows the points that are not dug yet one after another, or hides them at once.</summary>
    public void ShowOrHideAllDigPoint(bool show)
    {
        foreach (var (k, point) in points.Where(static point => !point.IsDiged).Index())
            point.ShowOrHide(show, k * PointsApart);
        Window?.ShowHint(show);
    }

    /// <summary>Takes the next result; null after the third dig.</summary>
    public DigResult? DigOnce()
    {
        if (Module.DigCount >= VisitFriendMoudule.MAX_DIG_AMOUNT)
            return null;
        Module.DigOnce();
        ShowOrHideAllDigPoint(false);
        return Module.CurrDigResult;
    }

    /// <summary>The shovel has come to what lies there.</summary>
    public void DigOnceEnd()
    {
        if (Window is not { } window)
            return;
        window.RefreshShovelStatus();
        var found = Module.CurrDigResult!.m_RewardType;
        if (found == DigRewardType.BuildCoin)
            AudioManager.PlaySound("sfx_visit_get_coin1");
        window.Run(async () =>
        {
            if (found == DigRewardType.Chest)
                await window.ShowChest(isPerfect: false);
            else
                await Wait.RealSeconds(found == DigRewardType.BuildCoin ? 2 : 1);
            CheckIsVisitOver();
        });
    }

    /// <summary>Offers the next dig. After the last one, or when no point is left, the visit comes to its end.</summary>
    public void CheckIsVisitOver()
    {
        if (Module.DigCount < VisitFriendMoudule.MAX_DIG_AMOUNT && points.Exists(static point => !point.IsDiged))
            ShowOrHideAllDigPoint(true);
        else if (!Module.HasPerfectChest || Window is not { } window)
            ShowSettlementPanel();
        else
            window.Run(async () =>
            {
                Module.DigPerfectChest();
                await window.ShowChest(isPerfect: true);
                ShowSettlementPanel();
            });
    }

    public void ShowSettlementPanel() => UIManager.Instance.OpenWindow<UIVisitFriendSettlementPanelController>();

    /// <summary>Claims the finds. They are stored as soon as the server has agreed; when it hasn't, nobody is called.</summary>
    public void NotifyVisitResultToServer(Action callback) => Module.VisitSettlement(callback);

    public void ExitWorld()
    {
        if (!Module.IsGuided)
            GameNetConnection.Instance.RequestTopPlayer(-1);
        Module.ClearData();
        GuestWorld.Leave();
    }

    /// <summary>Takes the dig points off the map.</summary>
    public void Clean()
    {
        foreach (var point in points)
            point.OnRecycle();
        points.Clear();
        focusArea = null;
    }
}

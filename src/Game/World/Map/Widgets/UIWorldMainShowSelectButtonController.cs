using System.Numerics;

namespace Dwellory;

/// <summary>
/// The build sign over a point: the way into its choice of buildings. When no sign is in sight, the nearest one waits at
/// the edge of the screen and points the way.
/// </summary>
public sealed class UIWorldMainShowSelectButtonController : FollowTargetBase
{
    public const string Template = "UI/UIWorld/UIWorldMainShowSelectButton";

    /// <summary>A sign whose tip lies in this part of the screen can be seen and tapped.</summary>
    static readonly Area sight = new(30, 10, Screen.Width - 60, Screen.Height - 110);

    /// <summary>Its edge is clear of the counters, the hint and the way back.</summary>
    static readonly Area border = new(150, 90, Screen.Width - 190, Screen.Height - 190);

    DecorationBuildingPoint? point;
    Node badge = null!;

    /// <summary>From the border to the point; zero while the point is in sight.</summary>
    Vector2 WayOutOfSight =>
        sight.Contains(TipOnScreen)
            ? default
            : TipOnScreen - Vector2.Clamp(TipOnScreen, new(border.X, border.Y), new(border.Right, border.Top));

    Vector2 TipOnScreen => SceneRoot.Instance.mSceneCamera.WorldToScreen(point?.TipTransform?.WorldPosition ?? default);

    protected override void OnCreated()
    {
        _baseScale = 0.6f;
        badge = this.Part("Sign/Badge");
        this.Follow(Refresh);
        this.Bind("", OnBtnSelectBuildPoint);
        this.AllowGuide(OnBtnSelectBuildPoint);
    }

    protected override void OnLateUpdate(float seconds)
    {
        base.OnLateUpdate(seconds);
        var way = WayOutOfSight;
        if (way != Vector2.Zero && !IsNearest(way.Length()))
            way = Vector2.Zero;
        Node.WorldPosition -= new Vector3(way / Screen.UnitsPerWorld, 0);
        Node.Rotation = way == Vector2.Zero ? 0 : float.RadiansToDegrees(MathF.Atan2(way.X, -way.Y));
        badge.Rotation = -Node.Rotation;
    }

    bool IsNearest(float distance)
    {
        var widgets = Node.Parent!.Children;
        for (var i = 0; i < widgets.Count; i++)
            if (widgets[i].Get<UIWorldMainShowSelectButtonController>() is { IsAwake: true } other
                && other.WayOutOfSight.Length() < distance)
                return false;
        return true;
    }

    public override DecorationBuildingPoint? GetBuildingPoint() => point;

    public void BindBuildingPoint(DecorationBuildingPoint buildingPoint)
    {
        point = buildingPoint;
        Node.Active = false;
    }

    public void FollowTarget(Node target) => FollowTarget(Node, target);

    public void Refresh()
    {
        var key = point switch
        {
            { HasCanBuildingWithBuildingResource: true } => "&key.NEW",
            { HasBuilding: false } => "&key.!",
            _ => null,
        };
        if (key is not null)
            this.Part<LocalizeTextLabel>("Sign/Badge/DescriptionText").SetText(LocalizationManager.Instance.GetLocalizedString(key));
    }

    public void OnBtnSelectBuildPoint()
    {
        if (point is null || GameMain.App.DecorationMgr.IsBuilding)
            return;
        point.EnterDecorate(true, -1);
        GameMain.App.WorldGuideBIMgr.SendClickBuildTip(point.Id);
    }

    [NotUsed] public void OnRecycle() => SceneObjectPoolManager.Return(Node);
}

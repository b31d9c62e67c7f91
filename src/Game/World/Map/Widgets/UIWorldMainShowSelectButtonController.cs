namespace Dwellory;

/// <summary>The build sign over a point: the way into its choice of buildings.</summary>
public sealed class UIWorldMainShowSelectButtonController : FollowTargetBase
{
    public const string Template = "UI/UIWorld/UIWorldMainShowSelectButton";

    DecorationBuildingPoint? point;

    protected override void OnCreated()
    {
        _baseScale = 0.6f;
        this.Bind("", OnBtnSelectBuildPoint);
        this.AllowGuide(OnBtnSelectBuildPoint);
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

    public void OnRecycle() => SceneObjectPoolManager.Return(Node);
}

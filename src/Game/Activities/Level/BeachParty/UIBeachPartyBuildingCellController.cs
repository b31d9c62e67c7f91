/*
 * Shows one building in the state it was last given and turns taps into a preview or a claim.
 * SetData fills the cell once after spawning and goes through UpdateData, which later refreshes
 * call alone because only the state changes. Both buttons check the stored state and look the
 * building up on the map again before they act.
 */
namespace Dwellory;

/// <summary>One building of the beach party: a tap shows it on the map, its button claims it.</summary>
public sealed class UIBeachPartyBuildingCellController : Component
{
    public const string Template = "UI/UIBeachPartyActivity/BuildingCommodityCell";

    const string States = "Root/StateGroup/";

    /// <summary>
    /// Until SetData is called the cell stands for building 0 and is locked, so the claim button
    /// does nothing.
    /// </summary>
    BeachPartyBuildingCell m_BuildingCell = new(0, 0, BeachPartyBuildingStatus.Locked);

    public int CellId => m_BuildingCell.m_BuildingId;

    static DecorationManager Map => GameMain.App.DecorationMgr;

    public void SetData(BeachPartyBuildingCell cell)
    {
        // Has to come first: it stores the building on which CellId, and so the lookup below,
        // depends. A building without a row still shows its state, but its name, icon and price
        // are not written.
        UpdateData(cell);
        if (Map.FindBuilding(CellId)?.Config is not { } row)
        {
            Log.Error($"The beach party's building {CellId} has no row.");
            return;
        }
        this.Part<LocalizeTextLabel>("Root/BuildingNameText").SetText(LocalizationManager.Instance.GetLocalizedString(row.Name));
        this.Part<Image>("Root/PreviewButton/IconImage").Sprite = Icons.OfBuilding(row.BuildingIcon);
        this.Part<LocalizeTextLabel>("CollectionCell/Root/StateGroup/NormalState/QuantityText").SetText(cell.m_BuildingPrice);
    }

    public void UpdateData(BeachPartyBuildingCell cell)
    {
        m_BuildingCell = cell;
        this.Part(States + "GotTheBuildingState").Active = cell.m_BuildingState == BeachPartyBuildingStatus.Got;
        // The claim button and the glow share one condition, and the name gives way to them. A
        // locked building shows neither mark, only its name.
        this.Part(States + "ClaimState").Active =
            this.Part("Root/Glow").Active = cell.m_BuildingState == BeachPartyBuildingStatus.Current;
        this.Part("Root/BuildingNameText").Active = cell.m_BuildingState != BeachPartyBuildingStatus.Current;
    }

    protected override void OnCreated()
    {
        this.Bind("Root/PreviewButton", OnBtnPreview);
        this.Bind(States + "ClaimState/ClaimButton", OnBtnClaim);
    }

    void OnBtnPreview()
    {
        if (m_BuildingCell.m_BuildingState == BeachPartyBuildingStatus.Got
            || Map.FindBuilding(CellId) is not { BuildingPoint: var point } building)
            return;
        // A building on a locked point only brings a notice. If Require says no, the tap ends here
        // and the window stays open.
        if (!point.IsUnlocked)
            NoticeController.Tell("&key.UI_activity_beach_party_txt1");
        else if (ActivityArt.Require(point.Area))
        {
            Node.GetAbove<UIWindow>()?.Close();
            UIManager.Instance.OpenWindow<UIExitPreviewActivityStateController>()
                ?.SetData(EActivityType.OPS_EVENT_TYPE_BEACH_PARTY, point.Id, building.Id, null);
        }
    }

    void OnBtnClaim()
    {
        if (m_BuildingCell.m_BuildingState != BeachPartyBuildingStatus.Current
            || Map.FindBuilding(CellId) is not { BuildingPoint: var point } building || !ActivityArt.Require(point.Area))
            return;
        // Every condition is checked before the window closes, so a refused claim leaves it open.
        // What follows uses the local building and point, not the cell's state.
        Node.GetAbove<UIWindow>()?.Close();
        DIZE.SendHomeEvent(HomeActionType.HomeBuildingBuy, point.Area.Id, point.Id, building.Id, 0, "success");
        BeachPartyActivityModel.Instance.AwardBuilding(building.Id, isClaimed: true);
    }
}

/*
 * Lays out a section's buildings as a row of pooled cells over a progress bar, with a picture of
 * the beach as a second window. Opening the main window spawns the cells, lays them out and
 * scrolls to the current one. Refresh, registered through Follow, updates those cells in place,
 * and OnRecycle gives them back to the pool. The two windows replace each other: the preview
 * button closes the first and opens the second, whose close button leads back while the activity
 * is due.
 */
namespace Dwellory;

/// <summary>The section's buildings along the beach, and the currency earned so far.</summary>
public sealed class UIBeachPartyActivityMainUIController : LevelActivityWindow
{
    public const string Path = "UIBeachPartyActivity/UIBeachPartyActivityMainUI";

    const string List = Main + "InteractableGroup/BuildingsGroup/BuildingsScrollView";
    const string Content = List + "/Viewport/Content";
    const string Currency = "BeachPartyCurrencyNum/Root/";
    const float CellWidth = 250;

    /// <summary>
    /// The cells on screen, held by this window until ReturnCells. A building whose cell could not
    /// be spawned has no entry, so a cell is found by its CellId, not by its position.
    /// </summary>
    readonly List<UIBeachPartyBuildingCellController> m_BuildingCellList = [];
    EntryColumn sales = null!;

    protected override IActivity Activity => Model;

    static BeachPartyActivityModel Model => BeachPartyActivityModel.Instance;

    protected override void PrivateAwake()
    {
        base.PrivateAwake();
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.HideOther;
        this.Bind(Scene + "ShowButton", OnBtnPreview);
        this.Bind(PlayButton, OnBtnPlay);
        sales = this.Part<RestaurantActivityButtonListController>("LeftGroup/ActivityGroup");
        this.Follow(Refresh);
    }

    protected override void OnOpenWindow(object[] objs)
    {
        Model.GetActivityStorageData();
        // The order counts: the cells set the content's width, the layout applies it, and only
        // then does a normalized position between 0 and 1 point at the right place.
        CreateCells();
        Node.LayoutNow();
        this.Part<ScrollView>(List).NormalizedPosition = new(Math.Clamp(Model.GetCurrentBuildingCellOffsetInScrollview(), 0, 1), 0);
        BeachPartyActivityBuildingSaleModel.Instance.OpenActivityWindowWithCheck();
    }

    protected override void OnRecycle()
    {
        ReturnCells();
        sales.Clear();
    }

    void CreateCells()
    {
        // Gives back the cells of an earlier call first, so that no building is listed twice.
        ReturnCells();
        foreach (var building in Model.GetBuildingsStatus())
            if (GameMain.App.ObjectPoolMgr.SpawnSceneObject(UIBeachPartyBuildingCellController.Template,
                this.Part(Content + "/Cells")) is { } cell)
            {
                // A pooled node may still carry the component from its last use, which is then
                // taken over instead of added again.
                m_BuildingCellList.Add(cell.GetOrAdd<UIBeachPartyBuildingCellController>());
                m_BuildingCellList[^1].SetData(building);
            }
        // The bar begins at the first cell's edge and ends under the middle of the last one.
        var width = m_BuildingCellList.Count * CellWidth;
        var room = this.Part(List).WithRect().Width;
        // Never narrower than the view, even when a few cells would not fill it.
        this.Part(Content).WithRect().Width = Math.Max(width, room);
        var bar = this.Part(Content + "/ProgressGroup").WithRect();
        // Four cells give a width of 1000, so the bar is 875 wide and sits at -62.5. Without cells
        // the result would be -125, hence the floor of 0.
        bar.Width = Math.Max(0, width - CellWidth / 2);
        bar.AnchoredPosition = bar.AnchoredPosition with { X = -CellWidth / 4 };
    }

    void ReturnCells()
    {
        foreach (var cell in m_BuildingCellList)
            SceneObjectPoolManager.Return(cell.Node);
        m_BuildingCellList.Clear();
    }

    void Refresh()
    {
        var factor = UIActivityRestaurantMultipleTagController.FactorText(Model.GetCurrencyId());
        Write(Currency + "QuantityText", ActivityRestaurantModel.Instance.GetTotalCurrencyNum());
        this.Part(Currency + "MultipleTag").Active = factor != "";
        Write(Currency + "MultipleTag/Root/MulitpleText", factor);
        this.Part<Slider>(Content + "/ProgressGroup/ProgressBar").Value = Model.GetExpProgressValue();
        // Find gives null for a building without a cell, which is then skipped.
        foreach (var building in Model.GetBuildingsStatus())
            m_BuildingCellList.Find(cell => cell.CellId == building.m_BuildingId)?.UpdateData(building);
    }

    void OnBtnPreview()
    {
        Close();
        UIManager.Instance.OpenWindow<UIBeachPartyActivityStageShowNiticeController>();
    }

    void OnBtnPlay()
    {
        Close();
        ActivityRestaurantModel.Instance.OpenStartUI();
        Report(OpsEventAction.Play, $"{Model.SectionId}");
    }
}

/// <summary>A picture of the beach with the huts of all sections.</summary>
public sealed class UIBeachPartyActivityStageShowNiticeController : LevelActivityWindow
{
    public const string Path = "UIBeachPartyActivity/UIBeachPartyActivityStageShowNitice";

    protected override IActivity Activity => BeachPartyActivityModel.Instance;

    protected override void PrivateAwake()
    {
        base.PrivateAwake();
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.HideOther;
        Report(OpsEventAction.ViewReward, $"{BeachPartyActivityModel.Instance.SectionId}");
    }

    protected override void OnBtnClose()
    {
        Close();
        // Once the activity is no longer due, closing the picture leads nowhere.
        if (IsDue)
            UIManager.Instance.OpenWindow<UIBeachPartyActivityMainUIController>();
    }
}

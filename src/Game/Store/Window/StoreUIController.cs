/*
 * Builds and runs the store window with its two scroll views, of which ShowView lets one show at a
 * time. PrivateAwake finds the nodes, fills both views from the shop table and registers the
 * refresh methods; each opening then goes back to the short view and draws everything again. Cards
 * of both views share the same lists, so one refresh reaches both. The detail view gets a spawned
 * card for each row, while the short view mostly fills slots that its layout already holds.
 * Closing by the button only hides the window, and spawned nodes go back to the pool when it is
 * recycled.
 */
using System.Numerics;

namespace Dwellory;

/// <summary>The store: a short view of what is recommended, which unfolds into all goods. It is built once and only hidden.</summary>
public sealed class StoreUIController : UIWindow
{
    public const string Path = "UIStore/StoreUI";

    const string Recommended = "ScrollViewAbbreviation", Detail = "Scroll View";
    const string UpperRow = "/Viewport/Content/StoreUICommodityGroup", LowerRow = "/Viewport/Content/StoreUIBaseCommodityGroup";
    const string UnfoldCell = Recommended + LowerRow + "/StoreUIBaseCommodityAbbreviationCell";
    const float NarrowestCell = 172, Gap = 16, JumpSeconds = 0.5f;

    // Each list holds those of both views.
    readonly List<StoreUIDailyDealController> dailyDeals = [];
    readonly List<StoreUIDailySaleController> dailySales = [];
    readonly List<StoreUIBundleController> bundles = [];
    readonly List<StoreUIBaseCellController> baseCells = [];
    /// <summary>
    /// Only nodes made by Spawn are listed here, as OnRecycle gives them back. The slots of the
    /// short view belong to the layout and must stay out.
    /// </summary>
    readonly List<Node> pooled = [];

    ScrollView recommendView = null!, detailView = null!;
    Node specialGroup = null!, baseGroup = null!;
    /// <summary>
    /// Stays null if no recommended bundle found a slot; the daily sale then has nothing to hide.
    /// </summary>
    Node? lastRecommendedBundle;

    /// <summary>The icons of the store's own counters: rewards fly there while it is open.</summary>
    public Node? DiamondImageNode { get; private set; }

    public Node? SpinEnergyImageNode { get; private set; }

    /// <summary>From where it was opened last.</summary>
    public string BiData1 { get; private set; } = "";

    /// <param name="biExtraData">From where, for what is bought there.</param>
    public static StoreUIController? Open(StoreUIModel.BIIAPExtra? biExtraData)
    {
        // Without a new origin the former one stays. It is set before the window opens, and the
        // cells read it at the moment of a tap.
        if (biExtraData is not null)
            StoreUIModel.Instance.biExtraData = biExtraData;
        return UIManager.Instance.OpenWindow<StoreUIController>();
    }

    /// <summary>Opens the store for somebody who has too few diamonds.</summary>
    public static void OpenForDiamonds(StoreUIModel.BIIAPExtra biExtraData) => Open(biExtraData)?.SendBI("diamond");

    /// <summary>Reports that the store was opened, and from where.</summary>
    public void SendBI(string data1) => DIZE.SendGameEvent(GameEventType.GameEventShopOpen, BiData1 = data1);

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        DiamondImageNode = this.Part("TopGroup/DiamondNum/BgImage/DiamondImage");
        SpinEnergyImageNode = this.Part("TopGroup/EnergyNum/BgImage/DiamondImage");
        this.Counter("TopGroup/DiamondNum/BgImage", ConstDefine.RESOURCE_GEM_ID);
        this.Counter("TopGroup/EnergyNum/BgImage", ConstDefine.RESOURCE_SPIN_ENERGY_ID);
        (recommendView, detailView) = (this.Part<ScrollView>(Recommended), this.Part<ScrollView>(Detail));
        (specialGroup, baseGroup) = (this.Part(Detail + UpperRow), this.Part(Detail + LowerRow));
        this.Bind("CloseButton", OnCloseClicked);
        this.Bind(UnfoldCell, OnUnfoldClicked);
        this.Bind(UnfoldCell + "/BgImage/OpenUpButton", OnUnfoldClicked);

        // The rows need the views and groups found above. They are built before the animators are
        // collected, so that those inside the new cards are switched to real time as well.
        BuildUpperRows();
        BuildLowerRows();
        // The store opens over a paused level, too.
        foreach (var animator in Node.GetAllInTree<Animator>())
            animator.InRealTime = true;
        if (DeviceHelper.IsTablet)
            foreach (var (path, scale) in new[] { ("CloseButton", 0.8f), ("TopGroup", 0.8f), (Recommended, 0.85f), (Detail, 0.85f) })
                this.Part(path).SetScale(scale);
        this.Follow(RefreshDailySale);
        this.Follow(RefreshStoreCell);
        this.Follow(() => this.Part("TopGroup/NoAds").Active = !StoreUIModel.Instance.GetNoADSState());
    }

    void BuildUpperRows()
    {
        var recommended = this.Part(Recommended + UpperRow);
        dailyDeals.Add(Spawn<StoreUIDailyDealController>(StoreUIDailyDealController.Template, specialGroup));
        dailyDeals.Add(recommended.Part<StoreUIDailyDealController>("StoreUIDailyDealGroup"));
        dailySales.Add(Spawn<StoreUIDailySaleController>(StoreUIDailySaleController.Template, specialGroup));
        dailySales.Add(Spawn<StoreUIDailySaleController>(StoreUIDailySaleController.Template, recommended));
        // Puts the short view's sale card second in its row, where a new child would otherwise
        // stand last.
        dailySales[^1].Node.SiblingIndex = 1;

        var slots = HiddenSlots(recommended, "StoreUIBundlesGroup");
        foreach (var row in RowsOf(ProductType.Bundle))
        {
            // A row of the shop table without a bundle behind it gets no card in either view.
            if (FixedBundles.BundleOf(row) is not { } bundle)
                continue;
            Fill(Spawn<StoreUIBundleController>(StoreUIBundleController.Template, specialGroup));
            // Slots are handed out in table order. With two slots and three recommended rows, the
            // third shows in the detail view only, and lastRecommendedBundle ends as the second
            // slot.
            if (row.IsRecomended == 1 && slots.TryDequeue(out var slot))
                Fill((lastRecommendedBundle = slot).GetOrAdd<StoreUIBundleController>());

            void Fill(StoreUIBundleController group)
            {
                group.Node.Active = true;
                group.SetData(row, bundle);
                bundles.Add(group);
            }
        }
    }

    void BuildLowerRows()
    {
        var slots = HiddenSlots(this.Part(Recommended + LowerRow), "StoreUIBaseCommodityCell");
        // Spin energy comes before diamonds in both views, because this order also decides who
        // gets a slot.
        foreach (var row in RowsOf(ProductType.SpinEnergy).Concat(RowsOf(ProductType.Diamonds)))
        {
            Fill(Spawn<StoreUIBaseCellController>(StoreUIBaseCellController.Template, baseGroup));
            if (row.IsRecomended == 1 && slots.TryDequeue(out var slot))
                Fill(slot.GetOrAdd<StoreUIBaseCellController>());

            void Fill(StoreUIBaseCellController cell)
            {
                cell.Node.Active = true;
                // This first call gives the cell the row that RefreshData needs later. First pay
                // is left off until RefreshStoreCell passes the real state.
                cell.SetData(row, firstPayOpen: false, isOriginConfig: true, discountPrice: "");
                baseCells.Add(cell);
            }
        }
    }

    static List<ShopConfig> RowsOf(ProductType type) => Config.Common.ShopConfigs.FindAll(row => row.ProductType == (int)type);

    /// <summary>
    /// Hides all slots first, so that those left without a row stay hidden. Fill shows a slot again
    /// when it takes one.
    /// </summary>
    static Queue<Node> HiddenSlots(Node row, string name)
    {
        var slots = row.Numbered(name);
        slots.ForEach(static slot => slot.Active = false);
        return new(slots);
    }

    T Spawn<T>(string template, Node row) where T : Component, new()
    {
        // If the pool answers null, the card is created directly under the row. Both kinds are
        // listed, and the component is added only if the node lacks it.
        pooled.Add(GameMain.App.ObjectPoolMgr.SpawnSceneObject(template, row) ?? row.AddChild(template));
        return pooled[^1].GetOrAdd<T>();
    }

    protected override void OnOpenWindow(object[] objs)
    {
        // Hidden, it is kept over all scenes; open, it goes with its scene like any window.
        mClearExcept = false;
        News.Tell(); // some texts read otherwise in here
        RefreshStore();
        if (SDK.GetInstance().iapManager.OwesGoods)
            StoreUIModel.Instance.CheckVerifyUnfulfilledPayments();
    }

    /// <summary>Goes back to the short view.</summary>
    public void RefreshStore()
    {
        ShowView(recommendView);
        RefreshDailySale();
        RefreshStoreCell();
    }

    public void RefreshDailySale()
    {
        // Rows and slots are taken from the same joined list, so that each index means the same
        // deal in both lists given to the cards.
        var deals = StoreUIModel.WithRows(StoreUIModel.Daily.DailySaleData, Config.Common.ShopDailySaleConfigs);
        foreach (var group in dailyDeals)
            group.SetData(deals.ConvertAll(static deal => deal.Row), deals.ConvertAll(static deal => deal.Slot));
        OnJobUpdate();
    }

    /// <summary>Shows the time until the next deals.</summary>
    public void OnJobUpdate()
    {
        // Without a running job the cards show a time of zero.
        foreach (var group in dailyDeals)
            group.UpdateTime((long)(JobModule.Instance.GetJob(JobType.DailySale)?.RemainingTime ?? 0));
    }

    /// <summary>Lets a counter show what an event tells, without counting up to it.</summary>
    [NotUsed]
    public void OnCurrencyChanged(CurrencyChangeEvent change)
    {
        var icon = change.CurrencyId switch
        {
            ConstDefine.RESOURCE_GEM_ID => DiamondImageNode,
            ConstDefine.RESOURCE_SPIN_ENERGY_ID => SpinEnergyImageNode,
            _ => null,
        };
        icon?.GetAbove<ResourceCounter>()?.Show((int)change.CurrencyAmount);
    }

    /// <summary>While the daily sale is on, it takes the place of the last recommended bundle.</summary>
    public void RefreshDailySalePurchase()
    {
        // Sale is null while the activity is closed, and also if it is open without a
        // configuration. Both cases hide the sale cards and bring the bundle back.
        var sale = StoreDailySaleModel.Instance.IsActivityOpened() ? LiveConfig.StoreDailySale.GetFirstConfig() : null;
        var entries = StoreUIModel.WithRows(StoreUIModel.Daily.DailySalePurchaseData, Config.Common.ShopDailyBundleConfigs);
        lastRecommendedBundle?.Active = sale is null;
        foreach (var group in dailySales)
        {
            group.Node.Active = sale is not null;
            if (sale is not null)
                group.SetData(sale, entries.ConvertAll(static entry => entry.Row));
        }
    }

    /// <summary>
    /// The order matters at the end: RefreshDailySalePurchase shows or hides cards of the upper
    /// row, and AlignRows measures just the visible ones.
    /// </summary>
    public void RefreshStoreCell()
    {
        foreach (var bundle in bundles)
            bundle.RefreshData();
        foreach (var cell in baseCells)
            cell.RefreshData(FirstPayModel.Instance.IsRunning);
        RefreshDailySalePurchase();
        AlignRows();
    }

    /// <summary>Widens the detail view's packs, so that both of its rows end together.</summary>
    void AlignRows()
    {
        // Three upper cards 400 wide give 3 * (400 + 16) = 1248. Six packs below then get 1248 / 6
        // - 16 = 192 each; eight would get 140 and are held at 172, so the lower row runs longer.
        // Without packs the loop does not run, and nothing is divided by zero.
        var upper = specialGroup.Children.Where(static group => group.Active).Sum(static group => group.WithRect().Width + Gap);
        foreach (var rect in baseGroup.Children.Select(static cell => cell.WithRect()))
            rect.Size = rect.Size with { X = Math.Max(NarrowestCell, MathF.Floor(upper / baseGroup.Children.Count) - Gap) };
    }

    public void OnUnfoldClicked() => ShowView(detailView);

    /// <summary>
    /// Each change of view starts at the scroll origin, whatever place the view was left at.
    /// </summary>
    void ShowView(ScrollView view)
    {
        EndFlows();
        (recommendView.Node.Active, detailView.Node.Active) = (view == recommendView, view == detailView);
        view.NormalizedPosition = Vector2.Zero;
    }

    public void JumpToFirstPayBaseCell() => JumpToBaseCells();

    /// <summary>
    /// Each job type leads to the same place, the first of the packs.
    /// </summary>
    public void JumpToStoreSale(JobType jobType) => JumpToBaseCells();

    void JumpToBaseCells()
    {
        // Unfolding comes before Run because ShowView calls EndFlows, which must not come after
        // the start of this jump.
        OnUnfoldClicked();
        Run(async () =>
        {
            await Wait.RealSeconds(JumpSeconds);
            // With no packs the empty group itself is the target. Start and end are read after the
            // wait, so the scroll begins from where the view stands by then.
            var first = baseGroup.Children.FirstOrDefault() ?? baseGroup;
            var (from, to) = (detailView.NormalizedPosition.X, detailView.PlaceOf(first, 0));
            await Tween.Number(from, to, JumpSeconds, x => detailView.NormalizedPosition = new(x, 0), Node).InRealTime();
        });
    }

    void OnCloseClicked()
    {
        // Only visible animators that have this clip play it; the others are passed over.
        foreach (var animator in Node.GetAllInTree<Animator>(hidden: false))
            if (animator.Has("StoreUIDailyDealGroup_disappear"))
                animator.Play("StoreUIDailyDealGroup_disappear");
        CloseWindowWithinUIMgr(false);
        RewardVideoController.OfferAfterStore();
    }

    protected override void OnCloseWindow(bool destroy)
    {
        // Only hiding an open window goes on from here. Being destroyed, or closed while not open,
        // neither raises the count nor marks the window to be kept.
        if (destroy || !IsWindowOpened)
            return;
        mClearExcept = true;
        UserDataMoudule.Instance.StorageCook.OpenStoreTimesWithoutPayment++;
    }

    protected override void OnRecycle()
    {
        foreach (var node in pooled)
            SceneObjectPoolManager.Return(node);
    }
}

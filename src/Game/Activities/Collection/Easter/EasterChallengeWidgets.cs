/*
 * Draws the Easter activity's parts of the main screen and of its windows: the entry button, the
 * egg counter, the building cells, the progress bar and a reward cell. They keep no progress
 * themselves but ask EasterChallengeModel each time they are drawn. A tap on a building that is
 * not bought yet leads from its cell to the build panel, which takes over the purchase. The bar
 * can also show the state before that purchase, so that a window can animate the step.
 */
namespace Dwellory;

public sealed class EasterChallengeButtonController : CollectionButton
{
    public const string Template = "UI/UIEasterChallenge/UIEasterChallengeButton";

    static EasterChallengeModel Model => EasterChallengeModel.Instance;

    protected override ICollectionActivity Activity => Model;
    /// <summary>
    /// Lights up when the eggs suffice for at least one building that is not bought yet.
    /// </summary>
    protected override bool HasNews => Model.IsActivityOpened() && Model.CanBuyAnyBuilding();

    public override void Refresh()
    {
        base.Refresh();
        this.Part("Root/MultipleState").Active = Model.IsDoubleDrop();
    }

    protected override void OpenMain() => UIManager.Instance.OpenWindow<UIEasterChallengeMainUIController>();
}

public sealed class EasterCurrencyNumController : TokenCounter
{
    protected override IActivity Activity => EasterChallengeModel.Instance;
    /// <summary>
    /// Eggs are booked before they have flown to the counter, so those on their way are taken off.
    /// With 12 booked and 5 in the air it shows 7.
    /// </summary>
    protected override int Balance => EasterChallengeModel.Instance.GetEggAmount() - EasterChallengeModel.Instance.InTheAir;
}

/// <summary>A building of the main window with its price. A tap shows it on the map.</summary>
public sealed class BuildingCommodityCellController : Component
{
    ActivityBuildingCell? m_EasterBuildingCell;
    bool m_IsLocked;

    /// <param name="isLocked">It is not bought yet.</param>
    public void SetData(ActivityBuildingCell cell, bool isLocked)
    {
        (m_EasterBuildingCell, m_IsLocked) = (cell, isLocked);
        // Worked out only when SetData runs, so a change in eggs needs a new call. At a price of
        // 30, 30 eggs are enough and 29 are not.
        this.Part("StateGroup/AvailableState").Active = isLocked && EasterChallengeModel.Instance.IsEnoughBuyBuilding(cell);
        this.Part("PriceGroup").Active = isLocked;
        this.Part("StateGroup/GotTheBuildingState").Active = !isLocked;
        Describe(cell, Node, "BuildingNameText", "PriceGroup/QuantityText", "IconImage");
    }

    /// <summary>
    /// Shared with the build panel, whose nodes have other paths. Without a row for the building it
    /// logs an error and leaves the old name, price and icon in place.
    /// </summary>
    internal static void Describe(ActivityBuildingCell cell, Node root, string name, string price, string icon)
    {
        if (Config.Decoration.GetBuildingConfig(cell.m_BuildingId) is not { } row)
        {
            Log.Error($"The building {cell.m_BuildingId} has no row.");
            return;
        }
        root.Part<LocalizeTextLabel>(name).SetTerm(row.Name);
        root.Part<LocalizeTextLabel>(price).SetText(cell.m_BuildingPrice);
        root.Part<Image>(icon).Sprite = Icons.OfBuilding(row.BuildingIcon);
    }

    protected override void OnCreated() => this.Bind("", OnBtnClick);

    void OnBtnClick()
    {
        // All of this is checked before the main window closes, so a tap that can't lead to a
        // preview leaves the player where they were.
        if (!m_IsLocked || m_EasterBuildingCell is not { } cell || !UIEasterChallengeMainUIController.HasArt()
            || GameMain.App.DecorationMgr.FindBuilding(cell.m_BuildingId) is not { } building)
            return;
        UIManager.Instance.GetOpenWindow<UIEasterChallengeMainUIController>()?.Close();
        if (UIManager.Instance.OpenWindow<UIEasterChallengeBuildPanelController>() is not { } panel)
            return;
        panel.SetData(cell);
        CollectionPreviewWindow.Preview(building, panel, lift: 50);
    }
}

/// <summary>The share of the buildings that is bought, with the three gift boxes along it.</summary>
public sealed class ProgressGroupController : Component
{
    /// <summary>
    /// The number of GiftCell nodes in the layout. They count from 1, as m_Idx does.
    /// </summary>
    const int Boxes = 3;

    static EasterChallengeModel Model => EasterChallengeModel.Instance;

    Slider Bar => this.Part<Slider>("ProgressBar");

    public void Refresh() => Show(Model.GetBuildingCollectProgress(), stillClosed: null);

    /// <summary>As it was before the latest purchase.</summary>
    /// <param name="justOpened">The box that this purchase has opened.</param>
    public void VirtualRefresh(EasterGiftBox? justOpened = null) => Show(Model.GetVirtualBuildingCollectProgress(), justOpened);

    /// <summary>
    /// Starts from where the bar stands. With 4 of 10 buildings bought, VirtualRefresh has set 0.3
    /// and this moves it to 0.4 in one second. The boxes are not redrawn, so one that was held shut
    /// stays so.
    /// </summary>
    public Tween TweenRefresh(Action? callback) =>
        Tween.Number(Bar.Value, Model.GetBuildingCollectProgress(), 1, value => Bar.Value = value, Node).InRealTime()
            .Then(() => callback?.Invoke());

    protected override void OnCreated()
    {
        // Each turn of foreach has its own index for the lambda to keep. A for loop would share
        // one variable, and every box would answer as number 4.
        foreach (var index in Enumerable.Range(1, Boxes))
            this.Bind(PathOf(index), () => OnBtnGiftBox(index));
    }

    static string PathOf(int index) => $"GiftsGroup/GiftCell{index}/Root";

    void Show(float share, EasterGiftBox? stillClosed)
    {
        Bar.Value = share;
        for (var index = 1; index <= Boxes; index++)
        {
            // The model has already claimed the box when this is drawn. If box 2 was just opened,
            // 1 shows open while 2 and 3 show closed; with null no box is held back.
            var isOpened = Model.IsGotGiftBox(index) && index != stillClosed?.m_Idx;
            this.Part(PathOf(index) + "/StateGroup/OpenedState").Active = isOpened;
            this.Part(PathOf(index) + "/StateGroup/ClosedState").Active = !isOpened;
        }
    }

    void OnBtnGiftBox(int index)
    {
        // Only a closed box tells what is in it. One that the configuration lacks gives null, and
        // the tap does nothing.
        if (!Model.IsGotGiftBox(index) && Model.GetGiftBox(index) is { } box)
            UIManager.Instance.OpenWindow<GiftTipRewardController>()?.ShowRewards(box.m_Rewards, this.Part(PathOf(index)), 0, 0);
    }
}

public sealed class UIEasterChallengeGiftRewardCellController()
    : RewardView("NormalRewardCell", "QuantityGroup/QuantityText", AmountStyle.Plain)
{
    /// <summary>
    /// Fragments show as 1 whatever the amount; this touches the display only, as the model grants
    /// the box's own lines.
    /// </summary>
    public void SetData(int id, int amount) =>
        Show(new Proceeds(id, ConstDefine.IsFragment(id) ? 1 : amount));
}

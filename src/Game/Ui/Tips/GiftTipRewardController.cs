/*
 * Fills a bubble with one pooled cell for each reward and hangs it beside the tapped object.
 * ShowRewards swaps the old cells for new ones and then places the bubble; closing hands the cells
 * back to the pool. GiftTipRewardCellController draws the icon and amount of a single cell.
 */
namespace Dwellory;

/// <summary>Shows what lies in a gift box that is still closed.</summary>
public sealed class GiftTipRewardController : TipBubble
{
    public const string Path = "UIEasterChallenge/GiftTipReward";

    const string CellPath = "UI/UIEasterChallenge/GiftTipRewardTipCell";
    const string FragmentCellPath = "UI/UIEasterChallenge/GiftTipRewardTipFinalCell";

    readonly List<Node> cells = [];
    Node content = null!;

    protected override void PrivateAwake()
    {
        content = this.Part("Root/RewardsContent");
        Bind(this.Part("Root"), content);
    }

    /// <param name="rewards">Amounts by resource.</param>
    public void ShowRewards(IReadOnlyDictionary<int, int> rewards, Node node, int offsetX, int offsetY)
    {
        ReturnCells();
        foreach (var (id, amount) in rewards)
        {
            var path = ConstDefine.IsFragment(id) ? FragmentCellPath : CellPath;
            // A cell that can't be spawned is left out, and the other rewards still show.
            if (GameMain.App.ObjectPoolMgr.SpawnSceneObject(path, content) is not { } cell)
                continue;
            // A cell from the pool may already carry its controller from an earlier use.
            cell.GetOrAdd<GiftTipRewardCellController>().SetData(id, amount);
            cells.Add(cell);
        }
        // Comes last, since placing measures the bubble to keep it on screen, and its cells must
        // lie in it by then.
        PlaceAt(node, offsetX, offsetY);
    }

    protected override void OnCloseWindow(bool destroy) => ReturnCells();

    void ReturnCells()
    {
        foreach (var cell in cells)
            SceneObjectPoolManager.Return(cell);
        // Without this, the next call would return the same cells a second time.
        cells.Clear();
    }
}

/// <summary>One reward of a gift box. A fragment of a building shows as a surprise.</summary>
public sealed class GiftTipRewardCellController : Component
{
    public void SetData(int resourcesId, int amount)
    {
        // The fragment's cell keeps what its template shows, so neither icon nor amount gives it
        // away.
        if (ConstDefine.IsFragment(resourcesId))
            return;
        this.Part<Image>("IconImage").Sprite = Icons.OfResource(resourcesId);
        this.Part<LocalizeTextLabel>("QuantityText").SetText(RewardView.AmountText(new Proceeds(resourcesId, amount), AmountStyle.Plain));
    }
}

/*
 * Shows up to four daily deals and carries a tap on one through to its reward. The group hands
 * each cell a row and its record; the cell draws one of three states: taken, free or priced. A tap
 * goes through OnBuyClicked, which may ask first, to GetReward, which checks again and then grants
 * on the spot or asks the server. Both ways end in BuySuccess, which shows the goods.
 */
namespace Dwellory;

/// <summary>The day's deals, for diamonds or free, and the time until the next ones.</summary>
public sealed class StoreUIDailyDealController : Component
{
    public const string Template = "UI/UIStore/StoreUIDailyDealGroup";

    const string Cell = "BgImage/CommodityGroup/CommodityList/DailyDealCommodityCell";
    const string InfoButton = "BgImage/TopGroup/InformationButton";

    /// <summary>
    /// The four names are the layout's own, the first without a number. The list is built on first
    /// use and kept.
    /// </summary>
    List<StoreUIDailyDealCell> Cells =>
        field ??= [.. new[] { "", " (1)", " (2)", " (3)" }.Select(number => this.Part<StoreUIDailyDealCell>(Cell + number))];

    protected override void OnCreated() => this.Bind(InfoButton, OnInfoClicked);

    /// <param name="records">One for each row.</param>
    public void SetData(List<ShopDailySaleConfig> rows, List<StorageDailySale> records)
    {
        // Rows and records are read by the same index, so records must reach as far as the rows
        // that are drawn. Rows after the fourth are not shown.
        for (var i = 0; i < Cells.Count; i++)
        {
            Cells[i].Node.Active = i < rows.Count;
            if (i < rows.Count)
                Cells[i].SetData(rows[i], records[i]);
        }
    }

    /// <summary>Draws the deals that show once more.</summary>
    [NotUsed]
    public void RefreshData()
    {
        foreach (var cell in Cells.Where(static cell => cell.Node.Active))
            cell.Refresh();
    }

    /// <param name="seconds">Until the next deals.</param>
    public void UpdateTime(long seconds) =>
        this.Part<LocalizeTextLabel>("BgImage/CommodityGroup/TimerGroup/TimerText")
            .SetText(Utils.GetTimeString("%hh:%mm:%ss", (int)seconds));

    public void OnInfoClicked() => Explain(this.Part(InfoButton));

    /// <summary>
    /// Shared with the daily sale card, which passes its own node as the place for the bubble. If
    /// the window does not open, nothing is shown.
    /// </summary>
    internal static void Explain(Node at) => UIManager.Instance.OpenWindow<TipTextBubbleController>()
        ?.ShowTipMsg(LocalizationManager.Instance.GetLocalizedString("&key.UI_store_dailydeal_desc"), at, 0, -20);
}

/// <summary>One deal. The whole card is its button.</summary>
public sealed class StoreUIDailyDealCell() : RewardView("BgImage/GoodsImage/Icon", "BgImage/GoodsImage/NumberText", AmountStyle.Times)
{
    const float LongestWait = 30, CircleAfter = 0.5f;

    ShopDailySaleConfig config = null!;
    StorageDailySale data = null!;
    bool isClaiming;

    static UserDataMoudule Player => UserDataMoudule.Instance;

    /// <summary>
    /// The pattern also fails on null, so before SetData, and once the deal is taken, the answer is
    /// null and config is not touched.
    /// </summary>
    protected override void OnCreated() => this.Bind("BgImage", OnBuyClicked,
        () => data is { State: StoreUIModel.DealOpen } ? StoreUIModel.NoNeedOf(config) : null);

    public void SetData(ShopDailySaleConfig config, StorageDailySale data)
    {
        (this.config, this.data) = (config, data);
        Refresh();
    }

    public void Refresh()
    {
        // Taken goes before free: a taken deal with price 0 shows as collected. An open one shows
        // the free mark at a price of 0 or less, and its price otherwise.
        var (isTaken, isFree) = (data.State != StoreUIModel.DealOpen, config.Price <= 0);
        this.Part<LocalizeTextLabel>("BgImage/NameText").SetTerm(config.Name);
        this.Part("BgImage/GoodsImage").Active = !isTaken;
        this.Part("BgImage/PriceGroup").Active = !isTaken && !isFree;
        this.Part<LocalizeTextLabel>("BgImage/PriceGroup/PriceLayout/PriceText").SetText(config.Price);
        this.Part("BgImage/StateGroup").Active = isTaken || isFree;
        this.Part("BgImage/StateGroup/CollectedState").Active = isTaken;
        this.Part("BgImage/StateGroup/FreeState").Active = !isTaken && isFree;
        this.Part<LocalizeTextLabel>("BgImage/StateGroup/CollectedState/TakenText").SetTerm(
            PiecesOf(config) is null ? "&key.UI_store_deal_taken" : "&key.UI_store_deal_pieces_taken");
        // Only the first item of the content is pictured, and only if it differs from the one
        // shown. Empty content leaves the picture as it is.
        if (Proceeds.Parse(config.Content) is [var first, ..] && first != Proceed)
            Show(first);
    }

    public void OnBuyClicked()
    {
        // Row and slot are held locally, so that a later OK acts on the deal the question named,
        // even if SetData has given the cell another one since.
        var (row, slot) = (config, data);
        if (!IsOnOffer(slot))
            return;
        // Goods that belong to the server can't be claimed offline, so this is told before any
        // question.
        if (Proceeds.Parse(row.Content).Any(UserDataMoudule.BelongsToServer) && !APIManager.Instance.HasNetwork)
            NoticeController.TellNoNetwork();
        else if (row.Price <= 0 || Player.Gem < row.Price)
            GetReward(row, slot);
        else
            Questions.Tell(new NoticeUIData
            {
                DescString = QuestionOf(row),
                HasCloseButton = false,
                HasCancelButton = true,
                OKCallback = () => GetReward(row, slot),
            });
    }

    static string QuestionOf(ShopDailySaleConfig row)
    {
        var (texts, price) = (LocalizationManager.Instance, Utils.FormatNumber(row.Price));
        // The pattern matches only if PiecesOf answers a pair, so null falls through to the
        // general question.
        if (PiecesOf(row) is var (held, all))
            return texts.GetLocalizedStringWithFormats("&key.UI_store_pieces_confirm", price, $"{held}", $"{all}");
        var question = texts.GetLocalizedStringWithFormats("&key.UI_store_dailydeal_confirm", texts.GetLocalizedString(row.Name), price);
        // The list pattern wants exactly one item. If it is a boost still locked, a second line
        // names the level that unlocks it; a deal with several goods gets the plain question.
        return Proceeds.Parse(row.Content) is [{ m_ResourceId: var id }]
            && StoreUIModel.Instance.GetBoostConfig(id) is { } boost && !StoreUIModel.Instance.IsBoostUnlocked(id)
            ? question + "\n" + texts.GetLocalizedStringWithFormats("&key.UI_store_boost_later", LevelIds.NameOf(boost.UnlockLevel))
            : question;
    }

    /// <summary>How many pieces of a look the player has, and how many make it; null for a deal of other goods.</summary>
    static (int Held, int All)? PiecesOf(ShopDailySaleConfig row) =>
        Proceeds.Parse(row.Content) is [{ m_ResourceId: var id }] && ConstDefine.IsFragment(id) && Config.Common.GetFragementConfig(id) is { } pieces
            ? (Player.GetResourceAmount(id), pieces.UpperLimit) : null;

    /// <summary>
    /// A slot counts only while it is open, stands in the present day's list and no claim of this
    /// cell is under way. It is asked at the tap and again in GetReward.
    /// </summary>
    bool IsOnOffer(StorageDailySale slot) =>
        !isClaiming && slot.State == StoreUIModel.DealOpen && StoreUIModel.Daily.DailySaleData.Contains(slot);

    void GetReward(ShopDailySaleConfig row, StorageDailySale slot)
    {
        // The day may have ended while the question was open.
        if (!IsOnOffer(slot))
            NoticeController.Tell("&key.UI_offer_over");
        else if (Player.Gem < row.Price)
            NoticeController.Tell("&key.UI_notice_title_lack_diamond");
        else if (Proceeds.Parse(row.Content).Any(UserDataMoudule.BelongsToServer))
            AskServer(row);
        else
        {
            // The grant comes before the reward window, which only shows the content.
            DailyDealClaim.Today(row).Grant();
            BuySuccess(row);
        }
    }

    // Behind the overlay nothing else can be claimed, and the diamonds can't be spent elsewhere.
    void AskServer(ShopDailySaleConfig row)
    {
        isClaiming = true;
        WaitingManager.Instance.OpenWindow(LongestWait, CircleAfter);
        GameNetConnection.Instance.ClaimDailyDeal(DailyDealClaim.Today(row), isPaid =>
        {
            // The flag falls on either answer, or the cell would refuse each later tap.
            isClaiming = false;
            WaitingManager.Instance.CloseWindow();
            if (isPaid)
                BuySuccess(row);
            else
                NoticeController.Tell("&key.UI_cannot_connect_to_google_play");
        });
    }

    /// <summary>
    /// Opens the reward window and grants nothing itself, so call it only after the claim has gone
    /// through.
    /// </summary>
    static void BuySuccess(ShopDailySaleConfig row) => CommonGetRewardController.Open(Proceeds.Parse(row.Content));
}

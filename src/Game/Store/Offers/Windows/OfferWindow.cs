using System.Globalization;

namespace Dwellory;

/// <summary>
/// The window of every offer, made of the part "OfferDialog": a picture, the time left, and a card for each thing to buy.
/// </summary>
public abstract class OfferWindow : UIWindow
{
    List<OfferCard> cards = [];

    /// <summary>Runs when the window closes without a purchase: by its button, or with its deadline.</summary>
    public Action? CloseCallback { get; set; }

    /// <summary>Those beyond the template's cards don't show.</summary>
    protected abstract IEnumerable<Offer> Offers { get; }

    /// <summary>Null for an offer without an end.</summary>
    protected virtual string? TimeLeft => null;

    protected static StoreUIModel Store => StoreUIModel.Instance;

    protected static string PlayerLevel => UserDataMoudule.Instance.GetMaxUnlockLevelId().ToString();

    protected abstract void Buy(Offer offer);

    /// <summary>A price was tapped, whether or not the store can be reached.</summary>
    protected virtual void ReportClick(Offer offer) { }

    /// <summary>Shows a building of an offer on the map.</summary>
    protected virtual void Preview(int buildingId) { }

    protected override void PrivateAwake()
    {
        cards = [.. Node.Numbered("Root/Cards/Card").Select(static card => card.GetOrAdd<OfferCard>())];
        foreach (var card in cards)
        {
            this.Bind(card.BuyButton, () => OnBuyClicked(card.Offer));
            this.Bind(card.PreviewButton, () =>
            {
                if (card.Offer is { Goods.Buildings: [var building, ..] })
                    Preview(building);
            });
        }
        this.Bind("Root/CloseButton", OnClickClose);
        this.Follow(ShowCards);
    }

    /// <summary>Says why it goes, unless the player has just bought the last of it.</summary>
    protected override void Dismiss()
    {
        var isBought = Offers.ToList() is [_, ..] all && all.TrueForAll(static offer => offer.IsSoldOut);
        OnClickClose();
        if (!isBought)
            ActivityWindow.Tell("&key.UI_offer_over");
    }

    public void RefreshTime()
    {
        var left = TimeLeft;
        this.Part("Root/Timer").Active = left is not null;
        this.Part<LocalizeTextLabel>("Root/Timer/Background/TimerText").SetText(left);
        RefreshSpinRefillTime();
    }

    public void OnClickClose()
    {
        var next = CloseCallback;
        Close();
        next?.Invoke();
    }

    [NotUsed] public void Refresh() => ShowCards();

    protected virtual void ShowCards()
    {
        List<Offer> offers = [.. Offers];
        foreach (var (i, card) in cards.Index())
            card.Show(offers.ElementAtOrDefault(i));
        RefreshTime();
    }

    /// <summary>Starts the purchase of an activity's offer.</summary>
    protected static void Purchase(Offer offer, MonetizationIAPEventPlacement placement, string activityId) => Store.Purchase(
        offer.ShopItemId,
        new() { placement = placement, data1 = offer.Price.ToString(CultureInfo.InvariantCulture), data2 = activityId },
        offer.Goods);

    /// <summary>Whether the store can be reached. When not, the player is told.</summary>
    public static bool NeedNetwork()
    {
        if (!IServerClient.Current.HasNetwork)
            NoticeController.Tell("&key.UI_store_common_offlineerr_text");
        return IServerClient.Current.HasNetwork;
    }

    void OnBuyClicked(Offer? offer)
    {
        if (offer is not { IsSoldOut: false })
            return;
        ReportClick(offer);
        if (NeedNetwork())
            Buy(offer);
    }

    /// <summary>Beside the wheel, an offer also says when spin energy comes for nothing.</summary>
    public void RefreshSpinRefillTime()
    {
        if (Node.Find("Root/RefillText") is not { } line)
            return;
        var seconds = (int)(JobModule.Instance.GetJob(JobType.Spin)?.RemainingTime ?? 0);
        line.Active = seconds > 0;
        line.GetOrAdd<LocalizeTextLabel>().SetText(LocalizationManager.Instance.GetLocalizedStringWithFormats(
            "&key.UI_spin_noenergy_dec", Utils.GetTimeString("%mm:%ss", seconds), "1"));
    }
}

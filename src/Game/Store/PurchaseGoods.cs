using System.Text.Json.Serialization;

namespace Dwellory;

/// <summary>What a purchase brings. It is fixed when the purchase starts and kept with its record.</summary>
/// <param name="Lines">Granted by the store; all else is the owner's to read.</param>
public sealed record PurchaseGoods(List<Proceeds> Lines)
{
    public List<int> Buildings { get; init; } = [];
    public int Buff { get; init; }

    /// <summary>The buff as a line; null without one.</summary>
    [JsonIgnore]
    public Proceeds? BuffLine => ShellBuff.All.ElementAtOrDefault(Buff - 1) is { } buff ? new(buff.ResourceId, buff.Times) : null;

    /// <summary>
    /// When the purchase began, and how long its offer had still to go: none without an end. Whatever the purchase counts for goes
    /// by this, not by the day on which it arrives.
    /// </summary>
    public Countdown Began { get; init; }

    /// <summary>The activity or sale that offered it.</summary>
    public string Offer { get; init; } = "";

    /// <summary>The row of that offer.</summary>
    public int Row { get; init; }

    /// <summary>The promotions for which the purchase counts: those that ran when it began. None known in an older record.</summary>
    public List<Promotion>? Promotions { get; init; }

    /// <summary>They hold something that only an event has: a building, a buff or a token.</summary>
    [JsonIgnore]
    public bool AreOfEvent => Buildings.Count > 0 || Buff > 0 || Lines.Exists(IsOfEvent);

    /// <summary>The same goods with a time at which their purchase began: now, if they have none.</summary>
    public PurchaseGoods Begun() => Began.HasBegun ? this : this with { Began = new(Time.UtcMilliseconds) };

    /// <summary>The same goods with diamonds in place of what the player has no use for now.</summary>
    public PurchaseGoods Useful() => InDiamonds(UserDataMoudule.IdleOf);

    /// <summary>The same goods as they are granted: what only its event can use is kept while the clock says that this isn't on.</summary>
    public PurchaseGoods OnArrival()
    {
        var goods = InDiamonds(static _ => 0);
        List<Proceeds> kept = Began.Length == 0 ? [] : [.. goods.Lines.Append(goods.BuffLine).OfType<Proceeds>().Where(IsOfEvent)];
        return kept.Count == 0 || !EventGoodsDue.Keep(kept, Began)
            ? goods
            : goods with { Lines = goods.Lines.FindAll(static line => !IsOfEvent(line)), Buff = 0 };
    }

    static bool IsOfEvent(Proceeds line) =>
        Config.Common.GetResourceConfig(line.m_ResourceId)?.Kind is RewardType.ActivityCurrency or RewardType.BuffDelegate;

    /// <summary>A building that the player has already comes as diamonds, too.</summary>
    PurchaseGoods InDiamonds(Func<Proceeds, int> idleOf)
    {
        var lines = UserDataMoudule.InDiamonds(Lines.Append(BuffLine).OfType<Proceeds>(), idleOf);
        var hasBuff = BuffLine is { } buff && lines.Remove(buff);
        var open = Buildings.FindAll(GameMain.App.DecorationMgr.IsBuildingLock);
        if (open.Count < Buildings.Count)
            lines = UserDataMoudule.Sum([.. lines, new(ConstDefine.RESOURCE_GEM_ID, OfferConfig.BuildingWorth * (Buildings.Count - open.Count))]);
        return this with { Lines = lines, Buildings = open, Buff = hasBuff ? Buff : 0 };
    }

    /// <summary>The same goods of the same offer.</summary>
    public bool Equals(PurchaseGoods? other) => other is not null && (Buff, Offer, Row) == (other.Buff, other.Offer, other.Row)
        && Lines.SequenceEqual(other.Lines) && Buildings.SequenceEqual(other.Buildings);

    public override int GetHashCode() => HashCode.Combine(Offer, Row);
}

/// <summary>A promotion on a pack, and how many purchases earn its prize.</summary>
public sealed record Promotion(string Id, string Type, int Purchases);

/// <summary>
/// The model to which the products of a type belong. The store grants the lines, reports them and counts the revenue.
/// </summary>
public interface IProductOwner
{
    /// <summary>What the product would bring now; null when nothing is known of it. Asked when no goods were given or kept.</summary>
    PurchaseGoods? FindGoods(ShopConfig shopConfig);

    /// <summary>What the reports of the granted resources say: by itself product and transaction.</summary>
    DIZE.ItemChangeReasonArgs Describe(DIZE.ItemChangeReasonArgs reason, PurchaseGoods goods) => reason;

    /// <summary>
    /// The owner's own part, in the frame of the grant: its counters, buildings, buff and events. The offer may be over.
    /// </summary>
    void OnGetPurchaseReward(ShopConfig shopConfig, string transactionId, PurchaseGoods goods);

    /// <summary>Shows what was granted. No counter has heard of the lines yet: they fly when the window closes.</summary>
    void PopRewardUIWindow(ShopConfig shopConfig, string transactionId, PurchaseGoods goods) =>
        CommonGetRewardController.Open(goods.Lines);
}

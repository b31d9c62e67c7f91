/*
 * Draws one offer on a card that its window uses again and again. Show writes name and price on
 * every call with an offer, but lays out the goods only when the offer differs from the last one.
 * ShowGoods then builds rows of cells, as long as RowLengths says, has Fill put a line or the buff
 * in each, and scales the whole to the room.
 */
using System.Numerics;

namespace Dwellory;

/// <summary>
/// One card of an offer window: goods, old price, discount, and the price on its button or the mark that it was bought.
/// </summary>
public sealed class OfferCard : Component
{
    const string RowTemplate = "UI/UIOffer/OfferRow", CellTemplate = "UI/UIOffer/OfferCell";
    const float LargestScale = 1.4f, WideRoom = 340;
    const int CellsInWideRow = 3, CellsInRow = 2;

    public Offer? Offer { get; private set; }

    public Button BuyButton => this.Part<Button>("BuyButton");
    public Button PreviewButton => this.Part<Button>("Room/Goods/Building/LookButton");

    /// <summary>How many of some cells stand in each row: the first rows hold one, the others are full.</summary>
    public static IEnumerable<int> RowLengths(int cells, int aloneRows, int fullRow)
    {
        // With 5 cells, 1 row alone and full rows of 2 this gives 1, 2, 2; with 0 cells, nothing.
        // fullRow must be at least 1, or cells would never run down.
        for (var row = 0; cells > 0; row++)
        {
            var length = Math.Min(cells, row < aloneRows ? 1 : fullRow);
            cells -= length;
            yield return length;
        }
    }

    /// <summary>Hides the card for null.</summary>
    public void Show(Offer? offer)
    {
        // Its rows are laid out anew only when something about the offer has changed: a window shows its cards often.
        var isNew = offer != Offer;
        Offer = offer;
        Node.Active = offer is not null;
        if (offer is null)
            return;
        var product = Config.Common.GetShopConfig(offer.ShopItemId);
        Write("Name", LocalizationManager.Instance.GetLocalizedString(
            offer.IsNamesakeGone ? Config.Common.GetResourceConfig(offer.Goods.Lines[0].m_ResourceId)!.Name : product?.Name ?? ""));
        // Written even for an unchanged offer, since without a PriceText the price comes from the
        // store and can change by itself.
        ShowPrice(offer);
        if (!isNew)
            return;

        var isOneThing = product?.Amount > 0 && offer is { Sale: null, Goods: { Lines.Count: 1, Buildings.Count: 0, Buff: 0 } };
        (this.Part("Room/Single").Active, this.Part("Room/Goods").Active) = (isOneThing, !isOneThing);
        if (isOneThing)
        {
            this.Part<Image>("Room/Single/Picture").Sprite = offer.Picture ?? StoreUIModel.GetPicture(product?.Image ?? "");
            Write("Room/Single/Text", RewardView.AmountText(offer.Goods.Lines[0], AmountStyle.Times));
        }
        else
            ShowGoods(offer);
    }

    void ShowPrice(Offer offer)
    {
        (BuyButton.Node.Active, this.Part("Bought").Active) = (!offer.IsSoldOut, offer.IsSoldOut);
        this.Part("Room").Alpha = offer.IsSoldOut ? 0.5f : 1;
        Write("BuyButton/PriceText", offer.PriceText ?? StoreUIModel.Instance.GetPriceText(offer.ShopItemId));
        this.Part("OldPrice").Active = offer is { IsSoldOut: false, OldPriceText: not "" };
        Write("OldPrice/Text", offer.OldPriceText);
        this.Part("Discount").Active = offer is { IsSoldOut: false, Discount: not "" };
        Write("Discount/Text", offer.Discount);
    }

    void ShowGoods(Offer offer)
    {
        var (goods, rows) = (this.Part("Room/Goods"), this.Part("Room/Goods/Rows"));
        ShowBuilding(offer);
        // The copy lets the loop destroy nodes without disturbing its own walk, and they go at
        // once so that LayoutNow doesn't measure old rows.
        foreach (var old in rows.Children.ToList())
            old.DestroyNow();

        var count = offer.Goods.Lines.Count + (offer.Goods.BuffLine is null ? 0 : 1);
        var room = this.Part("Room").WithRect().Size;
        // A building, more than 4 cells, or 3 cells in a room at least 340 wide make rows of 3.
        // Otherwise 3 cells stand as 1 and 2, and 4 as 2 and 2. A sale is never wide and sets its
        // own number of lone rows.
        var isWide = offer.Sale is null && (offer.Goods.Buildings.Count > 0 || count > 4 || count == 3 && room.X >= WideRoom);
        var alone = offer.Sale?.AloneLineRewardNum ?? (count == 3 && !isWide ? 1 : 0);
        var index = 0;
        foreach (var length in RowLengths(count, alone, isWide ? CellsInWideRow : CellsInRow))
        {
            var row = Create(RowTemplate, rows);
            for (var i = 0; i < length; i++)
                Fill(Create(offer.Sale is { } sale ? "UI/" + sale.ItemCellUI : CellTemplate, row).Add<OfferCell>(), offer, index++);
        }

        goods.LayoutNow();
        // Goods of 400 by 100 in a room of 340 by 200 fit at 0.85 and 2, so the scale is 0.85;
        // small goods stop at 1.4. The lower bound of 1 keeps an empty layout from dividing by
        // zero.
        var fit = room / Vector2.Max(goods.WithRect().Size, Vector2.One);
        goods.SetScale(Math.Min(LargestScale, Math.Min(fit.X, fit.Y)));
    }

    void ShowBuilding(Offer offer)
    {
        var building = offer.Goods.Buildings is [var id, ..] ? Config.Decoration.GetBuildingConfig(id) : null;
        this.Part("Room/Goods/Building").Active = building is not null;
        if (building is null)
            return;
        this.Part<Image>("Room/Goods/Building/Picture").Sprite =
            offer.Picture ?? Icons.OfBuilding(building.BuildingIcon);
        Write("Room/Goods/Building/Text", LocalizationManager.Instance.GetLocalizedString(building.Name));
    }

    /// <summary>A cell shows a line; the one behind the lines shows the buff.</summary>
    static void Fill(OfferCell cell, Offer offer, int index)
    {
        var (lines, sale) = (offer.Goods.Lines, offer.Sale);
        var isBuff = index == lines.Count;
        // A sale's named picture comes first; without a name, or when the atlas lacks it, the line
        // itself is shown.
        if (sale?.RewardItemPic[index] is { Length: > 0 } name
            && ResourcesManager.Instance.GetSpriteVariant(sale.Atlas, name) is { } own)
            cell.Show(own);
        else
            cell.Show(isBuff ? offer.Goods.BuffLine! : lines[index]);
        // With 5 lines and 2 extra, indexes 3 and 4 are marked; the buff, at 5, is not.
        cell.Part("Bonus").Active = !isBuff && index >= lines.Count - offer.ExtraLines;
        // Without a sale the amount is not read at all, so the buff's index, one past the last
        // line, never reaches the list.
        cell.Part<LocalizeTextLabel>("Text").SetText(sale?.ParseRewardNumText(index, lines[index].m_Amount, useX: true));
    }

    static Node Create(string template, Node parent) => ResourcesManager.Instance.LoadResource<Template>(template)!.Create(parent);

    void Write(string path, string text) => this.Part<LocalizeTextLabel>(path).SetText(text);
}

/// <summary>One line of an offer's goods.</summary>
public sealed class OfferCell() : RewardView("Icon", "Text", AmountStyle.Times);
